#pragma once

#include "engine/object/Node.h"

/// Lets its children, which stand 115 apart, pass sideways without end: who has left on the left joins at the right.
class NewbeeDisplayWood final : public Component {
public:
    void Describe(Settings& settings) override;
    void OnFrame() override;

private:
    float speed = 100; // to the right, each second
};
