#pragma once

#include "battle/weapons/Weapon.h"

/// It takes this damage for so many turns, unless it takes more already.
void Electrify(ATKAndDamage& target, float damage, int turns);

/// A weapon whose hit shows on the victim.
class LightningWeapon : public Weapon {
public:
    void OnHit() override;

protected:
    void Shock(ATKAndDamage& target);

    Ref<ATKAndDamage> first_target;
};

/// The lamb's thundercloud.
class MianYangWeapon : public LightningWeapon {
public:
    void OnCollisionEnter(const Contact& contact) override;
    void takeDamage(ATKAndDamage& enemy) override;
};

/// The mouse's spark jumps on to a second animal.
class LaoShuWeapon : public LightningWeapon {
public:
    void OnFly1() override;
    void takeDamage(ATKAndDamage& enemy) override;

private:
    Maybe<ATKAndDamage> GetAnotherTarget(const ATKAndDamage& enemy) const;
    void CheckDianGan(ATKAndDamage& target, float damage);
    void OnHitOtherAnimal(ATKAndDamage& first, ATKAndDamage& other);
};
