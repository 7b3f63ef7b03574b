/*
 * Enters the two stage page screens in the component table under their class names.
 */
#include "families/StagePageScreens.h"
#include "screens/stages/pages/UI_StageWeeklyReward.h"
#include "screens/stages/pages/UI_Stages.h"

void AddStagePageScreens(ComponentTable& all)
{
    all.Add<UI_Stages>("UI_Stages");
    all.Add<UI_StageWeeklyReward>("UI_StageWeeklyReward");
}
