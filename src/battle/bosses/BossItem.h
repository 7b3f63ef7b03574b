#pragma once

#include "battle/bosses/Floating.h"

/// The root of a boss or bomb: one pool of hit points for the parts below it.
class BossItem : public Component {
public:
    /// A heal is a negative damage.
    virtual void TakeBossDamage(float damage);
    /// Its balloon gives way to what hits it with this speed.
    void OnHit_ApplyMove(Vec2 dir) { _wobble.Begin(dir); }
    /// The parts and the screen learn of it.
    void SetPool(float hp);

    void OnFixedStep() override { _wobble.Step(GetNode()); }

    float Hp = 0;

protected:
    void SpreadPool();

private:
    Floating::Wobble _wobble;
};
