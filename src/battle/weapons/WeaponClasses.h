#pragma once

#include "battle/weapons/Weapon.h"

/// A new weapon of this animal, ready for `InitWeaponData`. Kinds that have no class of their own yet are plain stones.
Weapon& MakeWeapon(AnimalATKAndDamage& shooter, Vec2 position);
/// Reads the weapons' templates. Throws when one is broken: better no battle than one in which nobody can shoot.
void PrepareWeapons();
