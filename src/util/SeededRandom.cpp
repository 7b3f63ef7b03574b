/*
 * Fills a ring of 55 numbers from the seed, then draws each number as the difference of two places
 * in it and writes the result back. Both places step on together, so the sequence depends on the
 * seed and the number of draws so far: one additional draw on one side shifts everything after it.
 */
#include "util/SeededRandom.h"

#include <cstdlib>
#include <limits>

namespace {

constexpr int32_t kRange = std::numeric_limits<int32_t>::max();

size_t After(size_t place) { return place >= 55 ? 1 : place + 1; }

}

SeededRandom::SeededRandom(int32_t seed)
{
    constexpr int32_t kGolden = 161803398;
    // The lowest int32 has no positive counterpart, so `kRange` takes the place of its absolute
    // value.
    int32_t value = kGolden - (seed == std::numeric_limits<int32_t>::min() ? kRange : std::abs(seed));
    int32_t next = 1;
    _state[55] = value;
    for (size_t i = 1; i < 55; ++i) {
        // 21 and 55 share no factor, so the 54 steps reach each place from 1 to 54 once: 21, 42,
        // 8, 29 and so on.
        const size_t place = 21 * i % 55;
        _state[place] = next;
        next = value - next;
        if (next < 0) {
            next += kRange;
        }
        value = _state[place];
    }
    for (int round = 0; round < 4; ++round) {
        for (size_t i = 1; i < 56; ++i) {
            _state[i] -= _state[1 + (i + 30) % 55];
            if (_state[i] < 0) {
                _state[i] += kRange;
            }
        }
    }
}

int32_t SeededRandom::Next()
{
    _first = After(_first);
    _second = After(_second);
    int32_t drawn = _state[_first] - _state[_second];
    if (drawn == kRange) {
        --drawn;
    }
    if (drawn < 0) {
        drawn += kRange;
    }
    _state[_first] = drawn;
    return drawn;
}

int32_t SeededRandom::Next(int32_t min, int32_t max)
{
    const double share = Next() * (1.0 / kRange);
    // The share stays below 1 and the cast cuts the fraction off: from 5 to 8, a share of 0.5
    // gives 5 + 1 = 6.
    return min + static_cast<int32_t>(share * (static_cast<double>(max) - min));
}
