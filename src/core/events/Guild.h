/*
 * Gives fixed ids to guild events. Two families of war events stand side by side, one with
 * GuildWar in its names and one with GVG, and neither replaces the other.
 */
#pragma once

#include "core/Forward.h"

/// The guild, its war and the city war.

inline constexpr EventID EID_GVGAccount { 35 };
inline constexpr EventID EID_GuildDetailApplyListUpdated { 156 };
inline constexpr EventID EID_GuildSimpleApplyListUpdated { 157 };
inline constexpr EventID EID_GuildBuildDataUpdated { 158 };
inline constexpr EventID EID_GuildTaskDataUpdated { 159 };
inline constexpr EventID EID_GuildInfoChanged { 161 };
inline constexpr EventID EID_GuildListChanged { 164 };
inline constexpr EventID EID_GuildPrayListUpdated { 173 };
// The fourteen numbers from here to 257 are all in use, so another GuildWar id has to go
// elsewhere.
inline constexpr EventID EID_GuildWarGroupBack { 244 };
inline constexpr EventID EID_GuildWarInfoBack { 245 };
inline constexpr EventID EID_GuildWarLogBack { 246 };
inline constexpr EventID EID_GuildWarFormationBack { 247 };
inline constexpr EventID EID_GuildWarChangeType { 248 };
inline constexpr EventID EID_GuildWarGiveGroup { 249 };
inline constexpr EventID EID_GuildWarReportRed { 250 };
// Distinct from EID_GuildWarInfoBack (245); handling one leaves the other unheard.
inline constexpr EventID EID_GuildWarInfoBackNow { 251 };
inline constexpr EventID EID_GuildWarJoin { 252 };
inline constexpr EventID EID_GuildWarLiker { 253 };
// Three ids share this stem: 247 with Back, 254 plain and 255 with Detail. A mix-up still
// compiles.
inline constexpr EventID EID_GuildWarFormation { 254 };
inline constexpr EventID EID_GuildWarFormationDetail { 255 };
inline constexpr EventID EID_GuildWarFightCount { 256 };
inline constexpr EventID EID_GuildWarBlood { 257 };
inline constexpr EventID EID_GuildApplyBack { 294 };
inline constexpr EventID EID_UpdateGuildSkill { 315 };
inline constexpr EventID EID_UpdateGuildSkillStudyMultiple { 316 };
// The GVG family goes on here, far from EID_GVGAccount (35), so search for it by name and not by
// range.
inline constexpr EventID EID_GVGBuyBattle { 348 };
inline constexpr EventID EID_GVGBattleCountUpdate { 349 };
inline constexpr EventID EID_GVGCityUpdate { 350 };
inline constexpr EventID EID_GVGMineUpdate { 351 };
inline constexpr EventID EID_GVGMyTeamUpdate { 352 };
inline constexpr EventID EID_GVGBattleBack { 353 };
inline constexpr EventID EID_GVGMissionUpdate { 354 };
inline constexpr EventID EID_GVGRankUpdate { 355 };
inline constexpr EventID EID_GVGRankLike { 356 };
inline constexpr EventID EID_GVGLogUpdate { 357 };
inline constexpr EventID EID_GVGEnemyUpdate { 358 };
// The run can't grow upwards: 361 is EID_GameStart in Battle.h.
inline constexpr EventID EID_GVGForceDefendUpdate { 360 };
