#pragma once

#include "engine/effect/Curve.h"

#include <cstdint>

/// One living particle, in its system's space.
struct Particle {
    Vec2 position;
    Vec2 velocity;
    float age = 0;
    float life = 1;
    float size = 1;
    float angle = 0;
    float spin = 0;
    uint16_t picture = 0;
    uint16_t tint = 0;
};
