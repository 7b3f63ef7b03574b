/*
 * Ties each ranking that can be browsed to the place of its entries in OtherRankData and to its
 * describing text, so that code can walk one table instead of branching by kind.
 */
#pragma once

#include "core/player/RankRecords.h"
#include "features/ranks/EOtherRankType.h"

/// A ranking that the player can browse.
struct OtherRank {
    EOtherRankType kind;
    // A pointer to a member: it names the list, and needs an OtherRankData object to reach the
    // entries.
    PlayerScores::OtherRankData::Users PlayerScores::OtherRankData::* list;
    int description; // language text
};

inline constexpr OtherRank kOtherRanks[] = {
    { EOtherRankType::stage_Score, &PlayerScores::OtherRankData::StageSocre_list, 2112 },
    { EOtherRankType::formation_Power, &PlayerScores::OtherRankData::FormationPower_list, 2122 },
    { EOtherRankType::item_Types, &PlayerScores::OtherRankData::ItemTypes_list, 2132 },
    { EOtherRankType::Month_Win_Counts, &PlayerScores::OtherRankData::MonthWinCounts_list, 2142 },
    { EOtherRankType::Month_Popularity, &PlayerScores::OtherRankData::Month_popularity_list, 2152 },
    { EOtherRankType::Best_Score, &PlayerScores::OtherRankData::BestScore_list, 2162 },
    { EOtherRankType::LastDayWinStreak, &PlayerScores::OtherRankData::LastDayArcade_list, 20660 },
    { EOtherRankType::TodayWinStreak, &PlayerScores::OtherRankData::TodayArcade_list, 20661 },
};
