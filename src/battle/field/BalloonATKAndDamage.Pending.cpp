/*
 * Sends both balloon movement calls to PENDING() and leaves their arguments unread.
 */
#include "battle/field/BalloonATKAndDamage.h"

#include "core/Pending.h"

void BalloonATKAndDamage::ApplyFlyWhenTurnsOver(const Ref<Node>&) { PENDING(); }
void BalloonATKAndDamage::OnHit_ApplyMove(Vec2) { PENDING(); }
