#pragma once

#include "ui/kit/Screen.h"

/// Shows which of four modes has the festival's bonus today, and leads there.
class UI_SpringPlays final : public Screen<UIID_SpringPlays> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

private:
    void RefreshUI();
};
