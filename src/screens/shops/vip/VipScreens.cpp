/*
 * Adds the VIP screen to the component table by its name.
 */
#include "families/VipScreens.h"
#include "screens/shops/vip/UI_VipNew.h"

void AddVipScreens(ComponentTable& all) { all.Add<UI_VipNew>("UI_VipNew"); }
