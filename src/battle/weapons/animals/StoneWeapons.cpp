/*
 * Gives six kinds of thrown stone their own launch, turning and effect on impact. Launch hooks set
 * up volleys or swap pictures, step and frame hooks turn the weapon according to weaponState, and
 * takeDamage adds splash, flags or sounds. Where takeDamage passes the hit on, it names Weapon's
 * version directly, so an override in Stone would not run.
 */
#include "battle/weapons/animals/StoneWeapons.h"

#include "battle/Shorthand.h"
#include "battle/bosses/BalloonATKAndDamage.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/PartLists.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "services/AudioManager.h"
#include "services/ResourceManager.h"
#include "settings/BattleSettings.h"
#include "util/Random.h"

// --- panda

void XiongMaoWeapon::OnFly1()
{
    constexpr int kFewest = 2, kMost = 10;
    Weapon::OnFly1();
    // The volley's size depends on the seed alone, so an equal seed gives an equal number of
    // shots.
    SeededRandom random(ChanceSeed());
    int shots = kFewest;
    // Each draw of 4 or less adds a shot, and the first higher one ends the loop. Draws of 3, 1
    // and 7 give four shots; at ten no further draw is made.
    while (shots < kMost && random.Next(0, 10) <= 4) {
        ++shots;
    }
    MultipleShot(0.05f, shots, [this](Weapon&, int) { CheckShiZiUpStarAbility(); });
}

void XiongMaoWeapon::OnFixedStep()
{
    Stone::OnFixedStep();
    if (!IsRetired() && weaponState == WeaponState::WaitForShot) {
        LieAlongArm();
    }
}

// Each piece keeps a third of the usual factor, so 1.5 becomes 0.5.
float XiongMaoWeapon::Get伤害倍数(ATKAndDamage& enemyATK) { return Weapon::Get伤害倍数(enemyATK) / 3; }

// --- turtle

void WuGuiWeapon::OnFixedStep()
{
    Stone::OnFixedStep();
    if (!IsRetired() && weaponState == WeaponState::Flying) {
        FaceAlong(Velocity());
    }
}

void WuGuiWeapon::OnFrame()
{
    constexpr float kSpinUp = 1.5f, maxRotateSpeed = 1500; // seconds; degrees a second
    if (weaponState == WeaponState::WaitForShot) {
        // The time is capped, so the speed grows evenly and then stays at its top: 750 degrees a
        // second after 0.75 seconds, 1500 from 1.5 seconds on.
        timer = std::min(timer + Clock::Delta(), kSpinUp);
        GetNode().SetAngle(GetNode().Angle() - maxRotateSpeed * timer / kSpinUp * Clock::Delta());
    }
}

void WuGuiWeapon::CopyWeapon(Weapon& target)
{
    Stone::CopyWeapon(target);
    // Without this a copy would start its spin from rest.
    static_cast<WuGuiWeapon&>(target).timer = timer;
}

void WuGuiWeapon::takeDamage(ATKAndDamage& enemy)
{
    constexpr int kQuake = 235; // a greater one for every three stars
    Weapon::takeDamage(enemy);
    if (IsStarredHero(Species::Turtle)) {
        // Whole-number division picks the effect: 1 or 2 stars give 235, 3 to 5 give 236, and 6
        // give 237.
        PartLists::Flash(enemy, kQuake + Attacker()->Stars / 3);
        // Calls the base version by name. A plain takeDamage would come back to this override and
        // start another splash from every part it reached.
        ForEachWithin(StarValue(Species::Turtle, 0), [this](ATKAndDamage& part) { Weapon::takeDamage(part); });
    }
    Hide();
    if (!dynamic_cast<BalloonATKAndDamage*>(&enemy)) {
        PlantFlag(enemy.GetBodyTrans());
    }
}

/// It leans back to where the shell came from.
void WuGuiWeapon::PlantFlag(Node& body)
{
    const Maybe<Node> flag = ResourceManager::Instance().GetResource<Node>("Prefabs/Weapons/wuGuiWeaponFlag", true);
    if (!flag) {
        return;
    }
    // The velocity from before the step still shows the way the shell came, while the impact may
    // have changed the current one.
    const float side = _velocityBeforeStep.x < 0 ? -1.f : 1.f;
    flag->SetWorldPose(GetNode().WorldPosition(), 45 * side);
    flag->SetScale(GetNode().Scale() * Vec2 { side, 1 });
    Node& upright = Node::Make("wuGuiWeaponFlagParent", &body);
    const Vec2 squeezed = body.WorldScale(); // below that nothing could keep a slant
    // The extra parent cancels the body's scale, so the flag keeps its shape: on a body scaled (2,
    // 0.5) it gets (0.5, 2), and the two multiply to 1 on both axes. Neither scale of the body may
    // be 0.
    upright.SetScale({ 1 / squeezed.x, 1 / squeezed.y });
    flag->SetParent(&upright);
}

