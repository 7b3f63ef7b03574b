/*
 * Gives fixed ids to a few events about items and resources.
 */
#pragma once

#include "core/Forward.h"

/// Items, tickets and resources.

inline constexpr EventID EID_GetMachineAward { 90 };
inline constexpr EventID EID_GemMakeOpen { 277 };
inline constexpr EventID EID_SoulUseOpen { 278 };
inline constexpr EventID EID_ResourcePurchaseInfo { 407 };
