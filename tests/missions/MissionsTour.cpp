/*
 * Tells the tour of the screens what three of them need beyond their name: a remark that is meant,
 * a newcomer's account, and a way of opening of its own.
 */
#include "screens/home/small/OpenPictureUIParamter.h"
#include "tables/shops/AdvertTables.h"
#include "tests/journey/Journey.h"
#include "tests/journey/tour/TourHint.h"

namespace {

/// Coins buy half of it back.
const TourHint kMissionsHint(UIID_MissionAndAchieve, { .meant = { "A row of Activities pays" } });

const TourHint kFirstGoalsHint(UIID_NewbeeTarget, { .newcomer = true });

void OpenAdvertisement(Journey& journey)
{
    // This screen is opened with its content, here row 1 of the adverts.
    auto picture = MakePtr<OpenPictureUIParamter>();
    picture->data = TableAds::Instance()[1];
    journey.Open(UIID_Picture, picture);
}

const TourHint kAdvertisementHint(UIID_Picture, { .open = OpenAdvertisement });

}
