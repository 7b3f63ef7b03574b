/*
 * Registers the event hub and its gift bag tab by name.
 */
#include "families/HubScreens.h"
#include "screens/events/UI_Event.h"
#include "screens/events/hub/GiftBagsTab.h"

void AddHubScreens(ComponentTable& all)
{
    all.Add<UI_Event>("UI_Event");
    all.Add<GiftBagsTab>("FR_Detail_19_JingXuanLiBao");
}
