#pragma once

#include "tables/BaseTableReader.h"

class DataItem : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t itemtype = 0, itemId = 0, itemColor = 0;
    bool isPackage = false;
    IntLists packageIDs;
    int32_t itemName_id = 0;
    std::string icon, icon_little;
    int32_t des_id = 0, salePrice = 0;
    bool highlight = false;

    static std::span<const Column> Columns()
    {
        using Row = DataItem;
        static const Column columns[]
            = { &Row::id, &Row::itemtype, &Row::itemId, &Row::itemColor, &Row::isPackage, &Row::packageIDs,
                  &Row::itemName_id, &Row::icon, &Row::icon_little, &Row::des_id, &Row::salePrice, &Row::highlight };
        return columns;
    }
    void OnReaded() override { CheckAwardString(packageIDs); }
};

class TableItem : public BaseTableReader<DataItem> {
public:
    static TableItem& Instance();
    std::string_view FileName() const override { return "tableItem"; }
    /// An entry of a reward, a cost or a package.
    struct Reward {
        Maybe<const DataItem> item; // always there
        int num = 0;
    };
    struct RewardWithDiscount {
        Maybe<const DataItem> item; // always there
        int num = 0;
        int percent = 0;
    };

    void OnInitialized() override;

    bool IsEquip(int id) const;
    /// By the id within its type: an equipment's, a gem's. The last row of the pair counts.
    Maybe<const DataItem> GetDataByItemTypeAndItemId(int itemType, int itemId) const;
    std::vector<const DataItem*> GetItemListByType(int itemType) const { return _itemTypeList.Get(itemType); }

    /// Entries of [id, count] as rewards. Ids that the table doesn't know are left out with a log line, repeated ones
    /// silently.
    std::vector<Reward> GetItems(const IntLists& rewardList) const;
    std::vector<Reward> GetItems(const Ints& rewardarr) const;
    /// "id,count;id,count". A number that can't be read spoils the whole text: no reward, and a log line.
    std::vector<Reward> GetItems(std::string_view rewardstr) const;
    /// Entries of [id, count, percent]; unknown ids are left out. `ignore` keeps repeated ones.
    std::vector<RewardWithDiscount> GetItemDiscounts(const IntLists& rewarddiscount, bool ignore) const;
    std::vector<RewardWithDiscount> GetItemDiscounts(const Ints& rewardarr) const;
    std::vector<RewardWithDiscount> GetItemDiscounts(std::string_view rewardstr) const;

private:
    void LogUnknown(int id) const;

    Groups _itemTypeList;
    Dict<int32_t, Dict<int32_t, const DataItem*>> _itemTypeCache; // type, then id within it
};
