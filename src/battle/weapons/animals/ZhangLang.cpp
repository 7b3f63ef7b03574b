/*
 * Carries a hit on wood over to its knot and lets a bug crawl there to raise a flower.
 * OnTriggerEnter finds the knot and strikes it, and takeDamage files both lasting and direct
 * damage. The bug is a separate node with its own component, so it goes on after the weapon is
 * hidden. On arrival it looks at the knot's buff again before it changes anything.
 */
#include "battle/weapons/animals/ZhangLang.h"

#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/DazuihuaChangeTexture.h"
#include "battle/field/knotATKAndDamage.h"
#include "battle/flow/PartLists.h"
#include "engine/object/Clock.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "services/ResourceManager.h"

void ZhangLang::OnFixedStep()
{
    FaceAhead();
    Weapon::OnFixedStep();
}

void ZhangLang::OnTriggerEnter(const Contact& contact)
{
    Weapon::OnTriggerEnter(contact);
    const Maybe<ATKAndDamage> part = contact.other ? PartOf(*contact.other) : nullptr;
    const bool wood = part && (part->Kind() == ObjType::Board || part->Kind() == ObjType::Knot);
    // The knot is looked up only while contacts count, and after the first one only if the weapon
    // may attack more than once.
    const Maybe<ATKAndDamage> knot = wood && TakesContacts() && (_firstIn || !_attackOnce()) ? KnotOf(*part) : nullptr;
    if (!knot || knot->Hp <= 0) {
        return;
    }
    TakeDamage(*knot);
    // Asked after TakeDamage, so that a bug appears only when the knot was really hurt.
    const Maybe<Node> bug = HasHurt(*knot)
        ? ResourceManager::Instance().GetResource<Node>("Prefabs/Weapons/ZhanglangAnimationFlag", true)
        : nullptr;
    if (bug) {
        bug->SetWorldPosition(GetNode().WorldPosition());
        bug->Add<ZhangLangAnimationFlag>().StartMove(knot->GetNode());
    }
}

void ZhangLang::takeDamage(ATKAndDamage& enemy)
{
    // Gathered before the buff is added, because Get伤害系数 halves its result for a part that already
    // has it. The list is also needed for the lasting damage before it is moved away below.
    std::vector<DamageInfo> infos = GetDamageInfoList(enemy);
    enemy.AddContinueDamage({ ._buffType = BuffType::大嘴花,
                                ._damage = enemy.GetDamageCount(infos),
                                ._damageCounts = 3,
                                ._waitTurns = 1,
                                ._tFromAniPosID = PlaceOf(Species::Sloth) },
        false);
    TellEnemyDecreaseHP(std::move(infos), enemy);
    Hide();
    AudioManager::Instance().play(AudioFile::Tomato_LandingS);
}

float ZhangLang::Get伤害系数(ATKAndDamage& enemyATK)
{
    return Weapon::Get伤害系数(enemyATK) * (GameManager::IsObjGetBuff(enemyATK.GetNode(), BuffType::大嘴花) ? 0.5f : 1);
}

float ZhangLang::Get伤害增幅(ATKAndDamage& enemyATK)
{
    const bool hungry = IsStarredHero(Species::Sloth);
    if (hungry) {
        // Asking for this number also shows the effect, so an extra call would flash again.
        PartLists::Flash(enemyATK, kStarHitEffect);
    }
    return Weapon::Get伤害增幅(enemyATK) + (hungry ? StarValue(Species::Sloth, 0) : 0);
}

// --- on the board

void ZhangLangAnimationFlag::StartMove(Node& knot)
{
    target = knot;
    // As a child of the knot the bug is carried along when the knot moves.
    GetNode().SetParent(&knot);
    GetNode().SetName("ZhanglangAnimationFlag");
}

void ZhangLangAnimationFlag::OnFrame()
{
    constexpr float speed = 0.1f, kArrived = 0.05f;
    if (!target) {
        return;
    }
    const Vec2 way = target->WorldPosition() - GetNode().WorldPosition();
    // World positions keep the knot's own scale out of the speed. From 0.25 away the bug needs
    // about 2 seconds to come within 0.05. The minimum distance also keeps Normalized from getting
    // a zero vector.
    if (way.Length() >= kArrived) {
        GetNode().SetWorldPose(GetNode().WorldPosition() + way.Normalized() * (speed * Clock::Delta()),
            std::atan2(way.y, way.x) * kDegrees);
        return;
    }
    // The knot is taken out of the member first, as the steps below run after this component's
    // node has been told to go.
    Node& wood = *target;
    GetNode().Destroy(); // no flower is planted while a bug is on its way
    const Maybe<knotATKAndDamage> knot = wood.Get<knotATKAndDamage>();
    // The buff may have ended during the crawl, and then no flower grows.
    if (knot && GameManager::IsObjGetBuff(wood, BuffType::大嘴花)) {
        // A negative level counts as none: -1 and 0 both become 1, and 2 becomes 3.
        knot->DaZuiHuaLevel = std::max(knot->DaZuiHuaLevel, 0) + 1;
        knot->CheckEff(BuffType::大嘴花);
        DazuihuaChangeTexture::ChangeStrength(wood, knot->DaZuiHuaLevel);
    }
}
