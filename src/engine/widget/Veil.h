#pragma once

#include "engine/object/Node.h"

/// Stretches its node's widget over the whole display, however the node is moved or scaled, and at once. Below the
/// topmost veil that shows, everything that `Recedes` fades away.
class Veil : public Component {
public:
    static Maybe<Veil> Topmost();
    /// Whether `node` is drawn before it. What it is itself a part of is not.
    bool LiesOver(const Node& node) const;

    void OnEnable() override;
    void OnDisable() override;
    void OnMoved() override { Stretch(); }
    void OnLateFrame() override { Stretch(); }

private:
    void Stretch();
};

/// What would show around a window and confuse: titles, ropes, buttons at the edges, other veils. Its node and all
/// below fade while a veil lies over them; another veil gives way by as much as that one darkens the display. Their own
/// opacity and activity stay the game's.
class Recedes : public Component {
public:
    /// What is left of the opacity of something on `node`.
    static float OpacityAt(const Node& node);

    void OnDisable() override { SetOpacity(1); }
    void OnLateFrame() override;

private:
    void SetOpacity(float opacity);

    float _opacity = 1;
};
