#pragma once

#include <array>
#include <cstdint>
#include <vector>

/// The Mersenne Twister MT19937 in its reference form: the same seed gives the same draws everywhere, which forecasts
/// and servers rely on. One generator belongs to one user on one thread.
class QoRandom {
public:
    static constexpr int MaxRandomInt = 2147483647;

    /// Seeded by the clock's milliseconds: one of a thousand sequences.
    QoRandom() { Initialize(); }
    explicit QoRandom(int seed) { Initialize(seed); }
    explicit QoRandom(const std::vector<int>& init) { Initialize(init); }

    void Initialize();
    void Initialize(int seed) { init_genrand(static_cast<uint32_t>(seed)); }
    /// Throws `std::out_of_range` for an empty list.
    void Initialize(const std::vector<int>& init);

    /// 0 to `MaxRandomInt`.
    int Next() { return genrand_int31(); }
    int Next(int maxValue) { return Next(0, maxValue); }
    /// Both bounds included, in either order. One draw in 2^32 gives the upper one plus 1, as it does elsewhere.
    int Next(int minValue, int maxValue);
    double NextDouble() { return genrand_real2(); }
    double NextDouble(bool includeOne) { return includeOne ? genrand_real1() : genrand_real2(); }
    double NextDoublePositive() { return genrand_real3(); }
    double Next53BitRes() { return genrand_res53(); }
    /// Can be 1 all the same, by rounding.
    float NextFloat() { return static_cast<float>(genrand_real2()); }
    float NextFloat(bool includeOne) { return static_cast<float>(NextDouble(includeOne)); }
    float NextFloatPositive() { return static_cast<float>(genrand_real3()); }

    uint32_t genrand_int32();
    int genrand_int31() { return static_cast<int>(genrand_int32() >> 1); }
    double genrand_real1(); // [0, 1]
    double genrand_real2(); // [0, 1)
    double genrand_real3(); // (0, 1)
    double genrand_res53(); // [0, 1) with 53 bits

private:
    static constexpr uint32_t N = 624;
    static constexpr uint32_t M = 397;

    void init_genrand(uint32_t seed);
    void init_by_array(const std::vector<uint32_t>& key);
    void Regenerate();

    std::array<uint32_t, N> mt {};
    uint32_t mti = N; // the next word to use
};
