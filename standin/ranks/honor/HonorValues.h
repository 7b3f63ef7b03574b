#pragma once

#include "features/ranks/HonorKinds.h"
#include "standin/ranks/Standings.h"

#include <climits>

/// How the players stand in the lists of the honour rank.
namespace HonorValues {

struct Value {
    int value = 0;
    int id = 0, level = 0, stars = 0; // of the best animal or treasure
};

/// Those won in the stages of these ids, whose first is one too.
int StageStars(const Player& player, int first = 1, int last = INT_MAX);
/// An invented player's level and some luck, which differs from list to list, so that each has a leader of its own.
int Talent(const Player& invented, HonorRankType kind);
/// A guild's power counts for its owner.
Value Of(Player& player, HonorRankType kind);
std::vector<Standing> Standings(Realm& realm, HonorRankType kind);

}
