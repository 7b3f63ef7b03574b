/*
 * Provides the shared readers of the battlefield and new PVP tables. Each `Instance()` asks
 * `Singleton` for its own table type, so the tables share no reader among themselves. A further
 * table declared in the header needs its own definition here.
 */
#include "tables/ArenaTables.h"
#include "core/Manager.h"

TableBattlefieldMission& TableBattlefieldMission::Instance() { return Singleton<TableBattlefieldMission>::Instance(); }

TableBattlefieldRank& TableBattlefieldRank::Instance() { return Singleton<TableBattlefieldRank>::Instance(); }

TableBattlefieldReward& TableBattlefieldReward::Instance() { return Singleton<TableBattlefieldReward>::Instance(); }

TableBattlefieldShop& TableBattlefieldShop::Instance() { return Singleton<TableBattlefieldShop>::Instance(); }

TableNewPVPAward& TableNewPVPAward::Instance() { return Singleton<TableNewPVPAward>::Instance(); }

TableNewPVPSchedule& TableNewPVPSchedule::Instance() { return Singleton<TableNewPVPSchedule>::Instance(); }

TableNewPvPShop& TableNewPvPShop::Instance() { return Singleton<TableNewPvPShop>::Instance(); }
