/*
 * Registers the five-in-a-row tab in the table of components.
 */
#include "families/FiveScreens.h"
#include "screens/events/five/FiveInARowTab.h"

void AddFiveScreens(ComponentTable& all) { all.Add<FiveInARowTab>("FR_Detail_15_WuZiLianZhu"); }
