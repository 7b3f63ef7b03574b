/*
 * Stateless helpers for shares and for turning points in the plane, the richer ones built on the
 * simpler.
 */
#include "services/QoMath.h"

#include <cmath>

namespace {

// Just below the true values: screens and other clients agree on these.
constexpr float kHalfTurn = 3.1415925f;
constexpr float kQuarterTurn = 1.5707963f;

}

namespace QoMath {

float Ratio(float num0, float num1) { return num1 == 0 ? 0 : num0 / num1; }
float Ratio(int num0, int num1) { return Ratio(static_cast<float>(num0), static_cast<float>(num1)); }

// For 1 of 4 with `value` 5 between 0 and 10, `from` is 0.25, `to` is 0.5 and the result 0.375.
float Ratio(int num0, int num1, int value, int valueMin, int valueMax)
{
    const float from = Ratio(num0, num1);
    const float to = Ratio(num0 + 1, num1);
    return from + (to - from) * Ratio(value - valueMin, valueMax - valueMin);
}

Vec2 Rotate(Vec2 from, float angle)
{
    const float c = std::cos(angle);
    const float s = std::sin(angle);
    return { from.x * c + from.y * s, from.y * c - from.x * s };
}

Vec2 Pendular(Vec2 form, float maxAngle, float time)
{
    return QoMath::Rotate(form, std::sin(time * kHalfTurn) * maxAngle);
}

// `std::atan` knows no direction, so swapping the points gives the same angle.
float Angle(Vec2 from, Vec2 to) { return to.x == from.x ? kQuarterTurn : std::atan((to.y - from.y) / (to.x - from.x)); }

}
