/*
 * Gives fixed ids to events of the separate game modes. Names with 2VE and names with P2VE are
 * different sets: the first has 30 and 36 to 38, the second 335 to 337 and 340.
 */
#pragma once

#include "core/Forward.h"

/// Tower, rescue, co-op, arena, world boss and daily challenge.

inline constexpr EventID EID_2VEAccount { 30 };
// 31 before it is EID_SpringMonster in Events.h, and 35 further on is EID_GVGAccount in Guild.h.
inline constexpr EventID EID_TrialGiftUpdate { 32 };
inline constexpr EventID EID_WorldBossAccount { 34 };
inline constexpr EventID EID_2VEInfoChanged { 36 };
inline constexpr EventID EID_2VEStageInfoChanged { 37 };
inline constexpr EventID EID_2VESweepTicketChanged { 38 };
inline constexpr EventID EID_TrialTowerReset { 280 };
inline constexpr EventID EID_TrialTowerSweep { 281 };
inline constexpr EventID EID_TrialTowerRank { 283 };
inline constexpr EventID EID_TrialTowerRefresh { 284 };
inline constexpr EventID EID_TrialTowerSkip { 296 };
inline constexpr EventID EID_RescueBossAward { 299 };
inline constexpr EventID EID_RescueEventChange { 300 };
inline constexpr EventID EID_RescueHurtChange { 301 };
inline constexpr EventID EID_RescueAllInfo { 302 };
inline constexpr EventID EID_TrialSweepUse { 334 };
inline constexpr EventID EID_P2VEServerRoomChanged { 335 };
inline constexpr EventID EID_P2VERankChanged { 336 };
inline constexpr EventID EID_P2VEInviteInfoChanged { 337 };
// Set apart from the other P2VE ids, as 338 is EID_BossSkill in Battle.h.
inline constexpr EventID EID_P2VERoomChanged { 340 };
// The arena's ids go on to 378 and leave out 373; search for a number before taking it.
inline constexpr EventID EID_ArenaJoinUpdate { 368 };
inline constexpr EventID EID_ArenaTypeUpdate { 369 };
inline constexpr EventID EID_ArenaBattleUpdate { 370 };
inline constexpr EventID EID_ArenaLogUpdate { 371 };
inline constexpr EventID EID_ArenaGuessUpdate { 372 };
inline constexpr EventID EID_ArenaRankUpdate { 374 };
inline constexpr EventID EID_ArenaServerGroup { 375 };
inline constexpr EventID EID_ArenaLikeUpdate { 376 };
inline constexpr EventID EID_ArenaAuditionAward { 377 };
inline constexpr EventID EID_ArenaReadyUpdate { 378 };
inline constexpr EventID EID_DailyChallengeUpdate { 402 };
inline constexpr EventID EID_UpdateWorldPvBossPersonRank { 410 };
inline constexpr EventID EID_UpdateWorldPvBossClubRank { 411 };
inline constexpr EventID EID_UpdateWorldFirstData { 412 };
// Get is 413 and Update is 414, two notices about the same awards that have to be handled
// separately.
inline constexpr EventID EID_GetWorldPvBossAward { 413 };
inline constexpr EventID EID_UpdateWorldPvBossAward { 414 };
// The last of six ids from 410 on; 409 and 416 in Events.h close them in on both sides.
inline constexpr EventID EID_RefreshMyWorldPvBossData { 415 };
