#pragma once

#include "ui/kit/Screen.h"

struct OpenRechargePanel : UIPanelOpenParamter {
    int type = 0; // a `UI_Recharge::DisplayType`
};

/// The shop of the paid currencies: cards and diamonds for money, gold and items for diamonds.
class UI_Recharge final : public Screen<UIID_Recharge> {
public:
    enum DisplayType { RMB = 1, Banana, Card, Medal, Seed, ChestVIP, AdventrueVIP };

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

private:
    enum Frame { kDiamondFrame, kBananaFrame, kItemFrame };

    void SelectFrame(Frame frame);
    void CardStateChanged();
    void InitDiamonds();
    void InitBananas();
    void InitItems();
    void OnClickVip();

    int currentType = 0;
};
