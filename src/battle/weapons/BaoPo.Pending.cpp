/*
 * Defines the blast's delayed damage check through the PENDING macro alone.
 */
#include "battle/weapons/BaoPo.h"

#include "core/Pending.h"

void BaoPo::DelayDamageCheck() { PENDING(); }
