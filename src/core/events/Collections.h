/*
 * Gives fixed ids to changes in what the player collects, mostly in short runs by subject.
 */
#pragma once

#include "core/Forward.h"

/// Books, souls, magic stones, beasts and badges.

inline constexpr EventID EID_PropRefreshList { 237 };
inline constexpr EventID EID_RefreshBookInfo { 318 };
inline constexpr EventID EID_GetBookAward { 319 };
inline constexpr EventID EID_MagicStoneMapFinding { 326 };
inline constexpr EventID EID_MagicStoneSwitch { 330 };
inline constexpr EventID EID_MajorRefresh { 331 };
// Six ids in a row keep the beasts' changes apart, so a screen can follow just one kind. 361 in
// Battle.h and 368 in Modes.h close the run in.
inline constexpr EventID EID_BeastInfoUpdate { 362 };
inline constexpr EventID EID_BeastScoreUpdate { 363 };
inline constexpr EventID EID_BeastLotteryAward { 364 };
inline constexpr EventID EID_BeastUpLevelUpdate { 365 };
inline constexpr EventID EID_BeastUpStarUpdate { 366 };
inline constexpr EventID EID_BeastMakeUpdate { 367 };
inline constexpr EventID EID_SyncBadgeWorldMsg { 433 };
inline constexpr EventID EID_SyncBadges { 434 };
inline constexpr EventID EID_SyncBadgeShop { 435 };
inline constexpr EventID EID_SyncRandomResult { 436 };
