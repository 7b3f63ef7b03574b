#pragma once

#include "standin/Rewards.h"

/// What all shops have in common.
namespace Stores {

/// Takes the price and presents the goods, or refuses.
void Sell(Call& call, const Rewards::Items& goods, const Rewards::Items& price);
/// For the tables whose gold the screens show as it stands: it isn't multiplied, as it is by `Rewards::FromTable`.
Rewards::Items AsShown(const IntLists& awards);
/// A request's count; refuses a senseless one.
int CountOf(int asked);

enum Counter { kDaily, kTrial, kGuild, kWar, kArena, kHunt, kDecorations, kWish, kPackages, kVipGoods, kBadges };
/// Purchases of a row in the running period of its `limit`, which is { period, most }.
int Bought(const Player& player, Counter counter, uint32_t row, const Ints& limit);
bool MayBuy(const Player& player, Counter counter, uint32_t row, const Ints& limit, int count = 1);
void Count(Player& player, Counter counter, uint32_t row, const Ints& limit, int count = 1);
/// `Sell` within the limit, of so many times an { item, amount } for an { item, price } of a table.
void SellRow(Call& call, Counter counter, uint32_t row, const Ints& limit, const IntLists& goods, const IntLists& price,
    int count);

/// The ids of those that he has bought, with commas between them.
std::string DecorationsOf(const Player& player);

}
