/*
 * Defines how callers reach the token tables. Each Instance passes on the Singleton of its own
 * class, so callers in different places work with the same reader and the same rows, and no state
 * is kept in the functions here.
 */
#include "tables/TokenTables.h"
#include "core/Manager.h"

TableTokenLevelReward& TableTokenLevelReward::Instance() { return Singleton<TableTokenLevelReward>::Instance(); }

TableTokenLevelRewardCycle& TableTokenLevelRewardCycle::Instance()
{
    return Singleton<TableTokenLevelRewardCycle>::Instance();
}

TableUserTokenWeeklyMission& TableUserTokenWeeklyMission::Instance()
{
    return Singleton<TableUserTokenWeeklyMission>::Instance();
}

TableUserTokenUltimateMission& TableUserTokenUltimateMission::Instance()
{
    return Singleton<TableUserTokenUltimateMission>::Instance();
}

TableUserTokenDailyObject& TableUserTokenDailyObject::Instance()
{
    return Singleton<TableUserTokenDailyObject>::Instance();
}

TableJadeToken& TableJadeToken::Instance() { return Singleton<TableJadeToken>::Instance(); }

TableSoulToken& TableSoulToken::Instance() { return Singleton<TableSoulToken>::Instance(); }
