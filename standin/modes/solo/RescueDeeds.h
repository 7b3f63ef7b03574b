#pragma once

#include "standin/Deeds.h"

namespace Deeds {

inline constexpr Deed kRescueWalked { "rescue walked" }; // how many steps from the start he is

}
