#pragma once

#include "ui/kit/Screen.h"

/// The shops of the modes' currencies, one on each tab. What they sell is told in `features/shops/stores/StoreTable.h`.
class UI_AllShops final : public Screen<UIID_AllShops> {
public:
    /// Shows the tabs that are open to the player, with their dots.
    void RefreshButtons();

private:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void RefreshButtonNotice();
};
