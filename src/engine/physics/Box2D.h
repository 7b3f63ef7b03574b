#pragma once
// For this folder's sources only: Box2D and the way to its units.

#include "engine/object/Affine.h"

#include <box2d/b2_distance.h>
#include <box2d/b2_time_of_impact.h>
#include <box2d/box2d.h>

/// Box2D is made for bodies of 0.1 to 10 units.
inline constexpr float kToPhysics = 8;

inline b2Vec2 ToPhysics(Vec2 v) { return { v.x * kToPhysics, v.y * kToPhysics }; }
inline Vec2 FromPhysics(b2Vec2 v) { return { v.x / kToPhysics, v.y / kToPhysics }; }
