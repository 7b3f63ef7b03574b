#include "battle/weapons/Stone.h"

#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/rigging/SoftLanding.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "services/ResourceManager.h"
#include "settings/UnitSettings.h"
#include "tables/battle/WeaponTables.h"

namespace {

constexpr int kSheep = 1; // throws the plain stone
constexpr int kPineCone = 9;

/// A hero with stars has its kind's ability.
bool HasAbility(AnimalATKAndDamage& animal, int kind)
{
    return animal.Stars > 0 && animal.GetObjRealID() > GameDefines::_infiniteID
        && animal.GetObjRealID() % kHeroOffset == kind;
}

float AbilityValue(const AnimalATKAndDamage& animal, int kind, int index)
{
    return UpStarAbilityManager::Instance().GetAnimalAbilityValue(kHeroOffset + kind, animal.Stars, index);
}

}

void Stone::OnCollisionEnter(const Contact& contact)
{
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
    if (auto* stone = dynamic_cast<Stone*>(&target)) {
        stone->hasCheckShuangji = hasCheckShuangji;
    }
}

void Stone::OnFly1()
{
    Weapon::OnFly1();
    GetNode().GetOrAdd<SoftLanding>();
}

void Stone::OnFrame()
{
    Weapon::OnFrame();
    if (IsRetired()) {
        return;
    }
    if (weaponState == WeaponState::Flying && !hasCheckShuangji && _damageType == DamageType::松果) {
        hasCheckShuangji = true;
        CheckShuangji();
    }
    if (_damageType == DamageType::兔子武器
        && (weaponState == WeaponState::Flying || weaponState == WeaponState::WaitForShot)) {
        const Vec2 scale = GetNode().Scale();
        const float side = GameManager::Instance()->IsLeftToMove() ? 1.f : -1.f;
        GetNode().SetScale({ std::abs(scale.x) * side, scale.y });
    }
}

void Stone::CheckShuangji()
{
    const Maybe<AnimalATKAndDamage> attacker = Attacker();
    if (!attacker || !HasAbility(*attacker, kPineCone)) {
        return;
    }
    const GameManager& battle = *GameManager::Instance();
    const auto& draws = battle._laoShuStr; // both sides decide alike
    const int draw = draws[static_cast<size_t>(battle.Turns()) % draws.size()];
    if (AbilityValue(*attacker, kPineCone, 0) > static_cast<float>(draw) / 100) {
        Start(DelayShuangJi(AbilityValue(*attacker, kPineCone, 1)));
    }
}

void Stone::OnFirstTakeDamage()
{
    Weapon::OnFirstTakeDamage();
    constexpr float kSmoke = 2; // seconds
    if (const Maybe<Node> smoke = ResourceManager::Instance().GetResource<Node>("Effect/smook", true)) {
        smoke->SetWorldPosition(GetNode().WorldPosition());
        World::Instance().DestroyAfter(*smoke, kSmoke);
    }
}

std::vector<int> Stone::GetOnHitEffectID(const DataWeapons& row)
{
    constexpr int kStarHit = 254;
    const Maybe<AnimalATKAndDamage> attacker = Attacker();
    if (attacker && attacker->Stars > 0 && attacker->GetObjRealID() % kHeroOffset == kSheep) {
        return { kStarHit };
    }
    return Weapon::GetOnHitEffectID(row);
}

float Stone::GetDamageCountCOE()
{
    const float decayed = Weapon::GetDamageCountCOE();
    const Maybe<AnimalATKAndDamage> attacker = Attacker();
    return decayed < 1 && attacker && HasAbility(*attacker, kSheep)
        ? std::max(decayed, AbilityValue(*attacker, kSheep, 1))
        : decayed;
}
