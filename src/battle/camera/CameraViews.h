#pragma once

#include "util/battle/Field.h"

/// What the battle's camera shows, in world units.
namespace CameraViews {

inline constexpr float MaxSize = 28 * GameDefines::WorldSizeCoe;
inline constexpr float MinSize = 16 * GameDefines::WorldSizeCoe;
inline constexpr float LookAtMonsSize = 10 * GameDefines::WorldSizeCoe;
inline const float StaticHeight = Util::GetPelkoWorldY(5);
inline const float StaticHeightFar = Util::GetPelkoWorldY(10);
inline const float LeftBorder = Util::GetPelkoWorldX(11.8f);
inline const float RightBorder = Util::GetPelkoWorldX(42);
inline const float LeftBorderFar = Util::GetPelkoWorldX(22);
inline const float RightBorderFar = Util::GetPelkoWorldX(33.7f);
inline const Vec2 Start { 28, StaticHeightFar };

/// 0 for the near view's size, 1 for the far one's.
constexpr float FarShare(float size) { return (size - MinSize) / (MaxSize - MinSize); }

}
