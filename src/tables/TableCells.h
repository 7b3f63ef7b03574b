#pragma once

#include "base/Lists.h"

#include <string_view>

/// Reads a cell's text into the field of type `T` at `field`, which holds its default. A text that doesn't fit leaves
/// the default there and gives false; an empty one always fits. `T` is a number, bool, char16_t or text, a list of one
/// of these or a list of such lists.
template <class T> bool DecodeCell(std::string_view text, void* field);
