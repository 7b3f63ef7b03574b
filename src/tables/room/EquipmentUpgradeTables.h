#pragma once

#include "tables/BaseTableReader.h"

struct GoodData;

class DataEquipBreak : public BaseTableData {
public:
    uint32_t id = 0;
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
    void OnInitialized() override;

    Maybe<const DataEquipBreak> GetDataByQualityAndBreakLevel(int quality, int breakLevel) const;
    float GetRarityByQualityAndBreakLevel(int quality, int breakLevel) const;
    /// Out of reach when there is no such state.
    int GetCostByQualityAndBreakLevel(int quality, int breakLevel) const;
    int GetResolveByQualityAndBreakLevel(int quality, int breakLevel) const;
    /// The last state of a quality.
    Maybe<const DataEquipBreak> GetMaxBreakLevelData(int quality) const;
    /// The state before this one; past the first one of a quality comes the last of the quality below.
    Maybe<const DataEquipBreak> GetBreakNeedData(int quality, int breakLevel) const;
    /// The state after this one.
    Maybe<const DataEquipBreak> GetGetNextBreakData(int quality, int breakLevel) const;
    /// The first quality whose break-through costs anything.
    int GetFirstCostQuality() const;

private:
    Maybe<const DataEquipBreak> State(int quality, int place) const;

    Groups _breakDic; // by quality, lowest break level first
};

class DataEquipmentTable_Bag : public BaseTableData {
public:
    uint32_t type = 0;
    int32_t defaultGridNum = 0;
    IntLists addGridInfo;

    static std::span<const Column> Columns()
    {
        using Row = DataEquipmentTable_Bag;
        static const Column columns[] = { &Row::type, &Row::defaultGridNum, &Row::addGridInfo };
        return columns;
    }
};

class TableEquipmentTable_Bag : public BaseTableReader<DataEquipmentTable_Bag> {
public:
    static TableEquipmentTable_Bag& Instance();
    std::string_view FileName() const override { return "EquipmentTable_Bag"; }
    /// The next enlargement of a bag and its price in diamonds; false when the bag is as large as it gets.
    bool GetTargetNum(int type, int curTargetNum, int& targetNum, int& spend) const;
    int GetMaxNum(int type) const;
};

class DataEquipmentDevide : public BaseTableData {
public:
    uint32_t level = 0;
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
    int GetDevideNum(const Ptr<GoodData>& good) const;
};

class DataEquipmentUpgrade : public BaseTableData {
public:
    uint32_t level = 0;
    float value = 0;
    IntLists costList;
    int32_t breakDown_Return = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataEquipmentUpgrade;
        static const Column columns[] = { &Row::level, &Row::value, &Row::costList, &Row::breakDown_Return };
        return columns;
    }
    void OnReaded() override { CheckAwardString(costList); }
};

class TableEquipmentUpgrade : public BaseTableReader<DataEquipmentUpgrade> {
public:
    static TableEquipmentUpgrade& Instance();
    std::string_view FileName() const override { return "EquipmentTable_Upgrade"; }
    /// What a strengthened piece gives back when it is dismantled.
    int GetDevideNum(const Ptr<GoodData>& good) const;
    /// How far the player can strengthen a piece now: adds to the costs and sets the level.
    void GetStrongMaxCost(const Ptr<GoodData>& equip, int& moneyCost, int& strongStoneCost, int& strongLevel) const;
    /// The same for several pieces, one after the other, each paid with what the ones before leave.
    void GetStrongMaxCost(const std::vector<Ptr<GoodData>>& list, int& moneyCost, int& strongStoneCost) const;

private:
    struct Purse;
    int Plan(const GoodData& equip, Purse& purse) const;
};
