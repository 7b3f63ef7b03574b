#pragma once

#include "base/Callback.h"
#include "base/Lists.h"
#include "core/player/GradeType.h"
#include "net/Forward.h"

#include <string>
#include <string_view>

class DataShopItem;

/// Currencies as prices name them.
enum class EMoneyType : int {
    PrayCoin = 1027,
    HoodleCoin = 1029,
    LuckyCoin1 = 1032,
    LuckyCoin2 = 1033,
    LuckyCoin3 = 1034,
    SummonXRCoin = 1035,
    SummonSSRCoin = 1036,
    GoldCatCoin = 1037,
    SilverCatCoin = 1038,
    CopperCatCoin = 1039,
    DiceCoin = 1040,
    Money = 10000,
    Diamond = 20000,
    RMBDiamond = 30000,
    Lollipop = 50000,
    ExchangeBox = 81180,
};

namespace Util {

// --- can the player pay? A check that fails shows where to get more, and the caller stops:
//         if (!Util::DiamondEnough(cost)) { return; }

bool MoneyEnough(int64_t nCost);
bool DiamondEnough(int nCost);
bool RMBDiamondEnough(int nCost);
bool LolipopEnough(int nCost);
bool GuildMedalEnough(int nCost, Callback<> notenough = {});
bool bSeedEoungh(int nCost);
bool FestivalMoneyEnough(int nCost);
bool HeroChestTicketEnough(int nCost, bool isShopNew = false);
/// A price list of item ids and counts.
bool CanBuy(const IntLists& priceList);
bool CanBuy(std::string_view price);

// --- the same without a word to the player

bool SeedEoungh(int nCost);
bool EnoughCostByType(EMoneyType type, int64_t need);

// --- buying

/// Buys a row of the shop at its own price, or at the given one.
void BuyGO(Maybe<const DataShopItem> item, ActionCallback callback = {}, int _priceType = 0, int _price = 0,
    int selectUnlockPriceType = 0);
void PurchaseByRMBAppStore(std::string_view receiptData);
int GetVitMaxCount(int level);
/// Asks the player whether to buy stamina.
void CheckAndBuyVit();

// --- what grade and VIP level allow

float GetCanUseGradeParam(GradeType type); // not used up yet
bool CanGradeOpenShopBox(GradeType type);
int GetBoxOpenMaxCount();
bool IsCanBuyShopMoneyBox();
bool IsCanBuyShopSeedBox();
int GetSweepMaxCount(int stageId, int stageType);

// --- amounts

std::string PetMoneyConvert(int64_t money); // 9999, 10k, 9999k, 10m
bool GetFirstPayAward(); // every award of the first purchases is taken
/// Whether the pop-up of gift packs has something new for today.
bool CanShowGiftPackage();

}
