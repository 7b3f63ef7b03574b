#pragma once

#include "engine/object/Node.h"

/// The throw that a person finds who takes his time and tries the arcs of all his animals: where the most falls for the
/// fewest throws.
struct BestThrow {
    Ref<Node> animal; // nobody: none can throw
    Vec2 direction; // of length 1
    float worth = -1; // 0 when nothing can be hit

    /// For that side, whose turn it is.
    static BestThrow Find(bool left);
};
