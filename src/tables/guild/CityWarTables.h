/*
 * Describes the rows and readers of the four city war tables. A territory's row repeats three
 * columns for each city level, so reading them takes a level, which comes from the city's row;
 * TableGVGMine does this joining for callers that pass only ids. Cities and missions can be listed
 * by one field, while a group award is fetched directly by rank. The award lists of cities,
 * missions and groups go through CheckAwardString in OnReaded.
 */
#pragma once

#include "tables/BaseTableReader.h"

/// A territory: what the one with this number is like in cities of each level, 1 to 7.
class DataGVGMine : public BaseTableData {
public:
    // Counts from 1, as row 0 is kept out of the lists by level. GetGVGRank takes this number as
    // the place within a level, so the numbers in a level should run without gaps.
    uint32_t mineId = 0;
    std::string mineSprite_1;
    // Scales both gold and score. At 0 or below it also keeps the territory out of the list for
    // that city level.
    float mineRatio_1 = 0;
    Ints mineLimit_1; // city level, the worst record there that may challenge
    std::string mineSprite_2;
    float mineRatio_2 = 0;
    Ints mineLimit_2;
    std::string mineSprite_3;
    float mineRatio_3 = 0;
    Ints mineLimit_3;
    std::string mineSprite_4;
    float mineRatio_4 = 0;
    Ints mineLimit_4;
    std::string mineSprite_5;
    float mineRatio_5 = 0;
    Ints mineLimit_5;
    std::string mineSprite_6;
    float mineRatio_6 = 0;
    Ints mineLimit_6;
    std::string mineSprite_7;
    float mineRatio_7 = 0;
    Ints mineLimit_7;
    // Applies to the score alone and is the same for all city levels. A row with 0 here earns no
    // score, whereas a missing row counts with factor 1.
    float ScoreRate = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataGVGMine;
        // The returned span points into this array, so it has to be static; an ordinary local
        // would be gone once the function returns. The entries carry no column names, so their
        // order matters and a new member has to go in at its column's place.
        static const Column columns[] = { &Row::mineId, &Row::mineSprite_1, &Row::mineRatio_1, &Row::mineLimit_1,
            &Row::mineSprite_2, &Row::mineRatio_2, &Row::mineLimit_2, &Row::mineSprite_3, &Row::mineRatio_3,
            &Row::mineLimit_3, &Row::mineSprite_4, &Row::mineRatio_4, &Row::mineLimit_4, &Row::mineSprite_5,
            &Row::mineRatio_5, &Row::mineLimit_5, &Row::mineSprite_6, &Row::mineRatio_6, &Row::mineLimit_6,
            &Row::mineSprite_7, &Row::mineRatio_7, &Row::mineLimit_7, &Row::ScoreRate };
        return columns;
    }
};

// AwardOf takes the city only by reference, so the name is enough here and the class can follow
// below.
class DataGVGCity;

class TableGVGMine : public BaseTableReader<DataGVGMine> {
public:
    static TableGVGMine& Instance();
    std::string_view FileName() const override { return "GVGTable_AreaConfig"; }
    void OnInitialized() override;

    /// The territories of a city by block. A block has eight of them.
    Groups GetDicByCityId(int cityId) const;
    /// The gold and the score that so many hours bring.
    Ints GetAwardByTime(int cityId, int posId, float holdHour) const;
    // Needs no lookup, so a caller that already has the city and the rates can compute with its
    // own values.
    static Ints AwardOf(const DataGVGCity& city, float ratio, float scoreRate, float holdHour);
    float GetMineRatio(int cityId, int posId) const;
    float GetMineScoreRate(int posId) const;
    std::string GetMineSpriteName(int cityId, int posId) const;
    Maybe<const Ints> GetMineLimitArr(int cityId, int posId) const;
    /// The standing of a territory among those of all cities, 1 the best; after the last one without a territory (0).
    int GetGVGRank(int cityId, int mineId) const;

private:
    // Has the keys 1 to 7 once OnInitialized has run. The lists hold pointers to rows, so they
    // must be rebuilt whenever the rows are. GetDicByCityId returns the same type, but keyed by
    // block.
    Groups _mineDic; // by city level
};

class DataGVGCity : public BaseTableData {
public:
    uint32_t cityId = 0;
    // Selects the set of columns in a territory's row. Level 0 is read as level 1 for ratio and
    // sprite, but has no limits and no blocks of its own.
    int32_t cityLevel = 0;
    std::string cityName;
    IntLists limitList; // city, the worst record there that may challenge
    int32_t unlockRound = 0;
    int32_t baseScore = 0, baseGold = 0; // an hour
    IntLists awardList;

    static std::span<const Column> Columns()
    {
        using Row = DataGVGCity;
        static const Column columns[] = { &Row::cityId, &Row::cityLevel, &Row::cityName, &Row::limitList,
            &Row::unlockRound, &Row::baseScore, &Row::baseGold, &Row::awardList };
        return columns;
    }
    void OnReaded() override { CheckAwardString(awardList); }
};

class TableGVGCity : public BaseTableReader<DataGVGCity> {
public:
    static TableGVGCity& Instance();
    std::string_view FileName() const override { return "GVGTable_City"; }

    std::vector<const DataGVGCity*> GetCityListByLevel(int cityLevel) const;
};

class DataGVGMission : public BaseTableData {
public:
    uint32_t missionId = 0;
    // GetListByType compares missionType only; refreshType plays no part in it.
    int32_t refreshType = 0, missionType = 0;
    std::string missionDes;
    int32_t missionParam = 0;
    IntLists awardList;

    static std::span<const Column> Columns()
    {
        using Row = DataGVGMission;
        static const Column columns[] = { &Row::missionId, &Row::refreshType, &Row::missionType, &Row::missionDes,
            &Row::missionParam, &Row::awardList };
        return columns;
    }
    void OnReaded() override { CheckAwardString(awardList); }
};

class TableGVGMission : public BaseTableReader<DataGVGMission> {
public:
    static TableGVGMission& Instance();
    std::string_view FileName() const override { return "GVGTable_Mission"; }

    std::vector<const DataGVGMission*> GetListByType(int type) const;
};

class DataGVGGroupAward : public BaseTableData {
public:
    uint32_t id = 0;
    IntLists awardList;

    static std::span<const Column> Columns()
    {
        using Row = DataGVGGroupAward;
        static const Column columns[] = { &Row::id, &Row::awardList };
        return columns;
    }
    void OnReaded() override { CheckAwardString(awardList); }
};

class TableGVGGroupAward : public BaseTableReader<DataGVGGroupAward> {
public:
    static TableGVGGroupAward& Instance();
    std::string_view FileName() const override { return "GVGTable_RankReward"; }

    // The rank is the key itself and not a range: rank 3 finds only the row with key 3. A negative
    // rank turns into a very large unsigned key.
    Maybe<const DataGVGGroupAward> GetDataByRank(int rank) const { return GetData(static_cast<uint32_t>(rank)); }
};
