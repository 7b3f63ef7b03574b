#pragma once

#include "battle/weapons/Weapon.h"

/// The cat's dart cuts through ropes, knots and balloons.
class FeiBiao : public Weapon {
public:
    void CopyWeapon(Weapon& target) override;
    void OnFly1() override;
    void OnFixedStep() override;
    void OnCollisionEnter(const Contact& contact) override;
    void OnTriggerEnter(const Contact& contact) override;

private:
    int _inTriggerCounts = 0; // pieces of rope that it has entered in vain
    bool hasCheckShuangji = false; // its chance of a double shot was drawn
};
