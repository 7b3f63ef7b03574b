/*
 * Defines the rows and readers of the battlefield and new PVP tables. The battlefield readers add
 * only an instance and a data name to the base class, whereas the award and schedule readers of
 * the new PVP also offer lookups. The schedule keeps its times as lists of numbers within a week
 * and turns them into dates only when asked. An award is found by its type, award type and rank
 * together, not by its id.
 */
#pragma once

#include "base/DateTime.h"
#include "tables/BaseTableReader.h"

class DataBattlefieldMission : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Type = 0, RefreshType = 0, MissionCount = 0;
    IntLists Reward;
    std::string Label;

    static std::span<const Column> Columns()
    {
        using Row = DataBattlefieldMission;
        // Members of different types fit in one array because each pointer converts to a Column.
        // The array outlives the call, as the span returned from here requires.
        static const Column columns[]
            = { &Row::ID, &Row::Type, &Row::RefreshType, &Row::MissionCount, &Row::Reward, &Row::Label };
        return columns;
    }
};

class TableBattlefieldMission : public BaseTableReader<DataBattlefieldMission> {
public:
    static TableBattlefieldMission& Instance();
    std::string_view FileName() const override { return "BattlefieldMission"; }
};

class DataBattlefieldRank : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Type = 0;
    // These two lists hold integers while FrontRange and AfterRange hold floats, so code that
    // takes one kind won't accept the other.
    Ints RankRange, FixedRange;
    int32_t Front = 0;
    Floats FrontRange;
    int32_t After = 0;
    Floats AfterRange;
    IntLists WinReward, LoseReward, OtherReward;
    std::string AIName;
    int32_t AIFashion = 0, AITree = 0, AIValue = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataBattlefieldRank;
        // AIFashion, AITree and AIValue are all int32_t, as are Type, Front and After, so an entry
        // put in the wrong place still compiles.
        static const Column columns[] = { &Row::ID, &Row::Type, &Row::RankRange, &Row::FixedRange, &Row::Front,
            &Row::FrontRange, &Row::After, &Row::AfterRange, &Row::WinReward, &Row::LoseReward, &Row::OtherReward,
            &Row::AIName, &Row::AIFashion, &Row::AITree, &Row::AIValue };
        return columns;
    }
};

class TableBattlefieldRank : public BaseTableReader<DataBattlefieldRank> {
public:
    static TableBattlefieldRank& Instance();
    std::string_view FileName() const override { return "BattlefieldRank"; }
};

class DataBattlefieldReward : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Type = 0;
    Ints Range;
    IntLists Reward;

    static std::span<const Column> Columns()
    {
        using Row = DataBattlefieldReward;
        // Built on the first call and shared by later ones, so asking for the columns again costs
        // next to nothing.
        static const Column columns[] = { &Row::ID, &Row::Type, &Row::Range, &Row::Reward };
        return columns;
    }
};

class TableBattlefieldReward : public BaseTableReader<DataBattlefieldReward> {
public:
    static TableBattlefieldReward& Instance();
    std::string_view FileName() const override { return "BattlefieldReward"; }
};

class DataBattlefieldShop : public BaseTableData {
public:
    uint32_t ID = 0;
    // Text here, although the other Type members in this header are int32_t.
    std::string Type;
    Ints ItemString, Price, LimitType;
    int32_t Need = 0, Discount = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataBattlefieldShop;
        static const Column columns[]
            = { &Row::ID, &Row::Type, &Row::ItemString, &Row::Price, &Row::LimitType, &Row::Need, &Row::Discount };
        return columns;
    }
};

class TableBattlefieldShop : public BaseTableReader<DataBattlefieldShop> {
public:
    static TableBattlefieldShop& Instance();
    std::string_view FileName() const override { return "BattlefieldShop"; }
};

class DataNewPVPAward : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t Type = 0, AwardType = 0;
    IntLists Award;
    // GetDataByTypeAwardType sorts on this and GetDataByTypeRank compares it for equality. It's a
    // single number, so a span of ranks can't be expressed in one row.
    int32_t Rank = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataNewPVPAward;
        static const Column columns[] = { &Row::Id, &Row::Type, &Row::AwardType, &Row::Award, &Row::Rank };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Award); }
};

class TableNewPVPAward : public BaseTableReader<DataNewPVPAward> {
public:
    static TableNewPVPAward& Instance();
    std::string_view FileName() const override { return "NewPVPAward"; }
    /// By rank.
    std::vector<const DataNewPVPAward*> GetDataByTypeAwardType(int dataType, int awardType) const;
    // Empty when no row has all three values, so test the result before using it.
    Maybe<const DataNewPVPAward> GetDataByTypeRank(int dataType, int awardType, int rank) const;
};

class DataNewPVPSchedule : public BaseTableData {
public:
    uint32_t Id = 0;
    // Each is [day, hour] or [day, hour, minute], with Monday as day 1. [5, 18] means Friday
    // 18:00, the minutes being taken as 0. A list with fewer than two numbers stands for no time
    // at all.
    Ints TimeBegin, TimeFinish;

    static std::span<const Column> Columns()
    {
        using Row = DataNewPVPSchedule;
        static const Column columns[] = { &Row::Id, &Row::TimeBegin, &Row::TimeFinish };
        return columns;
    }
};

class TableNewPVPSchedule : public BaseTableReader<DataNewPVPSchedule> {
public:
    static TableNewPVPSchedule& Instance();
    std::string_view FileName() const override { return "NewPVPSchedule"; }
    // When a stage of the tournament begins and ends this week; the minimum for one that isn't held.
    DateTime GetStartTimeByType(int type) const;
    // Worked out apart from the start, so nothing here ensures that the end is later. A stage that
    // runs past Sunday needs a finish day above 7, because day 1 would be the Monday that opened
    // this week.
    DateTime GetEndTimeByType(int type) const;
};

class DataNewPvPShop : public BaseTableData {
public:
    uint32_t ID = 0;
    Ints ShopItem, Price, LimitType;

    static std::span<const Column> Columns()
    {
        using Row = DataNewPvPShop;
        static const Column columns[] = { &Row::ID, &Row::ShopItem, &Row::Price, &Row::LimitType };
        return columns;
    }
    void OnReaded() override
    {
        CheckAwardString(ShopItem);
        // A price is a list like the goods, not a plain amount, and gets the same treatment.
        // Another column of this form would need its own call here.
        CheckAwardString(Price);
    }
};

class TableNewPvPShop : public BaseTableReader<DataNewPvPShop> {
public:
    static TableNewPvPShop& Instance();
    std::string_view FileName() const override { return "NewPvPShop"; }
};
