/*
 * Adds to the common weapon what single throwers need: passing through touched animals, the pine
 * cone's double shot, the facing of the rabbit's weapon, and the sheep's star effects. Each
 * override calls the Weapon method for the general part. Only the starred sheep's hit effect
 * replaces the general answer outright.
 */
#include "battle/weapons/Stone.h"

#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "services/ResourceManager.h"
#include "tables/battle/WeaponTables.h"

void Stone::OnCollisionEnter(const Contact& contact)
{
    // The base class handles the contact before the pair of colliders is told to ignore each
    // other.
    Weapon::OnCollisionEnter(contact);
    const Maybe<Collider> other = contact.other.Get();
    const Maybe<Node> parent = other ? other->GetNode().Parent() : nullptr;
    if (contact.self && parent && parent->Get<AnimalATKAndDamage>() && (_firstIn || !_attackOnce())) {
        Physics::IgnoreCollision(*contact.self, *other);
    }
}

void Stone::CopyWeapon(Weapon& target)
{
    Weapon::CopyWeapon(target);
    static_cast<Stone&>(target).hasCheckShuangji = hasCheckShuangji;
}

void Stone::OnFixedStep()
{
    Weapon::OnFixedStep();
    if (IsRetired()) {
        return;
    }
    if (weaponState == WeaponState::Flying && !hasCheckShuangji && _damageType == DamageType::松果) {
        // Set before the draw and carried along by CopyWeapon, so a copy made from here on doesn't
        // draw again.
        hasCheckShuangji = true;
        TryDoubleShot(Species::Squirrel);
    }
    if (_damageType == DamageType::兔子武器
        && (weaponState == WeaponState::Flying || weaponState == WeaponState::WaitForShot)) {
        const Vec2 scale = GetNode().Scale();
        const float side = GameManager::Instance()->IsLeftToMove() ? 1.f : -1.f;
        // Taking the absolute value first keeps this stable when repeated on each step: a width of
        // -1.2 becomes 1.2 for the left side and stays so.
        GetNode().SetScale({ std::abs(scale.x) * side, scale.y });
    }
}

void Stone::OnFirstTakeDamage()
{
    Weapon::OnFirstTakeDamage();
    constexpr float kSmoke = 2; // seconds
    if (const Maybe<Node> smoke = ResourceManager::Instance().GetResource<Node>("Effect/smook", true)) {
        smoke->SetWorldPosition(GetNode().WorldPosition());
        // The smoke is a node of its own with its own time to live, so it doesn't depend on how
        // long the weapon lasts.
        World::Instance().DestroyAfter(*smoke, kSmoke);
    }
}

std::vector<int> Stone::GetOnHitEffectID(const DataWeapons& row)
{
    constexpr int kStarHit = 254;
    if (IsStarred(Species::Sheep)) {
        return { kStarHit };
    }
    return Weapon::GetOnHitEffectID(row);
}

float Stone::GetDamageCountCOE()
{
    const float decayed = Weapon::GetDamageCountCOE();
    // The star value is a floor for the decay: with 0.5, a decayed 0.36 rises to 0.5 while 0.6
    // stays. A first hit at 1 is left alone.
    return decayed < 1 && IsStarredHero(Species::Sheep) ? std::max(decayed, StarValue(Species::Sheep, 1)) : decayed;
}
