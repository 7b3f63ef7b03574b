#pragma once

#include "battle/weapons/Weapon.h"

/// A new weapon of this row of the weapon table, ready for `InitWeaponData`. Throws when the row is missing or names a
/// path for which there is no class.
Weapon& MakeWeapon(int weaponId, Vec2 position);
/// … of the row that this animal throws.
Weapon& MakeWeapon(AnimalATKAndDamage& shooter, Vec2 position);
/// Reads the weapons' templates. Throws when one is broken: better no battle than one in which nobody can shoot.
void PrepareWeapons();
