/*
 * Declares the deed that LevelBeast reports after feeding a beast.
 */
#pragma once

#include "standin/Deeds.h"

namespace Deeds {

inline constexpr Deed kBeastRaised { "beast raised" }; // its type

}
