/*
 * Ties one tour hint, with stays set, to UIID_Main.
 */
#include "tests/journey/tour/TourHint.h"

namespace {

const TourHint kHomeHint(UIID_Main, { .stays = true });

}
