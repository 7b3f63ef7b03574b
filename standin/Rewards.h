#pragma once

#include "base/Lists.h"
#include "standin/Answers.h"

/// The one way to check, take and give what a player owns. Each change is pushed to him at once and told as a deed.
namespace Rewards {

/// Amounts by item.
using Items = Dict<int, int>;

inline constexpr int kGold = 80001, kStamina = 80002, kFreeDiamonds = 80003, kPaidDiamonds = 80004,
                     kExperience = 100001;

/// The "item,count" entries of a table, so many times over. Refuses an amount that no number holds.
Items FromTable(const IntLists& awards, int times = 1);
void Add(Items& all, const Items& more);
/// As the records of a reply.
ActionParam::List Listed(const Items& items, ActionParam::Name id = "id", ActionParam::Name count = "count");
/// As the client shows them: free and paid diamonds are one sum.
Items AsShown(Items items);
/// For the client's pop-up, 2031.
ActionParam InPopUp(const Items& items);

int64_t Count(Player& player, int item);
/// False for a negative amount too.
bool Has(Player& player, const Items& items);
/// All of them or none.
bool TryTake(Player& player, const Items& items);
/// The same; refuses when something is missing.
void Take(Player& player, const Items& items);
/// An item without a row is logged and left out. What the bag has no cell for comes in a letter.
void Give(Player& player, const Items& items);
/// What the bag has no cell for.
void SendByLetter(Player& player, const Items& items);
/// The same, and the client shows them in its pop-up after the reply.
void Present(Call& call, const Items& items);

/// A total that is one of the player's values, and that action 2004 tells under `code`.
GoodsKind Currency(std::string total, int code);
/// One stack for each item, in the player's list "goods": how all is held that has no kind of its own.
GoodsKind Stacked();
/// For a new entry of the bag.
int NextUid(Player& player);

}
