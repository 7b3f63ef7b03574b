#pragma once

#include "screens/items/tip/GoodsFrame.h"

#include <deque>

/// Offers to use what has just come in, one item after the other. It is seen only over the home screen.
class UI_NewItemTip final : public GoodsFrame {
public:
    static constexpr std::string_view kName = "FR_Use", kRegion = "AN_BUTTOM_RIGHT";

    static void GetNewItem(int itemId, int count);
    /// Begins with what is waiting, unless a lesson runs.
    static void Show();
    static void HideNewItemTip(int itemId); // when it shows this item
    /// Forgets all that is waiting.
    static void Close();

    void OnFrame() override;

private:
    void OfferNext();
    void Offer(int itemId, int ownCount);

    std::deque<int> _queue; // item ids, each once
    int _itemId = 0;
};
