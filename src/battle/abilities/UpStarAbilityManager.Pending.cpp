/*
 * Defines members of UpStarAbilityManager that run PENDING() and leave the parts they are given
 * untouched, since those parameters have no names. Where a plain number has to come back, the body
 * drops the value of PENDING() and returns the damage, heal or hit points it was passed, or 1 for
 * a factor or a count. The members defined here are also defined in UpStarAbilityManager.cpp or
 * UpStarAbilityManager.Sticks.cpp, so a program can link this set or that one; both together break
 * the one-definition rule.
 */
#include "battle/abilities/UpStarAbilityManager.h"

#include "core/Pending.h"

float UpStarAbilityManager::GetAnimalAbilityValue(int, int, int) { return PENDING(); }
float UpStarAbilityManager::GetBoardAbilityValue(int, int, int) { return PENDING(); }
float UpStarAbilityManager::CheckUpStarBuffWhenATKInit(float hp, ATKAndDamage&)
{
    // Hit points come back unchanged, so a part starts with what the caller worked out.
    PENDING();
    return hp;
}
void UpStarAbilityManager::Init龙鳞棍(ATKAndDamage&) { PENDING(); }
float UpStarAbilityManager::CheckMianYangDecreaseDamage(ATKAndDamage&) { return PENDING(); }
float UpStarAbilityManager::CheckXiongMaoDecreaseDamage(ATKAndDamage&) { return PENDING(); }
float UpStarAbilityManager::CheckShanYangDecreaseDamage(ATKAndDamage&) { return PENDING(); }
float UpStarAbilityManager::Check钢甲棍DecreaseDamage(ATKAndDamage&) { return PENDING(); }
float UpStarAbilityManager::Check火焰棍UpStar(ATKAndDamage&) { return PENDING(); }
float UpStarAbilityManager::Check铁锁棍DecreaseDamage(ATKAndDamage&)
{
    // The answer is a factor of the hit, so 1 keeps all of it, where 0 would wipe it out.
    PENDING();
    return 1;
}
float UpStarAbilityManager::Check合金棍DecreaseDamage(ATKAndDamage&)
{
    PENDING();
    return 1;
}
bool UpStarAbilityManager::Check岩石棍DecreaseDamage(ATKAndDamage&) { return PENDING(); }
bool UpStarAbilityManager::Check麻绳棍DecreaseDamage(ATKAndDamage&) { return PENDING(); }
float UpStarAbilityManager::Check龙鳞棍DecreaseDamage(ATKAndDamage&, float damage)
{
    PENDING();
    return damage;
}
float UpStarAbilityManager::TryDealXueYueGun(float damage, ATKAndDamage&)
{
    PENDING();
    return damage;
}
float UpStarAbilityManager::CheckCangShuRecoverDebuff(float count, ATKAndDamage&)
{
    PENDING();
    return count;
}
void UpStarAbilityManager::CheckNaMiGunRecover(ATKAndDamage&) { PENDING(); }
float UpStarAbilityManager::KuangLeiGunDamage(ATKAndDamage&) { return PENDING(); }
void UpStarAbilityManager::CheckLingNengGunHuDun(ATKAndDamage&, ATKAndDamage&) { PENDING(); }
void UpStarAbilityManager::CheckLingNengGunHuDunStartGame(ATKAndDamage&, ATKAndDamage&) { PENDING(); }
void UpStarAbilityManager::CheckEShaGun(ATKAndDamage&) { PENDING(); }
int UpStarAbilityManager::GetKaoLaRecouverObjCounts()
{
    // One is also what the full count comes to when there is no last attacker.
    PENDING();
    return 1;
}
int UpStarAbilityManager::GetEShaEffID(ATKAndDamage&) { return PENDING(); }
float UpStarAbilityManager::CheckWeaponSpeed(ATKAndDamage&)
{
    // A factor of the launch speed: 1 leaves the speed as it is.
    PENDING();
    return 1;
}
float UpStarAbilityManager::CheckLongMaoRate(ATKAndDamage&) { return PENDING(); }
float UpStarAbilityManager::CheckLongBaoBaoATNAdd(ATKAndDamage&) { return PENDING(); }
float UpStarAbilityManager::GetEShaGunAdd(ATKAndDamage&) { return PENDING(); }
bool UpStarAbilityManager::Check龙鳞棍Invincible(ATKAndDamage&, Weapon&) { return PENDING(); }
void UpStarAbilityManager::CheckKuangLeiGunDamage(ATKAndDamage&, ATKAndDamage&) { PENDING(); }
