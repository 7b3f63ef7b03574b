#include "screens/collections/elves/UI_CatTemp.h"
#include "tests/journey/tour/TourHint.h"

namespace {

// Its one back button also leaves its pages, and the tour taps a button only once.
const TourHint kBeastHint(UIID_Beast, { .stays = true });

const TourHint kPosterHint(UIID_CatTemp, { .open = [](Journey& journey) {
    const auto param = MakePtr<OpenCatTempParamter>();
    param->type = OpenCatTempParamter::Ad1;
    journey.Open(UIID_CatTemp, param);
} });

}
