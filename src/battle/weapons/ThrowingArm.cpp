/*
 * Carries an animal's throw from taking the weapon to letting it fly. Hold looks up the animal's
 * parts and makes the weapon, and the other methods work on the references that it stores, so it
 * has to come first, directly or through TakeWeapon. TakeUp shows the stretched arm, Pull follows
 * the hand, and Lower puts the arm to rest. Throw gives the weapon over to physics but keeps the
 * reference, so DropWeapon also removes one that is already flying.
 */
#include "battle/weapons/ThrowingArm.h"

#include "app/GameRoot.h"
#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/HPBar.h"
#include "battle/flow/GameManager.h"
#include "battle/sync/SyncRecords.h"
#include "battle/weapons/WeaponClasses.h"
#include "engine/object/Layers.h"
#include "engine/physics/Body.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "ui/widgets/AnimalFaces.h"

namespace {

void Show(const Ref<Node>& node, bool show)
{
    if (node) {
        node->SetActive(show);
    }
}

}

Maybe<AnimalATKAndDamage> ThrowingArm::Thrower() const { return pelko ? pelko->Get<AnimalATKAndDamage>() : nullptr; }

Weapon& ThrowingArm::Hold(Node& animal, std::string_view layer)
{
    // The animal must have this component and a pelkoBody, as both are dereferenced at once. The
    // arms and the Triangle may be missing and are tested wherever they are used.
    AnimalATKAndDamage& thrower = *animal.Get<AnimalATKAndDamage>();
    pelko = animal;
    pelkoBody = *animal.Find("pelkoBody");
    armShot = animal.Find("arm_shot").Get();
    armLong = pelkoBody->Find("arm_long").Get();
    Triangle = pelkoBody->Find("Triangle").Get();
    Weapon& held = MakeWeapon(thrower, pelkoBody->WorldPosition());
    weapon = held.GetNode();
    // While it is held, the weapon is placed by hand and must not fall. Throw makes it dynamic
    // again.
    weapon->Get<Body>()->SetType(Body::Type::Kinematic);
    weapon->SetLayer(Layers::Number(layer), true);
    held.InitWeaponData(thrower.WeaponID(), animal, animal, true, true);
    return held;
}

Weapon& ThrowingArm::TakeWeapon(Node& animal, std::string_view layer)
{
    Weapon& held = Hold(animal, layer);
    Battle().SetCurrentWeapon(*weapon);
    return held;
}

void ThrowingArm::TakeUp(bool pushBack)
{
    if (armLong) {
        // Almost no length, until Pull stretches the arm to the hand.
        armLong->SetScale(0.01f);
        Show(armLong->Find("arm_long").Get(), true);
    }
    if (armShot) {
        armShot->SetLayer(Layers::Number("CannotSee"));
    }
    AnimalATKAndDamage& thrower = *Thrower();
    if (thrower._face) {
        thrower._face->ShowLeftHand(false, pushBack);
    }
    thrower.ShowHpBar(1, true);
}

void ThrowingArm::Pull(Vec2 hand)
{
    if (weapon) {
        weapon->SetWorldPosition(hand);
    }
    if (!armLong) {
        return;
    }
    const float length = Vec2::Distance(hand, pelkoBody->WorldPosition());
    armLong->SetScale({ length * GameDefines::_armLongCOE / GameDefines::WorldSizeCoe, 1 });
    Battle().armLongLocalScaleCurPulling = armLong->Scale();
    // Measured from the arm's own origin in the body's space, because the arm needn't sit at the
    // body's centre.
    const Vec2 way = pelkoBody->ToLocal(hand) - armLong->Position(); // also right in a mirrored formation
    // With the hand exactly on the origin there is no direction, and the last angle stays.
    if (way.Length() > 0) {
        // A hand straight to the left gives 0 degrees, one straight below gives 90.
        const float angle = std::atan2(-way.y, -way.x) * kDegrees; // the arm lies to the left of its origin
        armLong->SetAngle(angle);
        if (Triangle) {
            Triangle->SetAngle(angle);
        }
    }
}

void ThrowingArm::Lower(int layer)
{
    Show(Triangle, false);
    Show(armLong ? armLong->Find("arm_long").Get() : nullptr, false);
    if (armShot) {
        armShot->SetLayer(layer);
    }
    const Maybe<AnimalATKAndDamage> thrower = Thrower();
    // The arm is put away even when the animal is gone. Only its face and hit points need it.
    if (!thrower) {
        return;
    }
    if (thrower->_face) {
        thrower->_face->ShowLeftHand(true, false);
    }
    thrower->ShowHpBar(0, true); // from now on it drains and fades again
    if (Battle()._HPBar) {
        Battle()._HPBar->CloseHpBar(*thrower);
    }
}

/// In a duel it starts from the place that the other client will read.
Weapon& ThrowingArm::Throw(Vec2 direction)
{
    const Vec2 body = pelkoBody->WorldPosition();
    // A body at x = 1.237 throws from 1.24 in a duel, so both clients start their physics from the
    // same number.
    return Throw(direction, GameConfige::_isPVP() ? Vec2 { TwoDecimals(body.x), TwoDecimals(body.y) } : body);
}

Weapon& ThrowingArm::Throw(Vec2 direction, Vec2 from)
{
    Weapon& thrown = *weapon->Get<Weapon>();
    Body& body = *weapon->Get<Body>();
    // The body becomes dynamic and is put in its place before it gets its velocity, so that the
    // flight begins at the agreed point.
    body.SetType(Body::Type::Dynamic);
    weapon->SetWorldPosition(from);
    Show(weapon->Find("trail").Get(), true);
    GameRoot::AddVelocity(body, direction * thrown.velocityCOE());
    thrown.OnFly();
    ++Thrower()->AttackTimes;
    Battle()._lastAttacker = pelko;
    Battle()._lastWeaponID = Thrower()->WeaponID(); // it may turn into another animal before the turn ends
    return thrown;
}

void ThrowingArm::DropWeapon()
{
    if (weapon) {
        // The track is reached through the weapon, so it has to go first.
        weapon->Get<Weapon>()->DestoryTrack();
        weapon->Destroy();
    }
    // With the reference cleared, Pull leaves the weapon out and a second call does nothing more.
    weapon = nullptr;
}
