#pragma once

#include "engine/object/Node.h"

namespace ItemFlight {

inline constexpr float kSeconds = 0.85f;

/// The item's icon flies over all screens from one node to the other. It takes no touches.
void Fly(int itemId, const Node& from, const Node& to);

}
