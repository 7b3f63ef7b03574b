#pragma once

#include "core/player/PlayerData.h"
#include "core/player/RankRecords.h"
#include "net/Forward.h"

/// Where the player's data keeps one of the five contests by power.
struct PowerContest {
    using Ranking = std::vector<Ptr<PlayerData::PowerRankData>>;

    int type; // its `EEventType`
    int PlayerFields::*power;
    int PlayerFields::*progress; // what its targets measure
    Ranking PlayerFields::*ranking;
    std::vector<int> PlayerFields::*taken;

    static const PowerContest kBook, kStar, kProp, kWeapon, kBeast;

    static Ranking ReadRanking(const std::vector<ActionResult>& entries);
};
