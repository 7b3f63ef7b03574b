#pragma once

#include "screens/events/wish/PanelWinBase.h"

#include <vector>

/// The pool of wishes: eight slots that the player fills, and the progress towards the rewards of the bar.
class WishWin : public PanelWinBase {
public:
    Callback<> OnOneBtnClickCallback, OnTenBtnClickCallback, OnAnimationCloseBtnClickCallback;
    Callback<int> OnSelectClickCallback; // a slot is to be filled
    Callback<int> OnGetAwardClickCallback; // of the bar

    void OnCreate() override;

    void UpdateFullIndex(int slot, const WishItem& item);
    void UpdateEmpty(int slot);
    void UpdateHightLight(int slot, bool on);
    /// The picture behind the pool; none with an empty name.
    void UpdateFresco(std::string_view icon);
    void UpdateOneCoin(std::string_view text);
    void UpdateTenTimeCoin(std::string_view text);
    void UpdateTime(std::string_view text);

    // the bar; `status` 0: not reached, 1: to be fetched, 2: fetched
    void UpdateProcess(float value);
    void InitProcessContion(int slot, int num);
    void UpdateProcessAchieved(int slot, int status);
    void UpdateProcessAwardItem(int slot, const WishItem& item);
    void UpdateProcessAward(int slot, int status);
    void UpdateTotalNum(int value);

private:
    using Slots = std::vector<Ref<Node>>;
    Slots FindSlots(std::string_view path, int count) const;
    Maybe<Node> SlotAt(const Slots& slots, int slot, std::string_view what) const;

    Slots _selectGridItem; // 8
    Slots _processItem; // 6 marks on the bar
    Slots _processAwardItem; // 5
};
