#pragma once

#include "battle/weapons/Weapon.h"

/// The sloth's bug lands on a board, crawls to its knot and plants a flower that gnaws at it for three turns.
class ZhangLang : public Weapon {
public:
    void OnFixedStep() override;
    void OnTriggerEnter(const Contact& contact) override;
    void BasePhysicsEnter(Node&) override { }
    void takeDamage(ATKAndDamage& enemy) override;
    float Get伤害系数(ATKAndDamage& enemyATK) override;
    float Get伤害增幅(ATKAndDamage& enemyATK) override;
};

/// The bug on its way along the board.
class ZhangLangAnimationFlag : public Component {
public:
    void StartMove(Node& knot);
    void OnFrame() override;

private:
    Ref<Node> target;
};
