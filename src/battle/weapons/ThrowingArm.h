#pragma once

#include "battle/Forward.h"
#include "engine/object/Node.h"

/// The animal that is about to throw, its arm and what it holds. Whoever aims for a side has one.
struct ThrowingArm {
    Ref<Node> pelko; // the animal; nobody while no aim is in progress
    Ref<Node> pelkoBody;
    Ref<Node> armShot; // at rest
    Ref<Node> armLong; // stretched; its child of the same name is what shows
    Ref<Node> Triangle;
    Ref<Node> weapon; // held or just thrown

    Maybe<AnimalATKAndDamage> Thrower() const;
    /// A new weapon on a layer. It lies at the body until the arm is pulled.
    Weapon& Hold(Node& animal, std::string_view layer);
    /// The same, to be thrown: it becomes the battle's current one.
    Weapon& TakeWeapon(Node& animal, std::string_view layer);
    /// Shows the stretched arm. `pushBack`: it can be taken back.
    void TakeUp(bool pushBack);
    /// Puts the weapon and the end of the arm there. The view follows a long arm.
    void Pull(Vec2 hand);
    /// The arm rests again.
    void Lower(int layer);
    /// The weapon flies from the body, or from another place. The battle waits for it.
    Weapon& Throw(Vec2 direction);
    Weapon& Throw(Vec2 direction, Vec2 from);
    /// It is gone, with its preview.
    void DropWeapon();
};
