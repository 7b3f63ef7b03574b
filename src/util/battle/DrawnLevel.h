#pragma once

#include "settings/UnitSettings.h"

#include <algorithm>

namespace Util {

/// The level of a unit in a team that was drawn: the better the unit, the lower.
inline int DrawnLevel(int typeId, int quality)
{
    const int lowest = typeId < GameDefines::_infiniteID ? 3 : 4; // a hero's quality begins higher
    return std::max(1, 7 - 3 * std::max(0, quality - lowest));
}

}
