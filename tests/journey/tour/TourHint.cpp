#include "tests/journey/tour/TourHint.h"

#include <map>

namespace {

std::map<EUIResID, TourHint::Facts>& AllHints()
{
    static std::map<EUIResID, TourHint::Facts> hints;
    return hints;
}

}

TourHint::TourHint(EUIResID screen, Facts facts) { AllHints()[screen] = std::move(facts); }

const TourHint::Facts& TourHint::Of(EUIResID screen) { return AllHints()[screen]; }
