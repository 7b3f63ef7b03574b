#pragma once

#include "engine/widget/Tween.h"

/// Moves its node along an arc.
class TweenJump : public TweenOf<Vec2> {
public:
    /// From where it is; without a duration it is there at once.
    static TweenJump& Begin(Node& go, float duration, Vec2 pos, float JumpPower, bool worldSpace = false);

    Vec2 Value() const override { return worldSpace ? GetNode().WorldPosition() : GetNode().Position(); }
    void SetValue(Vec2 value) override
    {
        worldSpace ? GetNode().SetWorldPosition(value) : GetNode().SetPosition(value);
    }
    void SetStartToCurrentValue() { from = Value(); }
    void SetEndToCurrentValue() { to = Value(); }
    void SetCurrentValueToStart() { SetValue(from); }
    void SetCurrentValueToEnd() { SetValue(to); }
    void Describe(Settings& settings) override;

    float JumpPower = 1; // the arc rises by a quarter of it
    bool worldSpace = false;

protected:
    void Apply(float amount) override;
};
