#pragma once

#include "battle/weapons/Weapon.h"

/// The lion's ball of yarn homes on whoever attacked its side last, and hurts nothing else while that one lives. The
/// first of a battle is three times as strong.
class ShiZiWeapon : public Weapon {
public:
    void InitWeaponData(int damageType, Maybe<Node> shotAnimal, Maybe<Node> animalReboundFrom, bool initParticle,
        bool playInitWeaponAudio) override;
    void CopyWeapon(Weapon& target) override;
    void OnFly1() override;
    void OnFrame() override { Tumble("icon"); }
    void OnDestroy() override { EndLock(); }
    void takeDamage(ATKAndDamage& enemy) override;
    float Get表内伤害(ATKAndDamage& em) override;
    float Get伤害倍数(ATKAndDamage& enemyATK) override;

protected:
    bool Homes() const override { return true; }

private:
    void LockAsTaught();
    Routine DelayPlayLockAudio();
    void EndLock();

    int effID = 0; // the mark on its target, until it flies
};
