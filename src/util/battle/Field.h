#pragma once

#include "settings/BattleSettings.h"

namespace Util {

/// Field coordinates in the world: the field is scaled about its centre.
inline float GetPelkoWorldX(float x) { return (x - 28) * GameDefines::WorldSizeCoe + 28; }
inline float GetPelkoWorldY(float y) { return (y - 21) * GameDefines::WorldSizeCoe + 21; }

}
