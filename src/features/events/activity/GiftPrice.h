#pragma once

#include "tables/events/Event15Tables.h"

#include <cmath>

/// Of one gift, with its discount; 0 for a free one.
inline int UnitPriceOf(const DataEvent15_gift& gift)
{
    const int price = gift.price.size() > 1 ? std::max(gift.price[1], 0) : 0;
    return gift.discount > 0 ? ToInt(std::floor(gift.discount * static_cast<float>(price))) : price;
}
