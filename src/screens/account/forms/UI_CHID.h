#pragma once

#include "ui/kit/Screen.h"

/// The form for the player's real name and identity number.
class UI_CHID final : public Screen<UIID_Certificate> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

private:
    void Centifacate();
    void OnAnswered();
};
