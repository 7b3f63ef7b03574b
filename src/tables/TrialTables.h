/*
 * Declares the rows and readers of three trial tables. Each row class lists its fields as Columns
 * in the order of the file's cells, and its reader adds the file name and the shared instance.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataTrial : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t next_id = 0;
    std::string chapter, icon, illustration;
    int32_t background_ID = 0;
    std::string name;
    Floats special_rules;
    std::string specialName, rules_des;
    IntLists sweepAward, award;
    int32_t monster_ID = 0, equip_ID = 0, time = 0, power_value = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTrial;
        /* Sixteen cells a line: specialName, for one, is filled from the ninth. Leaving an entry
           out would move each later cell into the wrong field. */
        static const Column columns[] = { &Row::id, &Row::next_id, &Row::chapter, &Row::icon, &Row::illustration,
            &Row::background_ID, &Row::name, &Row::special_rules, &Row::specialName, &Row::rules_des, &Row::sweepAward,
            &Row::award, &Row::monster_ID, &Row::equip_ID, &Row::time, &Row::power_value };
        return columns;
    }
};

class TableTrial : public BaseTableReader<DataTrial> {
public:
    static TableTrial& Instance();
    /* TablesCache::TakeRows compares names letter for letter, so the small t matters. */
    std::string_view FileName() const override { return "trialTable"; }
};

class DataTrialGift : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t passLevel = 0;
    /* Keeps its default when a line ends after passLevel, as a missing cell isn't written. */
    IntLists awardList;

    static std::span<const Column> Columns()
    {
        using Row = DataTrialGift;
        static const Column columns[] = { &Row::id, &Row::passLevel, &Row::awardList };
        return columns;
    }
};

class TableTrialGift : public BaseTableReader<DataTrialGift> {
public:
    static TableTrialGift& Instance();
    std::string_view FileName() const override { return "TrialTowerGiftTable"; }
};

class DataTrialShop : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t type = 0, typeName = 0;
    Ints shopArr, priceArr, limitArr;
    int32_t needTrial = 0, discount = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTrialShop;
        /* shopArr, priceArr and limitArr are read from cells of their own, and nothing here makes
           them equally long. */
        static const Column columns[] = { &Row::id, &Row::type, &Row::typeName, &Row::shopArr, &Row::priceArr,
            &Row::limitArr, &Row::needTrial, &Row::discount };
        return columns;
    }
};

class TableTrialShop : public BaseTableReader<DataTrialShop> {
public:
    static TableTrialShop& Instance();
    std::string_view FileName() const override { return "TrialTowerShopTable"; }
};
