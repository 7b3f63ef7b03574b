/*
 * Adds up the bonuses of the player's grade from table rows and keeps the event lists current. The
 * sums are rebuilt on each call from the ids and levels held in the class, and rows that are
 * missing or too short are skipped.
 */
#include "core/player/PlayerLevel.h"
#include "core/player/ServerLists.h"
#include "features/missions/AchievementManager.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/ranks/GradeRightTables.h"

int PlayerLevel::AchieveLevel() const { return AchievementManager::Instance().GetStanding().level; }

AttributeDic PlayerLevel::GetGradeRightDic() const
{
    AttributeDic rights;
    for (const auto& [id, level] : GradeRightLevels) {
        const auto right = TableGradeRight::Instance().GetData(id);
        // Levels count from 1, so level 1 reads `Param[0]`. Level 0 wraps around to a huge index
        // that the size check rejects.
        if (const auto place = static_cast<size_t>(level - 1); right && place < right->Param.size()) {
            rights[right->Right] += right->Param[place];
        }
    }
    // Grades accumulate: at `GradeLevel` 3 the rows 1, 2 and 3 all contribute.
    for (int level = 1; level <= GradeLevel; ++level) {
        const auto grade = TableGradeLevel::Instance().GetData(level);
        if (grade && grade->BigRight.size() >= 2) {
            rights[ToInt(grade->BigRight[0])] += grade->BigRight[1];
        }
    }
    return rights;
}

// Builds the whole dictionary for one value; to read several types, call `GetGradeRightDic` once
// instead.
float PlayerLevel::GetGradeParamByType(int type) const { return GetGradeRightDic().Get(type); }

AttributeDic PlayerLevel::GetGradeRightAttributes() const
{
    AttributeDic attributes;
    for (const int id : GradeEncourages) {
        const auto row = TableGradeEncourage::Instance().GetData(id);
        if (row && row->Encourage.size() >= 2) {
            attributes[ToInt(row->Encourage[0])] += row->Encourage[1];
        }
    }
    return attributes;
}

void PlayerLevel::RefreshGradeEvent(int id, int state)
{
    // Ids that the table doesn't know are ignored here, whereas `RefrshLevelEvent` takes any id.
    if (TableGradeEvent::Instance().ContainsKey(id)) {
        ServerLists::FindOrAdd(GradeEventList, &GradeEvent::id, id)->state = state;
    }
}

void PlayerLevel::RefrshLevelEvent(int id, int state, int64_t onsale_end_time)
{
    const auto event = ServerLists::FindOrAdd(LevelEventList, &LevelEvent::id, id);
    event->state = state;
    event->onsale_end_time = onsale_end_time;
}
