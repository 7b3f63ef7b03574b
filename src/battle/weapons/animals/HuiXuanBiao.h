#pragma once

#include "battle/weapons/Weapon.h"

/// The elephant's boomerang turns behind the middle of the other side. Every animal that it has hit makes it stronger.
class HuiXuanBiao : public Weapon {
public:
    void CopyWeapon(Weapon& target) override;
    void OnFly1() override;
    void OnFixedStep() override;
    void takeDamage(ATKAndDamage& enemy) override;
    void ResetStateWhenRebound() override;

protected:
    bool HasOwnSpeed() const override { return true; }

private:
    void ThrowFollowers();
    void PullBack(Body& body);

    struct Return {
        float timer = -1; // seconds since it has begun to turn; -1 before the throw
        bool _startGive = false; // it has begun
        float dir = -1; // where the pull goes: -1 to the left
        float curveCOE = 0; // the lift, by the height at which it turned
    };
    Return _return;
};
