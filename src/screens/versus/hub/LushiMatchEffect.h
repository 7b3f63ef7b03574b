#pragma once

#include "engine/object/Component.h"
#include "ui/kit/View.h"

/// The drum of names that turns while an arcade match is sought.
class LushiMatchEffect final : public Component {
public:
    void StartRotate();
    void SlowDown1();
    void SlowDown2();
    void StopRotate();
    /// The drum stands on the opponent, and the mode `targetId` is explained.
    void Matched(int targetId);

    void OnFrame() override;

private:
    void PlacePlates();
    Routine SoundTheEnd();

    float _angle = 0; // degrees; at 0 the first plate is in front
    bool _turning = false;
};
