/*
 * Adds the candy screen to the component table by its name.
 */
#include "families/CandyScreens.h"
#include "screens/social/candy/UI_Event_Candy.h"

void AddCandyScreens(ComponentTable& all) { all.Add<UI_Event_Candy>("UI_Event_Candy"); }
