#pragma once

#include "ui/kit/Screen.h"

/// A gift for those who own both month cards and the chest opener for good.
class UI_ThreeCard final : public Screen<UIID_ThreeCard> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnShow() override { RefreshUI(); }
    void OnPanelPrevBack() override { RefreshUI(); }

private:
    void RefreshUI();
};
