/*
 * Defines event ids for ranking and grade changes as typed constants; nothing here sends or
 * handles them.
 */
#pragma once

#include "core/Forward.h"

/// Ranking lists, seasons and grades.

inline constexpr EventID EID_UpdateServerRanks_Week { 41 };
inline constexpr EventID EID_UpdateServerRanks_Kinggroup { 42 };
inline constexpr EventID EID_UpdateRankIcon { 43 };
// The list jumps from 43 to 93: 44 is taken in Shops.h, 45 and 46 in Role.h, so the next number up
// isn't free.
inline constexpr EventID EID_OtherRankUpdate { 93 };
inline constexpr EventID EID_RankAwardPlayerInfo { 94 };
inline constexpr EventID EID_RankStarUpdate { 303 };
inline constexpr EventID EID_UpdateMeleeMission { 325 };
inline constexpr EventID EID_HonorRankLikeReset { 339 };
inline constexpr EventID EID_CompetitionRankUpdate { 385 };
inline constexpr EventID EID_CompetitionLogUpdate { 386 };
inline constexpr EventID EID_CompetitionAwardUpdate { 387 };
inline constexpr EventID EID_UserGrade { 438 };
inline constexpr EventID EID_SyncGradeCoins { 439 };
inline constexpr EventID EID_GradeDiscountUsed { 440 };
inline constexpr EventID EID_GoldStoneFreeUpdate { 441 };
