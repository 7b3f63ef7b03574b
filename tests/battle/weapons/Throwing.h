#pragma once

#include "battle/weapons/ThrowingArm.h"
#include "battle/weapons/Weapon.h"
#include "engine/physics/Body.h"
#include "settings/Animals.h"
#include "tests/battle/HeadlessBattle.h"
#include "util/battle/Aim.h"

/// Throws by hand in a running battle. Places are those of a formation, the same on both sides.
namespace Throwing {

constexpr int kFront = 8, kBehindFront = 9; // places
constexpr int kAnimalKinds = std::size(Animals::kAll), kPropKinds = 35;

/// Sheep, with another animal in front.
inline FormationData WithFront(int type, int stars = 0)
{
    FormationData formation = HeadlessBattle::Formation();
    formation.actorsDic.Get(kFront)->typeId = type;
    formation.actorsDic.Get(kFront)->star = stars;
    return formation;
}

inline AnimalATKAndDamage& AnimalAt(bool left, int place)
{
    for (const Ref<Node>& node : GameManager::Instance()->Animals(left)) {
        if (node->Get<ObjIndex>()->posID == (left ? place + 100 : place)) {
            return *node->Get<AnimalATKAndDamage>();
        }
    }
    throw std::out_of_range(Format("No animal at {0}", place));
}

/// The animal takes its side's turn. `aim` tells where its weapon should go.
inline Weapon& Throw(AnimalATKAndDamage& thrower, const std::function<Vec2(Weapon&)>& aim)
{
    const bool left = thrower._IsLeft();
    GameManager& battle = *GameManager::Instance();
    EnemyAI::Instance().OPEN_COMPONENT = false;
    battle.SetTurns(battle.Turns() + (battle.IsLeftToMove() == left ? 0 : 1));
    ThrowingArm arm;
    Weapon& weapon = arm.TakeWeapon(thrower.GetNode(), left ? "LeftStone" : "RightStone");
    arm.Throw(aim(weapon));
    battle.SetGameState(GameState::StoneFlying);
    battle.ResetCurWeapon(*battle.CurrentWeapon());
    return weapon;
}

/// … and throws as well as its weapon can at that point.
inline Weapon& ThrowAt(AnimalATKAndDamage& thrower, Vec2 target)
{
    return Throw(thrower, [&](Weapon& weapon) {
        const Vec2 from = thrower.GetBodyTrans().WorldPosition();
        Vec2 direction = Util::GetAttackDir(weapon, from, target, false);
        if (weapon._damageType == DamageType::河马武器) { // it drops from where it is when its time is up
            direction.x = (target.x - from.x) / 1.7f / weapon.velocityCOE();
            direction.y = std::sqrt(1 - direction.x * direction.x);
        }
        return direction;
    });
}

inline Weapon& ThrowAt(bool left, Vec2 target) { return ThrowAt(AnimalAt(left, kFront), target); }
inline Vec2 FrontOf(bool left) { return AnimalAt(left, kFront).GetBodyTrans().WorldPosition(); }
inline Weapon& ThrowAtFront(bool left) { return ThrowAt(left, FrontOf(!left)); }

/// A prop that hangs where the current weapon is.
inline void OfferProp(PropType type, int level)
{
    GameManager& battle = *GameManager::Instance();
    Node& prop = *battle.InstantiateProp(static_cast<int>(type), false, level);
    prop.Get<Body>()->SetType(Body::Type::Kinematic);
    prop.SetWorldPosition(battle.CurrentWeapon()->WorldPosition());
}

}
