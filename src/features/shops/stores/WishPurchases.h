#pragma once

#include "base/Lists.h"

#include <optional>

class DataWishGift;

/// What the player has bought in the wish shop.
namespace WishPurchases {

int Count(uint32_t id);
/// None: there is no limit.
std::optional<int> Left(uint32_t id, const Ints& limit);

bool SoldOut(const DataWishGift& gift);

}
