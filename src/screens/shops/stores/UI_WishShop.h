#pragma once

#include "ui/kit/Screen.h"

/// The wish shop: the day's wish, missions, gifts and goods.
class UI_WishShop final : public Screen<UIID_WishShop> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
};
