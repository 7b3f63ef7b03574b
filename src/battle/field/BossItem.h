#pragma once

#include "engine/object/Component.h"

/// The root of a boss or bomb: one pool of hit points for the parts below it.
class BossItem : public Component {
public:
    /// Its balloon gives way to what hits it with this speed.
    void OnHit_ApplyMove(Vec2 dir);
};
