/*
 * Binds the newcomer mission and event tables to their singletons and answers two questions about
 * the day-based goals: which are open on a given day, and what the last day is. Both answers are
 * worked out from the rows at each call.
 */
#include "tables/missions/NewcomerTables.h"
#include "core/Manager.h"

TableActorGrowthMission& TableActorGrowthMission::Instance() { return Singleton<TableActorGrowthMission>::Instance(); }

TableMeleeMission& TableMeleeMission::Instance() { return Singleton<TableMeleeMission>::Instance(); }

TableLevelEvent& TableLevelEvent::Instance() { return Singleton<TableLevelEvent>::Instance(); }

TableGradeEvent& TableGradeEvent::Instance() { return Singleton<TableGradeEvent>::Instance(); }

TableMissionDetail_WuZi& TableMissionDetail_WuZi::Instance() { return Singleton<TableMissionDetail_WuZi>::Instance(); }

TableMissionExtra_WuZi& TableMissionExtra_WuZi::Instance() { return Singleton<TableMissionExtra_WuZi>::Instance(); }

TableNewbeeDayMission& TableNewbeeDayMission::Instance() { return Singleton<TableNewbeeDayMission>::Instance(); }

TableChengZhangZhiLu& TableChengZhangZhiLu::Instance() { return Singleton<TableChengZhangZhiLu>::Instance(); }

std::vector<int> TableNewbeeDayMission::GetDataListByType(int type, int day) const
{
    std::vector<int> ids = MissionParam::OfKind(*this, &DataNewbeeDayMission::paramList, type);
    // A goal whose unlock day equals the asked day stays: on day 3 the goals of days 1 to 3 remain
    // and one of day 4 goes. The lookup is used untested because the ids come from this same
    // table.
    std::erase_if(ids, [&](int id) { return GetData(id)->unlockDay > day; });
    return ids;
}

int TableNewbeeDayMission::GetMaxDay() const
{
    // Starting at 0 gives an empty table the answer 0.
    int last = 0;
    for (const DataNewbeeDayMission& row : Values()) {
        last = std::max(last, row.unlockDay);
    }
    return last;
}
