/*
 * Enters five store screens in the given component table, each under a string that equals its
 * class name, so the two should be changed together.
 */
#include "families/StoreScreens.h"
#include "screens/shops/stores/UI_AchieveShop.h"
#include "screens/shops/stores/UI_AllShops.h"
#include "screens/shops/stores/UI_Shop.h"
#include "screens/shops/stores/UI_TimeLimitShop.h"
#include "screens/shops/stores/UI_WishShop.h"

void AddStoreScreens(ComponentTable& all)
{
    all.Add<UI_AllShops>("UI_AllShops");
    all.Add<UI_WishShop>("UI_WishShop");
    all.Add<UI_AchieveShop>("UI_AchieveShop");
    all.Add<UI_TimeLimitShop>("UI_TimeLimitShop");
    all.Add<UI_Shop>("UI_Shop");
}
