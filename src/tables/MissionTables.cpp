/*
 * Defines the accessors of the mission, achievement and liveness tables. TableMission,
 * TableMissionNew and TableMissionMain are distinct types and so distinct Singleton objects; a row
 * looked up in one says nothing about the same id in another.
 */
#include "tables/MissionTables.h"
#include "core/Manager.h"

TableAchieveExp& TableAchieveExp::Instance() { return Singleton<TableAchieveExp>::Instance(); }

TableAchievement& TableAchievement::Instance() { return Singleton<TableAchievement>::Instance(); }

TableLiveness& TableLiveness::Instance() { return Singleton<TableLiveness>::Instance(); }

TableMissionNew& TableMissionNew::Instance() { return Singleton<TableMissionNew>::Instance(); }

TableMissionMain& TableMissionMain::Instance() { return Singleton<TableMissionMain>::Instance(); }

TableRefreshMission& TableRefreshMission::Instance() { return Singleton<TableRefreshMission>::Instance(); }

TableMission& TableMission::Instance() { return Singleton<TableMission>::Instance(); }
