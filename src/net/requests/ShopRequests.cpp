/*
 * Turns shop, chest and draw calls into numbered requests whose arguments travel as named fields.
 * They go out through Request, except for the machine award, which uses RequestQuietly. A callback
 * is moved along with its request, so it is used up by the call. Nothing here checks a price, a
 * stock or a balance before sending, and no state is kept between calls.
 */
#include "net/requests/ShopRequests.h"

#include "net/requests/Request.h"

// Shops, chests and draws

void NetManager::BuyShopItem(int id, int, int, int choosePriceType, ActionCallback callback)
{
    // The two unnamed parameters, price and num in the header, aren't sent. A call with num 5
    // sends the same fields as one with num 1.
    Request(2007, { { "id", id }, { "unlockPricetype", choosePriceType } }, std::move(callback));
}

void NetManager::NewBuyShopItem(int id) { Request(2134, { { "id", id } }); }

void NetManager::BuyVipShopItem(int id) { Request(2185, { { "id", id } }); }

void NetManager::RequestRefreshShop() { Request(2188); }

void NetManager::GetTimeLimiteShopFreeGift(int id) { Request(2054, { { "id", id } }); }

void NetManager::RequestUpdateRankShopID(std::string_view idStr, bool uesMoney)
{
    // The key is plural because one string carries the ids; it goes out just as the caller built
    // it.
    Request(2046, { { "ids", idStr }, { "useMoney", uesMoney } });
}

void NetManager::RequestBuyChest(int type, int cost, ActionCallback callback)
{
    // The cost is the caller's figure and isn't looked up here.
    Request(2047, { { "type", type }, { "cost", cost } }, std::move(callback));
}

void NetManager::RequestLuckChest(int count) { Request(2146, { { "counts", count } }); }

void NetManager::BuyMedal(int times, ActionCallback callback)
{
    // The callback passes through ForReply first, while the other purchases here hand theirs to
    // Request as it is.
    Request(2152, { { "times", times } }, ForReply(std::move(callback)));
}

void NetManager::RequestGetThreeCardAward() { Request(2147); }

void NetManager::RequestGetMachineAward() { RequestQuietly(2056); }

void NetManager::RequestCDkey(std::string_view key) { Request(2059, { { "key", key } }); }

void NetManager::RequestSelectGiftRandom(int itemId, int count, ActionCallback callback)
{
    Request(2436, { { "itemId", itemId }, { "itemCount", count } }, std::move(callback));
}

void NetManager::BuyHeadFrameByCandy(int id, ActionCallback callback)
{
    Request(2202, { { "id", id } }, std::move(callback));
}

void NetManager::RequestAchieveShopBuy(int achieveItemId) { Request(2428, { { "achieveItemId", achieveItemId } }); }

// Event shops and free gifts

void NetManager::RequestTreasureShopGet(int id) { Request(2639, { { "shopId", id } }); }

void NetManager::RequestXunbaoBoxGet() { Request(2647); }

void NetManager::RequestXunbaoShopBuy(int shopId, int count)
{
    Request(2648, { { "shopId", shopId }, { "count", count } });
}

void NetManager::RequestLimitShopFreeGet(int activityId, int id)
{
    // The second id travels as "shopId". RequestOpenServerFreeGet uses the same key but names no
    // activity.
    Request(2635, { { "activityId", activityId }, { "shopId", id } });
}

void NetManager::RequestOpenServerFreeGet(int id) { Request(2649, { { "shopId", id } }); }

void NetManager::RequestSaleTimeRefresh() { Request(2491); }

void NetManager::RequestSaleFreeGet(int giftId) { Request(2492, { { "giftId", giftId } }); }

void NetManager::RequestChuanQiBaoXiangAward() { Request(2780); }

// Activity pages: draws, diamond gifts, exchanges and tasks

void NetManager::ChestTreasurehunt(int typeId, bool isTen)
{
    Request(5025, { { "typeId", typeId }, { "isTen", isTen } });
}

void NetManager::SyncLimitHeroChest(int typeId, int chestType, int isTen)
{
    Request(5034, { { "typeId", typeId }, { "chestType", chestType }, { "isTen", isTen } });
}

void NetManager::CostDiamondForGift(int id, int costType, int count)
{
    Request(5028, { { "Id", id }, { "costType", costType }, { "count", count } });
}

// Shares its number with CostDiamondForGift but fixes the cost type at 6 and the count at 1: id 12
// goes out as Id 12, costType 6, count 1. A change to the fields of 5028 must be made in both.
void NetManager::CostExchangeForGift(int id) { Request(5028, { { "Id", id }, { "costType", 6 }, { "count", 1 } }); }

void NetManager::CostExchangeRedSetting(int id, int typeId) { Request(5052, { { "id", id }, { "typeId", typeId } }); }

void NetManager::GetTaskActivityAward(int id, int type, int param)
{
    // The key is "Id" with a capital, as in 5028, but "id" in 5052. Keys are plain strings, so the
    // compiler won't notice a slip.
    Request(5032, { { "Id", id }, { "type", type }, { "param", param } });
}

void NetManager::CostDiamondTask(int typeId, int count) { Request(5037, { { "typeId", typeId }, { "count", count } }); }
