/*
 * Works out what is left of a wish gift from its limit and the player's purchase count.
 */
#include "features/shops/stores/WishPurchases.h"

#include "core/player/PlayerEvents.h"
#include "tables/events/WishTables.h"

int WishPurchases::Count(uint32_t id) { return PlayerEvents::Instance().buyWishShopDic.Get(static_cast<int>(id)); }

std::optional<int> WishPurchases::Left(uint32_t id, const Ints& limit)
{
    // With a limit of {1, 5} and 2 purchases, 3 are left; a first entry of 0 means no limit, so
    // the list mustn't be empty.
    return limit.at(0) == 0 ? std::nullopt : std::optional((limit.size() > 1 ? limit[1] : 0) - Count(id));
}

// An unlimited gift counts as 1 left, so it never sells out.
bool WishPurchases::SoldOut(const DataWishGift& gift) { return Left(gift.ID, gift.LimitType).value_or(1) < 1; }
