#pragma once

#include "engine/object/Node.h"

/// Pushes an animal's arm aside, so that it hangs at an angle from the vertical.
class QoStringJoint2D : public Component {
public:
    enum class Dir { left, right };

    Dir dir = Dir::left;
    float angle = 45; // degrees

    void ComputeAngle();

    void OnFirstFrame() override { ComputeAngle(); }
    void OnFrame() override;
    void OnFixedStep() override;

private:
    float x1 = 0; // the sideways force
    int iComputeFrames = 5; // in which the arm's mass may still change
};
