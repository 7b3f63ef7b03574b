/*
 * Registers the purchase rebate screen in the component table under its class name.
 */
#include "families/RebateScreens.h"
#include "screens/shops/rebates/UI_EventPurchaseRebate.h"

void AddRebateScreens(ComponentTable& all) { all.Add<UI_EventPurchaseRebate>("UI_EventPurchaseRebate"); }
