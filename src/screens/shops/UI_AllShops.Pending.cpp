/*
 * Hands the notice question of these shops on to `PENDING()`.
 */
#include "screens/shops/UI_AllShops.h"

#include "core/Pending.h"

bool UI_AllShops::Notice() { return PENDING(); }
