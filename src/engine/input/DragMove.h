#pragma once

#include "engine/input/Touch.h"
#include "engine/object/Motion.h"
#include "engine/object/Node.h"

/// Moves a node with the finger that drags this one, and lets it glide on after the release.
class DragMove : public Component, public Touchable {
public:
    Ref<Node> target; // none: this node
    Vec2 factor { 1, 1 }; // movement on each axis; 0 holds it, a glide too
    bool glides = true;

    void Describe(Settings& settings) override;
    void OnCreate() override;
    void OnPress(Touch& touch, bool down) override;
    void OnDrag(Touch& touch) override;
    void OnFrame() override;
    void OnDisable() override { _glide = {}; }

private:
    void MoveBy(Vec2 distance);

    Glide _glide;
    bool _held = false;
};
