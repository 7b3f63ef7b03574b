#pragma once

#include "core/events/Missions.h"
#include "ui/kit/Page.h"

struct MainMissionInfo;

/// The missions that lead through the game: stages, levels and grades to reach.
class MainMissionsPage final : public Page {
public:
    void Refresh() override { RefreshMainMissionUI(); }

private:
    void OnShow() override { RefreshOn({ EID_MainMissionUpdate }); }
    void RefreshMainMissionUI();
    void FillMission(View row, const MainMissionInfo& mission);
    void OnGetClick(int missionId);
    void OnMainSkipClick(const std::string& place, int param);
};
