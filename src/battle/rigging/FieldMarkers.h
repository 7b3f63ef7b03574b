#pragma once

#include "engine/object/Node.h"

/// Keeps its node where another one is.
class FollowOtherTransfrom : public Component {
public:
    Ref<Node> target;

    void Describe(Settings& settings) override { settings("target", target); }
    void OnFixedStep() override
    {
        if (target) {
            GetNode().SetWorldPosition(target->WorldPosition());
        }
    }
};

/// Marks the animals that a computer plays.
class AIAnimals : public Component { };

/// How far a node may turn.
struct AngleLimitNode {
    Ref<Node> node;
    float min = 0;
    float max = 0;
};
