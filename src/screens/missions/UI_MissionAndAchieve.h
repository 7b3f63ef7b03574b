#pragma once

#include "ui/kit/Screen.h"

/// Daily missions, main missions, achievements and what can be bought back.
class UI_MissionAndAchieve final : public Screen<UIID_MissionAndAchieve> {
public:
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnShow() override;
    /// The tabs' dots, and whether the last tab is there.
    void Refresh() override;

private:
    void Initialize() override;
    void RefreshMissionRedPoint();
    void RefreshAchieveRedPoint();
    void RefreshMainMisionRedPoint();
    void RefreshRetrieveRedPoint();
};
