/*
 * Describes the rows and readers for ranked play: grades, their rewards, streak bonuses, money
 * gain and the price of running away. A row class lists its fields in Columns(), and its reader
 * names the data in FileName(); where a row overrides OnReaded(), that step adjusts or checks the
 * fields after they are filled. Callers reach a reader through its Instance() and use the lookups
 * that some of the readers add.
 */
#pragma once

#include "tables/BaseTableReader.h"

/// The big groups of the grades.
enum class GroupName : int {
    // DataChampionConfig::big_group_id holds these numbers as a plain int, so a changed value
    // would no longer match the table's rows.
    木头段位 = 1,
    白银段位 = 2,
    黄金段位 = 3,
    翡翠段位 = 4,
    大师段位 = 5,
    冠军段位 = 6,
    水晶段位 = 7,
    王者段位 = 8,
};

class DataChampionGradeConfig : public BaseTableData {
public:
    uint32_t Grade_Id = 0;
    // Costs, ranges and additions stay as text and nothing here parses them, so a caller has to do
    // that before counting with them.
    std::string Grade_Name_Id, Grade_Cup_Icon, Grade_Chest_Icon, Grade_Cup_Bg_Color, Pvp_Pic, Matching_Cost,
        Addition_Exp, Account_Honor_Range, Account_Diamond_Range, Score_Range, Unlock_Frame_Id;

    static std::span<const Column> Columns()
    {
        using Row = DataChampionGradeConfig;
        // The array is static because the returned span doesn't own it; a local one would be gone
        // when the caller reads the span. The entries are member pointers without column names, so
        // their order has to follow the data.
        static const Column columns[] = { &Row::Grade_Id, &Row::Grade_Name_Id, &Row::Grade_Cup_Icon,
            &Row::Grade_Chest_Icon, &Row::Grade_Cup_Bg_Color, &Row::Pvp_Pic, &Row::Matching_Cost, &Row::Addition_Exp,
            &Row::Account_Honor_Range, &Row::Account_Diamond_Range, &Row::Score_Range, &Row::Unlock_Frame_Id };
        return columns;
    }
};

class TableChampionGradeConfig : public BaseTableReader<DataChampionGradeConfig> {
public:
    static TableChampionGradeConfig& Instance();
    std::string_view FileName() const override { return "championGradeConfigTable"; }
};

/// A reward for reaching a grade.
class DataRankStar : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t groupId = 0;
    Ints reward;
    // GetLimitGradeId() counts rows with state 1 alone. With groups 2 and 3 at state 1 and group 5
    // at state 0, it gives 3, while GetMsxGradeId() gives 5.
    int32_t state = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataRankStar;
        static const Column columns[] = { &Row::id, &Row::groupId, &Row::reward, &Row::state };
        return columns;
    }
    void OnReaded() override { CheckAwardString(reward); }
};

class TableRankStar : public BaseTableReader<DataRankStar> {
public:
    static TableRankStar& Instance();
    std::string_view FileName() const override { return "Event00_RankRewardTable"; }

    /// Rewards of higher grades show only once the player has reached this one.
    int GetLimitGradeId() const;
    // Ignores the state and the order of the rows; 0 when the table is empty.
    int GetMsxGradeId() const;
};

