/*
 * Lays out the rows and readers for map rewards and for getting resources back or buying them.
 * Columns() says what is read into a row, and OnReaded then finishes the row by passing award
 * lists to CheckAwardString, scaling money, or both.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataMagicStoneMapRewards : public BaseTableData {
public:
    uint32_t RewardID = 0;
    Ints Reward;
    int32_t Map = 0, Time = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataMagicStoneMapRewards;
        /* The span returned below borrows this array, hence static. */
        static const Column columns[] = { &Row::RewardID, &Row::Reward, &Row::Map, &Row::Time };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Reward); }
};

class TableMagicStoneMapRewards : public BaseTableReader<DataMagicStoneMapRewards> {
public:
    static TableMagicStoneMapRewards& Instance();
    std::string_view FileName() const override { return "MagicChestTable"; }
};

class DataResourceBack : public BaseTableData {
public:
    uint32_t Id = 0;
    int32_t TitleId = 0;
    float GoldRate = 0;
    /* Holds the table's figure until OnReaded multiplies it by MONEY_RATE, so don't scale it again
       where it's used. Diamond gets no such factor. */
    int32_t Gold = 0;
    float DiamondRate = 0;
    int32_t Diamond = 0;
    IntLists Rewards;

    static std::span<const Column> Columns()
    {
        using Row = DataResourceBack;
        static const Column columns[]
            = { &Row::Id, &Row::TitleId, &Row::GoldRate, &Row::Gold, &Row::DiamondRate, &Row::Diamond, &Row::Rewards };
        return columns;
    }
    /* Defined in the source file, which keeps the settings header with MONEY_RATE out of this one. */
    void OnReaded() override;
};

class TableResourceBack : public BaseTableReader<DataResourceBack> {
public:
    static TableResourceBack& Instance();
    std::string_view FileName() const override { return "ResourcesBack"; }
};

class DataResourceGet : public BaseTableData {
public:
    uint32_t ID = 0;
    /* Whether Count gets scaled depends on ItemID, so both must be filled before OnReaded runs. */
    int32_t ItemID = 0, Count = 0;
    Ints Cost;
    int32_t Limit = 0, UnlockLevel = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataResourceGet;
        static const Column columns[]
            = { &Row::ID, &Row::ItemID, &Row::Count, &Row::Cost, &Row::Limit, &Row::UnlockLevel };
        return columns;
    }
    void OnReaded() override;
};

class TableResourceGet : public BaseTableReader<DataResourceGet> {
public:
    static TableResourceGet& Instance();
    std::string_view FileName() const override { return "ResourcesGet"; }
};
