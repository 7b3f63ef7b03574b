/*
 * Gives fixed ids to the notices of limited-time events, some for one particular game and some for
 * the event screens in general.
 */
#pragma once

#include "core/Forward.h"

/// Limited-time events.

inline constexpr EventID EID_SpringMonster { 31 };
// This number is a notice id and has nothing to do with the calendar's event types, where 63 is
// kWeaponPower in PlayerData.PowerEvents.cpp.
inline constexpr EventID EID_RefreshEvent { 63 };
inline constexpr EventID EID_GetLuckChestRes { 148 };
inline constexpr EventID EID_ThreeCardRefresh { 149 };
inline constexpr EventID EID_FestivalInfoChanged { 150 };
inline constexpr EventID EID_RandBoxGiftChanged { 155 };
inline constexpr EventID EID_ShowFuGet { 172 };
inline constexpr EventID EID_SpringToken { 182 };
inline constexpr EventID EID_AccountGGL { 259 };
inline constexpr EventID EID_PlayerBenefits { 332 };
inline constexpr EventID EID_refreshBookPowerAward { 383 };
// From here to 396 the numbers are taken without a gap.
inline constexpr EventID EID_refreshEventActivity { 388 };
inline constexpr EventID EID_UpdateTasks { 389 };
inline constexpr EventID EID_UpdateChest { 390 };
inline constexpr EventID EID_UpdateGainRewards_Laohuji { 391 };
inline constexpr EventID EID_UpdateCostDiamond { 392 };
inline constexpr EventID EID_UpdateCostPurchase { 393 };
inline constexpr EventID EID_SelectEventActivity { 394 };
inline constexpr EventID EID_UpdateLimitHeroChest { 395 };
inline constexpr EventID EID_UpdateRankActivityList { 396 };
inline constexpr EventID EID_EventZhanXing { 406 };
// Wishes have four ids, this one and 421 to 423; the numbers 410 to 415 after it belong to
// Modes.h.
inline constexpr EventID EID_UpdateWish { 409 };
// Apart from EID_UpdateChest (390) and EID_UpdateLimitHeroChest (395), which don't stand in for
// it.
inline constexpr EventID EID_UpdateChestNoticeMessage { 416 };
inline constexpr EventID EID_UpdateZillionaire { 417 };
inline constexpr EventID EID_RockPaperScissors { 418 };
inline constexpr EventID EID_RandomQuestion { 419 };
inline constexpr EventID EID_DiceGrid { 420 };
inline constexpr EventID EID_WishSuperGift { 421 };
inline constexpr EventID EID_UpdateWishTask { 422 };
inline constexpr EventID EID_UpdateWishExtraAward { 423 };
// 424 before it is taken by Missions.h.
inline constexpr EventID EID_SyncStartDicePoint { 426 };
inline constexpr EventID EID_UpdateExchange { 427 };
