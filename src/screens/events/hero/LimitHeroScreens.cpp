/*
 * Registers the limited hero screen's class under the name UI_LimitHeroActivity.
 */
#include "families/LimitHeroScreens.h"
#include "engine/object/Component.h"
#include "screens/events/hero/UI_LimitHeroActivity.h"

void AddLimitHeroScreens(ComponentTable& all) { all.Add<UI_LimitHeroActivity>("UI_LimitHeroActivity"); }
