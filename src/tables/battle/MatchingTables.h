#pragma once

#include "tables/BaseTableReader.h"

/// How well an object counters others in the city war.
class DataInhibit : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t Type = 0, Item = 0;
    Ints Value; // by star

    static std::span<const Column> Columns()
    {
        using Row = DataInhibit;
        static const Column columns[] = { &Row::Id, &Row::Type, &Row::Item, &Row::Value };
        return columns;
    }
};

class TableInhibit : public BaseTableReader<DataInhibit> {
public:
    static TableInhibit& Instance();
    std::string_view FileName() const override { return "InhibitTable"; }
    void OnInitialized() override { _typeDic = GroupBy(&DataInhibit::Type); }

    Maybe<const DataInhibit> GetDataByTypeItemId(int type, int itemId) const;

private:
    Groups _typeDic;
};

/// How much the power counts in a city-war battle; the rest is up to the counters.
class DataInhibitTable_Percent : public BaseTableData {
public:
    uint32_t Power = 0;
    float Percent = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataInhibitTable_Percent;
        static const Column columns[] = { &Row::Power, &Row::Percent };
        return columns;
    }
};

class TableInhibitTable_Percent : public BaseTableReader<DataInhibitTable_Percent> {
public:
    static TableInhibitTable_Percent& Instance();
    std::string_view FileName() const override { return "InhibitTable_Percent"; }

    /// Between two rows the share runs straight, from 1 at no power.
    float GetValue(float power) const { return ValueIn(Values(), power); }
    static float ValueIn(std::span<const DataInhibitTable_Percent> rows, float power);
};

class DataMatchingTip : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t talk_id = 0, unlock_level = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataMatchingTip;
        static const Column columns[] = { &Row::id, &Row::talk_id, &Row::unlock_level };
        return columns;
    }
};

class TableMatchingTip : public BaseTableReader<DataMatchingTip> {
public:
    static TableMatchingTip& Instance();
    std::string_view FileName() const override { return "matchingTipsTable"; }

    /// Any tip that the player's level has unlocked.
    std::string GetRandomTip() const;
};

class DataPowerEffect : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t power = 0, value_k_rank = 0, value_k_rescue = 0, value_k_tower = 0;
    float A = 0, X = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataPowerEffect;
        static const Column columns[] = { &Row::id, &Row::power, &Row::value_k_rank, &Row::value_k_rescue,
            &Row::value_k_tower, &Row::A, &Row::X };
        return columns;
    }
};

class TablePowerEffect : public BaseTableReader<DataPowerEffect> {
public:
    static TablePowerEffect& Instance();
    std::string_view FileName() const override { return "PowerEffectTable"; }

    /// The last row up to a power.
    Maybe<const DataPowerEffect> GetDataByPower(int power) const;
};
