#pragma once

#include "base/Dict.h"
#include "screens/events/wish/SelectPanel.h"
#include "screens/events/wish/WishWin.h"
#include "util/battle/BandAid.h"

/// The tab on which the player fills the pool and draws from it.
class WishPanel final : public PanelBase<WishWin> {
public:
    Callback<int> OnRequestCallback; // asks for the chooser of a slot

    bool EnablePickUpRewards() const { return WishManager::EnableWishPickUpRewards(); }

    WishOptions GetPoolItem(int slot) const;
    /// `index` counts the slot's options from 1.
    void UpdateData(int slot, int index);
    void SaveOptions() const;

    /// Moves the light. The screen calls it, since a draw goes on behind other tabs.
    void Update(float deltaTime);
    /// Skips the rest of the light's run.
    void OnClickCloseAnimation();

    /// The light runs along the upper row and back along the lower: from a place on its way to the slot, and back.
    static int BandAidIndex(int index);

private:
    void Initialize() override;
    void OnShow() override;
    void OnHide() override;

    void UpdateData();
    void UpdateSelected(int slot);
    std::string SelecteItem() const;

    void Draw(int count, int price);
    void OnResultCallback();
    void UpdateHightLight(int target);
    void ShowAwards();

    void Ticking();
    void UpdateCoin();
    void InitProcessAwardInfo();
    void UpdateAwardProcess(int step, WishState state);
    void UpdateItemProcess(int num);
    void UpdateExtraProgerssAward();

    Dict<int, int> _selected; // the option of each slot that has one, from 1
    BandAid _panel;
    std::vector<std::vector<int>> _awards; // of the draw for which the light runs
};
