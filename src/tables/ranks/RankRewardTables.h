/*
 * Holds the row layouts and readers for rewards tied to ranking: awards by value or score,
 * competition mails, cups per rank and weekly awards. Rows are filled through the fields listed in
 * Columns(), and the competition rows then pass their award lists to CheckAwardString(). The list
 * lookups return pointers to the reader's rows, so the results are valid no longer than those
 * rows.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataAllRankAward : public BaseTableData {
public:
    uint32_t id = 0;
    // unlock has to be exceeded, not just reached, before GetRankAwardByStep() picks the row.
    int32_t type = 0, unlock = 0;
    Ints award;
    int32_t tipsId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataAllRankAward;
        static const Column columns[] = { &Row::id, &Row::type, &Row::unlock, &Row::award, &Row::tipsId };
        return columns;
    }
};

class TableAllRankAward : public BaseTableReader<DataAllRankAward> {
public:
    static TableAllRankAward& Instance();
    std::string_view FileName() const override { return "AllRankList"; }
    std::vector<const DataAllRankAward*> GetListRankAwardByType(int type) const
    {
        return Where([=](const DataAllRankAward& row) { return row.type == type; });
    }
    /// The last award that a value has passed.
    Maybe<const DataAllRankAward> GetRankAwardByStep(int type, int step) const;
};

class DataAllRankReward : public BaseTableData {
public:
    uint32_t ID = 0;
    // Both stay text, and no lookup on them is offered here.
    std::string Type, Rank;

    static std::span<const Column> Columns()
    {
        using Row = DataAllRankReward;
        static const Column columns[] = { &Row::ID, &Row::Type, &Row::Rank };
        return columns;
    }
};

class TableAllRankReward : public BaseTableReader<DataAllRankReward> {
public:
    static TableAllRankReward& Instance();
    std::string_view FileName() const override { return "AllRankReward"; }
};

class DataCompetitionAward : public BaseTableData {
public:
    uint32_t id = 0;
    // GetListByType() filters by type alone and leaves the scores to the caller.
    int32_t type = 0, desId = 0, score = 0;
    IntLists award;

    static std::span<const Column> Columns()
    {
        using Row = DataCompetitionAward;
        static const Column columns[] = { &Row::id, &Row::type, &Row::desId, &Row::score, &Row::award };
        return columns;
    }
    // Has to run after the columns are filled, since award holds its lists only then.
    void OnReaded() override { CheckAwardString(award); }
};

class TableCompetitionAward : public BaseTableReader<DataCompetitionAward> {
public:
    static TableCompetitionAward& Instance();
    std::string_view FileName() const override { return "event14_qiribipingAward"; }
    std::vector<const DataCompetitionAward*> GetListByType(int type) const
    {
        return Where([=](const DataCompetitionAward& row) { return row.type == type; });
    }
};

class DataCompetitionMail : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t type = 0, group = 0;
    // The first and last place that get the award, both included: {4, 10} covers 4 to 10.
    // GetMailAward() skips a row with fewer than two numbers.
    Ints interval;
    int32_t mailId = 0;
    IntLists award;

    static std::span<const Column> Columns()
    {
        using Row = DataCompetitionMail;
        static const Column columns[]
            = { &Row::id, &Row::type, &Row::group, &Row::interval, &Row::mailId, &Row::award };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award); }
};

class TableCompetitionMail : public BaseTableReader<DataCompetitionMail> {
public:
    static TableCompetitionMail& Instance();
    std::string_view FileName() const override { return "event14_qiribipingMail"; }
    /// Nothing for a place without an award.
    Maybe<const IntLists> GetMailAward(int type, int group, int rank) const;
};

class DataCupRule : public BaseTableData {
public:
    uint32_t id = 0;
    // Both ends count. AccountTotalCup() takes the first range that holds the rank and gives 0
    // outside the ranges, so an overlap would hide the later row.
    int32_t min = 0, max = 0, cup = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataCupRule;
        static const Column columns[] = { &Row::id, &Row::min, &Row::max, &Row::cup };
        return columns;
    }
};

class TableCupRule : public BaseTableReader<DataCupRule> {
public:
    static TableCupRule& Instance();
    std::string_view FileName() const override { return "rankToCupTable"; }
    /// The cups that a rank gives.
    int AccountTotalCup(int rank) const;
};

class DataWeeklyRankReward : public BaseTableData {
public:
    // GetNextAward() subtracts 1 from the id of the current row to reach the better places, so ids
    // must run without gaps from the best places down.
    uint32_t id = 0;
    // Both ends belong to the range, and rank_min is the better place. A player without a weekly
    // record has place 0, so a range that starts at 0 would give such a player an award.
    int32_t rank_min = 0, rank_max = 0, reward_counts = 0, quality = 0, seed_count = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataWeeklyRankReward;
        static const Column columns[]
            = { &Row::id, &Row::rank_min, &Row::rank_max, &Row::reward_counts, &Row::quality, &Row::seed_count };
        return columns;
    }
};

class TableWeeklyRankReward : public BaseTableReader<DataWeeklyRankReward> {
public:
    static TableWeeklyRankReward& Instance();
    std::string_view FileName() const override { return "TableTotalRankAward"; }
    // For the player's place of the week.
    Maybe<const DataWeeklyRankReward> GetCurAward() const;
    /// What the next better places get; nothing for the first one.
    Maybe<const DataWeeklyRankReward> GetNextAward() const;
};
