/*
 * Gives the thrower's side something besides the damage, each effect at its own moment of the
 * throw. The wolf's healing is worked out after the base hit has settled whether the victim died.
 * The shiba's shield goes up when the disc crosses the middle. The piglet's hold on its victim is
 * drawn at the start of flight and kept in the weapon's own fields.
 */
#include "battle/weapons/animals/GiftWeapons.h"

#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "services/AudioManager.h"
#include "settings/UnitSettings.h"
#include "util/room/UnitPower.h"

// --- wolf

void BaiLangWeapon::takeDamage(ATKAndDamage& enemy)
{
    constexpr float kFullLife = 90; // of an animal of strength 1
    Weapon::takeDamage(enemy);
    const Maybe<AnimalATKAndDamage> wolf = Attacker();
    if (enemy.Hp > 0 || !wolf || wolf->Hp <= 0) {
        return;
    }
    const float strength = Util::GetObjLevelValue(
        Animals::Type(Species::Wolf), wolf->Level + GameDefines::HeroComperAniHigherLevel, true);
    const float stars = IsStarredHero(Species::Wolf) ? StarValue(Species::Wolf, 0) + 1 : 1;
    // Added up, so several kills all count. With strength 1, no stars and both attributes 0 it is
    // 1 * 1 * 90 * 1 = 90; a star value of 0.5 makes it 135.
    wolf->currentTurnRecover += (strength * stars + wolf->Get动物体质() / 1000) * kFullLife * (wolf->Get动物生命() + 1);
}

// --- shiba

void ChaiQuanWeapon::OnFly1()
{
    Weapon::OnFly1();
    Wobble();
}

void ChaiQuanWeapon::OnFixedStep()
{
    if (weaponState == WeaponState::Flying && !IsHidden()) {
        if (CrossesCenter()) {
            RaiseShield();
        }
        FaceAlong(Velocity());
    }
    Weapon::OnFixedStep();
}

void ChaiQuanWeapon::RaiseShield()
{
    const Maybe<AnimalATKAndDamage> shiba = Attacker();
    const int throws = IsStarredHero(Species::Shiba) ? ToInt(StarValue(Species::Shiba, 1)) + 1 : 1;
    // The attack count closes the window: without stars it may be up to 1, with a star value of 2
    // up to 3.
    if (shiba && shiba->AttackTimes <= throws) {
        const bool hero = shiba->GetObjRealID() > GameDefines::_infiniteID;
        InstantiateHuDun(static_cast<float>(shiba->Level + (hero ? GameDefines::HeroComperAniHigherLevel : 0)));
        Battle()._chaiQuanHuDunTurns = 6;
    }
}

void ChaiQuanWeapon::takeDamage(ATKAndDamage& enemy)
{
    // OnFixedStep skips a hidden disc, so after Hide the crossing would go unnoticed.
    if (CrossesCenter()) {
        RaiseShield(); // in one step it flies over the middle and hits
    }
    Weapon::takeDamage(enemy);
    Hide();
}

// --- piglet

void XiaoZhuWeapon::InitWeaponData(
    int damageType, Maybe<Node> shotAnimal, Maybe<Node> animalReboundFrom, bool initParticle, bool playInitWeaponAudio)
{
    constexpr int kOink = 150;
    Weapon::InitWeaponData(damageType, shotAnimal, animalReboundFrom, initParticle, playInitWeaponAudio);
    if (playInitWeaponAudio) {
        AudioManager::Instance().play(kOink, GetNode().WorldPosition());
    }
}

void XiaoZhuWeapon::OnFly1()
{
    constexpr int kDraws = 10000;
    Weapon::OnFly1();
    // A star value of 0.25 succeeds on draws below 2500 of 10000.
    if (IsStarred(Species::Piglet)
        && StarValue(Species::Piglet, 0) > static_cast<float>(SeededRandom(ChanceSeed()).Next(0, kDraws)) / kDraws) {
        chaofengTurns = ToInt(StarValue(Species::Piglet, 1));
        chaofengTarget = _attacker;
    }
}

void XiaoZhuWeapon::OnFixedStep()
{
    Weapon::OnFixedStep();
    if (!IsRetired() && weaponState == WeaponState::WaitForShot) {
        LieAlongArm();
    }
}

void XiaoZhuWeapon::takeDamage(ATKAndDamage& enemy)
{
    Weapon::takeDamage(enemy);
    Hide();
}
