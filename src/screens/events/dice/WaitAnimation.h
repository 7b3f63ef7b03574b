#pragma once

#include "base/Ref.h"

class Animator;

/// Lets a routine wait until an animation has moved on by `frameRate` of its length, and ticks at each sixteenth:
///
///     for (WaitAnimation walk(animator, 0.25f); walk.MoveNext();) { co_await NextFrame(); }
class WaitAnimation {
public:
    static constexpr float kTick = 0.0625f;

    WaitAnimation(Ref<Animator> animator, float frameRate);
    /// True while the wait goes on.
    bool MoveNext();

private:
    Ref<Animator> _animator;
    float _framerate = 0;
    float _StartTime = 0;
    int _count = 0; // ticks played
};
