#pragma once

#include "battle/Shorthand.h"
#include "battle/ai/AttackManage.h"
#include "tests/battle/balance/BestThrow.h"

#include <random>

/// Plays as a person does who takes his time. His hand is a little unsteady.
class CarefulPlayer {
public:
    /// He misses by up to so many degrees to either side.
    explicit CarefulPlayer(int seed, float miss = 2)
        : _hand(static_cast<unsigned>(seed))
        , _miss(miss)
    {
    }

    void Shoot()
    {
        const std::vector<BestThrow> throws = BestThrow::OfEach(Battle().IsLeftToMove());
        if (!throws.empty()) {
            const BestThrow& best = throws.front();
            AttackManage& arm = AttackManage::Instance();
            arm.AnimalAttacker = best.animal;
            arm.InstantiteWeapon();
            arm.ReleaseStone(Rotate(best.direction, _miss * std::uniform_real_distribution<float>(-1, 1)(_hand)));
        }
    }

private:
    std::mt19937 _hand;
    float _miss;
};
