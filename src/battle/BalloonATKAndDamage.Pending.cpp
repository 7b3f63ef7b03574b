/*
 * Defines BalloonATKAndDamage::ApplyFlyWhenTurnsOver, which runs PENDING() and ignores the node.
 */
#include "battle/BalloonATKAndDamage.h"

#include "core/Pending.h"

void BalloonATKAndDamage::ApplyFlyWhenTurnsOver(const Ref<Node>&) { PENDING(); }