// --- yak

void MaoNiuWeapon::OnFly1()
{
    Stone::OnFly1();
    // The whirling picture replaces the resting one for the flight; OnFirstTakeDamage swaps them
    // back.
    ShowChild("icon", false);
    ShowChild("flyIcon", true);
}

void MaoNiuWeapon::OnFixedStep()
{
    Stone::OnFixedStep();
    if (!IsRetired() && weaponState == WeaponState::WaitForShot) {
        LieAlongArm();
    }
}

void MaoNiuWeapon::OnFrame()
{
    constexpr float kWhirl = 1500; // degrees a second
    Tumble("flyIcon", GetNode().Layer() == Layers::Number("LeftStone") ? -kWhirl : kWhirl);
}

void MaoNiuWeapon::OnFirstTakeDamage()
{
    ShowChild("icon", true);
    ShowChild("flyIcon", false);
    const auto tilt = static_cast<float>(Util::RandomRange(35, 50));
    GetNode().SetAngle(IsLeftOfCenter() ? tilt : -tilt);
    // Sends the horn back at half its sideways speed and leaves the vertical part alone: (8, 3)
    // becomes (-4, 3).
    SetVelocity(Velocity() * Vec2 { -0.5f, 1 });
}

void MaoNiuWeapon::takeDamage(ATKAndDamage& enemy)
{
    constexpr int kSplinters = 143;
    Weapon::takeDamage(enemy);
    if (enemy.Kind() == ObjType::Board) {
        Flash(kSplinters);
    }
}

float MaoNiuWeapon::Get伤害增幅(ATKAndDamage& enemyATK)
{
    const Maybe<AnimalATKAndDamage> yak = Attacker();
    // Any lost Hp adds 1, and a starred yak below half adds its star value too. With 100 Hp at the
    // start and a star value of 0.5, 80 Hp gives 1 and 40 Hp gives 1.5.
    float anger = yak && yak->Hp < yak->InitialHp ? 1 : 0;
    if (IsStarredHero(Species::Yak) && yak->Hp < yak->InitialHp / 2) {
        anger += StarValue(Species::Yak, 0);
    }
    return anger + Weapon::Get伤害增幅(enemyATK);
}

// --- cow and gorilla

void NaiNiuWeapon::takeDamage(ATKAndDamage& enemy)
{
    constexpr int kMilk = 212, kMoo = 25; // effect, sound
    Weapon::takeDamage(enemy);
    Hide();
    AudioManager::Instance().play(kMoo);
    Flash(kMilk);
}

void XingXingWeapon::OnCollisionEnter(const Contact& contact)
{
    Stone::OnCollisionEnter(contact);
    PassThrough(contact, { ObjType::Rope, ObjType::Knot });
}

// --- giraffe

void ChangJingLuWeapon::OnFixedStep()
{
    Stone::OnFixedStep();
    if (!IsRetired()) {
        FaceAhead();
    }
}

// The struck part is ignored as such; it is hurt only if the blast radius reaches it.
void ChangJingLuWeapon::takeDamage(ATKAndDamage&)
{
    Hide();
    ForEachWithin(Enlarged(BombRadius), [this](ATKAndDamage& part) {
        if (!dynamic_cast<BalloonATKAndDamage*>(&part)) {
            Splash(part);
        }
    });
}

void ChangJingLuWeapon::Splash(ATKAndDamage& part)
{
    constexpr float kMostExtra = 3; // times the hit
    std::vector<DamageInfo> infos = GetDamageInfoList(part);
    // The bonus asks for full health and is applied before the extra damage is worked out, so it
    // also raises the limit on that extra.
    if (part.Hp >= part.InitialHp && IsStarredHero(Species::Giraffe)) {
        Amplify(infos, part, StarValue(Species::Giraffe, 0));
        Flash(kStarHitEffect);
    }
    const float share = GameDefines::ChangeJingLuArr.empty() ? 0 : GameDefines::ChangeJingLuArr[0];
    // The extra is a share of the part's current Hp, limited to three times the hit. With 200 Hp,
    // a share of 0.1 and a hit of 5, the limit of 15 wins over 20. An empty table makes the share
    // 0 and so adds nothing.
    infos.push_back(DamageInfo::Direct(std::min(part.Hp * share, kMostExtra * part.GetDamageCount(infos))));
    TellEnemyDecreaseHP(std::move(infos), part);
}
