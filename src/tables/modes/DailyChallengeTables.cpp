/*
 * Tells at what level a challenge type opens and what a paid sweep costs, from stage groups built
 * in OnInitialized and a price list for each type.
 */
#include "tables/modes/DailyChallengeTables.h"
#include "core/Manager.h"

TableStageDailyChallenge& TableStageDailyChallenge::Instance()
{
    return Singleton<TableStageDailyChallenge>::Instance();
}

TableTypeDailyChallenge& TableTypeDailyChallenge::Instance() { return Singleton<TableTypeDailyChallenge>::Instance(); }

int TableStageDailyChallenge::GetMinLevelByType(int stageType) const
{
    const auto stages = _stageDic.Find(stageType);
    // Takes the level of the group's first stage without comparing the rest, so the stage that
    // opens earliest has to come first.
    return stages ? stages->front()->unlockLevel : std::numeric_limits<int>::max();
}

int TableTypeDailyChallenge::GetCostCount(int stageType, int count) const
{
    const auto type = GetData(static_cast<uint32_t>(stageType));
    // Negative counts must be caught before the conversion to size_t below, where -1 would become
    // huge and pick the last price. The empty test keeps size() - 1 from wrapping.
    if (!type || type->sweepCost.empty() || count < 0) {
        return 0;
    }
    // Counts past the end keep the last price: with {10, 20, 50}, count 1 costs 20, and 2 and 7
    // both cost 50.
    return type->sweepCost[std::min<size_t>(count, type->sweepCost.size() - 1)];
}
