#pragma once

#include <cstdint>
#include <span>

/// Prices that follow a rule and stand in no table. They know no player, so that both ends of the line reckon alike.
namespace Prices {

/// Of what costs more each time, after so many times. The last price repeats.
int Rising(std::span<const int> prices, int64_t done);
/// For not waiting any longer: a diamond for every five minutes that were begun.
int OfWaiting(int64_t seconds);
/// Of a bone in the yard of somebody who trades at `ratio`.
int OfBone(int usual, float ratio, float reduction);

}
