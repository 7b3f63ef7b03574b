#pragma once

#include "engine/object/Layers.h"
#include "engine/render/Camera.h"

/// Design pixels that one of a node's units takes at most: what shows in the interface is measured in them.
inline float PixelsInUnit(const Node& node)
{
    static const int interface = Layers::Number("UI");
    return node.Layer() == interface ? 1 : Camera::Sharpness();
}

/// The width in which to ask for a picture whose size changes from one moment to the next: few widths serve all.
inline float WidthForMany(const Node& node, float units)
{
    return std::exp2(std::ceil(std::log2(std::max(units * PixelsInUnit(node), 1.f))));
}
