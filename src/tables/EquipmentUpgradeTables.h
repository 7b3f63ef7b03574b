/*
 * Describes the tables for breaking, dividing and upgrading equipment and for the bag's grid. Row
 * classes map fields to file columns through `Columns`, and the readers take storage and keyed
 * look-up from `BaseTableReader`. The rows have no last step of their own, so cost lists and
 * counts stay as read.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataEquipBreak : public BaseTableData {
public:
    uint32_t id = 0;
    /* Neither column is indexed: finding the row for a quality and a break level takes `First`
       with a test on both. */
    int32_t quality = 0, breakLevel = 0;
    float valueRarity = 0;
    int32_t costCount = 0, resolveCount = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataEquipBreak;
        static const Column columns[]
            = { &Row::id, &Row::quality, &Row::breakLevel, &Row::valueRarity, &Row::costCount, &Row::resolveCount };
        return columns;
    }
};

class TableEquipBreak : public BaseTableReader<DataEquipBreak> {
public:
    static TableEquipBreak& Instance();
    std::string_view FileName() const override { return "EquipBreaktable"; }
};

class DataEquipmentTable_Bag : public BaseTableData {
public:
    uint32_t type = 0;
    int32_t defaultGridNum = 0;
    IntLists addGridInfo;

    static std::span<const Column> Columns()
    {
        using Row = DataEquipmentTable_Bag;
        /* Static, since the span handed back refers to this array and doesn't own it. */
        static const Column columns[] = { &Row::type, &Row::defaultGridNum, &Row::addGridInfo };
        return columns;
    }
};

class TableEquipmentTable_Bag : public BaseTableReader<DataEquipmentTable_Bag> {
public:
    static TableEquipmentTable_Bag& Instance();
    std::string_view FileName() const override { return "EquipmentTable_Bag"; }
};

class DataEquipmentDevide : public BaseTableData {
public:
    uint32_t level = 0;
    /* Separate fields rather than a list, so choosing a count at run time is up to the caller. */
    int32_t NCount = 0, GCount = 0, RCount = 0, SRCount = 0, SSRCount = 0, XRCount = 0, URCount = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataEquipmentDevide;
        static const Column columns[] = { &Row::level, &Row::NCount, &Row::GCount, &Row::RCount, &Row::SRCount,
            &Row::SSRCount, &Row::XRCount, &Row::URCount };
        return columns;
    }
};

class TableEquipmentDevide : public BaseTableReader<DataEquipmentDevide> {
public:
    static TableEquipmentDevide& Instance();
    std::string_view FileName() const override { return "EquipmentTable_Devide"; }
};

class DataEquipmentUpgrade : public BaseTableData {
public:
    uint32_t level = 0;
    float value = 0;
    /* Not run through `CheckAwardString`, so no money rate is applied to these costs here. */
    IntLists costList;
    int32_t breakDown_Return = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataEquipmentUpgrade;
        static const Column columns[] = { &Row::level, &Row::value, &Row::costList, &Row::breakDown_Return };
        return columns;
    }
};

class TableEquipmentUpgrade : public BaseTableReader<DataEquipmentUpgrade> {
public:
    static TableEquipmentUpgrade& Instance();
    std::string_view FileName() const override { return "EquipmentTable_Upgrade"; }
};
