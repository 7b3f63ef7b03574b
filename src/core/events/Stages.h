/*
 * Assigns constant ids to the events that tell of stage progress and sweeps.
 */
#pragma once

#include "core/Forward.h"

/// Stages and their sweeps.

inline constexpr EventID EID_EliteSweepBuy { 52 };
inline constexpr EventID EID_QuickBattleSweep { 53 };
inline constexpr EventID EID_Stages_Update { 68 };
inline constexpr EventID EID_StageSkip { 305 };
inline constexpr EventID EID_UpdateStageFightSweep { 324 };
