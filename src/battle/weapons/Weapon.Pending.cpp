/*
 * Six weapon steps that only call PENDING(); co_return is what makes the two Routine ones
 * coroutines.
 */
#include "battle/weapons/Weapon.h"

#include "core/Pending.h"

void Weapon::OnGetProp(PropType, bool, int) { PENDING(); }
void Weapon::CheckRescueBuff(PropType, bool, int) { PENDING(); }
void Weapon::CheckDanMu() { PENDING(); }
void Weapon::OnFenShen() { PENDING(); }
Routine Weapon::DelayShuangJi(float)
{
    PENDING();
    co_return;
}
Routine Weapon::delayCheckShiZiUpStarAbility(Ref<Node>)
{
    PENDING();
    co_return;
}
