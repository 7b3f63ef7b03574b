/*
 * Describes the rows of four tables for chests and the bone market, with a reader for each. Rows
 * with awards held as number lists pass them through CheckAwardString in OnReaded; the others
 * declare only text beside their id. The dream chest reader adds two filters that go through the
 * rows on each call, so it keeps no index. Its IsHero needs no row and judges the group number
 * alone, which must be odd and above 200: 203 passes, 202 and 199 don't.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataBoneMarketPrice : public BaseTableData {
public:
    uint32_t ID = 0;
    std::string Multi, RateIn, RateOut;

    static std::span<const Column> Columns()
    {
        using Row = DataBoneMarketPrice;
        static const Column columns[] = { &Row::ID, &Row::Multi, &Row::RateIn, &Row::RateOut };
        return columns;
    }
};

class TableBoneMarketPrice : public BaseTableReader<DataBoneMarketPrice> {
public:
    static TableBoneMarketPrice& Instance();
    std::string_view FileName() const override { return "BoneMarketPriceTable"; }
};

class DataDreamChest : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t type = 0;
    bool bDream = false;
    std::string name, icon;
    Ints icon_size;
    int32_t weight = 0;
    // Separate from weight, which is one number for the whole row; this holds lists and is the
    // column OnReaded checks.
    IntLists award_weight;

    static std::span<const Column> Columns()
    {
        using Row = DataDreamChest;
        static const Column columns[] = { &Row::id, &Row::type, &Row::bDream, &Row::name, &Row::icon, &Row::icon_size,
            &Row::weight, &Row::award_weight };
        return columns;
    }
    void OnReaded() override { CheckAwardString(award_weight); }
};

class TableDreamChest : public BaseTableReader<DataDreamChest> {
public:
    static TableDreamChest& Instance();
    std::string_view FileName() const override { return "DreamChestTable"; }
    // Goes by bDream alone; type plays no part.
    std::vector<const DataDreamChest*> GetDreamList() const
    {
        return Where([](const DataDreamChest& row) { return row.bDream; });
    }
    // Goes by type alone, so it isn't the complement of GetDreamList: a row with bDream set and
    // type 1 is in both lists, and one with bDream unset and type 2 is in neither.
    std::vector<const DataDreamChest*> GetNormalList() const
    {
        return Where([](const DataDreamChest& row) { return row.type == 1; });
    }
    /// Whether a group of prizes is about a hero.
    static bool IsHero(int groupId) { return groupId > 200 && groupId % 2 == 1; }
};

class DataTotalChest : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t request_r = 0, request_sr = 0, request_ssr = 0;
    IntLists awardList;

    static std::span<const Column> Columns()
    {
        using Row = DataTotalChest;
        static const Column columns[]
            = { &Row::id, &Row::request_r, &Row::request_sr, &Row::request_ssr, &Row::awardList };
        return columns;
    }
    void OnReaded() override { CheckAwardString(awardList); }
};

class TableTotalChest : public BaseTableReader<DataTotalChest> {
public:
    static TableTotalChest& Instance();
    std::string_view FileName() const override { return "Event10_TotalUnitTable"; }
};

class DataHeroChest : public BaseTableData {
public:
    uint32_t Id = 0;
    std::string ItemID;

    static std::span<const Column> Columns()
    {
        using Row = DataHeroChest;
        static const Column columns[] = { &Row::Id, &Row::ItemID };
        return columns;
    }
};

class TableHeroChest : public BaseTableReader<DataHeroChest> {
public:
    static TableHeroChest& Instance();
    std::string_view FileName() const override { return "HeroChestTable"; }
};
