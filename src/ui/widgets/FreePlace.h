#pragma once

#include "base/Geometry.h"

#include <optional>
#include <vector>

/// The nearest place within a frame at which a box meets none of those that are taken.
std::optional<Rect> FreePlace(const Rect& box, const std::vector<Rect>& taken, const Rect& within);
