/*
 * Gives callers the growth, star power, level and level break tables, each as the one reader that
 * Singleton holds for its class.
 */
#include "tables/UnitLevelTables.h"
#include "core/Manager.h"

TableActorGrowth& TableActorGrowth::Instance() { return Singleton<TableActorGrowth>::Instance(); }

TableStarPower& TableStarPower::Instance() { return Singleton<TableStarPower>::Instance(); }

TableUnitLevel& TableUnitLevel::Instance() { return Singleton<TableUnitLevel>::Instance(); }

TableLevelBreak& TableLevelBreak::Instance() { return Singleton<TableLevelBreak>::Instance(); }
