#pragma once

#include "engine/object/Layers.h"
#include "engine/render/Camera.h"

/// Design pixels that one of a node's units takes at most: what shows in the interface is measured in them.
inline float PixelsInUnit(const Node& node)
{
    static const int interface = Layers::Number("UI");
    return node.Layer() == interface ? 1 : Camera::Sharpness();
}
