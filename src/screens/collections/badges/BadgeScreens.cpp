/*
 * Adds the three badge screens to the component table, each under a string equal to its class
 * name.
 */
#include "families/BadgeScreens.h"
#include "engine/object/Component.h"
#include "screens/collections/badges/UI_Badge.h"
#include "screens/collections/badges/UI_BadgePool.h"
#include "screens/collections/badges/UI_BadgeShop.h"

void AddBadgeScreens(ComponentTable& all)
{
    all.Add<UI_Badge>("UI_Badge");
    all.Add<UI_BadgePool>("UI_BadgePool");
    all.Add<UI_BadgeShop>("UI_BadgeShop");
}
