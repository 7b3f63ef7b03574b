#pragma once

#include <cstdint>
#include <string>
#include <vector>

using Ints = std::vector<int32_t>;
using Floats = std::vector<float>;
using Strings = std::vector<std::string>;
/// Groups of values: "1,2;3,4" in a table.
using IntLists = std::vector<Ints>;
using FloatLists = std::vector<Floats>;
using StringLists = std::vector<Strings>;
