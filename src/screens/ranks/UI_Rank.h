#pragma once

#include "screens/ranks/RankOpenParam.h"
#include "ui/kit/Screen.h"

/// All rankings, a page for each (lists/RankPages.h). From the tower it shows only that of the tower.
class UI_Rank final : public Screen<UIID_Rank> {
public:
    static inline double last_request_topplayers = 0;
    static inline int curGuildRankType = 1; // 1 by power, 2 by the boss

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;

    bool ShowsTower() const { return _openType == OpenRankType::skipByTrialTower; }

private:
    void ClickedShare();

    OpenRankType _openType = OpenRankType::start;
};
