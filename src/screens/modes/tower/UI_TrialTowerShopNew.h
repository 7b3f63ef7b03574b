#pragma once

#include "ui/kit/Screen.h"

/// The tower's shop in a window of its own, with the floors that unlock its goods.
class UI_TrialTowerShopNew final : public Screen<UIID_TrialTowerShopNew> {
public:
    void Initialize() override { InitTabContainer(); }
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

private:
    void InitTabContainer();
    void OnSelectItem(int type);
    void RefreshTalk();
    void RefreshTabRedPoint();
    void RefreshGoods();
    void Buy(int id);

    int _type = 0;
};
