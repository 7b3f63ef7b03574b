/*
 * Reads six fund tables, five of which share FundTable. That template takes the member that holds
 * the turn as a parameter, groups the rows by it in OnInitialized, and answers from that grouping
 * for the highest turn, a turn's rows and its product. The sixth, TableEvent15_MouthFund, has no
 * turns and groups by edition instead. Both groupings hold pointers to rows and are empty until
 * OnInitialized has run, so look-ups have to wait for it.
 */
#pragma once

#include "tables/BaseTableReader.h"
#include "tables/events/EventGroups.h"

/// Funds are offered in turns. Each turn has rows of its own, which name the product that pays for it.
template <class Row, int32_t Row::* turn> class FundTable : public BaseTableReader<Row> {
public:
    using Turns = typename BaseTableReader<Row>::Groups;

    // this-> is needed because GroupBy belongs to a base that depends on Row, where plain names
    // aren't looked up. A derived table that overrides OnInitialized has to call this one, or its
    // turns stay empty.
    void OnInitialized() override { _dic = this->GroupBy(turn); }

    /// The highest turn.
    int MaxType() const
    {
        // Starting from 0 makes 0 the answer for an empty table; turns 1, 3 and 2 give 3.
        int most = 0;
        for (const auto& [type, rows] : _dic) {
            most = std::max(most, type);
        }
        return most;
    }
    // Returns a list of its own, so a caller may filter it, as TableBeastFund does.
    std::vector<const Row*> GetListByType(int type) const { return _dic.Get(type); }
    /// 0 for a turn that doesn't exist.
    int GetRechargeIdByType(int type) const
    {
        const auto rows = _dic.Find(type);
        // The first row speaks for the whole turn, so all its rows have to name the same product.
        return rows ? rows->front()->rechargeId : 0;
    }

private:
    Turns _dic;
};

class DataGrowFund : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t need_stage = 0;
    // A single award, while awardSuper holds a list of them.
    Ints awardCommon;
    IntLists awardSuper;
    std::string targetName;
    int32_t group = 0, rechargeId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataGrowFund;
        static const Column columns[] = { &Row::id, &Row::need_stage, &Row::awardCommon, &Row::awardSuper,
            &Row::targetName, &Row::group, &Row::rechargeId };
        return columns;
    }
    void OnReaded() override
    {
        CheckAwardString(awardCommon);
        CheckAwardString(awardSuper);
    }
};

// The turn is in group here, as in the tower fund; the level, rank and beast funds keep it in
// type.
class TableGrowFund : public FundTable<DataGrowFund, &DataGrowFund::group> {
public:
    static TableGrowFund& Instance();
    std::string_view FileName() const override { return "Event05_GrowFundTable"; }
    int GetMaxType() const { return MaxType(); }
};

class DataLevelFund : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t needLevel = 0;
    Ints Awards;
    IntLists SuperAwards;
    std::string Name;
    int32_t type = 0, rechargeId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataLevelFund;
        static const Column columns[]
            = { &Row::ID, &Row::needLevel, &Row::Awards, &Row::SuperAwards, &Row::Name, &Row::type, &Row::rechargeId };
        return columns;
    }
    void OnReaded() override
    {
        CheckAwardString(Awards);
        // The test counts awards, not numbers: {{1, 500}} stays as read, while {{1, 500}, {2, 3}}
        // goes through whole, first entry included.
        if (SuperAwards.size() > 1) { // a single one is in money as it stands
            CheckAwardString(SuperAwards);
        }
    }
};

class TableLevelFund : public FundTable<DataLevelFund, &DataLevelFund::type> {
public:
    static TableLevelFund& Instance();
    std::string_view FileName() const override { return "Event05_LevelFundTable"; }
    int GetMaxGroup() const { return MaxType(); }
};

