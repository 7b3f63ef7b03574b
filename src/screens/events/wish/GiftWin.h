#pragma once

#include "screens/events/wish/PanelWinBase.h"

/// Packs of four rewards that the player chooses, and the free box of the day.
class GiftWin : public PanelWinBase {
public:
    Callback<int> OnBuyClickCallback; // a row
    Callback<int, int> OnRequestCallback; // a reward is to be chosen: row and slot

    struct Offer {
        int bought = 0;
        int limit = 0; // below 1: none
        int price = 0;
        bool soldOut = false;
        bool daily = false;
    };

    void OnCreate() override;

    void UpdateOffer(int row, const Offer& offer);
    /// A slot in which something can be chosen.
    void UpdateData(int row, int slot, const WishItem& item, bool chosen);
    void SetActive(int row, int slot, bool on);
    /// 0: closed, 1: it was opened just now, 2: open.
    void UpdateDailyAwardState(int state);
    void UpdateTime(std::string_view text) { Text("LB_Times", text); }
    void EndUpdate(int count);

private:
    Maybe<Node> Slot(int row, int slot);
};
