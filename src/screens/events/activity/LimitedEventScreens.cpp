/*
 * Enters the activity screen in the component table under its name.
 */
#include "families/LimitedEventScreens.h"
#include "screens/events/UI_EventActivity.h"

void AddLimitedEventScreens(ComponentTable& all) { all.Add<UI_EventActivity>("UI_EventActivity"); }
