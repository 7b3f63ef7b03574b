#include "tests/journey/tour/TourHint.h"

namespace {

/// Players' names and words stand inside these texts.
const TourHint kFriendsHint(FriendView,
    { .meant = { "Preview_0 has no English", "Preview_1 has no English", "content has no English",
          "LB_To has no English", "has no English: \"[4B2D00FF]Remove ", " is your friend now" } });

}
