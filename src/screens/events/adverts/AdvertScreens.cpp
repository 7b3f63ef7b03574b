/*
 * Registers six advert pop-ups, each under a string that matches its class name, so a renamed
 * class calls for a look at its string.
 */
#include "families/AdvertScreens.h"
#include "screens/events/adverts/PopAdverts.h"

void AddAdvertScreens(ComponentTable& all)
{
    all.Add<UI_EventActivityPop>("UI_EventActivityPop");
    all.Add<UI_PopAdvertisingLimitHero>("UI_PopAdvertisingLimitHero");
    all.Add<UI_PopAdvertisingForest>("UI_PopAdvertisingForest");
    all.Add<UI_PopAdvertisingWish>("UI_PopAdvertisingWish");
    all.Add<UI_PopAdvertisingStar>("UI_PopAdvertisingStar");
    all.Add<UI_PopAdverChristmas>("UI_PopAdverChristmas");
}
