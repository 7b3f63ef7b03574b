#pragma once

/// The events that reward purchases.
class UI_EventPurchaseRebate {
public:
    static bool Notice();
    static bool delayFirstPurchase648();
};
