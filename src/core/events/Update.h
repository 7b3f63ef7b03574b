/*
 * Numbers the events of the resource update, from progress messages to the final apply, as
 * constants.
 */
#pragma once

#include "core/Forward.h"

/// Download of tables and resources before the login.

inline constexpr EventID EID_ResourceUpdate_ProgressMSG { 11 };
inline constexpr EventID EID_ResourceUpdate_ShowBulletin { 12 };
inline constexpr EventID EID_ResourceUpdate_ShowResourceUpdate { 13 };
inline constexpr EventID EID_ResourceUpdate_ShowBulletin_channel { 14 };
inline constexpr EventID EID_ResourceUpdate_UpdateInfo { 15 };
inline constexpr EventID EID_ResourceUpdate_Finish { 16 };
inline constexpr EventID EID_ResourceUpdate_Apply { 17 };
inline constexpr EventID EID_ResourceUpdate_ApplyForceDownloadApk { 18 };
// Follows 18 with 21, so the values aren't a plain count; write a new one out explicitly.
inline constexpr EventID EID_ResourceUpdate_AndroidForceUpdateFailed { 21 };
