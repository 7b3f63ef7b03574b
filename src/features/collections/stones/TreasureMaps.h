#pragma once

#include "core/EventParam.h"

/// The five maps on which magic stones are found.
namespace TreasureMaps {

inline constexpr int kCount = 5;
inline constexpr int kSkipGoal = 3; // the index of the map to which a golden coin leads
inline constexpr int kMagicCoin = 81127, kGoldenCoin = 81129; // items
inline constexpr int kStoneItemType = 24;
inline constexpr int kFewCoins = 10, kManyCoins = 100; // the two offers

enum Setting { kSearchPrices = 20076, kCoinPrices = 20090, kDailyCoins = 20091, kGift = 20131, kStonesForGift = 20132 };
enum Functions { Info, Find, BuyCoin, UseGoldenCoin, TakeGift }; // of their service

/// A number of a setting; the last one holds for all places beyond.
int SettingOf(Setting id, size_t place = 0);
/// The index of the map on which the player searches.
int Current();
/// Magic coins for one search there.
int SearchPrice();
/// The player has them.
bool MagicFindingNotice();

}

/// `EID_MagicStoneMapFinding`.
struct MagicFindingResult : EventParam {
    int RewardID = 0; // an item; 0 when nothing was searched
    int count = 0;
    int time = 0; // how many times the usual amount it is
};
