/*
 * Gives fixed ids to the events of signing in. Zero is in use here, so 0 can't stand for no event.
 */
#pragma once

#include "core/Forward.h"

/// Login, registration and the outer platforms.

inline constexpr EventID EID_GuestRegist { 0 };
inline constexpr EventID EID_UpdateServerList { 9 };
inline constexpr EventID EID_GetUIOkButtonBeClicked { 77 };
inline constexpr EventID EID_ThirdPlatformLogin { 105 };
// The run from here to 449 can't grow upwards: 450 is taken in App.h.
inline constexpr EventID EID_QQBlueVIP { 444 };
inline constexpr EventID EID_QQBlueVIPInfoUserId { 445 };
inline constexpr EventID EID_QQGameNee { 446 };
inline constexpr EventID EID_QQGameDaily { 447 };
inline constexpr EventID EID_QQGameUpgrate { 448 };
inline constexpr EventID EID_QQGameGiftInfo { 449 };
