#pragma once

#include "engine/object/Motion.h"
#include "engine/object/Node.h"

/// Presses its node flat and wide, and lets it spring back. It sleeps while nothing moves.
class Squash : public Component {
public:
    void Press() { MoveTo(1); }
    void Release() { MoveTo(0); }

    void OnFrame() override;
    void OnDisable() override;

private:
    void MoveTo(float target);

    Spring _pressure; // 0: at rest, 1: pressed
    float _target = 0;
    bool _moving = false;
    Vec2 _rest { 1, 1 }; // the node's own scale
    Vec2 _shown { 1, 1 };
};