class DataRankFund : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t needGroup = 0;
    Ints Awards;
    IntLists SuperAwards;
    std::string Name;
    int32_t type = 0, rechargeId = 0, Need_Day = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataRankFund;
        static const Column columns[] = { &Row::ID, &Row::needGroup, &Row::Awards, &Row::SuperAwards, &Row::Name,
            &Row::type, &Row::rechargeId, &Row::Need_Day };
        return columns;
    }
    void OnReaded() override
    {
        CheckAwardString(Awards);
        // Same rule as in DataLevelFund; an empty list is passed over as well.
        if (SuperAwards.size() > 1) { // a single one is in money as it stands
            CheckAwardString(SuperAwards);
        }
    }
};

class TableRankFund : public FundTable<DataRankFund, &DataRankFund::type> {
public:
    static TableRankFund& Instance();
    std::string_view FileName() const override { return "Event05_RankFundTable"; }
    int GetMaxGroup() const { return MaxType(); }
};

class DataTowerFund : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t NeedStage = 0;
    Ints Awards;
    IntLists SuperAwards;
    std::string Name;
    int32_t group = 0, rechargeId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTowerFund;
        static const Column columns[]
            = { &Row::ID, &Row::NeedStage, &Row::Awards, &Row::SuperAwards, &Row::Name, &Row::group, &Row::rechargeId };
        return columns;
    }
    void OnReaded() override
    {
        CheckAwardString(Awards);
        // No size test here, so a single award goes through too, unlike in the level and rank
        // funds.
        CheckAwardString(SuperAwards);
    }
};

class TableTowerFund : public FundTable<DataTowerFund, &DataTowerFund::group> {
public:
    static TableTowerFund& Instance();
    std::string_view FileName() const override { return "Event05_TowerFundTable"; }
    int GetMaxType() const { return MaxType(); }
};

class DataEvent15_MouthFund : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t ActiveID = 0, FundType = 0;
    // The item, then its count. The totals leave out rows with fewer than two numbers.
    Ints Award;
    int32_t SpecialAward = 0;
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent15_MouthFund;
        static const Column columns[]
            = { &Row::ID, &Row::ActiveID, &Row::FundType, &Row::Award, &Row::SpecialAward, &Row::Group };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Award); }
};

class TableEvent15_MouthFund : public BaseTableReader<DataEvent15_MouthFund> {
public:
    static TableEvent15_MouthFund& Instance();
    std::string_view FileName() const override { return "Event15_MouthFund"; }
    // Rows whose Group has fewer than two entries are gathered under the empty name.
    void OnInitialized() override { _dic = ByEdition(*this, &DataEvent15_MouthFund::Group); }

    // Holds all kinds of fund of an edition, mixed; GetListByType below separates them by
    // FundType.
    std::vector<const DataEvent15_MouthFund*> GetListByGroup(std::string_view group) const { return _dic.Get(group); }
    /// What a kind of fund pays in all, [item, count], each item once.
    IntLists GetListByType(std::string_view group, int fundType) const;

private:
    Editions<std::string, DataEvent15_MouthFund> _dic;
};

class DataBeastFund : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t needDays = 0;
    Ints Awards;
    IntLists SuperAwards;
    std::string des;
    // FundTable groups by type; TypeId is a separate column and not the turn.
    int32_t type = 0, rechargeId = 0, TypeId = 0;
    // The second entry names the edition that the two-argument GetListByType compares.
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataBeastFund;
        static const Column columns[] = { &Row::ID, &Row::needDays, &Row::Awards, &Row::SuperAwards, &Row::des,
            &Row::type, &Row::rechargeId, &Row::TypeId, &Row::Group };
        return columns;
    }
    void OnReaded() override
    {
        CheckAwardString(Awards);
        CheckAwardString(SuperAwards);
    }
};

// Editions share the grouping by turn, so MaxType and GetRechargeIdByType look across all of them;
// only the two-argument GetListByType tells them apart.
class TableBeastFund : public FundTable<DataBeastFund, &DataBeastFund::type> {
public:
    static TableBeastFund& Instance();
    std::string_view FileName() const override { return "Event19_BeastFundTable"; }
    /// `group` names the edition of the fund.
    std::vector<const DataBeastFund*> GetListByType(std::string_view group, int type) const;
};
