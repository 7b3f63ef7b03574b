#pragma once

#include "ui/kit/Screen.h"

/// Players sell each other things for pets, for gold.
class UI_ExchangeShop final : public Screen<UIID_ExchangeShop> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
};
