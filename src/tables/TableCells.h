#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

using Ints = std::vector<int32_t>;
using Floats = std::vector<float>;
using Strings = std::vector<std::string>;
/// Groups of values: "1,2;3,4" in a table.
using IntLists = std::vector<Ints>;
using FloatLists = std::vector<Floats>;
using StringLists = std::vector<Strings>;

/// Reads a cell's text into the field of type `T` at `field`, which holds its default. A text that doesn't fit leaves
/// the default there and gives false; an empty one always fits. `T` is a number, bool, char16_t or text, a list of one
/// of these or a list of such lists.
template <class T> bool DecodeCell(std::string_view text, void* field);
