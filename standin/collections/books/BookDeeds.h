#pragma once

#include "standin/Deeds.h"

namespace Deeds {

inline constexpr Deed kBookRaised { "book raised" }; // the entry's item
inline constexpr Deed kSoulLevelled { "soul levelled" }; // the soul

}
