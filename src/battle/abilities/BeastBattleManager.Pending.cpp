/*
 * Holds bodies for access to the beast manager, its release, both gauges and the gains from turns,
 * kills and deaths. Each goes through PENDING(), and the getters return its result as an int.
 */
#include "battle/abilities/BeastBattleManager.h"

#include "core/Pending.h"

BeastBattleManager& BeastBattleManager::Instance()
{
    PENDING();
    // Building this object runs Init() through the constructor.
    static BeastBattleManager none;
    return none;
}
void BeastBattleManager::Release() { PENDING(); }
int BeastBattleManager::LeftPower() const { return PENDING(); }
int BeastBattleManager::RightPower() const { return PENDING(); }
void BeastBattleManager::SetLeftPower(int) { PENDING(); }
void BeastBattleManager::SetRightPower(int) { PENDING(); }
void BeastBattleManager::OnGameStart() { PENDING(); }
void BeastBattleManager::OnTurnStartAddPower() { PENDING(); }
void BeastBattleManager::OnKillAddPower(ATKAndDamage&) { PENDING(); }
void BeastBattleManager::OnDeathAddPower(ATKAndDamage&) { PENDING(); }
