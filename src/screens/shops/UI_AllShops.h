#pragma once

#include "ui/kit/Screen.h"

/// The shops of the modes' currencies, one on each tab. What they sell is told in `stores/StoreTable.h`.
class UI_AllShops final : public Screen<UIID_AllShops> {
public:
    static bool Notice();
    /// Shows the tabs that are open to the player, with their dots.
    void RefreshButtons();

private:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void RefreshButtonNotice();
};
