/*
 * Gives each of the four chest and market tables its one shared instance through Singleton, which
 * callers reach by Instance().
 */
#include "tables/shops/ChestTables.h"
#include "core/Manager.h"

TableBoneMarketPrice& TableBoneMarketPrice::Instance() { return Singleton<TableBoneMarketPrice>::Instance(); }

TableDreamChest& TableDreamChest::Instance() { return Singleton<TableDreamChest>::Instance(); }

TableTotalChest& TableTotalChest::Instance() { return Singleton<TableTotalChest>::Instance(); }

TableHeroChest& TableHeroChest::Instance() { return Singleton<TableHeroChest>::Instance(); }
