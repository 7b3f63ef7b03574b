/*
 * Gives fixed ids to progress in missions and achievements and to their rewards.
 */
#pragma once

#include "core/Forward.h"

/// Missions, achievements and buy-backs.

inline constexpr EventID EID_UpdateAchievements { 50 };
inline constexpr EventID EID_RefreshMissionUI { 76 };
inline constexpr EventID EID_ReachAchieve { 83 };
inline constexpr EventID EID_ResourceFindBackUpdate { 219 };
inline constexpr EventID EID_RefreshLiveness { 234 };
// 297 and 298 are closed in by 296 and 299 of Modes.h.
inline constexpr EventID EID_NewbeeDayMission { 297 };
inline constexpr EventID EID_NewbeeDayExtra { 298 };
inline constexpr EventID EID_MainMissionUpdate { 313 };
inline constexpr EventID EID_MissionRepoint { 327 };
// Not the same id as EID_ResourceFindBackUpdate (219).
inline constexpr EventID EID_ResourceBack { 328 };
inline constexpr EventID EID_ResetSetting { 424 };
inline constexpr EventID EID_UpateFunctionAward { 431 };
inline constexpr EventID EID_UpateFunctionTask { 432 };
