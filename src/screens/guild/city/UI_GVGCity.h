#pragma once

#include "ui/kit/Screen.h"

/// One city of the city war. It opens with a `UIGVGOpenParamter`.
class UI_GVGCity final : public Screen<UIID_GVGCity> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void Refresh() override { RefreshTopGuild(); }

private:
    void EventTicking();
    void EventMyTeamUpdate();
    void EventBattleBack(Maybe<EventParam> param);
    void RefreshTopGuild();
    void OnCityRankClick();
    /// Tells of the cities that the last victory has opened, once for each level.
    void RefreshCheckUnLock();

    int _cityId = 0;
    int _curCityStaySecond = 0, _curMineStaySecond = 0; // until each is fetched again
};
