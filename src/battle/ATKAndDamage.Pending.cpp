/*
 * Defines ATKAndDamage::SetRescue, which runs PENDING() and doesn't read its argument.
 */
#include "battle/ATKAndDamage.h"

#include "core/Pending.h"

void ATKAndDamage::SetRescue(AnimalATKAndDamage&) { PENDING(); }
