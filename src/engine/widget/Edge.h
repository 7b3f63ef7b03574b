#pragma once

#include "engine/widget/Widget.h"

/// Keeps its node as far from a side, a corner or the middle of the display as it was laid out in the design, whatever
/// its parent.
class Edge : public Component {
public:
    void Describe(Settings& settings) override { settings("side", _side, kPivotNames); }
    void OnEnable() override { OnFrame(); }
    void OnFrame() override;

private:
    Pivot _side = Pivot::Center;
    Vec2 _moved; // so far
};
