/*
 * Lists the ids of events about units, their equipment and formations; each has its own value,
 * which is what keeps one event apart from another.
 */
#pragma once

#include "core/Forward.h"

/// Animals, boards and equipment.

inline constexpr EventID EID_ObjLevelUpFinished { 136 };
inline constexpr EventID EID_PieceCombineSucceed { 139 };
inline constexpr EventID EID_UpStarFinished { 170 };
inline constexpr EventID EID_UpDateUnitEquipList { 223 };
inline constexpr EventID EID_EquipWearUpdate { 224 };
inline constexpr EventID EID_MyRoomResolve { 225 };
inline constexpr EventID EID_MyRoomEvolve { 226 };
inline constexpr EventID EID_GemMake { 275 };
inline constexpr EventID EID_GemWishInfoUpdate { 276 };
inline constexpr EventID EID_RefreshTree { 285 };
inline constexpr EventID EID_ChangeFormationNew { 286 };
inline constexpr EventID EID_ActorBoardTypeDelete { 292 };
inline constexpr EventID EID_PowerTeamUpdate { 311 };
inline constexpr EventID EID_UseRandomPiece { 333 };
inline constexpr EventID EID_EquipBreak { 342 };
// 342 and 343 are separate events although the names differ only in a suffix; code that waits for
// one id doesn't thereby wait for the other.
inline constexpr EventID EID_EquipBreakNew { 343 };
inline constexpr EventID EID_EquipStrongUid { 346 };
inline constexpr EventID EID_AbilityLevelUpdate { 381 };
inline constexpr EventID EID_AbilityUnlock { 382 };
