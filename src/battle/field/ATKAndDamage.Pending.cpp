/*
 * SetRescue ignores its animal and does nothing but invoke PENDING.
 */
#include "battle/field/ATKAndDamage.h"

#include "core/Pending.h"

void ATKAndDamage::SetRescue(AnimalATKAndDamage&) { PENDING(); }
