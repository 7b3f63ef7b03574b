#pragma once

#include "battle/field/BossItem.h"

/// The root of a bomb that a boss sends, above its rope, board and animal.
class BombItem : public BossItem {
public:
    void ApplyFlyWhenTurnsOver();
};

enum class BombType : int { bomb = 0, food = 1, separation = 2, guard = 3 };

/// What the boss of two players sends.
class BombItem_2VE : public BombItem {
public:
    BombType bombType = BombType::bomb;
};
