#pragma once

#include "ui/kit/Screen.h"

/// The festival's pass: a free reward for each day, and two more for those who have bought it.
class UI_SpringToken final : public Screen<UIID_SpringToken> {
public:
    /// Something can be taken.
    static bool Notice();

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

private:
    void RefreshUI();
    void OnClickUnlock();
    void OnClickCloseUnlock() { Ui("FR_ShowGift").Hide(); }
    void OnClickBuy();
};
