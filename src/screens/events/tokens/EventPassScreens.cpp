/*
 * Registers the two pass tabs under the names of their panels.
 */
#include "families/EventPassScreens.h"
#include "screens/events/tokens/EventPassTab.h"

void AddEventPassScreens(ComponentTable& all)
{
    all.Add<JadePassTab>("FR_Detail_20_GouYuZhanLing");
    all.Add<SoulPassTab>("FR_Detail_21_HunPoZhanLing");
}
