#pragma once

#include "ui/kit/Screen.h"

/// What a fight against the guild's boss has brought.
class UI_BossAccount final : public Screen<UIID_BossAccount> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
};
