/*
 * Opens the shop with tag 1 as the tour's way to UIID_HeroGet and taps a buy button there.
 */
#include "tests/journey/tour/TourHint.h"
#include "ui/framework/OpenParams.h"

namespace {

const TourHint kHeroGetHint(UIID_HeroGet, { .open = [](Journey& journey) {
    constexpr float kComet = 5;
    auto heroes = MakePtr<OpenUIShopNewParam>();
    heroes->tag = 1;
    journey.Open(UIID_ShopNew, heroes);
    journey.Wait(2);
    journey.Tap("FR_GiftPerfab/BT_Buy_2");
    journey.Wait(kComet);
} });

}
