#pragma once

#include <array>
#include <cstdint>

/// Knuth's subtractive generator. What both sides of a battle and its replay must draw alike comes from it: the same
/// seed gives the same numbers everywhere.
class SeededRandom {
public:
    explicit SeededRandom(int32_t seed);

    /// 0 to 2147483646.
    int32_t Next();
    /// From `min` to `max` - 1.
    int32_t Next(int32_t min, int32_t max);

private:
    std::array<int32_t, 56> _state {}; // place 0 isn't used
    size_t _first = 0;
    size_t _second = 21;
};
