#pragma once

#include "base/DateTime.h"
#include "ui/kit/Screen.h"

/// Offers a monthly card; one that still runs is renewed for less. It closes once the card has been bought.
class MonthCardOffer : public ScreenBase {
public:
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

private:
    bool IsBig() const { return ResID() == UIID_EventMounth_2; }
    DateTime CardEnd() const;
    int Product() const;
    void RefreshEvent();

    int _purchasesAtOpening = 0;
};

class UI_EventMounth_1 final : public MonthCardOffer {
public:
    EUIResID ResID() const override { return UIID_EventMounth_1; }
};

class UI_EventMounth_2 final : public MonthCardOffer {
public:
    EUIResID ResID() const override { return UIID_EventMounth_2; }
};
