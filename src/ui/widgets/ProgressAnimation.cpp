/*
 * Moves a bar's fill in two stages: whole passes at a steady speed, then a spring onto the target.
 * Start sets up a run, and OnUpdate takes one branch a frame: wait for progressAction after a
 * pass, play a pass, finish, or ease. The finish callback comes one frame after the target is
 * reached, but at once from Stop.
 */
#include "ui/widgets/ProgressAnimation.h"

#include "engine/object/Clock.h"
#include "engine/widget/Sprite.h"

#include <cmath>

ProgressAnimation::ProgressAnimation(Sprite& bar, float speed, float smoothTime)
    : _bar(bar)
    , speed(speed)
    , smoothTime(smoothTime)
{
}

void ProgressAnimation::Start(float target, bool isLeft, int count)
{
    _target = std::clamp(target, 0.f, 1.f);
    _isLeft = isLeft;
    progressCount = count;
    progressingCount = 0;
    curSpeed = 0;
    isFinish = isRunning = false;
}

void ProgressAnimation::OnUpdate()
{
    constexpr float kFastestEasing = 20, kCloseEnough = 0.0005f; // the first in passes' speeds
    if (progressAction && isRunning) {
        isRunning = progressAction(progressingCount);
    } else if (progressingCount < progressCount) {
        constexpr float kFramesASecond = 60;
        // A speed of 0.02 with a frame of 1/30 second gives a step of 0.04, whatever the frame
        // rate.
        const float step = speed * kFramesASecond * Clock::Delta();
        const float value = _bar->FillAmount() + (_isLeft ? step : -step);
        const bool wraps = _isLeft ? value >= 1 : value <= 0;
        // What goes beyond the end is dropped: a filling bar at 1.03 restarts at 0, not 0.03.
        _bar->SetFillAmount(wraps ? (_isLeft ? 0.f : 1.f) : value);
        isRunning = wraps;
        progressingCount += wraps ? 1 : 0;
    } else if (isFinish) {
        Finish();
    } else { // a critically damped spring
        // Limits the pull from afar: speed 0.02 and smoothTime 0.3 give a reach of 0.12.
        const float reach = speed * kFastestEasing * smoothTime, omega = 2 / smoothTime, time = Clock::Delta();
        const float offset = std::clamp(_bar->FillAmount() - _target, -reach, reach);
        const float drift = (curSpeed + omega * offset) * time, decay = std::exp(-omega * time);
        const float value = _bar->FillAmount() - offset + (offset + drift) * decay;
        curSpeed = (curSpeed - omega * drift) * decay;
        isFinish = std::abs(value - _target) < kCloseEnough;
        _bar->SetFillAmount(isFinish ? _target : value);
    }
}

void ProgressAnimation::Stop()
{
    _bar->SetFillAmount(_target);
    Finish();
}

void ProgressAnimation::Finish()
{
    isFinish = true;
    isRunning = false;
    progressCount = 0;
    progressAction = nullptr;
    // The callback is taken out before it is called, so it can set a new one or call Start without
    // losing that.
    std::exchange(finishAction, {})();
}
