#include "battle/ATKAndDamage.h"

#include "core/Pending.h"

Routine ATKAndDamage::yieldPicturing()
{
    PENDING();
    co_return;
}
void ATKAndDamage::SetRescue(AnimalATKAndDamage&) { PENDING(); }
