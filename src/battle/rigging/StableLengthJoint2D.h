#pragma once

#include "engine/physics/Body.h"

/// A hinge gives way under load. This holds the connected body's end within `maxLen` of the own one: a body that
/// drifted farther is put back and stopped.
class StableLengthJoint2D : public Component {
public:
    Ref<Body> childBody;
    float maxLen = 0; // in the world

    void Describe(Settings& settings) override;
    void OnFixedStep() override;

private:
    void MakePoints();

    bool firstIn = true;
    Ref<Node> _MyPoint; // the two ends
    Ref<Node> _OtherPoint;
};
