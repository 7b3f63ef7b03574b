#include "net/requests/ServiceRequests.h"

#include "net/requests/Request.h"

void ServiceRequests::RequestSuperMoneyChestInfo() { Request(3401, FunctionalSetter(0)); }

void ServiceRequests::RequestSuperMoneyChest() { Request(3401, FunctionalSetter(1)); }

void ServiceRequests::RequestDailyItems() { Request(3402, FunctionalSetter(0)); }

void ServiceRequests::BuyDailyItem(int id, int count) { Request(3402, FunctionalSetter(1, id, count)); }

void ServiceRequests::RequestMagicStoneDailyInfo() { Request(3403, FunctionalSetter(0)); }

void ServiceRequests::FindMagicMap(int isGuiding, int guideStep)
{
    Request(3403, FunctionalSetter(1, isGuiding, guideStep));
}

void ServiceRequests::BuyMagicCoins(int count) { Request(3403, FunctionalSetter(2, count)); }

void ServiceRequests::UseGoldenCoin(ActionCallback callback)
{
    Request(3403, FunctionalSetter(3), std::move(callback));
}

void ServiceRequests::TakeMagicFindingGift() { Request(3403, FunctionalSetter(4)); }

void ServiceRequests::RequestEvent09Info() { Request(3404, FunctionalSetter(0)); }

void ServiceRequests::TakeEvent09(int id) { Request(3404, FunctionalSetter(1, id)); }

void ServiceRequests::TakeEvent09DailyAward() { Request(3404, FunctionalSetter(2)); }

void ServiceRequests::RequestRandBoxGiftInfo() { Request(3405, FunctionalSetter(0)); }

void ServiceRequests::TakeRandBoxGiftSmall(int id) { Request(3405, FunctionalSetter(1, id)); }

void ServiceRequests::TakeRandBoxGiftBig() { Request(3405, FunctionalSetter(2)); }

void ServiceRequests::RequestTotalBenefits() { Request(3406, FunctionalSetter(0)); }

void ServiceRequests::RequestBenefits(PlayerBenefits benefits, ActionCallback callback)
{
    Request(3406, FunctionalSetter(1, benefits), ForReply(std::move(callback)));
}

void ServiceRequests::GainBenefits(PlayerBenefits benefits, int index, ActionCallback callback)
{
    Request(3406, FunctionalSetter(2, benefits, index), ForReply(std::move(callback)));
}

void ServiceRequests::RequestXunBaoInfo() { Request(3407, FunctionalSetter(0)); }

void ServiceRequests::RequestTakeXunBaoFree() { Request(3407, FunctionalSetter(1)); }

void ServiceRequests::RequestTakeXunBao(int count) { Request(3407, FunctionalSetter(2, count)); }

void ServiceRequests::BuyXunBaoTicket(int count, ActionCallback callback)
{
    Request(3407, FunctionalSetter(3, count), std::move(callback));
}

void ServiceRequests::RequestZhanXingInfo() { Request(3409, FunctionalSetter(0)); }

void ServiceRequests::RechargeZhanXingTickets(ActionCallback callback)
{
    Request(3409, FunctionalSetter(1), std::move(callback));
}

void ServiceRequests::RequestZhanXing(ActionCallback callback)
{
    Request(3409, FunctionalSetter(2), std::move(callback));
}

void ServiceRequests::RequestResourceInfo() { Request(3410, FunctionalSetter(0)); }

void ServiceRequests::RechargeResource(int index, int count) { Request(3410, FunctionalSetter(1, index, count)); }

void ServiceRequests::RequestGoldenCoupons(int rechargeid, std::string_view attachData, ActionCallback callback)
{
    Request(3411, FunctionalSetter(0, rechargeid, attachData), std::move(callback));
}

void ServiceRequests::RequestDaiJinQuan(int rechargeid, std::string_view attachData, ActionCallback callback)
{
    Request(3440, FunctionalSetter(0, rechargeid, attachData), std::move(callback));
}

void ServiceRequests::RequestDailyDiscountInfo() { Request(3412, FunctionalSetter(0)); }

void ServiceRequests::PurchaseDailyDiscount(int day, int type) { Request(3412, FunctionalSetter(1, day, type)); }

void ServiceRequests::RequestXunBaoShopItems() { Request(3451, FunctionalSetter(0)); }

void ServiceRequests::RequestAchieveShopItems() { Request(3452, FunctionalSetter(0)); }

void ServiceRequests::RequestSyncPopPurchase() { Request(2540, FunctionalSetter(0)); }

void ServiceRequests::RequestSyncPopPurchasePoped(int keyid) { Request(2540, FunctionalSetter(1, keyid)); }
