/*
 * Adds the two market screens to the component table, each under its class name.
 */
#include "families/MarketScreens.h"
#include "screens/shops/markets/UI_BoneMarket.h"
#include "screens/shops/markets/UI_ExchangeShop.h"

void AddMarketScreens(ComponentTable& all)
{
    all.Add<UI_BoneMarket>("UI_BoneMarket");
    all.Add<UI_ExchangeShop>("UI_ExchangeShop");
}
