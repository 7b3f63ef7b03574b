/*
 * Gives the fund tables their access points. Each Instance returns what Singleton holds for its
 * class, so the header only declares the accessors and this source brings in core/Manager.h for
 * them.
 */
#include "tables/FundTables.h"
#include "core/Manager.h"

TableGrowFund& TableGrowFund::Instance() { return Singleton<TableGrowFund>::Instance(); }

TableLevelFund& TableLevelFund::Instance() { return Singleton<TableLevelFund>::Instance(); }

TableRankFund& TableRankFund::Instance() { return Singleton<TableRankFund>::Instance(); }

TableTowerFund& TableTowerFund::Instance() { return Singleton<TableTowerFund>::Instance(); }

TableEvent15_MouthFund& TableEvent15_MouthFund::Instance() { return Singleton<TableEvent15_MouthFund>::Instance(); }

TableBeastFund& TableBeastFund::Instance() { return Singleton<TableBeastFund>::Instance(); }
