/*
 * Turns the physics contacts of a flying weapon into hits and carries out what surrounds a hit. A
 * contact passes the checks of _OnTriggerEnter2D, where an animal may throw the weapon back; then
 * CheckBaoPo may add a blast, and BasePhysicsEnter picks the part to hurt and calls TakeDamage.
 * TakeDamage calls back into this code: OnFirstTakeDamage and CheckBuff before the damage, OnHit
 * and OnTakeDamageOver after it. _damageList ties the steps together: it keeps contacts from
 * hurting a part twice and tells the tutorial which hit was the first.
 */
#include "battle/weapons/Weapon.h"
#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/bosses/BalloonATKAndDamage.h"
#include "battle/bosses/BossItem.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/weapons/BaoPo.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "engine/object/Clock.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "features/modes/RescueModeManager.h"
#include "services/ParticleManager.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/battle/WeaponTables.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/Random.h"

namespace {

/// The row whose effects a weapon shows that no animal shot.
int EffectRow(DamageType type)
{
    // Types without a row of their own here give 0, which OnHit takes as a sign to leave
    // _weaponRow alone.
    switch (type) {
    case DamageType::火球:
    case DamageType::流星火雨:
    case DamageType::龙宝宝武器:
        return static_cast<int>(DamageType::火弹);
    case DamageType::冰块:
    case DamageType::暴雪:
        return static_cast<int>(DamageType::雪球);
    default:
        return 0;
    }
}

}

// --- contacts

bool Weapon::TakesContacts()
{
    const GameState state = Battle().GameState();
    return state != GameState::CheckGotoNextTurn && state != GameState::Null && weaponState != WeaponState::WaitForShot;
}

void Weapon::OnCollisionEnter(const Contact& contact)
{
    // The push comes before TakesContacts is asked, so a balloon or boss item moves even when this
    // contact can't hurt it.
    if (contact.other) {
        AddAttackForce(contact.other->GetNode());
    }
    if (contact.other && TakesContacts()) {
        _OnTriggerEnter2D(*contact.other);
    }
}

void Weapon::OnTriggerEnter(const Contact& contact)
{
    if (contact.other && TakesContacts()) {
        _OnTriggerEnter2D(*contact.other);
    }
}

void Weapon::_OnTriggerEnter2D(Collider& collider)
{
    // A weapon that strikes once is spent as soon as _firstIn is false, and TakeDamage clears it
    // on the first accepted hit.
    if ((!_firstIn && _attackOnce()) || BeRebounding() || Battle().GameState() == GameState::Null) {
        return;
    }
    Node& touched = collider.GetNode();
    // A rebounding animal normally ends the contact here by throwing the weapon back. With
    // bIgnoreFanTan there is no throw; the rebound is still cancelled and the same contact goes on
    // to hurt.
    if (const Maybe<AnimalATKAndDamage> rebounder = IsRebound(touched)) {
        if (!bIgnoreFanTan) {
            DoRebound(*rebounder);
        }
        CancelRebound(*rebounder);
        if (!bIgnoreFanTan) {
            return;
        }
    }
    // The blast must come before the ordinary hit: CheckBaoPo asks Unhurt, which refuses the part
    // once BasePhysicsEnter has got it into _damageList.
    if (eat_baoPo >= 0) {
        CheckBaoPo(touched);
    }
    BasePhysicsEnter(touched);
}

void Weapon::BaseTriggerEnter(Node& tCollision)
{
    AddAttackForce(tCollision);
    BasePhysicsEnter(tCollision);
}

void Weapon::AddAttackForce(Node& tCollision)
{
    // The collider sits on a child named "Balloon" while the components are on its parent. For a
    // node of another name the owner is null and nothing is pushed.
    const Maybe<Node> owner = tCollision.Name() == "Balloon" ? tCollision.Parent() : nullptr;
    const Maybe<Body> body = _Rigidbody2D();
    if (!owner || !body) {
        return;
    }
    if (const Maybe<BalloonATKAndDamage> balloon = owner->Get<BalloonATKAndDamage>()) {
        balloon->OnHit_ApplyMove(body->Velocity());
    }
    if (const Maybe<BossItem> item = owner->Get<BossItem>()) {
        item->OnHit_ApplyMove(body->Velocity());
    }
}

bool Weapon::HasHurt(const ATKAndDamage& part) const
{
    return std::find(_damageList.begin(), _damageList.end(), &part) != _damageList.end();
}

/// The node's part, unless this weapon has hurt it already.
Maybe<ATKAndDamage> Weapon::Unhurt(Maybe<Node> node) const
{
    const Maybe<ATKAndDamage> part = node ? node->Get<ATKAndDamage>() : nullptr;
    return part && !HasHurt(*part) ? part : nullptr;
}

