/*
 * Enters the ranked match screen in the component table by name.
 */
#include "families/RankedScreens.h"
#include "screens/versus/ranked/UI_RankFight.h"

void AddRankedScreens(ComponentTable& all) { all.Add<UI_RankFight>("UI_RankFight"); }
