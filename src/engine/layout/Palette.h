#pragma once

#include "base/Geometry.h"

#include <optional>
#include <string_view>

/// The house palette: "honey", "honey-shade", "honey-light" and so on. Nothing for a name it doesn't have.
std::optional<uint32_t> PaletteColor(std::string_view name);
