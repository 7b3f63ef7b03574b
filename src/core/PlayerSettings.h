#pragma once

#include "base/DateTime.h"

#include <array>
#include <vector>

/// Gameplay settings that the player's model works by. The client configuration may replace those that aren't constant.
namespace GameDefines {

/// When the server was opened; the login tells it.
inline DateTime serverOpenTime;

// Units
inline constexpr int _infiniteID = 19999; // units above it are heroes
inline constexpr int OriginalBoardId = 10010; // the plain board
inline constexpr std::array AnimalFormationPosArr = { 1, 2, 5, 8, 9, 12 };
inline constexpr std::array BoardFormationPosArr = { 3, 7, 11, 14, 16 };
inline constexpr int Quality_Level_Add_Arr[] = { 0, 2, 4, 6 }; // levels that the qualities from 3 on are worth
inline constexpr int equipWearLevel = 0; // below this level a unit counts without its equipment
inline constexpr bool bOpenFriendAttributeSys = true;

// Items
inline constexpr int DataEquipType = 27; // the item type of equipment
inline constexpr std::array EquipStoneIdArr = { 81112, 81113 }; // strengthening, washing
inline constexpr int SoulItemId = 81128;
inline constexpr int TianYunItemId = 81137;
inline constexpr int CatCoin = 81138;

// Bonuses; empty until the tables are loaded
inline std::vector<float> PropStarFactor; // by a magic stone's stars
inline std::vector<float> TreasureBadgeParams;
inline std::vector<float> TreasureQualityParams; // by a treasure's colour, from 2 on

// Limits
inline constexpr int MAX_LOCAL_RECORD_COUNT = 5;
inline constexpr int MAX_WORLD_TALK_COUNTS = 40;
inline constexpr int NPC_FRIEND_ID = 100; // the friend that everybody has
inline int FateBuyDays = 3;

}
