/*
 * Registers the two harvest pages, tasks and exchange, each a sub-view wrapped in a HostedView so
 * that it runs as an EventTab.
 */
#include "families/HarvestScreens.h"
#include "screens/events/activity/views/ExchangeViews.h"
#include "screens/events/activity/views/HostedView.h"
#include "screens/events/activity/views/TaskViews.h"
#include "screens/events/hub/EventTab.h"

void AddHarvestScreens(ComponentTable& all)
{
    all.Add<HostedView<BumperHarvestTaskView, EventTab>>("FR_Detail_39_FenShouJi");
    all.Add<HostedView<BumperHavestExchangeView, EventTab>>("FR_Detail_40_FenShouJiDuiHuan");
}
