#pragma once

#include "screens/shops/BuyCountFrame.h"
#include "ui/framework/TipRecords.h"

/// How many of a shop's goods.
class ItemBuyFrame final : public BuyCountFrame {
public:
    static constexpr std::string_view kName = "FR_ItemBuyDeal";

    /// `action` gets the count. Each purchase makes the next dearer by `priceStep`.
    void Open(const BuyItemInfo& info, Callback<int> action, int priceStep = 0);

private:
    void RefreshGoodsPrice() override { RefreshGuildGoodsPrice(); }
    void RefreshGuildGoodsPrice();
    void Buy() override { std::exchange(_action, {})(Count()); }

    BuyItemInfo _buyItemInfo;
    int _priceStep = 0;
    Callback<int> _action;
};
