#include "tests/journey/tour/TourHint.h"

namespace {

const TourHint kFirstGoalsHint(UIID_NewbeeTarget, { .newcomer = true });

}
