#pragma once

#include "engine/widget/Widget.h"

/// Where a battle's screen shows those effects of the field that have to be seen above its figures. What lies above it
/// in the interface, such as menus and windows, covers them.
class FieldEffects : public Widget {
public:
    /// Shows a node of the world here instead of through the cameras.
    static void Show(Node& effect);

    void FillGeometry(DrawList&) override { }
    bool DrawsItself() const override { return true; }
    void DrawItself(DrawList& list) override;
};
