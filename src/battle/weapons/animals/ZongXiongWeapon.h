#pragma once

#include "battle/weapons/Weapon.h"

/// The bear's paw brakes at its first touch and claws five times at all within its reach.
class ZongXiongWeapon : public Weapon {
public:
    void OnFixedStep() override;
    void OnTriggerEnter(const Contact& contact) override;
    void BasePhysicsEnter(Node&) override { }
    void ResetStateWhenRebound() override;
    float Get伤害增幅(ATKAndDamage& enemyATK) override;

private:
    bool StrikesAgain() const override { return true; }
    Routine DelayTakeDamage();
    void Strike();
    void ShowPose(std::string_view pose);

    RoutineHandle _clawing;
    Vec2 targetV; // held while it claws
};
