#pragma once

#include "ui/kit/Screen.h"

/// Bones are traded with friends and guild members: bought on some days, sold on the others.
class UI_BoneMarket final : public Screen<UIID_BoneMarket> {
public:
    void SetTabBtnRedPoint();
    void Ticking();

private:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override { SetTabBtnRedPoint(); }
    void ResetUI();
    void RefreshLoginUI();
};
