#pragma once

#include "base/Geometry.h"

/// A 2D transform: x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    /// Scales first, then turns (counter-clockwise, degrees), then moves.
    static Affine Of(Vec2 position, Vec2 scale, float degrees)
    {
        if (degrees == 0) {
            return { scale.x, 0, 0, scale.y, position.x, position.y };
        }
        const float cos = std::cos(degrees * kRadians);
        const float sin = std::sin(degrees * kRadians);
        return { cos * scale.x, sin * scale.x, -sin * scale.y, cos * scale.y, position.x, position.y };
    }
    Vec2 operator*(Vec2 p) const { return { a * p.x + c * p.y + tx, b * p.x + d * p.y + ty }; }
    /// `other` first, then this.
    Affine operator*(const Affine& o) const
    {
        return { a * o.a + c * o.b, b * o.a + d * o.b, a * o.c + c * o.d, b * o.c + d * o.d, a * o.tx + c * o.ty + tx,
            b * o.tx + d * o.ty + ty };
    }
    Vec2 Direction(Vec2 v) const { return { a * v.x + c * v.y, b * v.x + d * v.y }; }
    float Determinant() const { return a * d - b * c; }
    /// A transform flattened to a line or point gives the identity's turn and scale.
    Affine Inverse() const
    {
        const float det = Determinant();
        if (std::abs(det) < 1e-20f) {
            return { 1, 0, 0, 1, -tx, -ty };
        }
        Affine inverse { d / det, -b / det, -c / det, a / det, 0, 0 };
        const Vec2 back = inverse.Direction({ tx, ty });
        inverse.tx = -back.x;
        inverse.ty = -back.y;
        return inverse;
    }
    /// A mirrored transform has a negative y scale here; with x turned by the angle it is the same.
    float Angle() const { return std::atan2(b, a) * kDegrees; }
    Vec2 Scale() const
    {
        const float x = std::sqrt(a * a + b * b);
        return { x, x > 1e-20f ? Determinant() / x : std::sqrt(c * c + d * d) };
    }
};