/// Colliders belong to a part or, an animal's and a rope's, to its children.
void Weapon::BasePhysicsEnter(Node& tCollision)
{
    // A part for which the table has no damage is passed by without TakeDamage, so touching it
    // doesn't use up a weapon that strikes once.
    const auto hit = [this](Maybe<ATKAndDamage> target) {
        if (target && Get表内伤害(*target) > 0) {
            TakeDamage(*target);
        }
    };
    // Touching a balloon's rope hurts the balloon first, then the touched node is examined as
    // usual. Unhurt is asked afresh below, so a balloon that was hurt through its rope isn't
    // struck again by the same contact.
    if (const Maybe<BalloonRope> rope = tCollision.Get<BalloonRope>()) {
        hit(Unhurt(rope->balloon.Get()));
    }
    if (const Maybe<ATKAndDamage> own = Unhurt(tCollision); own && own->Hp > 0) {
        // Once the pair is ignored, physics no longer makes the two collide, so the weapon can fly
        // on through the balloon. This happens even if the table gives the balloon no damage.
        if (own.As<BalloonATKAndDamage>()) {
            Physics::IgnoreCollision(*tCollision.Get<Collider>(), *GetNode().Get<Collider>());
        }
        hit(own);
    } else if (const Maybe<ATKAndDamage> above = Unhurt(tCollision.Parent()); above && above->Hp > 0) {
        // The parent is also tried when the node has a part of its own that is dead or already
        // hurt.
        hit(above);
    }
}

void Weapon::CheckBaoPo(Node& tCollision)
{
    const Maybe<ATKAndDamage> own = Unhurt(tCollision);
    const Maybe<ATKAndDamage> target = own ? own : Unhurt(tCollision.Parent());
    // While the weapon homes, a part on the touched node itself sets off the blast only if that
    // node is the target. A part found on the parent isn't held to this.
    const bool homesElsewhere = own && TrackTarget && TrackTarget != &tCollision;
    if (!target || homesElsewhere || Get表内伤害(*target) <= 0) {
        return;
    }
    // A negative value fails the test in _OnTriggerEnter2D, so later contacts don't come here
    // again.
    eat_baoPo = -1;
    if (const Maybe<BaoPo> blast = MakeOther(DamageType::爆破).GetNode().Get<BaoPo>()) {
        blast->DelayDamageCheck();
    }
}

// --- the steps of a hit

void Weapon::OnFirstTakeDamage() { Battle()._isWeaponAttackedSth = true; }

void Weapon::CheckBuff(ATKAndDamage& enemy)
{
    const Maybe<AnimalATKAndDamage> animal = dynamic_cast<AnimalATKAndDamage*>(&enemy);
    // Level 0 already shrinks; a negative level means no shrinking. The level travels in _damage.
    if (_getSmallBuffLevel >= 0 && animal) {
        constexpr float kSmall = 0.65f;
        animal->AddContinueDamage(
            { ._buffType = BuffType::缩小, ._damage = static_cast<double>(_getSmallBuffLevel), ._damageCounts = 3 },
            false);
        // The sign of x is kept, so an animal scaled to -1 ends at -0.65 and still faces the same
        // way. The size is set, not multiplied: a second shrinking hit leaves 0.65, not 0.42.
        const float side = animal->GetNode().Scale().x < 0 ? -kSmall : kSmall;
        animal->GetNode().SetScale({ side, kSmall });
        if (animal->_face) {
            animal->_face->ChangeScale(kSmall);
        }
    }
    if (const Maybe<AnimalATKAndDamage> attacker = Attacker()) {
        UpStarAbilityManager::Instance().CheckKuangLeiGunDamage(*attacker, enemy);
    }
}

void Weapon::OnHit()
{
    constexpr double kPause = 0.1; // real seconds between two effects
    // The row changes before the pause is checked, so it changes even on a hit whose effects are
    // skipped.
    if (!_attacker && EffectRow(_damageType) != 0) {
        _weaponRow = EffectRow(_damageType);
    }
    // After effects at 5.00 s, a hit at 5.06 shows none and one at 5.12 does. A skipped hit
    // doesn't move last_hit_time, so rapid hits can't put the next effect off.
    if (Clock::UnscaledNow() - last_hit_time < kPause) {
        return;
    }
    last_hit_time = Clock::UnscaledNow();
    // A true answer also means that there is a row, which the loop below dereferences.
    if (!EndTrail()) {
        return;
    }
    for (const int effect : GetOnHitEffectID(*weaponData())) {
        if (effect > 0) {
            ParticleManager::Instance().CreateParticleEffect(GetNode().WorldPosition(), 0, effect, false, true, false);
        }
    }
}

