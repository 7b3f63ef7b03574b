#pragma once

#include <cstdint>

namespace Util {

/// A number that nobody can foresee, from 0 to `max` - 1; 0 when `max` is 0.
int32_t RandomRange(int32_t max);
/// From `min` to `max` - 1; `min` for an empty range.
int32_t RandomRange(int32_t min, int32_t max);

}
