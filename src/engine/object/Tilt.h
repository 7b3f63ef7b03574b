#pragma once

#include "engine/object/Affine.h"

/// How far the top leans to the left, in degrees. What stands upright in a mirrored formation has 0, too, though its
/// angle is 180 there.
inline float TiltOf(const Affine& place) { return std::atan2(-place.c, place.d) * kDegrees; }
