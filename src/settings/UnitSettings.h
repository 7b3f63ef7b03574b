#pragma once

#include "base/Lists.h"

#include <array>

/// Units, their stars and levels, and the bonuses of the collections: magic stones, treasures, beasts, badges.
namespace GameDefines {

inline constexpr int32_t _infiniteID = 19999; // type ids above it are hero forms
inline constexpr int32_t _hero_id_min = 20000; // smallest hero type id
inline constexpr int32_t OriginalBoardId = 10010; // type id of the plain board
inline constexpr int32_t ItemHighestLevel = 100; // highest level of a unit or item
inline constexpr std::array Quality_Level_Add_Arr = { 0, 2, 4, 6 }; // level added per quality 3 to 6 in level averages
inline int32_t HeroComperAniHigherLevel = 2; // level difference for hero comparison animations and recoveries
inline Ints UpStarLevelRequestArr = { 2, 2, 2, 2, 2 }; // level needed for each star upgrade
inline constexpr int32_t ObjChangeRequestLevel = 1; // level needed to change a unit
inline Ints UnitLimitLevelParam; // unit level limits
inline Floats RarityArr = { 0, 0.2f, 0.4f, 0.6f, 1, 1.5f, 2 }; // rarity factors by quality
inline float PowerAttrMinValue = 0; // smallest attribute value that counts for power

inline bool bOpenFriendAttributeSys = true; // friend-group attribute bonuses
inline bool bOpenBookSystem = true; // collection-book attribute bonuses
inline Ints FormationUnlockPrice; // prices of further formation slots
inline constexpr std::string_view GostAnimalName = "animal_picture_bg"; // an empty slot while an animal is dragged
/// Sprite of an empty animal slot at other times.
inline constexpr std::string_view ErrorSpriteName = "animal_picture_bgError";
inline constexpr std::string_view GostRopeName = "unrope01_0"; // sprite of an empty rope slot
inline constexpr std::string_view GostBoardName = "unzbranch01"; // sprite of an empty board slot
inline constexpr std::string_view GostKnotName = "unknot01_0"; // sprite of an empty knot slot
inline constexpr std::string_view GostElfName = "20000"; // icon of an elf that has none

inline constexpr int32_t HeroCallItemId = 81131; // item id of the hero-call ticket
inline constexpr int32_t HeroCallItemType = 72; // item type of hero-call tickets
inline int32_t heroCallMinimum = 30; // minimum hero calls of the hero-call shop
inline Floats PropStarFactor; // star bonus added to a magic stone's level factor, by star
inline constexpr std::array PropPieceUseArr = { 20, 30, 50, 80, 80, 80, 80 }; // prop pieces needed per prop level
inline Ints TalentTalkRandomArr; // talent talk ids drawn at random

inline Ints TreasureUnlockArr; // treasure skill unlock levels
inline Ints TreasureLockItemIdList; // item ids of locked treasures
inline Floats TreasureBadgeParams; // two parameters of the treasure badge raise (arctangent curve)
inline Floats TreasureQualityParams; // badge share of a treasure by item colour (index colour − 2)
inline constexpr int32_t BadgeServerOpenTime = 0; // server day from which badges open
inline int32_t BadgeDailyTotalCount = 0; // badge draws per day
inline IntLists BadgeCostList; // badge draw costs

inline Ints BeastUnLockParam; // beast function unlock parameters
inline IntLists BeastExpGetParam; // beast experience sources
inline Ints BeastScoreParam; // beast draw score parameters
inline Ints BeastScoreAward; // beast draw score awards
inline int32_t BeastFundOpenParam = 0; // beast fund opening parameter

}
