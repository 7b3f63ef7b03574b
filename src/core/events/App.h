/*
 * Gives fixed ids to application-wide events, for senders and listeners to agree on. The headers
 * of this directory share one range of numbers, so a gap here isn't free: between 62 and 124 lie
 * ids of Battle.h, Items.h, Missions.h and others.
 */
#pragma once

#include "core/Forward.h"

/// Start, scenes, connection and the stack of screens.

inline constexpr EventID EID_LoadScene { 1 };
inline constexpr EventID EID_LoadScene_Complete { 2 };
inline constexpr EventID EID_LoadingProgress { 3 };
inline constexpr EventID EID_UILoaded_Complete { 7 };
inline constexpr EventID EID_ShowAdsSuccess { 10 };
inline constexpr EventID EID_BulletinDisplayEnd { 19 };
inline constexpr EventID EID_SplashDisplayEnd { 20 };
inline constexpr EventID EID_SockedDisconnect { 60 };
inline constexpr EventID EID_TrySendHeartBeat { 61 };
// Distinct from EID_SockedDisconnect (60); code that cares about both has to handle both ids.
inline constexpr EventID EID_BattleSocketDisconnect { 62 };
inline constexpr EventID EID_VideoGiftReady { 124 };
inline constexpr EventID EID_LoadTableComplete { 214 };
inline constexpr EventID EID_MoveTableComplete { 215 };
inline constexpr EventID EID_ActionEventManager { 258 };
inline constexpr EventID EID_UIEventListener_Click { 293 };
inline constexpr EventID EID_UpdatedyScrollView { 450 };
