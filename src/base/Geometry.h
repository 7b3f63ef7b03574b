/*
 * Plain value types for flat geometry and colour, with the arithmetic and tests on them. Vec2
 * carries the maths, Rect is built from two Vec2 corners, and Color follows the same pattern with
 * four channels. Operations return new values except the compound assignments, so nothing here
 * holds shared state or needs an order of calls.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

struct Vec2 {
    float x = 0;
    float y = 0;

    constexpr Vec2 operator+(Vec2 o) const { return { x + o.x, y + o.y }; }
    constexpr Vec2 operator-(Vec2 o) const { return { x - o.x, y - o.y }; }
    constexpr Vec2 operator-() const { return { -x, -y }; }
    constexpr Vec2 operator*(float k) const { return { x * k, y * k }; }
    // Multiplies component by component, as for a scale per axis; Dot gives the scalar product.
    constexpr Vec2 operator*(Vec2 o) const { return { x * o.x, y * o.y }; }
    constexpr Vec2 operator/(float k) const { return { x / k, y / k }; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    constexpr Vec2& operator*=(float k) { return *this = *this * k; }
    constexpr bool operator==(const Vec2&) const = default;

    float Length() const { return std::sqrt(x * x + y * y); }
    constexpr float LengthSquared() const { return x * x + y * y; }
    /// Length 1, or zero for a vector too short to have a direction.
    Vec2 Normalized() const
    {
        const float length = Length();
        // The threshold also avoids dividing by zero, and a NaN length fails the comparison and
        // gives zero.
        return length > 1e-5f ? *this / length : Vec2 {};
    }
    static constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
    // Positive when `b` lies counter-clockwise from `a`: (1, 0) and (0, 1) give 1.
    static constexpr float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
    static float Distance(Vec2 a, Vec2 b) { return (a - b).Length(); }
    /// `t` is held between 0 and 1.
    static constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * std::clamp(t, 0.f, 1.f); }
};

inline constexpr float kPi = 3.14159265358979f;
inline constexpr float kDegrees = 180 / kPi; // times radians
inline constexpr float kRadians = kPi / 180; // times degrees

/// Turned counter-clockwise by `degrees`.
inline Vec2 Rotate(Vec2 v, float degrees)
{
    const float c = std::cos(degrees * kRadians);
    const float s = std::sin(degrees * kRadians);
    return { v.x * c - v.y * s, v.x * s + v.y * c };
}

/// A rectangle by its corners; y grows upward, so `min` is the lower left one.
struct Rect {
    Vec2 min;
    Vec2 max;

    static constexpr Rect Around(Vec2 center, Vec2 size) { return { center - size * 0.5f, center + size * 0.5f }; }
    constexpr Vec2 Size() const { return max - min; }
    constexpr Vec2 Center() const { return (min + max) * 0.5f; }
    // Also true for inverted corners, which Cut relies on to express "nothing in common".
    constexpr bool Empty() const { return max.x <= min.x || max.y <= min.y; }
    // Edges count as inside, so a point on a border shared by two rectangles is in both.
    constexpr bool Contains(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
    constexpr bool Overlaps(const Rect& o) const
    {
        // Strict comparisons: rectangles that merely touch don't overlap.
        return min.x < o.max.x && o.min.x < max.x && min.y < o.max.y && o.min.y < max.y;
    }
    constexpr Rect Cut(const Rect& o) const
    {
        // Rectangles that lie apart give inverted corners: x from 0 to 2 cut with 3 to 5 gives min
        // 3 and max 2, which Empty reports.
        return { { std::max(min.x, o.min.x), std::max(min.y, o.min.y) },
            { std::min(max.x, o.max.x), std::min(max.y, o.max.y) } };
    }
    constexpr Rect With(Vec2 p) const
    {
        // Grows to take in `p`. A default Rect already holds the origin, so begin a bounding box
        // from its first point.
        return { { std::min(min.x, p.x), std::min(min.y, p.y) }, { std::max(max.x, p.x), std::max(max.y, p.y) } };
    }
    constexpr bool operator==(const Rect&) const = default;
};

/// Red, green, blue and opacity from 0 to 1.
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    /// 0xRRGGBB
    static constexpr Color Hex(uint32_t rgb, float a = 1)
    {
        return { static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
            static_cast<float>(rgb & 255) / 255, a };
    }
    constexpr Color WithAlpha(float alpha) const { return { r, g, b, alpha }; }
    constexpr Color operator*(Color o) const { return { r * o.r, g * o.g, b * o.b, a * o.a }; }
    constexpr bool operator==(const Color&) const = default;
    static constexpr Color Lerp(Color a, Color b, float t)
    {
        // Unlike Vec2::Lerp, `t` isn't clamped here; values outside 0 to 1 extrapolate.
        return { a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t };
    }
};
