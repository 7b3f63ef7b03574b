/*
 * Sends the requests of the shop and event services. Each service has its own action number, and
 * the first argument of FunctionalSetter is a code that picks the operation within it; further
 * arguments follow in a fixed order. Code 0 usually asks for the current state, and higher codes
 * buy, draw or claim. Since the arguments carry no names here, swapping two of them compiles but
 * changes the meaning of the request.
 */
#include "net/requests/ServiceRequests.h"

#include "net/requests/Request.h"

// Code 0 asks for information and code 1 below takes the chest, both under action 3401.
void NetManager::RequestSuperMoneyChestInfo() { Request(3401, FunctionalSetter(0)); }

void NetManager::RequestSuperMoneyChest() { Request(3401, FunctionalSetter(1)); }

void NetManager::RequestDailyItems() { Request(3402, FunctionalSetter(0)); }

// The id comes before the count: buying 3 of item 7 sends 1, 7, 3.
void NetManager::BuyDailyItem(int id, int count) { Request(3402, FunctionalSetter(1, id, count)); }

void NetManager::RequestMagicStoneDailyInfo() { Request(3403, FunctionalSetter(0)); }

// Action 3403 has five codes, 0 to 4, spread over the functions around this one. A new operation
// of this service needs a code that none of them uses.
void NetManager::FindMagicMap(int isGuiding, int guideStep)
{
    Request(3403, FunctionalSetter(1, isGuiding, guideStep));
}

void NetManager::BuyMagicCoins(int count) { Request(3403, FunctionalSetter(2, count)); }

// The callback goes in without ForReply, so it can run again when the server pushes news under
// 3403, the action these functions share.
void NetManager::UseGoldenCoin(ActionCallback callback) { Request(3403, FunctionalSetter(3), std::move(callback)); }

void NetManager::TakeMagicFindingGift() { Request(3403, FunctionalSetter(4)); }

void NetManager::RequestEvent09Info() { Request(3404, FunctionalSetter(0)); }

void NetManager::TakeEvent09(int id) { Request(3404, FunctionalSetter(1, id)); }

void NetManager::TakeEvent09DailyAward() { Request(3404, FunctionalSetter(2)); }

void NetManager::RequestRandBoxGiftInfo() { Request(3405, FunctionalSetter(0)); }

void NetManager::TakeRandBoxGiftSmall(int id) { Request(3405, FunctionalSetter(1, id)); }

void NetManager::TakeRandBoxGiftBig() { Request(3405, FunctionalSetter(2)); }

// The one request in this group sent without the loading mask, so totals can be refreshed while
// the player goes on.
void NetManager::RequestTotalBenefits() { RequestQuietly(3406, FunctionalSetter(0)); }

void NetManager::RequestBenefits(PlayerBenefits benefits, ActionCallback callback)
{
    // Three functions share action 3406, so ForReply matters here: without it, a push under that
    // action would run this callback too.
    Request(3406, FunctionalSetter(1, benefits), ForReply(std::move(callback)));
}

void NetManager::GainBenefits(PlayerBenefits benefits, int index, ActionCallback callback)
{
    // The kind of benefit goes before the index, because the index alone doesn't say which kind it
    // belongs to.
    Request(3406, FunctionalSetter(2, benefits, index), ForReply(std::move(callback)));
}

void NetManager::RequestXunBaoInfo() { Request(3407, FunctionalSetter(0)); }

void NetManager::RequestTakeXunBaoFree() { Request(3407, FunctionalSetter(1)); }

// The free draw above has its own code 1 and no count; this one sends code 2 with the number of
// draws.
void NetManager::RequestTakeXunBao(int count) { Request(3407, FunctionalSetter(2, count)); }

void NetManager::BuyXunBaoTicket(int count, ActionCallback callback)
{
    Request(3407, FunctionalSetter(3, count), ForReply(std::move(callback)));
}

void NetManager::RequestZhanXingInfo() { Request(3409, FunctionalSetter(0)); }

void NetManager::RechargeZhanXingTickets(ActionCallback callback)
{
    // Code 1 gets tickets and code 2 below draws, so the two must not be swapped.
    Request(3409, FunctionalSetter(1), std::move(callback));
}

void NetManager::RequestZhanXing(ActionCallback callback) { Request(3409, FunctionalSetter(2), std::move(callback)); }

void NetManager::RequestResourceInfo() { Request(3410, FunctionalSetter(0)); }

// The index says which resource and the count how many, in that order.
void NetManager::RechargeResource(int index, int count) { Request(3410, FunctionalSetter(1, index, count)); }

void NetManager::RequestGoldenCoupons(int rechargeid, std::string_view attachData, ActionCallback callback)
{
    // Takes the same arguments and code as RequestDaiJinQuan below; only the action differs, 3411
    // here and 3440 there.
    Request(3411, FunctionalSetter(0, rechargeid, attachData), std::move(callback));
}

void NetManager::RequestDaiJinQuan(int rechargeid, std::string_view attachData, ActionCallback callback)
{
    Request(3440, FunctionalSetter(0, rechargeid, attachData), std::move(callback));
}

void NetManager::RequestDailyDiscountInfo() { Request(3412, FunctionalSetter(0)); }

void NetManager::PurchaseDailyDiscount(int day, int type) { Request(3412, FunctionalSetter(1, day, type)); }

// The two shop lists have separate actions, 3451 and 3452, and both use code 0.
void NetManager::RequestXunBaoShopItems() { Request(3451, FunctionalSetter(0)); }

void NetManager::RequestAchieveShopItems() { Request(3452, FunctionalSetter(0)); }

void NetManager::RequestSyncPopPurchase() { Request(2540, FunctionalSetter(0)); }

// Code 1 reports one entry by its key, while code 0 above asks for the whole state.
void NetManager::RequestSyncPopPurchasePoped(int keyid) { Request(2540, FunctionalSetter(1, keyid)); }
