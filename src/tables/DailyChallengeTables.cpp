/*
 * Hands out the shared readers of the daily challenge's stage and type tables.
 */
#include "tables/DailyChallengeTables.h"
#include "core/Manager.h"

TableStageDailyChallenge& TableStageDailyChallenge::Instance()
{
    return Singleton<TableStageDailyChallenge>::Instance();
}

TableTypeDailyChallenge& TableTypeDailyChallenge::Instance() { return Singleton<TableTypeDailyChallenge>::Instance(); }
