#pragma once

#include "battle/weapons/Weapon.h"

/// The blast that a weapon with a blast prop sets off.
class BaoPo : public Weapon {
public:
    /// Hurts all that is near, and is gone.
    void DelayDamageCheck();

    float damageRange = 0.35f;
};
