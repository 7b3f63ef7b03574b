/*
 * Fills a table of 624 words from a seed and hands them out one by one, scrambled; when the table
 * is used up, it is computed anew from itself. All number ranges are derived from this one stream
 * of 32-bit draws, so each call shifts what later calls get.
 */
#include "services/QoRandom.h"

#include "base/DateTime.h"

#include <cmath>
#include <stdexcept>

namespace {

constexpr uint32_t MATRIX_A = 0x9908B0DF;
constexpr uint32_t UPPER_MASK = 0x80000000;
constexpr uint32_t LOWER_MASK = 0x7FFFFFFF;

constexpr double kToClosedRange = 1.0 / 4294967295.0;
constexpr double kToHalfOpenRange = 1.0 / 4294967296.0;

}

void QoRandom::Initialize() { Initialize(DateTime::LocalNow().Millisecond()); }

void QoRandom::Initialize(const std::vector<int>& init)
{
    if (init.empty()) {
        throw std::out_of_range("a generator needs at least one seed");
    }
    init_by_array({ init.begin(), init.end() });
}

void QoRandom::init_genrand(uint32_t seed)
{
    mt[0] = seed;
    for (uint32_t i = 1; i < N; ++i) {
        mt[i] = 1812433253u * (mt[i - 1] ^ (mt[i - 1] >> 30)) + i;
    }
    // Marks the table as used up, so the first draw regenerates it and no raw seed word goes out.
    mti = N;
}

void QoRandom::init_by_array(const std::vector<uint32_t>& key)
{
    init_genrand(19650218);
    uint32_t i = 1;
    const auto mix = [&](uint32_t factor) { return mt[i] ^ ((mt[i - 1] ^ (mt[i - 1] >> 30)) * factor); };
    const auto step = [&] {
        if (++i >= N) {
            // Word 0 takes over the last word, so that `mt[i - 1]` carries the chain across the
            // seam.
            mt[0] = mt[N - 1];
            i = 1;
        }
    };
    uint32_t j = 0;
    for (size_t k = std::max<size_t>(N, key.size()); k > 0; --k) {
        mt[i] = mix(1664525) + key[j] + j;
        step();
        j = j + 1 < key.size() ? j + 1 : 0;
    }
    for (uint32_t k = N - 1; k > 0; --k) {
        mt[i] = mix(1566083941) - i;
        step();
    }
    mt[0] = 0x80000000;
}

void QoRandom::Regenerate()
{
    for (uint32_t k = 0; k < N; ++k) {
        const uint32_t y = (mt[k] & UPPER_MASK) | (mt[(k + 1) % N] & LOWER_MASK);
        // Works in place: from k = 227 on, `(k + M) % N` reads words already renewed in this pass,
        // and the sequence depends on that.
        mt[k] = mt[(k + M) % N] ^ (y >> 1) ^ (y & 1 ? MATRIX_A : 0);
    }
    mti = 0;
}

uint32_t QoRandom::genrand_int32()
{
    if (mti >= N) {
        Regenerate();
    }
    uint32_t y = mt[mti++];
    y ^= y >> 11;
    y ^= (y << 7) & 0x9D2C5680;
    y ^= (y << 15) & 0xEFC60000;
    return y ^ (y >> 18);
}

int QoRandom::Next(int minValue, int maxValue)
{
    const int low = std::min(minValue, maxValue);
    const int span = std::max(minValue, maxValue) - low + 1;
    // For the bounds 1 and 6 the span is 6, and a draw of 0.5 gives 0.5 * 6 + 1 = 4.
    return ToInt(std::floor(genrand_real1() * span + low));
}

double QoRandom::genrand_real1() { return genrand_int32() * kToClosedRange; }
double QoRandom::genrand_real2() { return genrand_int32() * kToHalfOpenRange; }
double QoRandom::genrand_real3() { return (genrand_int32() + 0.5) * kToHalfOpenRange; }

double QoRandom::genrand_res53()
{
    // The first draw gives the upper 27 bits, the second the lower 26; 67108864 is 2^26.
    const uint32_t a = genrand_int32() >> 5;
    const uint32_t b = genrand_int32() >> 6;
    return (a * 67108864.0 + b) * (1.0 / 9007199254740992.0);
}
