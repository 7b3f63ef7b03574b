/*
 * Drives a node's scale with a spring: a press or release sets the target, each frame follows it,
 * and disabling puts the resting scale back.
 */
#include "engine/input/Squash.h"

#include "engine/object/Clock.h"

namespace {

constexpr float kSquash = 0.05f;
constexpr float kShortest = 0.7f; // what a tap shows at least

}

void Squash::MoveTo(float target)
{
    _target = target;
    // A tap may end before the spring has moved; lifting the pressure to 0.7 still makes it
    // visible.
    if (_moving && target == 0) {
        _pressure.value = std::max(_pressure.value, kShortest);
    }
    if (!_moving) {
        _moving = true;
        // Taken only when starting from rest: a press during the spring-back would otherwise store
        // a squashed scale as the node's own.
        _rest = _shown = GetNode().Scale();
    }
    SetEnabled(true);
}

void Squash::OnFrame()
{
    if (!_moving || !(GetNode().Scale() == _shown)) { // somebody else scales the node now
        // Cleared before disabling, so that `OnDisable` leaves the other one's scale alone.
        _moving = false;
        _pressure = {};
        SetEnabled(false);
        return;
    }
    const bool down = _target > 0;
    _pressure.Follow(_target, down ? 60 : 32, down ? 1 : 0.4f, Clock::UnscaledDelta());
    if (!down && _pressure.AtRest(0, 0.01f)) {
        SetEnabled(false);
        return;
    }
    // Fully pressed, a scale of (1, 1) shows as (1.05, 0.95).
    _shown = _rest * Vec2 { 1 + kSquash * _pressure.value, 1 - kSquash * _pressure.value };
    GetNode().SetScale(_shown);
}

void Squash::OnDisable()
{
    if (_moving && GetNode().Scale() == _shown) {
        GetNode().SetScale(_rest);
    }
    _moving = false;
    _pressure = {};
}
