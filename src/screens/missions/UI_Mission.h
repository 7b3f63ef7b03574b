#pragma once

#include "ui/kit/Page.h"

struct MissionInfo;

/// The missions of the day, and the chests that their liveness earns.
class UI_Mission final : public Page {
public:
    void Refresh() override;

private:
    void OnShow() override;
    void OnHide() override { Ui("FR_Detail").Hide(); }
    void RefreshMissionUI();
    void FillMission(View row, const MissionInfo& mission);
    void RefreshBoxUI();
    void RefreshAwardDetail(int livenessId);
    void OnMissionAwardClick(int missionId);
    void OnBoxAwardClick(int livenessId);
};
