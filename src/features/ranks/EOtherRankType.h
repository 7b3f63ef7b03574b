/*
 * Numbers the ranking lists; values follow from position, so a new entry in the middle would shift
 * those behind it.
 */
#pragma once

/// The server's rankings beside that of the ranked score.
enum class EOtherRankType : int {
    start,
    level,
    popularity,
    achivement,
    prop_mode,
    sniper_mode,
    wizzle_mode,
    stage_S,
    money,
    stage_Score,
    formation_Power,
    item_Types,
    Month_Win_Counts,
    Month_Popularity,
    Best_Score,
    LastDayWinStreak,
    TodayWinStreak,
    trial_tower,
    // Set by hand: trial_tower is 17, and 18 to 21 stay unused.
    stage_customs = 22,
    ranking,
    playerPower,
    bookPower,
    propPower,
    leadPower,
    bestAnimalPower,
    bestTreasurePower,
    guildPower,
    superStage
};
