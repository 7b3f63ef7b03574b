#pragma once

#include "base/Geometry.h"

#include <vector>

/// Cuts a polygon without crossings into convex ones of at most `most` corners, all counter-clockwise. What has no area
/// gives nothing.
std::vector<std::vector<Vec2>> ConvexPieces(std::vector<Vec2> polygon, size_t most);
