#pragma once

#include "base/Geometry.h"

namespace QoMath {

/// 0 when there is nothing to divide by.
float Ratio(float num0, float num1);
float Ratio(int num0, int num1);
/// From `num0` of `num1` towards the next one, as far as `value` has come between its bounds.
float Ratio(int num0, int num1, int value, int valueMin, int valueMax);

/// Turned clockwise by `angle` radians.
Vec2 Rotate(Vec2 from, float angle);
/// A swing to `maxAngle` on either side; one period takes 2.
Vec2 Pendular(Vec2 form, float maxAngle, float time);
/// Of the line through both points, in radians; a quarter turn when it is upright.
float Angle(Vec2 from, Vec2 to);

}
