#pragma once

class Weapon;

/// What props do in the moment in which a weapon takes them. `PropKind` says which does what.
namespace WhenTaken {

// --- WhenTaken.cpp: to the weapon
void FireBall(Weapon& weapon, int level);
void IceBlock(Weapon& weapon, int level);
void IceBall(Weapon& weapon, int level);
void Split(Weapon& weapon, int level);
void Shrink(Weapon& weapon, int level);
void Blast(Weapon& weapon, int level);
void Strengthen(Weapon& weapon, int level);
void Enlarge(Weapon& weapon, int level);
void DoubleShot(Weapon& weapon, int level);
void Assault(Weapon& weapon, int level);
/// The prop that the other side had last, at level 0.
void Steal(Weapon& weapon, int level);

// --- … and to later turns
void Hush(Weapon& weapon, int level);
void Illusion(Weapon& weapon, int level);
void Snipe(Weapon& weapon, int level);
void Aim(Weapon& weapon, int level);
void Charge(Weapon& weapon, int level);
void Barrage(Weapon& weapon, int level);
void Shield(Weapon& weapon, int level);

// --- WhenTaken.Sky.cpp: from above
void Meteors(Weapon& weapon, int level);
void Blizzard(Weapon& weapon, int level);
void Lightning(Weapon& weapon, int level);
void Thunderstorm(Weapon& weapon, int level);
void Punishment(Weapon& weapon, int level);

/// The seed of this turn's choices, alike on both sides and in a replay.
int TurnSeed();

}
