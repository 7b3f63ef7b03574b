/*
 * Hands the notice question of the treasure hunt to `PENDING()`.
 */
#include "screens/shops/UI_WeaponXunBao.h"

#include "core/Pending.h"

bool UI_WeaponXunBao::Notice() { return PENDING(); }
