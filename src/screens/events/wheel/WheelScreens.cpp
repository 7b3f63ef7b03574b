/*
 * Registers the two wheel screens in the given table under their class names.
 */
#include "families/WheelScreens.h"

#include "screens/events/wheel/UI_EventZhanXing.h"
#include "screens/events/wheel/UI_LuckyChest.h"

void AddWheelScreens(ComponentTable& all)
{
    all.Add<UI_EventZhanXing>("UI_EventZhanXing");
    all.Add<UI_LuckyChest>("UI_LuckyChest");
}
