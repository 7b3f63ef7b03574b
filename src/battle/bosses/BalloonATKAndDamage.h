#pragma once

#include "battle/bosses/Floating.h"
#include "battle/field/ATKAndDamage.h"

/// A balloon that carries an animal along a path, one point a round, and off with it when the path is done.
class BalloonATKAndDamage : public ATKAndDamage {
public:
    static Maybe<BalloonATKAndDamage> GetComponent(const Ref<Node>& gameObject);

    bool CanBeAttack() const { return isSpawn && !flyAway; }
    /// It enters the field when its turn has come.
    void CheckSpawn();
    void ApplyFlyWhenTurnsOver();
    /// It gives way to what hits it with this speed.
    void OnHit_ApplyMove(Vec2 dir) { _wobble.Begin(dir); }

    float CheckHp() override { return Hp; }
    void OnDeath(DamageType damageType) override;
    void OnFixedStep() override;

    int id = 0; // its place in the stage's row
    int spawnTurn = 0;
    Vec2 spawnPos;
    std::vector<Vec2> PosChangeList; // in field coordinates
    size_t PosChangeCounts = 0; // points used
    Ref<Node> connectAnimal;
    bool isSpawn = false;
    bool flyAway = false;
    bool aniDeath = false; // its animal is dead or its path done

private:
    ATKAndDamage& Animal() const { return *connectAnimal->Get<ATKAndDamage>(); }
    void MoveOn();
    Routine Announce();
    void Finish(bool carriedOff);

    Floating::Drift _drift;
    Floating::Wobble _wobble;
};

/// A hit on a balloon's rope counts for the balloon.
class BalloonRope : public Component {
public:
    static void ILAddComponent(Node& obj, Node& balloon) { obj.Add<BalloonRope>().balloon = balloon; }

    Ref<Node> balloon;
};
