/*
 * Hands the notice question of the wish shop to `PENDING()`.
 */
#include "screens/shops/UI_WishShop.h"

#include "core/Pending.h"

bool UI_WishShop::Notice() { return PENDING(); }
