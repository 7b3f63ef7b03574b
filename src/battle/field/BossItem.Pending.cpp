/*
 * Sends the hit's push to PENDING() and leaves the speed unread.
 */
#include "battle/field/BossItem.h"

#include "core/Pending.h"

void BossItem::OnHit_ApplyMove(Vec2) { PENDING(); }
