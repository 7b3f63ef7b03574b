/*
 * Rounds through nearbyint, which follows the current floating-point mode, half to even by
 * default.
 */
#include "base/Numbers.h"

#include <algorithm>
#include <cmath>

double RoundHalfToEven(double value) { return std::nearbyint(value); }

double RoundHalfToEven(double value, int digits)
{
    constexpr double kNoDecimalsAbove = 1e15;
    // Negated so that NaN returns unchanged too.
    if (!(std::abs(value) < kNoDecimalsAbove)) {
        return value;
    }
    const double scale = std::pow(10.0, std::clamp(digits, 0, 15));
    return std::nearbyint(value * scale) / scale;
}
