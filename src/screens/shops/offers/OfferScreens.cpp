/*
 * Fills the given component table with the offer screens, pairing each type with a string equal to
 * its class name. The two are written separately, so renaming a class does not change the string
 * it is registered under.
 */
#include "families/OfferScreens.h"
#include "screens/home/UI_MainAd.h"
#include "screens/shops/offers/MonthCardOffer.h"
#include "screens/shops/offers/TargetOffers.h"
#include "screens/shops/offers/UI_EventPurchase.h"
#include "screens/shops/offers/UI_GroupGift.h"
#include "screens/shops/offers/UI_Recharge.h"

void AddOfferScreens(ComponentTable& all)
{
    all.Add<UI_EventAddUp>("UI_EventAddUp");
    all.Add<UI_EventFirstPayAddUp>("UI_EventFirstPayAddUp");
    all.Add<UI_EventPurchaseDailyFirst>("UI_EventPurchaseDailyFirst");
    all.Add<UI_EventPurchase>("UI_EventPurchase");
    all.Add<UI_EventMounth_1>("UI_EventMounth_1");
    all.Add<UI_EventMounth_2>("UI_EventMounth_2");
    all.Add<UI_GroupGift>("UI_GroupGift");
    all.Add<UI_Gift>("UI_Gift");
    all.Add<UI_Recharge>("UI_Recharge");
    all.Add<UI_MainAd>("UI_MainAd");
}
