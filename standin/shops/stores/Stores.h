#pragma once

#include "features/GradeType.h"
#include "standin/Rewards.h"

#include <map>

/// What a player's grade grants him in the main shop, by `GradeType` and in hundredths. Whoever keeps the grades sets
/// it; the shop tells each use as `Stores::kRightUsed`.
struct ShopRights {
    static constexpr auto kSavedAs = "shop rights";
    void Keep(Keeper& keep) { keep(granted, usedToday); }
    std::map<int, int> granted, usedToday;

    float Left(GradeType type) const;
};

/// What all shops have in common.
namespace Stores {

inline constexpr Deed kRightUsed { "grade right used" }; // its type
void UseRight(Player& player, GradeType type);

/// Takes the price and presents the goods, or refuses.
void Sell(Call& call, const Rewards::Items& goods, const Rewards::Items& price);
/// A request's count; refuses a senseless one.
int CountOf(int asked);

enum Counter { kDaily, kTrial, kGuild, kWar, kArena, kHunt, kDecorations, kWish, kPackages };
/// Purchases of a row in the running period of its `limit`, which is { period, most }.
int Bought(const Player& player, Counter counter, uint32_t row, const Ints& limit);
bool MayBuy(const Player& player, Counter counter, uint32_t row, const Ints& limit, int count = 1);
void Count(Player& player, Counter counter, uint32_t row, const Ints& limit, int count = 1);
/// `Sell` within the limit, of so many times an { item, amount } for an { item, price } of a table.
void SellRow(Call& call, Counter counter, uint32_t row, const Ints& limit, const IntLists& goods, const IntLists& price,
    int count);

}
