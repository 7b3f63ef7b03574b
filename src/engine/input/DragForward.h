#pragma once

#include "engine/object/Node.h"

/// Drags that begin below this node scroll the nearest scroll view above it anyway. This component names another one,
/// or keeps them from scrolling anything while it is disabled.
class DragForward : public Component {
public:
    Ref<Node> target; // the node from which the search goes on; none: this one

    void Describe(Settings& settings) override { settings("target", target); }
};
