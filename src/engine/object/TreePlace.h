#pragma once

#include "engine/object/Node.h"

#include <algorithm>
#include <vector>

/// A node's places among its siblings, from the top down: they compare like the order in the tree.
inline std::vector<size_t> TreePlace(const Node& node)
{
    constexpr size_t kUsualDepth = 12;
    std::vector<size_t> place;
    place.reserve(kUsualDepth);
    for (Maybe<const Node> at = node; at; at = at->Parent()) {
        place.push_back(at->Index());
    }
    std::reverse(place.begin(), place.end());
    return place;
}
