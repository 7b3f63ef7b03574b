#pragma once

#include "screens/items/tip/GoodsFrame.h"

class DataItem;
class DataSelectableGift;

/// Lets the player pick one reward of a gift.
class UI_BagSelectableItemTip final : public GoodsFrame {
public:
    static constexpr std::string_view kName = "FR_SelectFromPack";

    /// Only so many boxes of equipment open at once: the player is told when he has asked for more.
    static int CappedCount(const DataItem& item, int count);

    /// With `defaultCallback` the choice goes to the server, and `callback` hears of its answer. Otherwise `callback`
    /// gets the choice, "item,count".
    void Display(int saleCount, const DataItem& item, const DataSelectableGift& data, bool defaultCallback,
        Callback<const std::string&> callback);

    void OnCreate() override;

private:
    void CreateItems();
    void GetGift();

    std::vector<std::vector<int>> _candidates; // item and count for one pack
    int _packId = 0, mSaleCount = 0, _selected = 0;
    bool _sends = true;
    Callback<const std::string&> mCallback;
};
