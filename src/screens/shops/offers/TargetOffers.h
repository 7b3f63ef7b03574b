#pragma once

#include "ui/kit/Screen.h"

// Pop-ups that follow the player's payments towards a target and hand out its award.

/// Four tiers of one event.
class UI_EventAddUp final : public Screen<UIID_EventAddUp> {
public:
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

private:
    static constexpr int kTiers = 4;
    int _curID = 1;
};

/// The day's target in a server's first days.
class UI_EventFirstPayAddUp final : public Screen<UIID_EventFirstPayAddUp> {
public:
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
};

/// The first payment of each day.
class UI_EventPurchaseDailyFirst final : public Screen<UIID_EventPurchaseDailyFirst> {
public:
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
};
