#pragma once

#include "tables/BaseTableReader.h"

/// The beasts of opponents that the program plays, from a ranked score on. The lists hold a value and its weight.
class DataBeastForAI : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t score = 0, minLevel = 0, maxLevel = 0;
    IntLists starRateList, beastRateList;

    static std::span<const Column> Columns()
    {
        using Row = DataBeastForAI;
        static const Column columns[]
            = { &Row::id, &Row::score, &Row::minLevel, &Row::maxLevel, &Row::starRateList, &Row::beastRateList };
        return columns;
    }
};

class TableBeastForAI : public BaseTableReader<DataBeastForAI> {
public:
    static TableBeastForAI& Instance();
    std::string_view FileName() const override { return "BeastTable_ForAI"; }

    /// The last row up to a score.
    Maybe<const DataBeastForAI> GetDataBySocre(int score) const;
    /// Draws an entry by its weight; { 0, 0 } when there is none.
    static Ints GetWeightNumber(const IntLists& weightList);
};

/// Their treasure skills, likewise.
class DataTreasureSkillForAI : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t score = 0;
    IntLists appearList, activeSkillCount, activeSkillAddLevel, activeSkillPool, unactiveSkillCount,
        unactiveSkillAddLevel, unactiveSkillPool;

    static std::span<const Column> Columns()
    {
        using Row = DataTreasureSkillForAI;
        static const Column columns[] = { &Row::id, &Row::score, &Row::appearList, &Row::activeSkillCount,
            &Row::activeSkillAddLevel, &Row::activeSkillPool, &Row::unactiveSkillCount, &Row::unactiveSkillAddLevel,
            &Row::unactiveSkillPool };
        return columns;
    }
};

class TableTreasureSkillForAI : public BaseTableReader<DataTreasureSkillForAI> {
public:
    static TableTreasureSkillForAI& Instance();
    std::string_view FileName() const override { return "LeadSkillForAI"; }

    /// Draws an opponent's skills of one group for a ranked score, or for any in the arcade.
    Ints GetSkillIDList(int score, bool bActive, bool bRandom) const;

private:
    Maybe<const DataTreasureSkillForAI> AnyRow() const;
};
