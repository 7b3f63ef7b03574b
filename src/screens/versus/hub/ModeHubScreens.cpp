/*
 * Registers the two screens of the mode hub, each under its class name.
 */
#include "families/ModeHubScreens.h"
#include "screens/versus/hub/UI_BananaModeAds.h"
#include "screens/versus/hub/UI_ChooseMode.h"

void AddModeHubScreens(ComponentTable& all)
{
    all.Add<UI_BananaModeAds>("UI_BananaModeAds");
    all.Add<UI_ChooseMode>("UI_ChooseMode");
}