bool Weapon::EndTrail()
{
    const Maybe<const DataWeapons> row = weaponData();
    // Without a row the answer is false; a row that keeps its trail gives true at once, with no
    // need for a scene.
    if (!row || !row->stop_trail_when_hit) {
        return row != nullptr;
    }
    const Maybe<BattleScene> scene = SceneLoadManager::Instance().GetCurrentScene<BattleScene>();
    if (!scene) {
        return false;
    }
    for (const int effect : scene->Fly_effects_id()) {
        ParticleManager::Instance().UnSyncAndDeleteParticle(effect);
    }
    return true;
}

void Weapon::ShowHitOn(ATKAndDamage& target)
{
    const Maybe<const DataWeapons> row = weaponData();
    for (const int effect : row ? row->hit_effects : Ints()) {
        if (effect > 0) {
            ParticleManager::Instance().CreateParticleEffect(target.GetBodyTrans(), effect, true, false, true);
        }
    }
}

std::vector<int> Weapon::GetOnHitEffectID(const DataWeapons& row)
{
    return { row.hit_effects.begin(), row.hit_effects.end() };
}

// --- after the hit

void Weapon::OnTakeDamageOver(ATKAndDamage& enemy)
{
    const Maybe<AnimalATKAndDamage> animal = dynamic_cast<AnimalATKAndDamage*>(&enemy);
    // The piglet goes first because it hides the weapon, and FreezeVictim asks IsHidden to learn
    // whether it may wait for a later strike.
    if (animal) {
        if (Animals::Of(animal->GetObjRealID()) == Species::Piglet && Battle().CanAniamlAttack(animal->GetNode())) {
            WakePiglet(*animal);
        }
        FreezeVictim(*animal);
        TauntVictim(*animal);
    }
    TellLesson(enemy);
    // The lesson above also concerns ropes and boards; everything below needs an animal.
    if (!animal) {
        return;
    }
    if (GameConfige::_gameType == GameType::P2VE && IsFromFormation()) {
        constexpr int kCageBreaks = 269;
        animal->CancelAnimalBuff(BuffType::牢笼);
        // An ID of 0 stands for no cage effect. Resetting it keeps a later hit from ending the
        // effect again.
        if (animal->LaoLongParticleID > 0) {
            ParticleManager::Instance().EndParticleEffect(animal->LaoLongParticleID);
            animal->LaoLongParticleID = 0;
            ParticleManager::Instance().CreateParticleEffect(animal->GetBodyTrans(), kCageBreaks, true, false, true);
        }
    }
    StrikeVictim(*animal);
}

/// It swallows the weapon, and a hero may throw back, once in a turn.
void Weapon::WakePiglet(AnimalATKAndDamage& pig)
{
    // The weapon loses its damage and is hidden even if the pig has already had its try this turn.
    // The limit below concerns the throw alone.
    SetBase伤害倍数(0);
    Hide();
    if (pig.CurTurnAbilityAttackTimes() != 0) {
        return;
    }
    if (pig.Stars > 0) {
        constexpr int kDraws = 10000;
        // An ability value of 0.25 wins when the number drawn is below 2500. The generator is
        // built from ChanceSeed for this one draw, so the same seed gives the same outcome.
        const float draw = static_cast<float>(SeededRandom(ChanceSeed()).Next(0, kDraws)) / kDraws;
        if (UpStarAbilityManager::Instance().GetAnimalAbilityValue(Animals::Type(Species::Piglet), pig.Stars, 2)
            > draw) {
            XiaoZhuUpStarAblity(pig);
            Start(delayCheckShiZiUpStarAbility(pig.GetNode()));
        }
    }
    // The try is used up even if the draw fails or the pig has no stars.
    pig.SetCurTurnAbilityAttackTimes(1);
}

/// On icy days a weapon freezes the first animal that survives it, and not before its last strike.
void Weapon::FreezeVictim(AnimalATKAndDamage& animal)
{
    if (animal.Hp <= 0 || isAddBingKuai || !GameConfige::HasSpecialType(SpecialGameType::冰块)) {
        return;
    }
    // While more strikes are to come, the victim is just remembered; it gives way to a later one
    // if it has died since.
    if (StrikesAgain() && !IsHidden()) {
        if (!_toFreeze || _toFreeze->Hp <= 0) {
            _toFreeze = animal;
        }
        return;
    }
    isAddBingKuai = true;
    // The count is that of the victim's own side: its last animal gets 2, one of two or three gets
    // 3, otherwise it is 4.
    const int alive = animal._IsLeft() ? Battle().LeftAliveAnimalCount : Battle().RightAliveAnimalCount;
    animal.AddContinueDamage({ ._buffType = BuffType::冰块,
                                 ._damage = GetBingDongDamage(animal),
                                 ._damageCounts = alive == 1    ? 2
                                     : alive == 2 || alive == 3 ? 3
                                                                : 4 },
        false);
    if (animal._face) {
        animal._face->SetFrozen(true);
    }
}

