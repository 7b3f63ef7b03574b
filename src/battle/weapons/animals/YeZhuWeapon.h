#pragma once

#include "battle/weapons/Weapon.h"

/// The boar's bomb bounces about harmlessly until its time is up.
class YeZhuWeapon : public Weapon {
public:
    void CopyWeapon(Weapon& target) override;
    void OnFly1() override;
    void OnFixedStep() override;
    void OnCollisionEnter(const Contact& contact) override;
    void BasePhysicsEnter(Node&) override { }
    void OnTimerDestroy() override;
    float Get伤害增幅(ATKAndDamage& enemyATK) override;

    float damageRange = 0.8f;

protected:
    float TimeAfterRebound() const override { return 0.5f; }

private:
    void PassKnots();
};
