#pragma once

#include "features/shops/stores/Decorations.h"
#include "ui/kit/Screen.h"

/// The achievement shop as a screen of its own.
class UI_AchieveShop final : public Screen<UIID_AchieveShop> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    void RefreshBottom();
    void RefreshItemList();
    void OnItemClick(const StoreOffer& offer);
    void Leave();

    Decorations::NewOnes _decorations;
};
