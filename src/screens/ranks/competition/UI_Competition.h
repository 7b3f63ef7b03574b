#pragma once

#include "ui/kit/Screen.h"

struct CompetitionRankInfo;

/// The competition of seven days: a button for each day, its podium with the timed award, and its ranking.
class UI_Competition final : public Screen<UIID_Competition> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnShow() override;
    void Refresh() override;

private:
    bool ShowsToday() const;
    void RefreshButtons();
    void OnButtonClick(int type);
    void RefreshTop();
    void RefreshTopAward();
    void OnTopItemClick();
    void RefreshRank();
    void ShowCompetitor(View row, const CompetitionRankInfo& entry) const;
    void RefreshBottom();

    int _showType = 0;
};
