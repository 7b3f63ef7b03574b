#pragma once

#include "ui/kit/Screen.h"

class DataEventFestivalShop;

/// Sells goods for festival coins, and gives a head frame to those who have spent enough of them.
class UI_FestivalShop final : public Screen<UIID_FestivalShop> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnShow() override { RefreshUI(); }

private:
    void RefreshUI();
    void ShowGoods(View cell, const DataEventFestivalShop& goods);
    void ShowAward();
    void OnFuGet(Maybe<EventParam> param);

    View tBuy, tFuGet;
};
