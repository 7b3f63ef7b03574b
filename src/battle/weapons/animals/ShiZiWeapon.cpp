/*
 * Locks a weapon onto one target, marks it, and keeps the damage from others while that target
 * lives. InitWeaponData settles the target and creates the mark, which EndLock removes at the
 * launch, on a copy or at destruction. The damage methods look at the target and the attacker's
 * counters afresh whenever they are asked.
 */
#include "battle/weapons/animals/ShiZiWeapon.h"

#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/stages/TutorialStageTables.h"

void ShiZiWeapon::InitWeaponData(
    int damageType, Maybe<Node> shotAnimal, Maybe<Node> animalReboundFrom, bool initParticle, bool playInitWeaponAudio)
{
    constexpr int kMark = 187;
    Weapon::InitWeaponData(damageType, shotAnimal, animalReboundFrom, initParticle, playInitWeaponAudio);
    if (GameConfige::stageID == GameDefines::PeakFightStageId) {
        // Has to come before TrackTarget is set, because it changes only initTrackTarget.
        LockAsTaught();
    }
    TrackTarget = initTrackTarget;
    if (TrackTarget && playInitWeaponAudio) {
        effID = ParticleManager::Instance().CreateParticleEffect(*TrackTarget, kMark, true, true, true);
        Start(DelayPlayLockAudio());
    }
}

void ShiZiWeapon::LockAsTaught()
{
    const Maybe<const DataStageNewbee> lesson
        = TableStageNewbee::Instance().GetStageNewbeeData(GameConfige::stageID, Battle().Turns());
    // The loop doesn't stop at a match, so the last matching part becomes the target.
    for (const Ref<ATKAndDamage>& part : Battle().RightATKList()) {
        if (lesson && part && part->ATKID == lesson->targetAtkID) {
            initTrackTarget = part->GetBodyTrans();
        }
    }
}

Routine ShiZiWeapon::DelayPlayLockAudio()
{
    constexpr int kLocked = 164;
    co_await Seconds(0.6f);
    // The weapon may have been launched during the wait, and then the sound would come too late.
    if (weaponState == WeaponState::WaitForShot) {
        AudioManager::Instance().play(kLocked);
    }
}

void ShiZiWeapon::EndLock()
{
    if (effID > 0) {
        // Setting the number to 0 along with the call makes a second EndLock harmless, as when the
        // launch is followed by OnDestroy.
        ParticleManager::Instance().EndParticleEffect(std::exchange(effID, 0));
    }
}

void ShiZiWeapon::CopyWeapon(Weapon& target)
{
    Weapon::CopyWeapon(target);
    static_cast<ShiZiWeapon&>(target).EndLock();
}

void ShiZiWeapon::OnFly1()
{
    Weapon::OnFly1();
    EndLock();
}

void ShiZiWeapon::takeDamage(ATKAndDamage& enemy)
{
    Weapon::takeDamage(enemy);
    Hide();
}

float ShiZiWeapon::Get表内伤害(ATKAndDamage& em)
{
    // A target that is lost or has no Hp left lifts the restriction, and the weapon hurts others
    // as usual.
    const Maybe<ATKAndDamage> prey = TrackTarget ? TrackTarget->GetAbove<ATKAndDamage>() : nullptr;
    return prey && prey->Hp > 0 && prey.Get() != &em ? 0 : Weapon::Get表内伤害(em);
}

float ShiZiWeapon::Get伤害倍数(ATKAndDamage& enemyATK)
{
    const Maybe<AnimalATKAndDamage> lion = Attacker();
    // Tripling needs the lion's first attack, no ability attacks this turn and the lion's own
    // damage type. A factor of 1.2 then becomes 3.6.
    const bool first = lion && lion->AttackTimes == 1 && lion->CurTurnAbilityAttackTimes() == 0
        && _damageType == DamageType::狮子武器;
    return Weapon::Get伤害倍数(enemyATK) * (first ? 3.f : 1.f);
}
