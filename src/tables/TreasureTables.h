/*
 * Describes four table files by row classes, each with a reader class beside it. A row's Columns
 * ties the cells of a line, from left to right, to its fields, and the type of a field picks the
 * decoder. The reader names the file and is reached through its Instance.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataTreasureSkill : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t typeId = 0, quality = 0, level = 0, nameId = 0, des_1_id = 0, des_2_id = 0;
    std::string icon;
    Ints weaponList;
    int32_t cost = 0;
    Floats skillParam;
    bool isActiveSkill = false;
    int32_t skillPower = 0, ShowInList = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTreasureSkill;
        /* The order is that of the cells in the file, so a new field has to be entered at its
           cell's place. The array is static because the returned span only points to it. */
        static const Column columns[] = { &Row::id, &Row::typeId, &Row::quality, &Row::level, &Row::nameId,
            &Row::des_1_id, &Row::des_2_id, &Row::icon, &Row::weaponList, &Row::cost, &Row::skillParam,
            &Row::isActiveSkill, &Row::skillPower, &Row::ShowInList };
        return columns;
    }
};

class TableTreasureSkill : public BaseTableReader<DataTreasureSkill> {
public:
    static TableTreasureSkill& Instance();
    /* The file's name doesn't follow from the class's, here or in the readers below. */
    std::string_view FileName() const override { return "LeadSkill"; }
};

class DataTreasureLevel : public BaseTableData {
public:
    /* The rows are keyed by this field alone, so it has to stay a uint32_t and the first column. */
    uint32_t id = 0;
    int32_t typeId = 0, sloganId = 0, level = 0, costSelfCount = 0, otherCost = 0, activeLevel = 0;
    FloatLists attribute;
    Floats attribute2;
    int32_t maxStar = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTreasureLevel;
        static const Column columns[] = { &Row::id, &Row::typeId, &Row::sloganId, &Row::level, &Row::costSelfCount,
            &Row::otherCost, &Row::activeLevel, &Row::attribute, &Row::attribute2, &Row::maxStar };
        return columns;
    }
};

class TableTreasureLevel : public BaseTableReader<DataTreasureLevel> {
public:
    static TableTreasureLevel& Instance();
    std::string_view FileName() const override { return "LeadWeaponLv"; }
};

class DataTreasurePiece : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t composeCost = 0, composeItemId = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTreasurePiece;
        /* The cells 7, 120 and 15 give id 7, composeCost 120 and composeItemId 15. Without the
           last cell composeItemId stays 0. */
        static const Column columns[] = { &Row::id, &Row::composeCost, &Row::composeItemId };
        return columns;
    }
};

class TableTreasurePiece : public BaseTableReader<DataTreasurePiece> {
public:
    static TableTreasurePiece& Instance();
    std::string_view FileName() const override { return "LeadWeaponPiece"; }
};

class DataTreasureStar : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t typeId = 0, star = 0;
    Ints upProgressCost, attribute1;
    int32_t upStarCost = 0;
    /* A single number here, while attribute2 in DataTreasureLevel is a Floats, so the two cells
       are decoded differently. */
    float attribute2 = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataTreasureStar;
        static const Column columns[] = { &Row::id, &Row::typeId, &Row::star, &Row::upProgressCost, &Row::attribute1,
            &Row::upStarCost, &Row::attribute2 };
        return columns;
    }
};

class TableTreasureStar : public BaseTableReader<DataTreasureStar> {
public:
    static TableTreasureStar& Instance();
    std::string_view FileName() const override { return "LeadWeaponStar"; }
};
