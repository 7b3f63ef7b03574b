/*
 * Makes the home screen available to the component table by name.
 */
#include "families/HomeScreens.h"
#include "engine/object/Component.h"
#include "screens/home/UI_Main.h"

void AddHomeScreens(ComponentTable& all) { all.Add<UI_Main>("UI_Main"); }
