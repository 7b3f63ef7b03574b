#include "tests/journey/tour/TourHint.h"

namespace {

/// The stand-in doesn't feed pets, keep badges or name a store's key yet.
const TourHint kHomeHint(UIID_Main, { .stays = true, .pending = { "request 2410", "request 3413", "request 4000" } });

}
