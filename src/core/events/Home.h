/*
 * Gives fixed ids to changes on the home screen, so that its parts can be refreshed separately.
 */
#pragma once

#include "core/Forward.h"

/// The home screen: pets, idle income and chests.

inline constexpr EventID EID_UnitChestTimeDataListChanged { 135 };
inline constexpr EventID EID_WaterOrFoodDeal { 229 };
inline constexpr EventID EID_ActorDeDecrease { 230 };
inline constexpr EventID EID_ActorAddFoodWaterNum { 231 };
inline constexpr EventID EID_PassivityUpdate { 232 };
inline constexpr EventID EID_PetHealthLogUpdate { 241 };
inline constexpr EventID EID_HangUpPetsEquip { 262 };
inline constexpr EventID EID_ActorHangUpUpdate { 272 };
// Passivity appears in four ids: 232, 273, 288 and 312. Each is a notice of its own.
inline constexpr EventID EID_PassivityGet { 273 };
inline constexpr EventID EID_PetsHealthStateChange { 274 };
inline constexpr EventID EID_PetPassivity { 288 };
// The water and food containers report separately, as 289 and 290, while EID_WaterOrFoodDeal (229)
// names both in one.
inline constexpr EventID EID_WaterContainerUpdate { 289 };
inline constexpr EventID EID_FoodContainerUpdate { 290 };
inline constexpr EventID EID_MainMoneyGet { 291 };
inline constexpr EventID EID_CollectionMoney { 295 };
inline constexpr EventID EID_FriendPassivityUpdate { 312 };
inline constexpr EventID EID_AddVIPExp { 320 };
