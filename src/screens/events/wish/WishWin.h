#pragma once

#include "screens/events/wish/PanelWinBase.h"

/// The pool of wishes: eight slots that the player fills, and the progress towards the rewards of the bar.
class WishWin : public PanelWinBase {
public:
    Callback<> OnOneBtnClickCallback, OnTenBtnClickCallback, OnAnimationCloseBtnClickCallback;
    Callback<int> OnSelectClickCallback; // a slot is to be filled
    Callback<int> OnGetAwardClickCallback; // a step of the bar

    void OnCreate() override;

    void UpdateFullIndex(int slot, WishItem item);
    void UpdateEmpty(int slot);
    void UpdateHightLight(int slot, bool on);
    /// The great prize above the well; with an empty name, a shadow of it.
    void UpdateFresco(std::string_view icon);
    void UpdateOneCoin(std::string_view text) { Ui("BT_One/FR_Price/LB_Price").Text(text); }
    void UpdateTenTimeCoin(std::string_view text) { Ui("BT_Ten/FR_Price/LB_Price").Text(text); }
    void UpdateTime(std::string_view text) { Ui("LB_Times").Text(text); }

    using PanelWinBase::SpreadSteps;
    void UpdateProcess(float value) { SetBar(Ui("FR_Bar/SP_BarBg"), value); }
    void InitProcessContion(int mark, int num) { ShowMarkNumber(mark, num); }
    void UpdateProcessAchieved(int mark, bool reached) { ShowMarkReached(mark, reached); }
    void UpdateProcessAwardItem(int step, WishItem item) { ShowItem(StepAward(step), item); }
    void UpdateProcessAward(int step, WishState state) { ShowStepState(step, state); }
    /// How many wishes were made: it stands at the bar's beginning.
    void UpdateTotalNum(int value) { ShowMarkNumber(0, value); }

private:
    std::vector<View> _selectGridItem; // the slots
};
