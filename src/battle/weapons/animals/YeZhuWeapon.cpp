/*
 * Runs a bomb that deals its damage when its time is up rather than on contact. OnFly1 sets the
 * fuse, OnFixedStep makes the light follow desTimer along a curve, and OnTimerDestroy hits what is
 * in range. On the way it ignores knots and passes through ropes.
 */
#include "battle/weapons/animals/YeZhuWeapon.h"

#include "battle/field/AnimalATKAndDamage.h"
#include "engine/physics/Physics.h"
#include "engine/render/Drawables.h"
#include "services/AudioManager.h"
#include "settings/CurveDefines.h"
#include "settings/GameConfige.h"
#include "tables/battle/WeaponTables.h"

void YeZhuWeapon::PassKnots()
{
    // Both sides are covered, since the bomb can meet knots on either.
    for (const bool left : { true, false }) {
        for (const Ref<ATKAndDamage>& part : Battle().Parts(left)) {
            if (part && part->Kind() == ObjType::Knot) {
                Physics::IgnoreCollision(*GetNode().Get<Collider>(), *part->GetNode().Get<Collider>());
            }
        }
    }
}

void YeZhuWeapon::CopyWeapon(Weapon& target)
{
    Weapon::CopyWeapon(target);
    // Ignored collisions belong to a pair of colliders, so the copy needs its own.
    static_cast<YeZhuWeapon&>(target).PassKnots();
}

void YeZhuWeapon::OnFly1()
{
    Weapon::OnFly1();
    PassKnots();
    // From the row, for a bomb of a barrage sets out twice.
    _destoryTime = weaponData() ? weaponData()->destory_time : _destoryTime;
    // Both cuts multiply: a time of 4 with a star value of 0.25 gives 3, and in P2VE 1.5. Starting
    // from the row keeps a second launch from shortening it again.
    if (IsStarredHero(Species::Boar)) {
        _destoryTime *= 1 - StarValue(Species::Boar, 1);
    }
    if (GameConfige::_gameType == GameType::P2VE) {
        _destoryTime /= 2;
    }
}

void YeZhuWeapon::OnFixedStep()
{
    Weapon::OnFixedStep();
    // A negative desTimer means there is no progress to show, so the light is left as it is.
    if (const Maybe<Node> light = !IsRetired() && desTimer >= 0 ? GetNode().Find("light") : nullptr) {
        const float glow = CurveDefines::YeZhuWeaponLightCurve.Evaluate(desTimer / _destoryTime);
        light->Get<PictureDrawable>()->SetColor(Color().WithAlpha(glow));
    }
}

void YeZhuWeapon::OnCollisionEnter(const Contact& contact)
{
    constexpr int kKnock = 152;
    Weapon::OnCollisionEnter(contact);
    PassThrough(contact, { ObjType::Rope });
    const Maybe<ATKAndDamage> part = contact.other ? PartOf(*contact.other) : nullptr;
    if (part && part->Kind() == ObjType::Board) {
        AudioManager::Instance().play(kKnock);
    }
}

void YeZhuWeapon::OnTimerDestroy()
{
    constexpr int kExplosion = 176;
    HitWithin(Enlarged(damageRange));
    Flash(kExplosion);
    AudioManager::Instance().play(kBangSound);
}

float YeZhuWeapon::Get伤害增幅(ATKAndDamage& enemyATK)
{
    // A starred boar adds 1 on top of its star value, so 0.5 adds 1.5.
    return Weapon::Get伤害增幅(enemyATK) + (IsStarredHero(Species::Boar) ? StarValue(Species::Boar, 0) + 1 : 0);
}