void Weapon::TauntVictim(AnimalATKAndDamage& animal)
{
    const Maybe<ATKAndDamage> source = chaofengTarget ? chaofengTarget->Get<ATKAndDamage>() : nullptr;
    if (!source) {
        return;
    }
    constexpr int kTaunt = 289;
    const ContinueDamageInfo taunt { ._buffType = BuffType::嘲讽, ._damageCounts = chaofengTurns, ._waitTurns = 1 };
    std::vector<ContinueDamageInfo>& infos = animal.GetContinueDamageInfoList();
    const auto former = std::find_if(
        infos.begin(), infos.end(), [](const ContinueDamageInfo& info) { return info._buffType == BuffType::嘲讽; });
    // An animal that is already taunted has its record renewed in place, so neither records nor
    // effects pile up. The forced target below moves to the newest taunter in both cases.
    if (former != infos.end()) {
        former->_damage = taunt._damage;
        former->_damageCounts = taunt._damageCounts;
        former->_waitTurns = taunt._waitTurns;
    } else {
        animal.AddContinueDamage(taunt);
        animal.ShowParticelEffect(AnimalParticelType::嘲讽, kTaunt, false);
    }
    animal.ForceAttackTarget = &source->GetBodyTrans();
}

/// Lightning that a rescue buff adds to some hits of the left side.
void Weapon::StrikeVictim(AnimalATKAndDamage& animal)
{
    constexpr int kStrongest = 5;
    constexpr int kLightning = 201;
    const std::vector<int>& buffs = RescueModeManager::Instance().buffList;
    const bool may = GameConfige::_gameType == GameType::Stage_Rescue && Battle().IsLeftToMove()
        && std::find(buffs.begin(), buffs.end(), 2) != buffs.end();
    if (!may || Util::RandomRange(0, 10) < 8) {
        return;
    }
    CameraManager::Instance().SetLookAtPos(animal.GetBodyTrans());
    // This must be set before the records are built: PropAttack then puts the lightning strength
    // of this level in place of the table's damage, unless eat_tianqian is 0 or more and takes
    // precedence.
    eat_leidian = kStrongest;
    animal.TakeLeiDianDamage(GetDamageInfoList(animal));
    ParticleManager::Instance().CreateParticleEffect(animal.GetBodyTrans(), kLightning, true, false, true);
}

/// The tutorial comments on the first hit of some weapons.
void Weapon::TellLesson(const ATKAndDamage& enemy)
{
    using Talk = TutorialStageTalkType;
    struct Lesson {
        DamageType weapon;
        ObjType target;
        int stage; // of the tutorial, from 0
        Talk talk;
    };
    static constexpr Lesson kLessons[] = {
        { DamageType::石头, ObjType::Rope, 1, Talk::第二关石头的第一次伤害砸中绳子 },
        { DamageType::石头, ObjType::Board, 1, Talk::第二关石头的第一次伤害砸中棍子 },
        { DamageType::石头, ObjType::Rope, 3, Talk::第四关石头的第一次伤害砸中绳子 },
        { DamageType::飞镖, ObjType::Board, 2, Talk::第三关猫咪的第一次伤害击中棍子 },
        { DamageType::飞镖, ObjType::Animal, 2, Talk::第三关猫咪的第一次伤害击中动物 },
        { DamageType::飞镖, ObjType::Board, 3, Talk::第四关猫咪的第一次伤害击中棍子 },
        { DamageType::飞镖, ObjType::Animal, 3, Talk::第四关猫咪的第一次伤害击中动物 },
    };
    for (const Lesson& lesson : kLessons) {
        // TellEnemyDecreaseHP has already added this target, so a size of 1 means the first hit.
        // No two rows share weapon, target and stage, so one hit sends at most one talk.
        if (_damageList.size() == 1 && lesson.weapon == _damageType && lesson.target == enemy.Kind()
            && GameConfige::stageID == GameDefines::_newbeeStageStartID + lesson.stage) {
            auto param = MakePtr<EventAddTutorialTalk>();
            param->type = lesson.talk;
            EventManager::Instance().SendEvent(EID_AddTutotialTalk, param);
        }
    }
}
