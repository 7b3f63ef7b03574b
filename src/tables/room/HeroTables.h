/*
 * Describes the rows and readers of the hero buff, rate, star and star skill tables. Each row
 * class names its fields in Columns(), and each reader supplies the table name. Only the star info
 * reader does more: after loading it groups its rows by item id, and its two lookups read those
 * groups. The other readers offer just what the base class gives.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataHeroBuffValue : public BaseTableData {
public:
    uint32_t id = 0;
    // One row gives one attribute value for one item at one star.
    int32_t itemId = 0, star = 0, attrId = 0, attrValue = 0;

    // The static array is built on the first call and outlives it, which keeps the returned span
    // valid.
    static std::span<const Column> Columns()
    {
        using Row = DataHeroBuffValue;
        static const Column columns[] = { &Row::id, &Row::itemId, &Row::star, &Row::attrId, &Row::attrValue };
        return columns;
    }
};

class TableHeroBuffValue : public BaseTableReader<DataHeroBuffValue> {
public:
    static TableHeroBuffValue& Instance();
    std::string_view FileName() const override { return "HeroBuffValue"; }
};

class DataHeroRateNew : public BaseTableData {
public:
    uint32_t id = 0;
    float value_10001 = 0, value_10003 = 0, value_10005 = 0, value_10011 = 0, value_10019 = 0, xr = 0, ssr = 0, sr = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataHeroRateNew;
        static const Column columns[] = { &Row::id, &Row::value_10001, &Row::value_10003, &Row::value_10005,
            &Row::value_10011, &Row::value_10019, &Row::xr, &Row::ssr, &Row::sr };
        return columns;
    }
};

class TableHeroRateNew : public BaseTableReader<DataHeroRateNew> {
public:
    static TableHeroRateNew& Instance();
    std::string_view FileName() const override { return "HeroRateNewTable"; }
};

class DataHeroRate : public BaseTableData {
public:
    uint32_t id = 0;
    float rate = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataHeroRate;
        static const Column columns[] = { &Row::id, &Row::rate };
        return columns;
    }
};

class TableHeroRate : public BaseTableReader<DataHeroRate> {
public:
    static TableHeroRate& Instance();
    std::string_view FileName() const override { return "heroRateTable"; }
};

class DataHeroStarInfo : public BaseTableData {
public:
    uint32_t id = 0;
    // itemId is the id in the item table, not the hero's own id, which is why lookups by hero
    // translate first. star is the value GetDataListByStar compares exactly, so rows of lower
    // stars are not included.
    int32_t itemId = 0, star = 0, show = 0, type = 0;
    std::string des;
    int32_t value = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataHeroStarInfo;
        static const Column columns[]
            = { &Row::id, &Row::itemId, &Row::star, &Row::show, &Row::type, &Row::des, &Row::value };
        return columns;
    }
};

class TableHeroStarInfo : public BaseTableReader<DataHeroStarInfo> {
public:
    static TableHeroStarInfo& Instance();
    std::string_view FileName() const override { return "HeroStarInfo"; }
    // Runs after the rows are in place; before it, both lookups return empty lists.
    void OnInitialized() override { starInfoDic = GroupBy(&DataHeroStarInfo::itemId); }

    /// What a hero gains with a star; the list may be empty.
    std::vector<const DataHeroStarInfo*> GetDataListByStar(bool isActor, int heroId, int star) const;
    /// All that a hero gains with its stars.
    std::vector<const DataHeroStarInfo*> GetDataListByTypeId(bool isActor, int heroId) const;

    // The groups point at the reader's rows rather than copying them, so the pointers are good
    // only as long as those rows are.
    Groups starInfoDic; // by the hero's item id
};

class DataHeroStarSkill : public BaseTableData {
public:
    uint32_t ID = 0;
    // All of these are kept as text, numbers included, so code that calculates with HeroID, Star
    // or a Value must convert it first.
    std::string Type, HeroID, Star, Value_0, Value_1, Value_2, Value_3, Value_4, AbilityDes, ChangeDes;

    static std::span<const Column> Columns()
    {
        using Row = DataHeroStarSkill;
        static const Column columns[] = { &Row::ID, &Row::Type, &Row::HeroID, &Row::Star, &Row::Value_0, &Row::Value_1,
            &Row::Value_2, &Row::Value_3, &Row::Value_4, &Row::AbilityDes, &Row::ChangeDes };
        return columns;
    }
};

class TableHeroStarSkill : public BaseTableReader<DataHeroStarSkill> {
public:
    static TableHeroStarSkill& Instance();
    std::string_view FileName() const override { return "HeroStarSkillTable"; }
};
