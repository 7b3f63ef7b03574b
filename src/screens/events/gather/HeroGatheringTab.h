/*
 * Routes the hub's refreshes to one redraw, RefreshRandBoxGift, and the once-a-second tick to
 * UpdateRandBoxGiftTime; while shown, the tab also asks to be refreshed whenever
 * EID_RandBoxGiftChanged is raised.
 */
#pragma once

#include "core/events/Events.h"
#include "features/events/toys/HeroGathering.h"
#include "screens/events/hub/EventTab.h"

/// Rewards for the animals and boards that the player has gathered.
class HeroGatheringTab final : public EventTab {
public:
    void Refresh() override { RefreshRandBoxGift(); }
    void Tick() override { UpdateRandBoxGiftTime(); }

private:
    void OnShow() override { RefreshOn({ EID_RandBoxGiftChanged }); }

    void RefreshRandBoxGift();
    void ShowChain(HeroGathering::Kind chain);
    void ShowBox();
    void ShowBigReward();
    void UpdateRandBoxGiftTime();
    void RequestSmallReward(HeroGathering::Kind kind);
    void RequestBigReward();
};
