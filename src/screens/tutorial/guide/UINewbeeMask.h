#pragma once

#include "engine/widget/HoleMask.h"

/// Dims the display except for a hole. It stands in the display's middle.
///
/// An anchor is a share of the display's width or height, from the lower left, and so many design pixels more.
class UINewbeeMask final : public HoleMask {
public:
    static Vec2 PointAt(Vec2 horizontalAnchor, Vec2 verticalAnchor);
    void UpdateMaskAnchor(Vec2 left, Vec2 right, Vec2 bottom, Vec2 top);
};
