/*
 * Answers the wish look-ups: how many steps a number of wishes reaches within a group, which daily
 * offer fits a level, and how a slot is clamped to the table. It also hands out eight readers
 * through Singleton. SearhID() and GetDataByLevel() rely on rows in ascending order of WishNum and
 * Level and do no sorting themselves.
 */
#include "tables/events/WishTables.h"
#include "core/Manager.h"

TableWishDaily& TableWishDaily::Instance() { return Singleton<TableWishDaily>::Instance(); }

TableWishGift& TableWishGift::Instance() { return Singleton<TableWishGift>::Instance(); }

TableWishMission& TableWishMission::Instance() { return Singleton<TableWishMission>::Instance(); }

TableWishProcess& TableWishProcess::Instance() { return Singleton<TableWishProcess>::Instance(); }

TableWishShop& TableWishShop::Instance() { return Singleton<TableWishShop>::Instance(); }

TableWish& TableWish::Instance() { return Singleton<TableWish>::Instance(); }

TableWishTaskProcess& TableWishTaskProcess::Instance() { return Singleton<TableWishTaskProcess>::Instance(); }

TableWishTask& TableWishTask::Instance() { return Singleton<TableWishTask>::Instance(); }

// With 5 rows, slot 7 gives 4 and slot -1 gives 0. An empty table makes the upper bound -1, which
// the outer max turns into 0, so a result of 0 doesn't prove that a row exists.
int TableWish::GetID(int slot) const { return std::max(0, std::min(slot, static_cast<int>(Count()) - 1)); }

int TableWishProcess::GetWishNum(int groupID, int index) const
{
    const auto step = GetByIndex(groupID, index);
    return step ? step->WishNum : 0;
}

int TableWishProcess::SearhID(int groupID, int num, int& minNum, int& maxNum) const
{
    const std::vector<const DataWishProcess*> steps = List(groupID);
    // Counts down from the last step, so the first hit is the highest step reached. A num of 0 or
    // less skips the loop; without that, a step with WishNum 0 would count as reached. With steps
    // 10, 30 and 60, num 40 fails at 60 and stops at 30, returning 2 with bounds 30 and 60.
    for (size_t reached = num > 0 ? steps.size() : 0; reached > 0; --reached) {
        if (steps[reached - 1]->WishNum <= num) {
            minNum = steps[reached - 1]->WishNum;
            // After the last step both bounds are equal: num 75 in that example gives 60 and 60. A
            // caller that divides by their difference has to allow for 0.
            maxNum = reached < steps.size() ? steps[reached]->WishNum : minNum;
            return static_cast<int>(reached);
        }
    }
    return 0;
}

int TableWishTaskProcess::GetMaxLiveness() const
{
    // Starting from 0 makes 0 the result for an empty table.
    int most = 0;
    for (const DataWishTaskProcess& row : Values()) {
        most = std::max(most, row.liveness);
    }
    return most;
}

Maybe<const DataWishDaily> TableWishDaily::GetDataByLevel(int level) const
{
    Maybe<const DataWishDaily> offer;
    for (const DataWishDaily& row : Values()) {
        // The test on offer lets the first row through whatever its level, which makes it the
        // fallback. With levels 1, 10 and 20, level 15 takes 1, then 10, and stops at 20; level 0
        // keeps the row of level 1. Only an empty table gives an empty result.
        if (offer && row.Level > level) {
            break;
        }
        offer = row;
    }
    return offer;
}
