/*
 * Describes the badge tables: levels, the badges themselves, chests, series and stars. The row
 * classes hold the fields and list them in Columns, while the readers supply a table name and a
 * shared instance and leave the rest to the base reader. The types say badge where the table names
 * say rune, so a search for one word misses the other.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataBadgeLevel : public BaseTableData {
public:
    // The level itself identifies the row; there is no separate id.
    uint32_t Level = 0;
    float Rate = 0;
    int32_t Exp = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataBadgeLevel;
        static const Column columns[] = { &Row::Level, &Row::Rate, &Row::Exp };
        return columns;
    }
};

class TableBadgeLevel : public BaseTableReader<DataBadgeLevel> {
public:
    static TableBadgeLevel& Instance();
    std::string_view FileName() const override { return "RuneLevel"; }
};

class DataBadgeInfo : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t Quality = 0, CareerType = 0, Type = 0;
    std::string Name, Icon;
    // The attribute id sits in a list of floats, so it has to be converted before it can serve as
    // an integer key.
    Floats Attribute; // attribute id, value
    int32_t SeriesID = 0, Exp = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataBadgeInfo;
        static const Column columns[] = { &Row::Id, &Row::Quality, &Row::CareerType, &Row::Type, &Row::Name, &Row::Icon,
            &Row::Attribute, &Row::SeriesID, &Row::Exp };
        return columns;
    }
};

class TableBadgeInfo : public BaseTableReader<DataBadgeInfo> {
public:
    static TableBadgeInfo& Instance();
    std::string_view FileName() const override { return "Runes"; }
};

class DataBadgeChest : public BaseTableData {
public:
    uint32_t ID = 0;
    // ItemID is a number apart from the row's own ID, and the two must not be swapped in a lookup.
    int32_t ItemID = 0, Quality = 0, Type = 0;
    std::string Name;

    static std::span<const Column> Columns()
    {
        using Row = DataBadgeChest;
        static const Column columns[] = { &Row::ID, &Row::ItemID, &Row::Quality, &Row::Type, &Row::Name };
        return columns;
    }
};

class TableBadgeChest : public BaseTableReader<DataBadgeChest> {
public:
    static TableBadgeChest& Instance();
    std::string_view FileName() const override { return "RunesChest"; }
};

class DataBadgeSeries : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string icon, Name;
    // In these lists too, the piece count and the attribute id are stored as floats next to the
    // value.
    FloatLists Attribute1, Attribute2; // for two and for four pieces: pieces, attribute id, value

    static std::span<const Column> Columns()
    {
        using Row = DataBadgeSeries;
        // Both attribute lists have the same type, so swapping their entries here would still
        // compile but exchange the two bonuses.
        static const Column columns[] = { &Row::Id, &Row::icon, &Row::Name, &Row::Attribute1, &Row::Attribute2 };
        return columns;
    }
};

class TableBadgeSeries : public BaseTableReader<DataBadgeSeries> {
public:
    static TableBadgeSeries& Instance();
    std::string_view FileName() const override { return "RuneSeries"; }
};

class DataBadgeStar : public BaseTableData {
public:
    // As with levels, the star is the row's only identifier.
    uint32_t Star = 0;
    float Rate = 0;
    int32_t Cost = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataBadgeStar;
        static const Column columns[] = { &Row::Star, &Row::Rate, &Row::Cost };
        return columns;
    }
};

class TableBadgeStar : public BaseTableReader<DataBadgeStar> {
public:
    static TableBadgeStar& Instance();
    std::string_view FileName() const override { return "RuneStar"; }
};