/// A grade of ranked play. The keys run from 1 with rising scores.
class DataChampionConfig : public BaseTableData {
public:
    // GetStarCountByScore() takes id - 1 to find the grade below, so the ids must follow the
    // scores without a gap, or the lower bound is lost.
    uint32_t id = 0;
    int32_t nextid = 0, grade_name_id = 0, grade_name_simple_id = 0;
    std::string grade_cup_icon, bg;
    // season_banana_add is multiplied by GameDefines::MONEY_RATE in OnReaded(), so users must not
    // apply the rate to it again.
    int32_t group_star_count = 0, win_score_add = 0, lose_score_decrease = 0, season_diamond_add = 0,
            season_banana_add = 0, win_medal_add = 0, win_banana_add = 0, R_award_multi = 0, SR_award_multi = 0,
            SSR_award_multi = 0;
    float min_banana_award_multi = 0, max_banana_award_multi = 0;
    Ints priceArr;
    int32_t reward_head_frame = 0;
    int32_t score_group_refer = 0; // the first score above the grade
    int32_t big_group_id = 0; // GroupName
    float R_rate_actor = 0, SR_rate_actor = 0, SSR_rate_actor = 0, R_rate_board = 0, SR_rate_board = 0,
          SSR_rate_board = 0, DivideRate = 0;
    int32_t ShareSeedAward = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataChampionConfig;
        static const Column columns[] = { &Row::id, &Row::nextid, &Row::grade_name_id, &Row::grade_name_simple_id,
            &Row::grade_cup_icon, &Row::bg, &Row::group_star_count, &Row::win_score_add, &Row::lose_score_decrease,
            &Row::season_diamond_add, &Row::season_banana_add, &Row::win_medal_add, &Row::win_banana_add,
            &Row::R_award_multi, &Row::SR_award_multi, &Row::SSR_award_multi, &Row::min_banana_award_multi,
            &Row::max_banana_award_multi, &Row::priceArr, &Row::reward_head_frame, &Row::score_group_refer,
            &Row::big_group_id, &Row::R_rate_actor, &Row::SR_rate_actor, &Row::SSR_rate_actor, &Row::R_rate_board,
            &Row::SR_rate_board, &Row::SSR_rate_board, &Row::DivideRate, &Row::ShareSeedAward };
        return columns;
    }
    void OnReaded() override;
};

class TableChampionConfig : public BaseTableReader<DataChampionConfig> {
public:
    static TableChampionConfig& Instance();
    std::string_view FileName() const override { return "PVPGroup"; }

    /// Nothing above the top grade.
    Maybe<const DataChampionConfig> GetGradeByScore(int score) const;
    /// One star for each hundred points above the grade's lower bound.
    int GetStarCountByScore(int score) const;
    /// The way to the next grade is never told.
    static int GetRestScoreReachNextGrade(int) { return 0; }
};

class DataPvpMoneyGain : public BaseTableData {
public:
    uint32_t Id = 0;
    // The bounds are text as well, and no lookup here matches a result against them.
    std::string Win_Min, Win_Max, Lose_Min, Lose_Max, Gain_Factor;

    static std::span<const Column> Columns()
    {
        using Row = DataPvpMoneyGain;
        static const Column columns[]
            = { &Row::Id, &Row::Win_Min, &Row::Win_Max, &Row::Lose_Min, &Row::Lose_Max, &Row::Gain_Factor };
        return columns;
    }
};

class TablePvpMoneyGain : public BaseTableReader<DataPvpMoneyGain> {
public:
    static TablePvpMoneyGain& Instance();
    std::string_view FileName() const override { return "pvpMoneyGainTable"; }
};

class DataRankWinStreak : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string Sreak, ScoreExtra;

    static std::span<const Column> Columns()
    {
        using Row = DataRankWinStreak;
        static const Column columns[] = { &Row::ID, &Row::Sreak, &Row::ScoreExtra };
        return columns;
    }
};

class TableRankWinStreak : public BaseTableReader<DataRankWinStreak> {
public:
    static TableRankWinStreak& Instance();
    std::string_view FileName() const override { return "RankWinStreakTable"; }
};

class DataRunAwayPrice : public BaseTableData {
public:
    uint32_t id = 0;
    // Taken as the data gives it: the row has no OnReaded() of its own, so no money rate is
    // applied here.
    int32_t price = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataRunAwayPrice;
        static const Column columns[] = { &Row::id, &Row::price };
        return columns;
    }
};

class TableRunAwayPrice : public BaseTableReader<DataRunAwayPrice> {
public:
    static TableRunAwayPrice& Instance();
    std::string_view FileName() const override { return "tableRunAwayPrice"; }
};

class DataStreakScoreAdd : public BaseTableData {
public:
    uint32_t id = 0;
    // A band runs from min to max with both ends included. GetAdditionScore() takes the first band
    // that fits, so overlapping bands would hide the later one, and a streak in no band adds 0.
    // With 3 to 5 adding 10, a streak of 5 gives 10.
    int32_t min = 0, max = 0, add = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataStreakScoreAdd;
        static const Column columns[] = { &Row::id, &Row::min, &Row::max, &Row::add };
        return columns;
    }
};

class TableStreakScoreAdd : public BaseTableReader<DataStreakScoreAdd> {
public:
    static TableStreakScoreAdd& Instance();
    std::string_view FileName() const override { return "tableStreakScoreAdditionTable"; }

    /// What a win brings on top at such a streak.
    int GetAdditionScore(int streak_count) const;
};
