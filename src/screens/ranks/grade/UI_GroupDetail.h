#pragma once

#include "ui/kit/Screen.h"

class DataChampionConfig;

/// All groups of ranked play as a carousel: what each pays, and what the first of each tier unlocks. With any
/// parameter it opens on the first group of the player's tier, else on his own.
class UI_GroupDetail final : public Screen<UIID_UIGroupDetail> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnLateFrame() override;

private:
    void RefreshDetail();
    View CardOf(int group, bool large);

    std::vector<View> _cards; // by group, from 1
};
