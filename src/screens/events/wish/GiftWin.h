#pragma once

#include "screens/events/wish/PanelWinBase.h"

/// Packs of four rewards that the player chooses, and the free box of the day.
class GiftWin : public PanelWinBase {
public:
    Callback<int> OnBuyClickCallback; // a row
    Callback<int, int> OnRequestCallback; // a reward is to be chosen: row and slot
    Callback<> OnFreeBoxClickCallback;

    struct Offer {
        int bought = 0;
        int limit = 0; // below 1: none
        int price = 0;
        bool soldOut = false;
        bool daily = false;
    };

    void OnCreate() override;

    /// Comes before the rows are filled.
    void BeginUpdate(int count) { ShowRows(Ui("Scroll View/Grid"), count); }
    void UpdateData(int row, const Offer& offer);
    /// Without an item the slot asks for a choice.
    void UpdateData(int row, int slot, WishItem item);
    void SetActive(int row, int slot, bool on) { Slot(row, slot).Show(on); }
    void UpdateDailyAwardState(bool taken);
    void UpdateTime(std::string_view text) { Ui("LB_Times").Text(text); }

private:
    View Row(int row) const { return Ui(Format("Scroll View/Grid/{0}", row)); }
    View Slot(int row, int slot) const { return Row(row)[Format("FR_Grid_{0}", slot + 1)]; }
};
