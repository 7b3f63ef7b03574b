/*
 * Moves a node along a quadratic curve whose middle point is lifted by JumpPower.
 */
#include "ui/motion/TweenJump.h"

TweenJump& TweenJump::Begin(Node& go, float duration, Vec2 pos, float JumpPower, bool worldSpace)
{
    TweenJump& tween = go.GetOrAdd<TweenJump>();
    // Set before the tween begins, since Value and SetValue choose their coordinates by it.
    tween.worldSpace = worldSpace;
    tween.JumpPower = JumpPower;
    BeginTween<TweenJump>(go, duration, pos);
    if (duration <= 0) {
        tween.Finish();
    }
    return tween;
}

void TweenJump::Apply(float amount)
{
    const float rest = 1 - amount;
    // Halfway with a JumpPower of 40 the control point is lifted by 20, and its weight of 0.5
    // leaves 10.
    const Vec2 control = from * rest + to * amount + Vec2 { 0, std::min(amount, rest) * JumpPower };
    SetValue(from * (rest * rest) + control * (2 * rest * amount) + to * (amount * amount));
}

void TweenJump::Describe(Settings& settings)
{
    TweenOf::Describe(settings);
    settings("JumpPower", JumpPower);
    settings("worldSpace", worldSpace);
}
