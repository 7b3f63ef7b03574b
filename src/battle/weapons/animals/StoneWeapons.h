#pragma once

#include "battle/weapons/Stone.h"

/// The panda's bamboo comes in a volley of weak pieces.
class XiongMaoWeapon : public Stone {
public:
    void OnFly1() override;
    void OnFixedStep() override;
    void OnFrame() override { Tumble("sprite"); }
    float Get伤害倍数(ATKAndDamage& enemyATK) override;

protected:
    bool VolleysOnlyOnce() const override { return true; }
};

/// The turtle's shell spins up in the hand and leaves a flag in what it hits.
class WuGuiWeapon : public Stone {
public:
    void OnFixedStep() override;
    void OnFrame() override;
    void CopyWeapon(Weapon& target) override;
    void takeDamage(ATKAndDamage& enemy) override;

private:
    void PlantFlag(Node& body);

    float timer = 0; // seconds in the hand
};

/// The yak's horn bounces back, and hits harder when the yak is hurt.
class MaoNiuWeapon : public Stone {
public:
    void OnFly1() override;
    void OnFixedStep() override;
    void OnFrame() override;
    void OnFirstTakeDamage() override;
    void takeDamage(ATKAndDamage& enemy) override;
    float Get伤害增幅(ATKAndDamage& enemyATK) override;
};

/// The cow's bottle bursts.
class NaiNiuWeapon : public Stone {
public:
    void takeDamage(ATKAndDamage& enemy) override;
};

/// The gorilla's coconut goes on through ropes and knots.
class XingXingWeapon : public Stone {
public:
    void OnCollisionEnter(const Contact& contact) override;
};

/// The giraffe's rocket hits all round it, and the healthy hardest.
class ChangJingLuWeapon : public Stone {
public:
    void OnFixedStep() override;
    void takeDamage(ATKAndDamage& enemy) override;

    float BombRadius = 0.2f;

private:
    void Splash(ATKAndDamage& part);
};
