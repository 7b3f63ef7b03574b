#pragma once

#include "battle/weapons/Weapon.h"

// Weapons that do something for their own side.

/// The wolf's bone heals the wolf when it kills.
class BaiLangWeapon : public Weapon {
public:
    void OnFrame() override { Tumble("icon"); }
    void takeDamage(ATKAndDamage& enemy) override;
};

/// The shiba's first discs leave a shield over the middle of the field.
class ChaiQuanWeapon : public Weapon {
public:
    void OnFly1() override;
    void OnFixedStep() override;
    void takeDamage(ATKAndDamage& enemy) override;

private:
    void RaiseShield();
};

/// The piglet's pudding may make its victim attack nobody but the piglet.
class XiaoZhuWeapon : public Weapon {
public:
    void InitWeaponData(int damageType, Maybe<Node> shotAnimal, Maybe<Node> animalReboundFrom, bool initParticle,
        bool playInitWeaponAudio) override;
    void OnFly1() override;
    void OnFixedStep() override;
    void OnFrame() override { Tumble("icon"); }
    void takeDamage(ATKAndDamage& enemy) override;
};
