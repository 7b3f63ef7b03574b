#pragma once

#include "standin/Answers.h"
#include "tables/TableCells.h"

/// Giving and taking what a player owns. Each change is pushed to the client.
namespace Rewards {

/// Amounts by item.
using Items = Dict<int, int>;

inline constexpr int kGold = 80001, kStamina = 80002, kPaidDiamonds = 80004, kExperience = 100001;

/// The "item,count" entries of a table, so many times over.
Items FromTable(const IntLists& awards, int times = 1);
/// A negative amount takes away.
void Give(Call& call, const Items& items);
/// The same, and the client shows them in its pop-up.
void Present(Call& call, const Items& items);

}
