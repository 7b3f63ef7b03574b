#pragma once

#include "battle/weapons/Weapon.h"

/// A block of ice: it freezes the animal that it hits, unless that is frozen already.
class BingKuai : public Weapon {
public:
    void takeDamage(ATKAndDamage& enemy) override;

protected:
    virtual bool CanAddBuff(ATKAndDamage& target);
    /// Turns of the freeze.
    virtual int GetEffCount() { return 4; }
    void HitAndFreeze(ATKAndDamage& enemy);

private:
    void AddBuff(ATKAndDamage& target, int counts);
};

/// A ball of ice flies on, and freezes for a short time.
class BingQiu : public BingKuai {
public:
    void takeDamage(ATKAndDamage& enemy) override { HitAndFreeze(enemy); }

protected:
    int GetEffCount() override { return 2; }
};

/// The penguin's snowball freezes the longer the more enemies there are.
class XueQiu : public BingKuai {
public:
    float Get伤害增幅(ATKAndDamage& enemyATK) override;

protected:
    int GetEffCount() override;
};
