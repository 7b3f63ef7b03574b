#pragma once

#include "ui/kit/Screen.h"

/// Advertises today's mode of the arcade.
class UI_BananaModeAds final : public Screen<UIID_BananaModeAds> {
public:
    void Initialize() override;
    void Refresh() override;
};
