/*
 * Registers the pass's screen in the component table by name.
 */
#include "families/PassScreens.h"

#include "engine/object/Component.h"
#include "screens/events/pass/UI_UserTokenPanel.h"

void AddPassScreens(ComponentTable& all) { all.Add<UI_UserTokenPanel>("UI_UserTokenPanel"); }
