#pragma once

#include "features/events/rebates/RebateGifts.h"
#include "features/events/rebates/RebateSteps.h"

/// The events that reward purchases. Each has a page for as long as it runs.
namespace Rebates {

enum Target {
    kToOncePurchase = -1, // nothing leads there
    kToDiamonds = 1,
    kToDailyFirst,
    kToEveryDay,
    kToDailyRecharge,
    kToLimitShop,
    kToOpenServer = 7,
    kToWeekend,
    kToAnimal,
    kToFestival,
    kToExchange,
    kToFateFund
};

struct Offer {
    Target id;
    bool runs = false;
    bool (*waits)(int activityId) = nullptr; // something to take
    int activityId = 0; // where several share a page

    bool HasNews() const { return waits(activityId); }
};

/// In the order of their tabs, also those that don't run.
std::vector<Offer> AllOffers();
std::vector<Offer> RunningOffers();
bool Notice();

}
