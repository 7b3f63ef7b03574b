#pragma once

#include "standin/Rewards.h"

/// The one delivery of all that is paid for, whichever road the payment took. Families bring their products in
/// `Answers::products`, and hear of every payment through `Deeds::kPaid`.
namespace Payments {

/// Goods, the product's own state, VIP, totals, rebates, and last the report that ends the purchase. False, and
/// nothing has changed, when nobody offers him the product.
bool Deliver(Player& player, int product, const std::string& attached = {});

/// The new level; how many levels it rose by.
inline constexpr Deed kVipRaised { "VIP raised" };
int VipLevel(const Player& player);
void AddVipExp(Player& player, int exp);

/// In units of money.
int PaidToday(const Player& player);
int PaidInAll(const Player& player);
/// The fields of action 2136. Its "total_purchase_str" is the player's text of that name.
ActionParam Totals(const Player& player);

}
