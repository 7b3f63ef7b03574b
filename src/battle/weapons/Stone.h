#pragma once

#include "battle/weapons/Weapon.h"

/// The plain thrown weapon. It passes through the animals that it has touched.
class Stone : public Weapon {
public:
    void OnCollisionEnter(const Contact& contact) override;
    void CopyWeapon(Weapon& target) override;
    void OnFixedStep() override;
    void OnFirstTakeDamage() override;
    std::vector<int> GetOnHitEffectID(const DataWeapons& row) override;
    float GetDamageCountCOE() override;

private:
    bool hasCheckShuangji = false; // the pine cone's chance of a double shot was drawn
};
