/*
 * Registers the missions' components in the table that the caller passes in. Each class goes in
 * under a text equal to its own name, so a renamed class needs its text looked at as well.
 */
#include "families/MissionScreens.h"
#include "screens/missions/NewbeeDisplayWood.h"
#include "screens/missions/UI_MissionAndAchieve.h"
#include "screens/missions/UI_NewbeeTarget.h"
#include "screens/missions/UI_ReachAchieve.h"
#include "screens/missions/UI_ResourceReturn.h"
#include "screens/missions/UI_UnlockFunction.h"

void AddMissionScreens(ComponentTable& all)
{
    all.Add<NewbeeDisplayWood>("NewbeeDisplayWood");
    all.Add<UI_MissionAndAchieve>("UI_MissionAndAchieve");
    all.Add<UI_NewbeeTarget>("UI_NewbeeTarget");
    all.Add<UI_ReachAchieve>("UI_ReachAchieve");
    all.Add<UI_ResourceReturn>("UI_ResourceReturn");
    all.Add<UI_UnlockFunction>("UI_UnlockFunction");
}
