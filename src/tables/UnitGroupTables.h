/*
 * Declares the rows and readers of three unit tables. The key has another name in each, but it is
 * the first entry of Columns, which is what makes it the key; the other cells follow in file
 * order.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataUnitExtraAbility_Level : public BaseTableData {
public:
    /* Has to differ in each row: two lines with the same BreakID but another Level would become
       one row, holding the later line. */
    uint32_t BreakID = 0;
    int32_t Level = 0, NextLevel = 0, Type = 0, Pos = 0, NameID = 0;
    std::string Icon;
    int32_t ValueType = 0;
    float ValueAdd = 0;
    int32_t CostPiece = 0, LevelRequest = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataUnitExtraAbility_Level;
        static const Column columns[] = { &Row::BreakID, &Row::Level, &Row::NextLevel, &Row::Type, &Row::Pos,
            &Row::NameID, &Row::Icon, &Row::ValueType, &Row::ValueAdd, &Row::CostPiece, &Row::LevelRequest };
        return columns;
    }
};

class TableUnitExtraAbility_Level : public BaseTableReader<DataUnitExtraAbility_Level> {
public:
    static TableUnitExtraAbility_Level& Instance();
    std::string_view FileName() const override { return "UnitExtraAbility_Level"; }
};

class DataUnitExtraAbility_Link : public BaseTableData {
public:
    uint32_t LinlID = 0;
    int32_t Level = 0, NextLevel = 0, Type = 0;
    /* An Ints in this table, though a single int32_t in the other two, so code for one doesn't fit
       the others. */
    Ints ValueType;
    float SRAdd = 0, SSRAdd = 0, XRAdd = 0;
    int32_t LevelRequest = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataUnitExtraAbility_Link;
        static const Column columns[] = { &Row::LinlID, &Row::Level, &Row::NextLevel, &Row::Type, &Row::ValueType,
            &Row::SRAdd, &Row::SSRAdd, &Row::XRAdd, &Row::LevelRequest };
        return columns;
    }
};

class TableUnitExtraAbility_Link : public BaseTableReader<DataUnitExtraAbility_Link> {
public:
    static TableUnitExtraAbility_Link& Instance();
    std::string_view FileName() const override { return "UnitExtraAbility_Link"; }
};

class DataUnitGroup : public BaseTableData {
public:
    uint32_t GroupID = 0;
    int32_t ItemID = 0;
    /* NeedItemIDString is decoded as a string, not as Ints, so splitting it is left to whoever
       uses it. */
    std::string NeedItemIDString, GroupName;
    int32_t ValueType = 0;
    float ValueAdd = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataUnitGroup;
        /* Static, since the span that is returned points into this array after the call has ended. */
        static const Column columns[]
            = { &Row::GroupID, &Row::ItemID, &Row::NeedItemIDString, &Row::GroupName, &Row::ValueType, &Row::ValueAdd };
        return columns;
    }
};

class TableUnitGroup : public BaseTableReader<DataUnitGroup> {
public:
    static TableUnitGroup& Instance();
    std::string_view FileName() const override { return "UnitGroupTable"; }
};
