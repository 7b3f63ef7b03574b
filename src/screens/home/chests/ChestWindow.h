#pragma once

#include "core/events/Home.h"
#include "screens/home/chests/ChestSlot.h"
#include "ui/kit/Page.h"

/// What a chest holds, and the ways to open it: by waiting, for diamonds, with an item or an advert. It goes away once
/// the chest is unlocked.
class ChestWindow final : public Page {
public:
    /// `start` runs when the player begins to unlock it.
    void Open(ChestSlot slot, Callback<> start);
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override { RefreshOn({ EID_UnitChestTimeDataListChanged }); }
    void OnHide() override { Ui("FR_Tween").Hide(); }
    void ShowTime();
    void ShowSecondItem();

    void Unlock();
    void FinishChest();
    void SpeedUpChest();
    void SpeedUpBy(ChestSlot::Means means);

    ChestSlot _slot;
    Callback<> _start;
};
