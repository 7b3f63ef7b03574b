/*
 * Gives fixed numbers to events about the player's own profile and its collections; as inline
 * constants they can be included from many sources and still be one definition.
 */
#pragma once

#include "core/Forward.h"

/// The profile, titles, clothes, treasures and elves.

inline constexpr EventID EID_Rename { 45 };
inline constexpr EventID EID_ChangeIcon { 46 };
inline constexpr EventID EID_OneKeyLoadUpdate { 55 };
inline constexpr EventID EID_UpdateSex { 104 };
inline constexpr EventID EID_SpiritBreakCallBack { 130 };
inline constexpr EventID EID_SpiritDeleted { 131 };
inline constexpr EventID EID_StoneChanged { 132 };
inline constexpr EventID EID_ElfLevelUpSucceed { 133 };
inline constexpr EventID EID_ElfUpdated { 134 };
inline constexpr EventID EID_AchieveSelectUpdate { 220 };
// 265 to 270 sit tightly between 264 in Social.h and 271 in Player.h, so this group can't grow in
// place; a further event needs a number from elsewhere.
inline constexpr EventID EID_TreasureActive { 265 };
inline constexpr EventID EID_TreasureStarProChanged { 266 };
inline constexpr EventID EID_TreasureStarChanged { 267 };
inline constexpr EventID EID_TreasureLevelChanged { 268 };
inline constexpr EventID EID_TreasureSkillChanged { 269 };
inline constexpr EventID EID_TreasureChanged { 270 };
inline constexpr EventID EID_RoleTalentUpdate { 384 };
inline constexpr EventID EID_RoleClothesUpdate { 399 };
inline constexpr EventID EID_RoleActiveSkillUpdate { 400 };
inline constexpr EventID EID_RoleTitleNewUpdate { 403 };
inline constexpr EventID EID_RoleTitleWearUpdate { 404 };
inline constexpr EventID EID_RoleTitleListUpdate { 405 };
inline constexpr EventID EID_WeaponXunBaoInfo { 408 };
