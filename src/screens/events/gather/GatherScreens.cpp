/*
 * Registers the hero gathering tab in the table of components.
 */
#include "families/GatherScreens.h"
#include "screens/events/gather/HeroGatheringTab.h"

void AddGatherScreens(ComponentTable& all) { all.Add<HeroGatheringTab>("FR_Detail_25_YingXiongJiJie"); }
