/*
 * Holds the duel scores, streaks and season records as public fields, with a few methods that
 * derive values from them. The larger records are only declared here and held through pointers, so
 * code that opens one needs its definition.
 */
#pragma once

#include "base/DateTime.h"
#include "base/Maybe.h"

#include <cstdint>
#include <string>
#include <vector>

// The fixed underlying type lets the enum be stored by value below without its list of values.
enum class GameType : int;

/// Scores, wins, streaks and seasons of the duels.
class PlayerScores {
public:
    /// Of the current `PlayerData`.
    static PlayerScores& Instance();

    struct AreaData;
    struct OtherRankData;
    struct SeasonData;
    struct TopPlayerData;

    int Group() const;
    int SumBattleTimesFromBeginning() const;
    void UpdateSeasons(int id, int rank, int grade);

    int Popularity = 0, RankScore = 0, Score_normal = 0, Bestscore = 0, TopPlayerRank = 0, FriendRank = 0,
        Win_sniper = 0, Lose_sniper = 0, Win_wizzle = 0, Lose_wizzle = 0, Win_Arcade = 0, Lose_Arcade = 0, SumWin = 0,
        SumLose = 0;
    double SumOnlineMinutes = 0;
    int TodayOtherModeBattleCounts = 0, Stage_AI_IQ = 50;
    // The empty braces give the value 0, whether or not the enum has a name for it.
    GameType Cur_Matching_GameType = {}; // the search that is running
    int64_t LastOthermodeAddTime = 0, WeeklyAccountEndTime = 0;
    int _topPlayerCup = 0, OtherModeWinStreak = 0, _dayotherModelWinStreak = 0, _todayWinRankGameTimes = 0,
        MaxWinStreak = 0, CurWinStreak = 0, CurLoseStreak = 0, OpenOneYuanPay = 0, relaxWinCountFromBeginning = 0,
        relaxLoseCountFromBeginning = 0, _lastOtherModeWinStreak = 0, _last_season_score = 0, _last_season_rank = 0,
        RankAndRelaxWinTimesToday = 0;
    std::string _last_big_season_details;
    DateTime SeasonEndTime;
    Ptr<AreaData> my_areaData;
    Ptr<TopPlayerData> my_topPlayerData, my_RankingAward;
    Ptr<OtherRankData> my_otherRankData;
    // UpdateSeasons finds entries by season_id and adds the ones it lacks.
    std::vector<Ptr<SeasonData>> seasons;

protected:
    ~PlayerScores() = default;
};
