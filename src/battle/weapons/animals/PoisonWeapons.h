#pragma once

#include "battle/weapons/Weapon.h"

/// The hamster's banana hurts for two more turns.
class CangShuWeapon : public Weapon {
public:
    void OnFrame() override { Tumble("icon"); }
    void takeDamage(ATKAndDamage& enemy) override;
};

/// The snake's spit does nothing at once: it poisons its victim and all animals of the same kind.
class DuSheWeapon : public Weapon {
public:
    void OnFixedStep() override;
    void takeDamage(ATKAndDamage& enemy) override;

private:
    static std::vector<Ref<ATKAndDamage>> VictimsOf(ATKAndDamage& enemy);
    Routine ZhongDu(float damage, Ref<ATKAndDamage> victim, float delay);
};

/// The koala's pillow puts to sleep.
class KaoLaWeapon : public Weapon {
public:
    void takeDamage(ATKAndDamage& enemy) override;
};
