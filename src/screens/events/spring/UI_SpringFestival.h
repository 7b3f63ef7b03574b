#pragma once

#include "ui/kit/ClickBlock.h"
#include "ui/kit/Screen.h"

/// The festival's hub: four lanterns that lead to its plays, its monster, its pass and its gifts.
class UI_SpringFestival final : public Screen<UIID_SpringFestival> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnShow() override { RefreshButton(); }
    void Refresh() override { RefreshButton(); }

private:
    void OpenAnimator();
    void RefreshButton();

    ClickBlock _opening;
};
