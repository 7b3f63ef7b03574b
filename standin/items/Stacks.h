#pragma once

#include <cstdint>

class Player;

/// The stacks in the player's list "goods". An item has a plain one, and one more for each purchase on the market,
/// which is known by its time in ticks. Each change is pushed; `Rewards` checks amounts and tells the deeds.
namespace Stacks {

inline constexpr int64_t kPlain = 0;

int64_t Total(const Player& player, int item);
int Count(const Player& player, int item, int64_t buyTime);
/// A gain joins the plain stack. A loss takes the purchases first, since they can't be sold yet.
void Change(Player& player, int item, int amount);
void ChangeOne(Player& player, int item, int64_t buyTime, int amount);
/// Until his next login an empty stack stays, so that a client that was away learns of it.
void DropEmpty(Player& player);

}
