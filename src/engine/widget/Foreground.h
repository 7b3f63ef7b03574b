#pragma once

#include "engine/widget/Widget.h"

/// Takes the front of the world, from a drawing order on, away from the main camera and shows it at its own depth of
/// the interface. Widgets below it then seem to stand in the world.
class Foreground : public Widget {
public:
    void FillGeometry(DrawList&) override { }
    bool DrawsItself() const override { return true; }
    void DrawItself(DrawList& list) override;

    void Describe(Settings& settings) override;
    void OnLateFrame() override;
    void OnDisable() override;

private:
    int _firstOrder = 0;
};
