#pragma once

#include "battle/field/ATKAndDamage.h"

/// A balloon to shoot at.
class BalloonATKAndDamage : public ATKAndDamage {
public:
    static void ApplyFlyWhenTurnsOver(const Ref<Node>& object);
    /// It gives way to what hits it with this speed.
    void OnHit_ApplyMove(Vec2 dir);
};

/// A hit on a balloon's rope counts for the balloon.
class BalloonRope : public Component {
public:
    Ref<Node> balloon;
};
