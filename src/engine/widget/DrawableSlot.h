#pragma once

#include "engine/widget/Widget.h"

/// Shows what otherwise only cameras see (particles, trails, animated figures) in the middle of the interface: all that
/// lies below its node, above the widgets that come before it and under those that follow. It fades with its group.
class DrawableSlot : public Widget {
public:
    void FillGeometry(DrawList&) override { }
    bool DrawsItself() const override { return true; }
    void DrawItself(DrawList& list) override;
};
