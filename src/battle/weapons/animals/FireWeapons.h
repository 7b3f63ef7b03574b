#pragma once

#include "battle/weapons/Weapon.h"

/// The ball of fire that a prop makes of a weapon. Its flames point upward.
class HuoQiu : public Weapon {
public:
    void OnFixedStep() override;
};

/// The fox's fire; with stars it is hard on knots.
class HuoDan : public Weapon {
public:
    void OnFixedStep() override;
    float Get伤害增幅(ATKAndDamage& enemyATK) override;
};

/// The same from the fox as a hero.
class HuoLongWeapon : public HuoDan { };

/// The dragon's fire bursts at its first touch, and all that is near burns for the rest of the battle.
class LongBaoBaoWeapon : public Weapon {
public:
    void OnFlyParticle() override;
    void OnFixedStep() override;
    void OnTriggerEnter(const Contact& contact) override;
    void BasePhysicsEnter(Node&) override { }
    bool _attackOnce() override { return false; }
    void takeDamage(ATKAndDamage& enemy) override;
    void OnHit() override;

private:
    void Explode(int starEffect);
};
