/*
 * Defines the rows and readers of five forest event tables. All but the seed rows carry a TypeId
 * and a Group, by which the readers' queries choose, so one table can serve several types. Those
 * same rows pass their award lists through CheckAwardString() in OnReaded().
 */
#pragma once

#include "tables/BaseTableReader.h"

// The type and the `Group` that look-ups take are those of the calendar entry that runs.

class DataEvent17ForestMora : public BaseTableData {
public:
    uint32_t Id = 0;
    // Win, draw and lose each pair a probability with an award list of their own.
    int32_t WinProbability = 0;
    IntLists WinAward;
    int32_t DrawProbability = 0;
    IntLists DrawAward;
    int32_t LoseProbability = 0;
    IntLists LoseAward;
    float Time = 0;
    int32_t TypeId = 0;
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent17ForestMora;
        static const Column columns[] = { &Row::Id, &Row::WinProbability, &Row::WinAward, &Row::DrawProbability,
            &Row::DrawAward, &Row::LoseProbability, &Row::LoseAward, &Row::Time, &Row::TypeId, &Row::Group };
        return columns;
    }
    // The check goes list by list, so an award list added to the row needs a call here as well as
    // an entry in Columns().
    void OnReaded() override
    {
        CheckAwardString(WinAward);
        CheckAwardString(DrawAward);
        CheckAwardString(LoseAward);
    }
};

class TableEvent17ForestMora : public BaseTableReader<DataEvent17ForestMora> {
public:
    static TableEvent17ForestMora& Instance();
    std::string_view FileName() const override { return "Event17_ForestMora"; }
    // Gives a single row for the type and group; there may be none, so check the result before
    // use.
    Maybe<const DataEvent17ForestMora> getConfig(int typeId, const Strings& Group) const;
};

class DataEvent17ForestProbability : public BaseTableData {
public:
    uint32_t Id = 0;
    // AwardType is the kind of cell that GetConfig() searches by; EventType takes no part in that
    // look-up.
    int32_t EventType = 0, AwardType = 0;
    IntLists Award;
    int32_t TypeId = 0;
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent17ForestProbability;
        static const Column columns[]
            = { &Row::Id, &Row::EventType, &Row::AwardType, &Row::Award, &Row::TypeId, &Row::Group };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Award); }
};

class TableEvent17ForestProbability : public BaseTableReader<DataEvent17ForestProbability> {
public:
    static TableEvent17ForestProbability& Instance();
    std::string_view FileName() const override { return "Event17_ForestProbability"; }
    /// What a kind of cell gives.
    Maybe<const DataEvent17ForestProbability> GetConfig(int AwardType, int TypeId, const Strings& Group) const;
};

class DataEvent17ForestQA : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string Question, Answer1, Answer2, Answer3;
    int32_t YesAnswerId = 0;
    IntLists YesAward, NoAward;
    int32_t TypeId = 0;
    Strings Group;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent17ForestQA;
        static const Column columns[] = { &Row::Id, &Row::Question, &Row::Answer1, &Row::Answer2, &Row::Answer3,
            &Row::YesAnswerId, &Row::YesAward, &Row::NoAward, &Row::TypeId, &Row::Group };
        return columns;
    }
    void OnReaded() override
    {
        CheckAwardString(YesAward);
        CheckAwardString(NoAward);
    }
};

class TableEvent17ForestQA : public BaseTableReader<DataEvent17ForestQA> {
public:
    static TableEvent17ForestQA& Instance();
    std::string_view FileName() const override { return "Event17_ForestQA"; }
    // Several questions can share a type and group, so this returns all that match, as pointers
    // rather than copies.
    std::vector<const DataEvent17ForestQA*> GetConfig(int TypeId, const Strings& Group) const;
};

class DataEvent17_ForestSeed : public BaseTableData {
public:
    uint32_t Step = 0;
    std::string Value1, Value2, Value3;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent17_ForestSeed;
        static const Column columns[] = { &Row::Step, &Row::Value1, &Row::Value2, &Row::Value3 };
        return columns;
    }
};

// Adds no query of its own: its rows have neither type nor group to choose by and are reached
// through the base reader.
class TableEvent17_ForestSeed : public BaseTableReader<DataEvent17_ForestSeed> {
public:
    static TableEvent17_ForestSeed& Instance();
    std::string_view FileName() const override { return "Event17_ForestSeed"; }
};

class DataEvent17_ForestStore : public BaseTableData {
public:
    uint32_t Id = 0;
    IntLists Award;
    Ints Cost;
    // Top is the tab that the goods belong to, and TopName the id of that tab's name. The name is
    // repeated in each row, and GetTabs() takes it from the first row of a tab, so rows of one tab
    // should agree on it.
    int32_t LimitCount = 0, Top = 0, TopName = 0, TypeId = 0;
    Strings Group;
    int32_t DisCount = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataEvent17_ForestStore;
        static const Column columns[] = { &Row::Id, &Row::Award, &Row::Cost, &Row::LimitCount, &Row::Top, &Row::TopName,
            &Row::TypeId, &Row::Group, &Row::DisCount };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Award); }
};

// The two getListByType() overloads differ in what their first number means: the tab when there
// are two numbers, the type id when there is one. Dropping an argument from a call therefore still
// compiles but can ask for something else.
class TableEvent17_ForestStore : public BaseTableReader<DataEvent17_ForestStore> {
public:
    static TableEvent17_ForestStore& Instance();
    std::string_view FileName() const override { return "Event17_ForestStore"; }
    /// The goods of a tab.
    std::vector<const DataEvent17_ForestStore*> getListByType(int type, int TypeId, const Strings& Group) const;
    /// The goods of all tabs.
    std::vector<const DataEvent17_ForestStore*> getListByType(int TypeId, const Strings& Group) const;
    /// The tabs with the ids of their names.
    Dict<int, int> GetTabs(int TypeId, const Strings& Group) const;
};
