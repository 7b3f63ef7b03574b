#pragma once

#include "base/Geometry.h"
#include "engine/object/Node.h"

class AnimalATKAndDamage;
class Body;
class Weapon;

/// Ballistics and the computer opponent's aim. Where there is no solution the answer is the zero vector, so a target at
/// the very origin has none either.
namespace Util {

/// Launch angle in radians and flight time to a point `X` ahead and `Y` above at speed `V`; `G` is negative when things
/// fall.
Vec2 formulaProjectile(float X, float Y, float V, float G, bool needHighAttack);
inline Vec2 formulaTarget(float VT, Vec2 PT, Vec2 DT, float TT) { return PT + DT * (VT * TT); }
/// Where a straight shot meets a moving point.
Vec2 calculateLinearTrajectory(
    float gunVelocity, Vec2 gunPosition, float aircraftVelocity, Vec2 aircraftPosition, Vec2 aircraftDirection);
/// Where a falling shot has to be aimed to meet it.
Vec2 calculateNoneLinearTrajectory(float gunVelocity, Vec2 gunPosition, float aircraftVelocity, Vec2 aircraftPosition,
    Vec2 aircraftDirection, Vec2 hitPoint, float G, float accuracy, float diff, bool needHighAttack);

// --- directions of length 1

/// As it travels to the other side, which must shoot alike: with two decimals.
Vec2 RoundedDir(Vec2 direction);
Vec2 GetAttackDir(Weapon& weapon, Node& attacker, Node& target, bool needHighAttack);
Vec2 GetAttackDir(Weapon& weapon, Vec2 starPos, Vec2 target, bool needHighAttack);
Vec2 GetAttackDir(float weaponWpeed, const Body& body, Vec2 starPos, Vec2 target, bool needHighAttack);
/// Raises the speed, at most 20 times, until the target can be reached; (1, 1) when it can't.
Vec2 GetBeastWeaponAttackDir(
    float& weaponWpeed, const Body& body, Vec2 starPos, Vec2 target, bool needHighAttack, int counter = 0);
Vec2 GetReboundDir(Weapon& weapon, Node& attacker, Node& target);
/// The computer opponent's shot, with the error that its skill leaves. `isJuji`: a sniper's.
Vec2 GetAttackSpeed(Weapon& weapon, Node& attacker, bool isJuji);

// --- what the computer opponent aims at when its tactic has no target

Maybe<Node> GetTraget(AnimalATKAndDamage& attacker);
bool NeedHighAttack(Node& attacker, Maybe<Node> Target);
bool IsAniAlive(int posID, bool isLeft);

/// How much damage a layer of the formation takes.
float GetTreeLayerDamageCOE(Node& obj, int treeLayer);

/// Angles in degrees, from 0 to 360.
struct EulerAngles {
    float x = 0, y = 0, z = 0;
};
/// The turn that lets a node look at a point, with the world's up as its own.
EulerAngles GetLookAtEuler(const Node& originalObj, Vec2 targetPoint);
/// On the ground, with x and z as the two parts: the direction whose angle from +z is the sum of both.
Vec2 XZPlaneAngleAdd(Vec2 dir1, Vec2 dir2);

}
