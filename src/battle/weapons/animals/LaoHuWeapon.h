#pragma once

#include "battle/weapons/Weapon.h"

/// One of the tiger's nine claws. Only the first two strike; each kill wakes another one.
class LaoHuWeapon : public Weapon {
public:
    void CopyWeapon(Weapon& target) override;
    void OnFly1() override;
    void OnFixedStep() override;
    void takeDamage(ATKAndDamage& enemy) override;

    float BombRadius = 0.15f;

private:
    void Append(LaoHuWeapon& claw, bool awake);
    /// Wakes the first one from here on that sleeps.
    void SetCanAttack(int layer);

    Ref<LaoHuWeapon> NextWeapon;
    bool _isActive = false;
};
