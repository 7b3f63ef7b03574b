#pragma once

#include "engine/object/Node.h"

/// A balloon to shoot at.
class BalloonATKAndDamage {
public:
    static void ApplyFlyWhenTurnsOver(const Ref<Node>& object);
};
