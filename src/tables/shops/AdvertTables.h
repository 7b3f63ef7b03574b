/*
 * Describes the rows of three advert tables and the readers that hold them. Each row type lists
 * its members in Columns(), and each reader names its table in FileName(). Only the gift table
 * does more: OnInitialized sorts its rows into pools, from which GetAwardList and GetRandomGift
 * take their candidates.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataAdsGift : public BaseTableData {
public:
    uint32_t ID = 0;
    int32_t Group = 0;
    IntLists Rewards;
    // Counts against the sum of the pool's weights, so these needn't add up to 100. A weight of 0
    // is never drawn, though a certain award is given whatever its weight.
    int32_t Weight = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataAdsGift;
        // Static, because the returned span only points to the array and would dangle otherwise.
        static const Column columns[] = { &Row::ID, &Row::Group, &Row::Rewards, &Row::Weight };
        return columns;
    }
    void OnReaded() override { CheckAwardString(Rewards); }
};

class TableAdsGift : public BaseTableReader<DataAdsGift> {
public:
    static TableAdsGift& Instance();
    std::string_view FileName() const override { return "AdGiftTable"; }
    // Fills _dic, so pools can be asked for only after this has run.
    void OnInitialized() override { _dic = GroupBy(&DataAdsGift::Group); }

    std::vector<const DataAdsGift*> GetAwardList(int pool) const { return _dic.Get(pool); }
    /// Draws by weight. The main screen's adverts begin with certain awards for those who haven't paid. `index` becomes
    /// the award's place in the pool; it stays as it is when the pool has nothing to give.
    Maybe<const DataAdsGift> GetRandomGift(int pool, bool isMainUIAndNoPay, int& index) const;
    Maybe<const DataAdsGift> GetRandomGift(int pool, bool isMainUIAndNoPay) const;

private:
    Groups _dic; // by pool
};

class DataAds : public BaseTableData {
public:
    uint32_t id = 0;
    std::string auto_display, icon, littleIcon, littleDes, url;

    static std::span<const Column> Columns()
    {
        using Row = DataAds;
        static const Column columns[]
            = { &Row::id, &Row::auto_display, &Row::icon, &Row::littleIcon, &Row::littleDes, &Row::url };
        return columns;
    }
};

class TableAds : public BaseTableReader<DataAds> {
public:
    static TableAds& Instance();
    std::string_view FileName() const override { return "TableAds"; }
};

class DataVideoGift : public BaseTableData {
public:
    uint32_t id = 0;
    std::string icon;
    int32_t counts = 0, rate = 0;

    static std::span<const Column> Columns()
    {
        using Row = DataVideoGift;
        static const Column columns[] = { &Row::id, &Row::icon, &Row::counts, &Row::rate };
        return columns;
    }
};

class TableVideoGift : public BaseTableReader<DataVideoGift> {
public:
    static TableVideoGift& Instance();
    std::string_view FileName() const override { return "tableVideoGift"; }
};
