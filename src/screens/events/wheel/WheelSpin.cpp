/*
 * Turns the wheel by lowering its angle a little each frame, ever more slowly.
 */
#include "screens/events/wheel/WheelSpin.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float TotalDuration = 2;
constexpr float kMayStopBelow = 0.5f; // seconds left
constexpr float kStartSpeed = 360, kEndSpeed = 60; // a second

float WithinOneTurn(float angle) { return angle - 360 * std::floor(angle / 360); }

}

void WheelSpin::Start(float endAngle)
{
    Duration = TotalDuration;
    EndAngle = WithinOneTurn(endAngle);
}

void WheelSpin::Update(float deltaTime)
{
    if (!Turning()) {
        return;
    }
    const float turn = std::lerp(kEndSpeed, kStartSpeed, Duration / TotalDuration) * deltaTime;
    Duration = std::max(Duration - deltaTime, 0.f);
    // Stops once the target lies within this frame's turn. If time runs out first, Duration stays
    // at 0 and the wheel goes on at 60 degrees a second until it gets there.
    if (Duration < kMayStopBelow && WithinOneTurn(_angle - EndAngle) <= turn) {
        _angle = EndAngle;
        Duration = -1;
    } else {
        _angle = WithinOneTurn(_angle - turn);
    }
}
