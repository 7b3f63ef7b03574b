#pragma once

#include "settings/GameType.h"
#include "standin/Player.h"

#include <map>

/// What a player has won and lost. His score is the value "score_normal", his grade "grade_id".
struct DuelRecord {
    static constexpr auto kSavedAs = "duels";
    void Keep(Keeper& keep)
    {
        keep(bestScore, rankedWins, rankedLosses, relaxedWins, relaxedLosses, arcadeWins, arcadeLosses, fought,
            friendlyWins, friendlyLosses, unsettled, edge, claimed);
    }

    /// His first ones are easy to win.
    int EasyDuelsLeft() const
    {
        constexpr int kEasy = 2;
        return std::max(kEasy - rankedWins - rankedLosses - relaxedWins - relaxedLosses, 0);
    }
    /// After a change of these or of the score.
    static void Push(const Player& player);
    static int GradeOf(int score);

    int bestScore = 0;
    int rankedWins = 0, rankedLosses = 0;
    int relaxedWins = 0, relaxedLosses = 0;
    int arcadeWins = 0, arcadeLosses = 0;
    std::map<int, int> fought {}; // animal → its ranked duels
    std::map<int, int> friendlyWins {}, friendlyLosses {}; // by opponent
    GameType unsettled = GameType::NotMatching; // of a duel against a robot: the program may be closed in its middle
    /// By how many steps the program's players are stronger for him. A win adds one and a defeat takes two away, so
    /// that whoever fights on wins two of three.
    int edge = 0;
    bool claimed = false; // as a victory: the unsettled duel
};
