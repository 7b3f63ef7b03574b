/*
 * Names numeric event ids as compile-time constants, so that code that raises an event and code
 * that waits for it can share one value without knowing each other.
 */
#pragma once

#include "core/Forward.h"

/// What the whole game shows of the player.

inline constexpr EventID EID_PlayerBaseDataChanged { 5 };
inline constexpr EventID EID_PlayerActorsOrBoardsUpdate { 6 };
inline constexpr EventID EID_RefreshAllData { 65 };
inline constexpr EventID EID_EveryDayWizzleRewardChanged { 72 };
inline constexpr EventID EID_RefreshPlayerDataUI { 84 };
inline constexpr EventID EID_ExpChanged { 91 };
inline constexpr EventID EID_LevelUp { 98 };
inline constexpr EventID EID_ShopLevelUp { 99 };
inline constexpr EventID EID_CloseQuickBuyPanel { 112 };
inline constexpr EventID EID_BuyVitSuccessed { 176 };
inline constexpr EventID EID_UpdateGoodData { 221 };
inline constexpr EventID EID_RefreshShow { 222 };
// The step from 222 to 227 is filled by Room.h, which holds 223 to 226; a new id must be unused in
// the sibling headers too, not just here.
inline constexpr EventID EID_SimpleInfomation { 227 };
inline constexpr EventID EID_MainSceneLoadOk { 228 };
inline constexpr EventID EID_RenameCards { 260 };
inline constexpr EventID EID_SweepingTickets { 261 };
inline constexpr EventID EID_PlayLevelUpEnd { 271 };
inline constexpr EventID EID_UpdateVit { 317 };
