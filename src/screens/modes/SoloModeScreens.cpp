/*
 * Registers the tower, tower shop, daily challenge and rescue screens in the component table, each
 * under a string equal to its class name.
 */
#include "families/SoloModeScreens.h"

#include "engine/object/Component.h"
#include "screens/modes/daily/UI_DailyChallenge.h"
#include "screens/modes/rescue/UI_RescueMode.h"
#include "screens/modes/tower/UI_TrialTower.h"
#include "screens/modes/tower/UI_TrialTowerShopNew.h"

void AddSoloModeScreens(ComponentTable& all)
{
    all.Add<UI_TrialTower>("UI_TrialTower");
    all.Add<UI_TrialTowerShopNew>("UI_TrialTowerShopNew");
    all.Add<UI_DailyChallenge>("UI_DailyChallenge");
    all.Add<UI_RescueMode>("UI_RescueMode");
}
