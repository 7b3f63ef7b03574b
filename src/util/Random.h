#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Util {

/// A number that nobody can foresee, from 0 to `max` - 1; 0 when `max` is 0.
int32_t RandomRange(int32_t max);
/// From `min` to `max` - 1; `min` for an empty range.
int32_t RandomRange(int32_t min, int32_t max);
/// A percentage, 0 to 99.
int GetDefaultRandom();

/// While there is one, what otherwise nobody can foresee follows from its seed. The latest one holds.
class RepeatableRandom {
public:
    explicit RepeatableRandom(int32_t seed);
    RepeatableRandom(const RepeatableRandom&) = delete;
    RepeatableRandom& operator=(const RepeatableRandom&) = delete;
    ~RepeatableRandom();
};

/// Of `custom` and the chosen kinds of characters. Without any it is empty.
std::string GetRandomString(
    int length, bool useNum, bool useLow, bool useUpp, bool useSpe, std::string_view custom = {});
/// A Chinese name: 1 for a man, 2 for a woman, 0 for either.
std::string RandomName(int type = 0);
/// A nickname for an opponent that the program plays.
std::string RandomNameAI();

/// Where each of `count` elements goes when a list is shuffled: the element now at `order[i]` comes to place i. `rand`
/// from 0 to 1 tells how far elements may move; the same seed gives the same order on every machine.
std::vector<size_t> ShuffleOrder(float rand, size_t count, int seed);
/// Seeded from the clock.
std::vector<size_t> ShuffleOrder(float rand, size_t count);

template <class T> std::vector<T> Shuffle(float rand, const std::vector<T>& list, int seed)
{
    std::vector<T> shuffled;
    for (const size_t place : ShuffleOrder(rand, list.size(), seed)) {
        shuffled.push_back(list[place]);
    }
    return shuffled;
}
template <class T> void Shuffle(float rand, std::vector<T>& list)
{
    std::vector<T> shuffled;
    for (const size_t place : ShuffleOrder(rand, list.size())) {
        shuffled.push_back(list[place]);
    }
    list = std::move(shuffled);
}

}
