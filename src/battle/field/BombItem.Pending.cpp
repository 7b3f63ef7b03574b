/*
 * Sends the bomb's flight call to PENDING() and does nothing else.
 */
#include "battle/field/BombItem.h"

#include "core/Pending.h"

void BombItem::ApplyFlyWhenTurnsOver() { PENDING(); }
