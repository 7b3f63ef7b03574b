#pragma once

#include "core/events/Guild.h"
#include "screens/guild/city/CityWarLook.h"

/// The missions of the day and of the season, and what each group is about to win.
class CityMissionPage final : public CityPopUp {
public:
    void Open();
    void Refresh() override { RefreshMission(); }

private:
    static constexpr int kGroupAwards = 3; // the tab after those of the two kinds of missions

    void Initialize() override;
    void OnShow() override { RefreshOn({ EID_GVGMissionUpdate, EID_GVGRankUpdate }); }
    void Choose(int missionType);
    void RefreshMission();
    void SetMissionButton(int missionType);
    void ShowMission(int missionType);
    void ShowGroupAward();
    void OnMissionGetClick(int missionId);

    int _missionType = CityWarCodes::kDaily;
};
