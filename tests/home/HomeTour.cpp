#include "tests/journey/tour/TourHint.h"

namespace {

/// The stand-in doesn't feed pets or keep badges yet.
const TourHint kHomeHint(UIID_Main, { .stays = true, .pending = { "request 2023", "request 2410" } });

}
