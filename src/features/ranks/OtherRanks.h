#pragma once

#include "core/player/RankRecords.h"
#include "features/ranks/EOtherRankType.h"

/// A ranking that the player can browse.
struct OtherRank {
    EOtherRankType kind;
    PlayerFields::OtherRankData::Users PlayerFields::OtherRankData::*list;
    int description; // language text
};

inline constexpr OtherRank kOtherRanks[] = {
    { EOtherRankType::stage_Score, &PlayerFields::OtherRankData::StageSocre_list, 2112 },
    { EOtherRankType::formation_Power, &PlayerFields::OtherRankData::FormationPower_list, 2122 },
    { EOtherRankType::item_Types, &PlayerFields::OtherRankData::ItemTypes_list, 2132 },
    { EOtherRankType::Month_Win_Counts, &PlayerFields::OtherRankData::MonthWinCounts_list, 2142 },
    { EOtherRankType::Month_Popularity, &PlayerFields::OtherRankData::Month_popularity_list, 2152 },
    { EOtherRankType::Best_Score, &PlayerFields::OtherRankData::BestScore_list, 2162 },
    { EOtherRankType::LastDayWinStreak, &PlayerFields::OtherRankData::LastDayArcade_list, 20660 },
    { EOtherRankType::TodayWinStreak, &PlayerFields::OtherRankData::TodayArcade_list, 20661 },
};
