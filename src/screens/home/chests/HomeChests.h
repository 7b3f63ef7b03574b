#pragma once

#include "screens/home/chests/ChestSlot.h"
#include "ui/kit/Page.h"

/// The places for chests at the lower left of the home screen.
class HomeChests final : public Page {
    void OnShow() override;
    void UpdataChestUI();
    void ShowSlot(View place, ChestSlot slot);
    void ShowWaiting(View face, ChestSlot slot);
    void UpdateChest(View face, ChestSlot slot);
    Routine DelayUpdateChest();

    void OpenChest(ChestSlot slot);
    void StartChest(ChestSlot slot);
    void Claim(ChestSlot slot);
    Routine OpenBoxCDGuide(float delay, ChestSlot slot);
    Routine SetBoxCDGuide(float delay);
};
