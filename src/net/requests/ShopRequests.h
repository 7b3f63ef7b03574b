/*
 * Declares the shop, chest and draw requests as free functions in the NetManager namespace, which
 * the stage, trial and unit headers extend as well. None of them returns a result. Where a
 * callback can be given it defaults to an empty one, so callers may leave it out.
 */
#pragma once

#include <string_view>

#include "net/Forward.h"

/// Shops, chests, draws and exchanges.
namespace NetManager {

// Shops, chests and draws
void BuyShopItem(int id, int price, int num, int choosePriceType, ActionCallback callback = {});
void NewBuyShopItem(int id);
void BuyVipShopItem(int id);
void RequestRefreshShop();
void GetTimeLimiteShopFreeGift(int id);
// The view has to stay valid for the length of the call.
void RequestUpdateRankShopID(std::string_view idStr, bool uesMoney);
void RequestBuyChest(int type, int cost, ActionCallback callback = {});
void RequestLuckChest(int count);
void BuyMedal(int times, ActionCallback callback = {});
void RequestGetThreeCardAward();
void RequestGetMachineAward();
void RequestCDkey(std::string_view key);
void RequestSelectGiftRandom(int itemId, int count, ActionCallback callback = {});
void BuyHeadFrameByCandy(int id, ActionCallback callback = {});
void RequestAchieveShopBuy(int achieveItemId);

// Event shops and free gifts
void RequestTreasureShopGet(int id);
void RequestXunbaoBoxGet();
void RequestXunbaoShopBuy(int shopId, int count);
void RequestLimitShopFreeGet(int activityId, int id);
void RequestOpenServerFreeGet(int id);
void RequestSaleTimeRefresh();
void RequestSaleFreeGet(int giftId);
void RequestChuanQiBaoXiangAward();

// Activity pages: draws, diamond gifts, exchanges and tasks
void ChestTreasurehunt(int typeId, bool isTen);
// Here isTen is an int, while ChestTreasurehunt takes a bool; both are sent under the same key.
void SyncLimitHeroChest(int typeId, int chestType, int isTen);
void CostDiamondForGift(int id, int costType, int count);
void CostExchangeForGift(int id);
void CostExchangeRedSetting(int id, int typeId);
void GetTaskActivityAward(int id, int type, int param);
void CostDiamondTask(int typeId, int count);

}
