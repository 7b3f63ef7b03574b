/*
 * Names the ids for match and replay events, whose values lie scattered from 40 to 380 between
 * those of the sibling headers.
 */
#pragma once

#include "core/Forward.h"

/// Duels between players: matches and replays.

inline constexpr EventID EID_UpdateServerRanks { 40 };
inline constexpr EventID EID_UpdateReplays { 64 };
inline constexpr EventID EID_BattleMissionGetAwardStateChanged { 167 };
inline constexpr EventID EID_ArcadeMatched { 218 };
inline constexpr EventID EID_WorldBattle { 314 };
inline constexpr EventID EID_ArenaBattleResult { 379 };
inline constexpr EventID EID_NewModePlayer { 380 };
