/*
 * Declares the shop and event requests, grouped by service: first the call that asks for a
 * service's state, then those that act on it. The function codes stay in the source file, so
 * callers choose an operation by calling the matching function. Replies come back through the
 * optional callbacks or the general handling of the action.
 */
#pragma once

#include "core/player/PlayerEnums.h"
#include "net/Forward.h"

#include <string_view>

/// Shop and event services: one action each, told apart by a function code.
namespace NetManager {

void RequestSuperMoneyChestInfo();
void RequestSuperMoneyChest();
void RequestDailyItems();
void BuyDailyItem(int id, int count);
void RequestMagicStoneDailyInfo();
void FindMagicMap(int isGuiding, int guideStep);
void BuyMagicCoins(int count);
void UseGoldenCoin(ActionCallback callback = {});
void TakeMagicFindingGift();
void RequestEvent09Info();
void TakeEvent09(int id);
void TakeEvent09DailyAward();
void RequestRandBoxGiftInfo();
void TakeRandBoxGiftSmall(int id);
void TakeRandBoxGiftBig();
void RequestTotalBenefits();
// The callback runs for this request's reply alone, as do those of GainBenefits and
// BuyXunBaoTicket; the other callbacks here can also run on server pushes.
void RequestBenefits(PlayerBenefits benefits, ActionCallback callback = {});
void GainBenefits(PlayerBenefits benefits, int index, ActionCallback callback = {});
void RequestXunBaoInfo();
void RequestTakeXunBaoFree();
void RequestTakeXunBao(int count);
void BuyXunBaoTicket(int count, ActionCallback callback = {});
void RequestZhanXingInfo();
void RechargeZhanXingTickets(ActionCallback callback = {});
void RequestZhanXing(ActionCallback callback = {});
void RequestResourceInfo();
void RechargeResource(int index, int count);
// The recharge id and attachData are passed on unchanged and unchecked.
void RequestGoldenCoupons(int rechargeid, std::string_view attachData, ActionCallback callback = {});
void RequestDaiJinQuan(int rechargeid, std::string_view attachData, ActionCallback callback = {});
void RequestDailyDiscountInfo();
void PurchaseDailyDiscount(int day, int type);
void RequestXunBaoShopItems();
void RequestAchieveShopItems();
void RequestSyncPopPurchase();
void RequestSyncPopPurchasePoped(int keyid);

}
