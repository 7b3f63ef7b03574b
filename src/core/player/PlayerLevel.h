/*
 * Keeps progress in public fields from which the bonus getters calculate on demand. Since no sum
 * is stored, a change to `GradeLevel`, `GradeRightLevels` or `GradeEncourages` shows in the next
 * call.
 */
#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "base/Maybe.h"
#include "core/player/AttributeDic.h"

#include <cstdint>
#include <set>
#include <string>
#include <vector>

/// Level, experience, grade and achievements.
class PlayerLevel {
public:
    /// Of the current `PlayerData`.
    static PlayerLevel& Instance();

    struct GradeEvent {
        int id = 0;
        int state = 0;
    };
    struct LevelEvent {
        int id = 0;
        int state = 0;
        int64_t onsale_end_time = 0;
    };

    int AchieveLevel() const;
    AttributeDic GetGradeRightDic() const;
    float GetGradeParamByType(int type) const;
    // Draws on `GradeEncourages` alone; the rights from `GradeRightLevels` and `GradeLevel` are in
    // `GetGradeRightDic`.
    AttributeDic GetGradeRightAttributes() const;
    void RefreshGradeEvent(int id, int state);
    void RefrshLevelEvent(int id, int state, int64_t onsale_end_time);

    int Level = 0;
    int CurrentLevel = 0; // what the player was last shown
    int64_t Exp = 0;
    int AchieveRank = 0, AchievePoint = 0;
    std::string AchieveIconStr, ShowAchieveStr, ShowStoneStr;
    int64_t CurrentExp = 0, GradeEventEndTime = 0, MinLevelEventEndTime = 0;
    int TodayGainExpFromFight = 0, expState = 0, TodayLevel = 0, YesterDayLevel = 0, GradeLevel = 0;
    DateTime LastDailyGradeTime;
    std::vector<Ptr<GradeEvent>> GradeEventList;
    std::vector<Ptr<LevelEvent>> LevelEventList;
    // `GradeRightLevels` maps the id of a right to its level, counted from 1.
    Dict<int, int> GradeRightLevels, GradeUsedDic;
    // Being a set, it lets each id add its bonus just once, however often it is inserted.
    std::set<int> GradeEncourages;

protected:
    ~PlayerLevel() = default;
};
