#pragma once

#include "base/Callback.h"
#include "base/Ref.h"

#include <functional>

class Sprite;

/// Plays whole passes of a bar, then eases it onto a value.
class ProgressAnimation {
public:
    ProgressAnimation() = default;
    /// `bar` is the filled sprite; `speed` is its share for each 60th of a second.
    ProgressAnimation(Sprite& bar, float speed, float smoothTime = 0.3f);

    /// From where the bar stands.
    void Start(float target, int count) { Start(target, true, count); }
    /// `isLeft`: the passes fill it; else they empty it.
    void Start(float target, bool isLeft, int count);
    /// Once a frame.
    void OnUpdate();
    /// Jumps to the end.
    void Stop();

    std::function<bool(int passesPlayed)> progressAction; // asked after a pass, for as long as it says "wait"
    Callback<> finishAction;

private:
    void Finish();

    Ref<Sprite> _bar;
    float speed = 0, smoothTime = 0, curSpeed = 0, _target = 0;
    int progressCount = 0, progressingCount = 0;
    bool isFinish = true, isRunning = false, _isLeft = true;
};
