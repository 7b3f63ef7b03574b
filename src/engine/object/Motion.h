#pragma once

#include "base/Geometry.h"

/// A number on a spring. Exact for any length of step, so it moves alike at every frame rate.
struct Spring {
    float value = 0;
    float speed = 0;

    /// `stiffness` in radians a second; `damping` 1 arrives without swinging over, less swings.
    void Follow(float target, float stiffness, float damping, float seconds)
    {
        const float away = value - target;
        const float fade = std::exp(-damping * stiffness * seconds);
        if (damping >= 1) {
            const float drift = speed + stiffness * away;
            value = target + (away + drift * seconds) * fade;
            speed = (speed - stiffness * drift * seconds) * fade;
            return;
        }
        const float swing = stiffness * std::sqrt(1 - damping * damping);
        const float side = (speed + damping * stiffness * away) / swing;
        const float cos = std::cos(swing * seconds);
        const float sin = std::sin(swing * seconds);
        value = target + (away * cos + side * sin) * fade;
        speed = ((side * swing - damping * stiffness * away) * cos - (away * swing + damping * stiffness * side) * sin)
            * fade;
    }
    bool AtRest(float target, float nearness) const
    {
        return std::abs(value - target) < nearness && std::abs(speed) < nearness * 10;
    }
};

/// The speed of something that a finger pulls, and how it glides on when let go.
struct Glide {
    static constexpr float kSlowDown = 2; // a second: speed falls to e^-2
    static constexpr float kMemory = 0.025f; // seconds of pulling that count for the speed
    static constexpr float kStill = 15; // below this speed it stands

    Vec2 speed; // a second
    Vec2 pulled; // in this frame
    float frame = 0; // length of the last one

    void Pull(Vec2 distance) { pulled += distance; }
    /// Once a frame while it is held.
    void Track(float seconds)
    {
        if (seconds > 0) {
            speed += (pulled / seconds - speed) * (1 - std::exp(-seconds / kMemory));
        }
        pulled = {};
        frame = seconds;
    }
    /// Let go in the middle of a frame: its last pull counts too.
    void Release()
    {
        if (!(pulled == Vec2 {})) {
            Track(frame);
        }
    }
    /// The distance of the next `seconds`.
    Vec2 Coast(float seconds)
    {
        const float left = std::exp(-kSlowDown * seconds);
        const Vec2 distance = speed * ((1 - left) / kSlowDown);
        speed *= left;
        if (speed.Length() < kStill) {
            speed = {};
        }
        return distance;
    }
};
