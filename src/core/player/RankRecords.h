#pragma once

#include "core/player/PlayerEvents.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerScores.h"

/// The player's area of the championship.
struct PlayerScores::AreaData {
    struct UserData {
        int rank = 0;
        int userid = 0;
        std::string username;
        int score = 0;
        int level = 0;
        std::string province;
        int sex = 0;
    };

    int area_id = 0;
    int grade_id = 0;
    int grade_reward_honor = 0, grade_reward_diamond = 0;
    std::string rest_season_time;
    std::vector<UserData> user_list, king_group_list;
    int myrank_group = 0, myrank_champion = 0;
    int championShip_ID = 0;
    int fight_count = 0;
};

struct PlayerScores::TopPlayerData {
    struct TopPlayer {
        int userid = 0;
        std::string name;
        int score = 0;
        int level = 0;
        std::string region;
        std::string guildName;
        int guildMedalId = 0;
    };

    int64_t server_rank_open_time = 0;
    bool server_rank_is_open = false;
    int MyRank = 0;
    std::vector<TopPlayer> user_list;

    /// Highest score first.
    void sortUserList();
};

enum class EOtherRankType : int;

struct PlayerScores::OtherRankData {
    struct OtherRankUser {
        int id = 0;
        std::string name;
        int gradeid = 0;
        int value = 0;
        std::string region;
        int sex = 0;
        int level = 0;
        std::string guildName;
    };
    struct RankAndScore {
        int score = 0;
        int rank = 0;
    };
    using Users = std::vector<OtherRankUser>;

    Users user_ranks_prop, user_ranks_wizzle, user_ranks_sniper, user_ranks_level, user_ranks_pop, user_ranks_achiv,
        user_ranks_stage, user_ranks_money;
    Users StageSocre_list, FormationPower_list, ItemTypes_list, MonthWinCounts_list, Month_popularity_list,
        BestScore_list, LastDayArcade_list, TodayArcade_list;
    Users TrialTowerList, CatPowerList, DogPowerList, MagicStoneLevelList, StickPowerList, StageCustomsList;
    EOtherRankType asked_rankType = {};
    Dict<int, RankAndScore> otherRankDic; // the player's own, by kind of ranking
    Dict<int, int64_t> requestOtherRankCdDic; // by kind, when it was last asked for: seconds since the start
};

/// One player in a ranking of power: books, stars, props, weapons or beasts.
struct PlayerPower::PowerRankData {
    int UserId = 0;
    int Power = 0;
    int Rank = 0;
    std::string Name, GuildName;
};

struct PlayerEvents::RankActivityData {
    int UserId = 0;
    int RankId = 0;
    int Score = 0;
    int TypeId = 0, SubType = 0;
    int BlockId = 0;
    std::string Name;
};

/// A past ranked season.
struct PlayerScores::SeasonData {
    int season_id = 0;
    int season_score = 0; // the rank that the player reached
    int season_grade = 0;
};
