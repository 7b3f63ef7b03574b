/*
 * Describes the rows of two tables, one for beasts and one for treasure skills. Each row class
 * passes its fields on through `Columns()`, and the table class adds the file name and the shared
 * instance.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataBeastForAI : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t score = 0, minLevel = 0, maxLevel = 0;
    IntLists starRateList, beastRateList;

    static std::span<const Column> Columns()
    {
        using Row = DataBeastForAI;
        /* Both lists are `IntLists`, so one cell of either holds several groups of numbers. */
        static const Column columns[]
            = { &Row::id, &Row::score, &Row::minLevel, &Row::maxLevel, &Row::starRateList, &Row::beastRateList };
        return columns;
    }
};

class TableBeastForAI : public BaseTableReader<DataBeastForAI> {
public:
    static TableBeastForAI& Instance();
    std::string_view FileName() const override { return "BeastTable_ForAI"; }
};

class DataTreasureSkillForAI : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t score = 0;
    IntLists appearList, activeSkillCount, activeSkillAddLevel, activeSkillPool, unactiveSkillCount,
        unactiveSkillAddLevel, unactiveSkillPool;

    static std::span<const Column> Columns()
    {
        using Row = DataTreasureSkillForAI;
        /* The active lists and the inactive ones follow the same order: count, added level, pool.
           Keep the entries in step with the fields above. */
        static const Column columns[] = { &Row::id, &Row::score, &Row::appearList, &Row::activeSkillCount,
            &Row::activeSkillAddLevel, &Row::activeSkillPool, &Row::unactiveSkillCount, &Row::unactiveSkillAddLevel,
            &Row::unactiveSkillPool };
        return columns;
    }
};

class TableTreasureSkillForAI : public BaseTableReader<DataTreasureSkillForAI> {
public:
    static TableTreasureSkillForAI& Instance();
    /* The file name shares little with the class name, so look for this text when searching for
       the data. */
    std::string_view FileName() const override { return "LeadSkillForAI"; }
};
