#pragma once

#include "base/Dict.h"
#include "screens/events/wish/GiftWin.h"
#include "screens/events/wish/SelectPanel.h"

/// The tab of the packs, whose first reward is fixed and whose others the player chooses, and of the free box.
class GiftPanel final : public PanelBase<GiftWin> {
public:
    static constexpr int SlotSize = 4;

    Callback<int> OnRequestCallback; // asks for the chooser of a slot

    bool EnablePickUpRewards() const { return WishManager::EnableGiftPickUpRewards(); }

    // of the pack that the chooser was last asked for
    int GetMaxSize() const;
    WishOptions GetPoolItem(int slot) const;
    /// Takes a choice, and returns the pack.
    int UpdateData(int slot, int index);

private:
    void Initialize() override;
    void OnShow() override;

    void InitGiftItemInfo();
    void UpdateWishGiftInfo();
    void UpdateSelected(int gift, int slot);
    void UpdateAwardState() { Window().UpdateDailyAwardState(!EnablePickUpRewards()); }
    void UpdateFreeBox();
    void Ticking();

    void OnSelectRequest(int gift, int slot);
    void OnBuyRequest(int gift);
    /// The place of a slot's reward among its options; -1 while it is still to be chosen.
    int ChoiceOf(int gift, int slot) const;
    /// Empty while something is still to be chosen.
    std::string SelecteItem(int gift) const;

    Dict<int, Dict<int, int>> _selected; // by pack and slot, all from 0
    int _selectIndex = 0;
};
