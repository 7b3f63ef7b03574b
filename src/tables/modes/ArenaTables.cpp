/*
 * Works out when a tournament stage begins and ends in the current week, and finds awards by type
 * and rank. Times are counted from the current Monday at each call, so a stored result goes stale
 * when the week turns. The award lookups filter the table's rows and refer to them instead of
 * copying them.
 */
#include "tables/modes/ArenaTables.h"
#include "core/Manager.h"
#include "util/Time.h"

TableBattlefieldMission& TableBattlefieldMission::Instance() { return Singleton<TableBattlefieldMission>::Instance(); }

TableBattlefieldRank& TableBattlefieldRank::Instance() { return Singleton<TableBattlefieldRank>::Instance(); }

TableBattlefieldReward& TableBattlefieldReward::Instance() { return Singleton<TableBattlefieldReward>::Instance(); }

TableBattlefieldShop& TableBattlefieldShop::Instance() { return Singleton<TableBattlefieldShop>::Instance(); }

TableNewPVPAward& TableNewPVPAward::Instance() { return Singleton<TableNewPVPAward>::Instance(); }

TableNewPVPSchedule& TableNewPVPSchedule::Instance() { return Singleton<TableNewPVPSchedule>::Instance(); }

TableNewPvPShop& TableNewPvPShop::Instance() { return Singleton<TableNewPvPShop>::Instance(); }

namespace {

/// [day, hour, minute] of this week; Monday is day 1.
DateTime ThisWeek(const Ints& time)
{
    // Day and hour are both required. A shorter list gives the default DateTime, the same answer
    // as a stage without a row.
    if (time.size() < 2) {
        return {};
    }
    const int minutes = time.size() > 2 ? time[2] : 0;
    // Day 1 is Monday itself, so one is taken off: [3, 20, 30] adds 2 days, 20 hours and 30
    // minutes, which makes Wednesday 20:30. The numbers aren't limited, so day 8 falls on the next
    // Monday.
    return Util::GetCurrentMondayTime().AddDays(time[0] - 1).AddHours(time[1]).AddMinutes(minutes);
}

}

DateTime TableNewPVPSchedule::GetStartTimeByType(int type) const
{
    // The stage type is used directly as the key of the row.
    const auto stage = GetData(type);
    return stage ? ThisWeek(stage->TimeBegin) : DateTime();
}

DateTime TableNewPVPSchedule::GetEndTimeByType(int type) const
{
    const auto stage = GetData(type);
    return stage ? ThisWeek(stage->TimeFinish) : DateTime();
}

std::vector<const DataNewPVPAward*> TableNewPVPAward::GetDataByTypeAwardType(int dataType, int awardType) const
{
    // These pointers refer to rows held by the table and are valid only as long as those rows are.
    auto awards = Where([=](const DataNewPVPAward& row) { return row.Type == dataType && row.AwardType == awardType; });
    // Ascending; awards of equal rank keep the order in which Where gave them.
    std::ranges::stable_sort(awards, {}, &DataNewPVPAward::Rank);
    return awards;
}

Maybe<const DataNewPVPAward> TableNewPVPAward::GetDataByTypeRank(int dataType, int awardType, int rank) const
{
    // The rank must match exactly: with rows for ranks 1, 2 and 10, asking for 5 finds nothing.
    return First([=](const DataNewPVPAward& row) {
        return row.Type == dataType && row.AwardType == awardType && row.Rank == rank;
    });
}
