#include "families/RebateScreens.h"
#include "screens/events/UI_EventPurchaseRebate.h"

void AddRebateScreens(ComponentTable& all) { all.Add<UI_EventPurchaseRebate>("UI_EventPurchaseRebate"); }
