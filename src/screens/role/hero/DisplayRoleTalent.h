#pragma once

#include "screens/role/RolePage.h"

class DataRoleTalent;

/// The stage of talents that the hero is studying. The server's progress is lit step by step.
class DisplayRoleTalent final : public RolePage {
public:
    void Refresh() override;
    void OnFrame() override { UpdateArrow(); }

private:
    void Initialize() override;
    void OnShow() override;
    void OnHide() override { _needDisplayDetail = false; }

    void ShowDetail(int stage, int step);
    void ShowBottomUI();
    void UpdateArrow();
    void ShowStudyPrice();
    void ShowPowerAndTitle();
    static int GetTalentPower();
    void ShowMyMode();
    void EventRefreshTalent();
    void OnItemPress(View cell, std::string_view bonuses, bool pressed);
    void OnClickTotalPower();

    void OnStudyClick();
    Routine UpdateDetailTween(int stage, int step, int oldPower);
    void ShowLevelDetail(const DataRoleTalent& finished);
    void ResetBgChangeTween();
    void PlayBgChangeTween();
    void Talk();

    bool _needDisplayDetail = false; // steps are being lit
};
