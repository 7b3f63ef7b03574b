/*
 * Holds the bodies of Weapon's methods, from the set-up of a shot through its flight to the props
 * it takes. Each consists of one PENDING() call.
 */
#include "battle/Weapon.h"

#include "core/Pending.h"

void Weapon::InitWeaponData(int, Maybe<Node>, Maybe<Node>, bool, bool) { PENDING(); }
void Weapon::OnFly1() { PENDING(); }
void Weapon::OnFlyParticle() { PENDING(); }
void Weapon::CopyWeapon(Weapon&) { PENDING(); }
void Weapon::SetBase伤害倍数(float) { PENDING(); }
void Weapon::OnGetProp(PropType, bool, int) { PENDING(); }
void Weapon::CheckRescueBuff(PropType, bool, int) { PENDING(); }
