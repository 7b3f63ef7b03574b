#pragma once

#include "features/ranks/EOtherRankType.h"

#include <string_view>

/// What the awards, likes and first places of the honour rank are filed under.
enum class HonorRankType : int {
    none,
    rank,
    stage,
    tower,
    player = 8,
    book_power,
    prop_power,
    lead_power,
    bestAnimal_power,
    bestTreasure_power,
    guild_power,
    super_stage
};

/// One list of the honour rank.
struct HonorKind {
    EOtherRankType list;
    HonorRankType award;
    int tab; // the four kinds of power share the first
    int powerTab; // -1: none
    std::string_view node; // its card, and its tab
    std::string_view title;

    constexpr bool IsPower() const { return powerTab >= 0; }
    constexpr int ListKey() const { return static_cast<int>(list); }
    constexpr int AwardKey() const { return static_cast<int>(award); }
};

inline constexpr HonorKind kHonorKinds[] = {
    { EOtherRankType::playerPower, HonorRankType::player, 0, 0, "Fr_Team", "最强队伍" },
    { EOtherRankType::bookPower, HonorRankType::book_power, 0, 1, "Fr_Book", "图鉴强度" },
    { EOtherRankType::propPower, HonorRankType::prop_power, 0, 2, "Fr_Prop", "魔法石强度" },
    { EOtherRankType::leadPower, HonorRankType::lead_power, 0, 3, "Fr_Lead", "主角强度" },
    { EOtherRankType::ranking, HonorRankType::rank, 1, -1, "Fr_Rank", "段位排行" },
    { EOtherRankType::bestAnimalPower, HonorRankType::bestAnimal_power, 2, -1, "Fr_Animal", "最强伙伴" },
    { EOtherRankType::bestTreasurePower, HonorRankType::bestTreasure_power, 3, -1, "Fr_Weapon", "最强神器" },
    { EOtherRankType::guildPower, HonorRankType::guild_power, 4, -1, "Fr_Guild", "公会排行" },
    { EOtherRankType::trial_tower, HonorRankType::tower, 5, -1, "Fr_Tower", "试炼排行" },
    { EOtherRankType::superStage, HonorRankType::super_stage, 6, -1, "Fr_HardStage", "精英排行" },
    { EOtherRankType::stage_customs, HonorRankType::stage, 7, -1, "Fr_Stage", "主线排行" },
};
