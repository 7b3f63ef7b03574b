/*
 * Defines how callers reach the forest tables of Event17: each Instance forwards to Singleton for
 * its own class and returns a reference, not a copy. A table added here needs its own Singleton
 * type argument.
 */
#include "tables/ForestTables.h"
#include "core/Manager.h"

TableEvent17ForestMora& TableEvent17ForestMora::Instance() { return Singleton<TableEvent17ForestMora>::Instance(); }

TableEvent17ForestProbability& TableEvent17ForestProbability::Instance()
{
    return Singleton<TableEvent17ForestProbability>::Instance();
}

TableEvent17ForestQA& TableEvent17ForestQA::Instance() { return Singleton<TableEvent17ForestQA>::Instance(); }

TableEvent17_ForestSeed& TableEvent17_ForestSeed::Instance() { return Singleton<TableEvent17_ForestSeed>::Instance(); }

TableEvent17_ForestStore& TableEvent17_ForestStore::Instance()
{
    return Singleton<TableEvent17_ForestStore>::Instance();
}
