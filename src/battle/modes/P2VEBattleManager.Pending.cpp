/*
 * Each body calls PENDING and gives an empty result. Where a reference is returned it is to a
 * function-local static, so it stays valid after the call, and IsEmpty answers true, so a caller
 * that asks first finds no battle.
 */
#include "battle/modes/P2VEBattleManager.h"

#include "core/Pending.h"

P2VEBattleManager& P2VEBattleManager::Instance()
{
    PENDING();
    static P2VEBattleManager none;
    return none;
}
bool P2VEBattleManager::IsEmpty()
{
    PENDING();
    return true;
}
void P2VEBattleManager::Release() { PENDING(); }
Maybe<const Data2VEBattleStage> P2VEBattleManager::BattleStageData() { return PENDING(); }
const std::vector<Ref<ATKAndDamage>>& P2VEBattleManager::AtkList()
{
    PENDING();
    static std::vector<Ref<ATKAndDamage>> none;
    return none;
}
Maybe<Node> P2VEBattleManager::Boss() { return PENDING(); }
void P2VEBattleManager::InitBoss(Node&) { PENDING(); }
void P2VEBattleManager::AccountBossContinueDamage() { PENDING(); }
void P2VEBattleManager::CheckFaceTo(bool) { PENDING(); }
void P2VEBattleManager::CheckSkill() { PENDING(); }
