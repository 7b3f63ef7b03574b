/*
 * IsShow returns what PENDING() gives and keeps no state.
 */
#include "screens/events/UI_LimitHeroActivity.h"

#include "core/Pending.h"

bool UI_LimitHeroActivity::IsShow() { return PENDING(); }
