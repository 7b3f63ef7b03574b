#pragma once

#include "ui/kit/Screen.h"

struct NewbeeDayMissionInfo;

/// The goals of the first days, by day and type, and the extra awards that their scores earn.
class UI_NewbeeTarget final : public Screen<UIID_NewbeeTarget> {
public:
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

private:
    void Initialize() override;
    Routine CloseAtOnce();
    void OnSelectIndexChanged(int day);
    void OnSelectIndexChanged2(int type);
    void SelectTypeWithAward();
    void RefreshTableContainer();
    void ReFreshTabInfos();
    void RefreshMission();
    void FillGoal(View row, const NewbeeDayMissionInfo& goal);
    void RefreshExtra();
    void OnExtraItemClcik(size_t index);
    void RefreshTalk();

    int _day = 1, _type = 1;
    std::string _currentTalk;
};
