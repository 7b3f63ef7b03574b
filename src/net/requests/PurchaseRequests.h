#pragma once

#include "base/DateTime.h"
#include "net/Forward.h"

#include <cstdint>
#include <set>
#include <string_view>

/// Store payments, and chests and packs bought with the game's currencies.
namespace NetManager {

// With money
void BuyRMBItem(int id);
void BuyLevelPackage(int id);
void BuyTimeLimitGoods(int id);
void RequestBuyTodayMoneyBoard();
void RequestGooglePlayPayKey();
void PurchaseByRMBAppStore(int id, std::string_view receipt);
void PurchaseByRMBWeChat(int id);
void PurchaseByAlipay(int id);
void PurchaseCallBackGooglePlay(std::string_view msg);
void RequestPayItemGooglePlay(int id);

// With the game's currencies
void RequestHeroChest(int count);
void RequestUnitChest(int index, int type, int skipType, ActionCallback callback = {});
void RequestSuperUnitChest(int id, int count);
void HeroCallBuy(int count);
void RequsetRefreshLuckChestHeroIndex(ActionCallback callback = {});
void RequestSelectPackageIndex(int idx, ActionCallback callback = {});
void RequestQuickBuy(int16_t funcID, int itemId, int count, int type);

// On the server-corrected clock
inline DateTime LastHeroChsetTime, lastClickChestTime;
inline float chestCD = 2; // least seconds between two unit chests

}
