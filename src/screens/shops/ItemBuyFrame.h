/*
 * Ties the shared count frame to one shop item and a callback that receives the chosen count.
 */
#pragma once

#include "screens/shops/BuyCountFrame.h"
#include "ui/framework/TipRecords.h"

/// How many of a shop's goods.
class ItemBuyFrame final : public BuyCountFrame {
public:
    static constexpr std::string_view kName = "FR_ItemBuyDeal";

    /// `action` gets the count.
    void Open(const BuyItemInfo& info, Callback<int> action);

private:
    void RefreshGoodsPrice() override { RefreshGuildGoodsPrice(); }
    void RefreshGuildGoodsPrice();
    // The action is taken out before it runs, so it runs once for each `Open`.
    void Buy() override { std::exchange(_action, {})(Count()); }

    BuyItemInfo _buyItemInfo;
    Callback<int> _action;
};
