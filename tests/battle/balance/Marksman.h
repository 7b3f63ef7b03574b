#pragma once

#include "battle/Shorthand.h"
#include "battle/ai/AITacticManager.h"
#include "battle/ai/AttackManage.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/weapons/Weapon.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerData.h"
#include "util/Random.h"
#include "util/battle/Aim.h"
#include "util/room/FormationJson.h"

#include <cstdio>
#include <gtest/gtest.h>

/// How several fights of one kind have ended.
struct BalanceScore {
    static int Wanted() { return std::getenv("BALANCE") ? NumberOr(std::getenv("BALANCE")) : 0; }
    static bool OfAll() { return Wanted() > 0; }
    static int Times() { return OfAll() ? Wanted() : 3; }

    void Add(bool victory, int turns)
    {
        ++fought;
        won += victory;
        rounds += turns;
        soonestDefeat = victory ? soonestDefeat : std::min(soonestDefeat, turns);
    }
    /// A fair fight can be won, and isn't lost before it has begun.
    void Judge(const std::string& name, int leastWon = 1) const
    {
        if (OfAll()) {
            std::puts(Format("{0}\twon {1} of {2}\t{3:0.0} rounds", name, won, fought, 1.f * rounds / fought).c_str());
            std::fflush(stdout);
        }
        EXPECT_GE(won, leastWon) << name;
        EXPECT_GE(soonestDefeat, 3) << name;
    }

    int fought = 0, won = 0, rounds = 0, soonestDefeat = 99;
};

inline void SetLevel(FormationData& team, int level)
{
    for (const auto& [place, animal] : team.actorsDic) {
        animal->level = level;
    }
    for (const auto& [place, board] : team.boardsDic) {
        board->level = level;
    }
}

/// All units get the lowest level that gives the formation such a power.
inline int RaiseTo(FormationData& team, int power)
{
    constexpr int kHighest = 100;
    int level = 0;
    do {
        SetLevel(team, ++level);
    } while (level < kHighest && PlayerData::Instance().GetFormationPower(Util::GetFormationToJson(team), 0) < power);
    return level;
}

/// Shoots for the player: at what he was told to, but no better than a person aims.
inline void ShootAt(Node& animal, Maybe<Node> target)
{
    constexpr float kMiss = 3; // degrees to either side
    AttackManage& arm = AttackManage::Instance();
    arm.AnimalAttacker = animal;
    arm.InstantiteWeapon();
    const Vec2 aim = target ? Util::GetAttackDir(*arm.weapon->Get<Weapon>(), animal, *target, false) : Vec2();
    const Vec2 upwards = Vec2 { Battle().IsLeftToMove() ? 1.f : -1.f, 1 }.Normalized();
    const float miss = kMiss * static_cast<float>(Util::RandomRange(-100, 101)) / 100;
    arm.ReleaseStone(Rotate(aim == Vec2() ? upwards : aim, miss));
}
