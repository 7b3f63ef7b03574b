#pragma once

#include "base/Lists.h"

/// The item that stands for money in rewards and prices.
inline constexpr int32_t kMoneyItem = 80001;

/// Tables count money in small numbers; the game's money rate makes them what the player sees.
namespace Util {

/// [item, count]
Ints CheckAwradStringMoneyRate(Ints award);
IntLists CheckAwradStringMoneyRate(IntLists awards);
/// "item,count;item,count". An entry of money loses what follows its count.
std::string CheckAwradStringMoneyRate(std::string_view awards);

}
