#pragma once

#include "ui/kit/Screen.h"

/// Sells for what broken badges leave behind.
class UI_BadgeShop final : public Screen<UIID_BadgeShop> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
};
