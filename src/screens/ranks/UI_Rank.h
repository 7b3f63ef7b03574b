#pragma once

#include "net/ListState.h"
#include "screens/ranks/RankOpenParam.h"
#include "ui/kit/Screen.h"

/// All rankings, a page for each (lists/RankPages.h). From the tower it shows only that of the tower.
class UI_Rank final : public Screen<UIID_Rank>, public RankListState {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;

    bool ShowsTower() const { return _openType == OpenRankType::skipByTrialTower; }

private:
    void ClickedShare();

    OpenRankType _openType = OpenRankType::start;
};
