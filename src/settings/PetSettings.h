#pragma once

#include "base/Lists.h"

#include <array>

/// The pet yard and the markets of what it yields.
namespace GameDefines {

inline constexpr std::array FoodAndWaterTypeArr = { 1, 2 }; // pet food and water kinds
inline constexpr int32_t PetItemFoodType = 30; // item type of pet food
inline constexpr int32_t PetItemWaterType = 31; // item type of pet water
inline constexpr int32_t PetItemToyType = 33; // item type of pet toys
inline constexpr int32_t PetItemCleanType = 34; // item type of pet cleaning goods
inline constexpr int32_t PetItemMedicalType = 35; // item type of pet medicine
inline Ints FoodDecreaseArr = { 3600, 30 }; // pet food decrease: [seconds, amount]
inline Ints WaterDecreaseArr = { 3600, 30 }; // pet water decrease: [seconds, amount]
inline constexpr std::array PetsShopRefreshCostArr = { 0 }; // pet shop refresh cost by count
inline int32_t HelpFriendMaxCount = 5; // most friends helped
inline int32_t FriendBeHelpMaxCount = 5; // most helps received
inline int32_t PassivityCheckTime = 60; // seconds between pet passivity checks
inline IntLists PassivityRetainList; // pet passivity retain groups
inline int32_t PassivitySatisfyMaxNum = 0; // most satisfied pet needs
inline int32_t PetFoodDisposeCount = 0; // pet food used per serving
inline int32_t PetWaterShowTime = 0; // seconds pet water is shown
inline int32_t PetFoodRangeMinTime = 0; // pet food range, minimum seconds
inline int32_t PetFoodRangeMaxTime = 0; // pet food range, maximum seconds
inline int32_t PetFoodShowTime = 0; // seconds pet food is shown

inline int32_t SwopSellIntervalTime = 0; // trading market: minimum seconds between sales
inline int32_t SwopItemMaxSellNum = 0; // trading market: most items on sale
inline int32_t SwopKindMaxSellNum = 0; // trading market: most kinds on sale
inline int32_t SwopItemMaxStayTime = 1440; // trading market: minutes an offer stays
inline float BourseAutoTrigger = 0.5f; // trading market: automatic trigger share
inline bool IsOpenBoneMarket = false; // bone market open
inline int32_t BonePrice = 1000; // price of a bone in gold

}
