#pragma once

#include "ui/kit/Page.h"

/// The page of one tab of the event hub. A tab shows once a class is registered under its page's name, which is its
/// layout's too (940 x 560; the names and the rules stand in `HubTabs.cpp`):
///
///     all.Add<SignInTab>("FR_Detail_1_MeiRiQianDao");
///
/// Beside what a `Page` gets, the hub refreshes it at `EID_RefreshEvent`, `EID_UpdateTasks` and
/// `EID_CoinFirstBuyNumberChanged`.
class EventTab : public Page {
public:
    /// Once a second while it shows.
    virtual void Tick() { }
    /// More players have bought its offer, or he has taken a benefit of it.
    virtual void ShowBenefits() { }
    /// The hub closes: forget what lasts for one visit.
    virtual void OnHubClose() { }
};
