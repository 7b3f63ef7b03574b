/*
 * Reckons prices from the arguments alone, without stored state.
 */
#include "util/goods/Prices.h"

#include "base/Numbers.h"

#include <algorithm>

int Prices::Rising(std::span<const int> prices, int64_t done)
{
    // For 10, 20, 50, `done` 1 gives 20 and 7 gives 50.
    return prices.empty() ? 0 : prices[std::min(static_cast<size_t>(std::max<int64_t>(done, 0)), prices.size() - 1)];
}

int Prices::OfWaiting(int64_t seconds)
{
    constexpr int kStep = 300;
    // Rounds up: 300 seconds cost 1, 301 cost 2.
    return static_cast<int>((std::max<int64_t>(seconds, 0) + kStep - 1) / kStep);
}

int Prices::OfBone(int usual, float ratio, float reduction)
{
    return ToInt(ratio * static_cast<float>(usual) * (1 - reduction));
}
