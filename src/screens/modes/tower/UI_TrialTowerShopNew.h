#pragma once

#include "ui/kit/Screen.h"

/// A window on the goods of the tower's shop, and on the floors that unlock them. They are bought among all shops.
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

    int _type = 0;
};
