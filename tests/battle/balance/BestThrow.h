#pragma once

#include "engine/object/Node.h"

/// The throw that a person finds who takes his time and tries the arcs of an animal: where the most falls for the
/// fewest throws.
struct BestThrow {
    Ref<Node> animal;
    Vec2 direction; // of length 1
    float worth = 0; // 0 when nothing can be hit

    /// One for each animal of that side that can throw, the best first. It has to be the side's turn.
    static std::vector<BestThrow> OfEach(bool left);
};
