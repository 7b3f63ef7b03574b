#pragma once

#include "battle/weapons/Weapon.h"

/// The hippo's little one flies for a fixed time and hardly hurts, flaps on the spot, and then drops with all its
/// weight. While it flaps, its wing touches things too.
class HeMaWeapon : public Weapon {
public:
    void InitWeaponData(int damageType, Maybe<Node> shotAnimal, Maybe<Node> animalReboundFrom, bool initParticle,
        bool playInitWeaponAudio) override;
    void CopyWeapon(Weapon& target) override;
    void OnFly1() override;
    void SetTimeFlown(float seconds) override;
    void OnFixedStep() override;
    void ResetStateWhenRebound() override;
    float Get伤害倍数(ATKAndDamage& enemyATK) override;
    float Get伤害增幅(ATKAndDamage& enemyATK) override;

protected:
    bool HasOwnSpeed() const override { return true; }
    bool StrikesAgain() const override { return true; }

private:
    void Face();
    void Mirror(bool toLeft);
    void SetWingTouches(bool touches);
    void TouchDown();
    Routine yieldPlay();

    float byTimeTimer = 0; // seconds until it stops
    bool isLanding = false;
};
