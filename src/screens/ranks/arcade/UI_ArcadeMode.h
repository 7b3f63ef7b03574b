#pragma once

#include "ui/kit/Screen.h"

struct MeleeMissionInfo;

/// The arcade: duels under a rule that changes with the day of the week, and its daily missions.
class UI_ArcadeMode final : public Screen<UIID_ArcadeMode> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnFrame() override;
    void Refresh() override;

private:
    void RefreshUI();
    void RefreshButtom();
    void QuickBattleUI();
    void RefreshMeleeMissionParam();
    void ClickedBananamodeMatch();
    void ClickedQuickGame(bool oneKey);
    void OpenMeleeDetail();
    void ShowMeleeTime();
    void ShowMeleeItem(View row, const MeleeMissionInfo& mission);
    void CheckMeleeMissionWait(View row, const MeleeMissionInfo& mission);
    void OnMeleeGetClick(int id);
    void OnMeleeResetCostClick(int id);
    void OnMeleeResetFreeClick(int id);
    void Redraw(int id);

    static inline bool isBananaModeNoRewardAsked = false; // since the program began
};
