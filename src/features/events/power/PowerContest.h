#pragma once

#include "core/player/PlayerPower.h"
#include "core/player/RankRecords.h"
#include "net/Forward.h"

/// Where the player's data keeps one of the five contests by power.
struct PowerContest {
    using Ranking = std::vector<Ptr<PlayerPower::PowerRankData>>;

    int type; // its `EEventType`
    int PlayerPower::* power;
    int PlayerPower::* progress; // what its targets measure
    Ranking PlayerPower::* ranking;
    std::vector<int> PlayerPower::* taken;

    static const PowerContest kBook, kStar, kProp, kWeapon, kBeast;

    static Ranking ReadRanking(const std::vector<ActionResult>& entries);
};
