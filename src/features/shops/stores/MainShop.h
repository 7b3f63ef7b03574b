#pragma once

#include "base/DateTime.h"
#include "base/Maybe.h"
#include "features/shops/stores/ShopPrices.h"

#include <string>

class DataGift;
class DataShopRandom;

struct ChestDetailInfo {
    int quality = 0;
    std::string icon;
};

struct ShopGoodsSortInfo {
    int id = 0; // a row of the random goods
    int BuyTimesToday = 0;
    int index = 0; // its place in the player's list
};

/// What the main shop offers the player at this moment.
namespace MainShop {

Maybe<const DataChampionConfig> Group();

// --- chests

int ChestPrice(const ShopPrices::Chest& chest, int count);
/// Seconds until the next free one: 0 when it is there, nothing when the player's grade grants no more.
std::optional<int> FreeChestWait(const ShopPrices::Chest& chest);
/// Whether the player's grade opens one for nothing now.
bool IsFree(const ShopPrices::Chest& chest);
bool CanOpenAChest();
/// Animals first, then boards.
std::vector<ChestDetailInfo> GetChestPossibleList(int chestID);

/// The chest for gold, whose count and pause end at midnight.
struct MoneyChest {
    int bought = 0; // today; each makes the next dearer
    std::optional<int> price; // none after the last
    int wait = 0; // seconds
    bool limitReached = false;
};
MoneyChest SuperMoneyChest();

int GetHeroCallPrice(int count);

// --- goods

/// Those of the open places: what is still to be had first, and the cheaper before the dearer.
std::vector<ShopGoodsSortInfo> GetSortCanBuyShopList();
/// The VIP levels of the closed places that are shown behind them.
Ints LockedPlaces();
int GetGoodsPrice(const DataShopRandom& row);
int GoodsCount(const DataShopRandom& row);
struct Collected {
    int owned = 0, needed = 1; // 0: nothing needs them any more
};
/// How far the player is with the unit that a row sells.
Collected ProgressOf(const DataShopRandom& row);
int RefreshFee();
/// Nothing while none waits.
Maybe<const DataGift> WaitingGift();

}
