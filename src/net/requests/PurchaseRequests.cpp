/*
 * Starts store payments and buys chests and packs with the game's currencies. Purchases by item id
 * go through BuyRMBItem to PurchaseManager, while keys, receipts and store data go to the server
 * as requests. The two chest calls with a cooldown share PassCooldown but keep separate times, so
 * one doesn't hold up the other.
 */
#include "net/requests/PurchaseRequests.h"

#include "net/RequestGuard.h"
#include "net/requests/Request.h"
#include "platform/PurchaseManager.h"
#include "tables/shops/RechargeTables.h"
#include "util/Time.h"

namespace {

/// Whether enough time has passed since `last`, which then is now.
bool PassCooldown(DateTime& last, float seconds)
{
    const DateTime now = Util::GetCurrentDateTime();
    // With a 10 second wait and a last pass at 12:00:00, a call at 12:00:09 fails and one at
    // 12:00:10 passes.
    if ((now - last).TotalSeconds() < seconds) {
        return false;
    }
    // The time moves only on a pass, so repeated early tries don't lengthen the wait.
    last = now;
    return true;
}

}

// With money

void NetManager::BuyRMBItem(int id)
{
    // An id that isn't in the recharge table is dropped silently, and no purchase starts.
    if (TableRecharge::Instance().GetData(id)) {
        PurchaseManager::Instance().Purchase(id);
    }
}

void NetManager::BuyLevelPackage(int id) { BuyRMBItem(id); }

void NetManager::BuyTimeLimitGoods(int id) { BuyRMBItem(id); }

void NetManager::RequestBuyTodayMoneyBoard() { BuyRMBItem(30001); }

void NetManager::RequestGooglePlayPayKey() { Request(4000); }

void NetManager::PurchaseByRMBAppStore(int id, std::string_view receipt)
{
    Request(4001, { { "id", id }, { "receipt", receipt } });
}

void NetManager::PurchaseByRMBWeChat(int id) { Request(4002, { { "purchase_id", id } }); }

void NetManager::PurchaseByAlipay(int id) { Request(4003, { { "purchase_id", id } }); }

void NetManager::PurchaseCallBackGooglePlay(std::string_view msg) { Request(4004, { { "purchaseData", msg } }); }

void NetManager::RequestPayItemGooglePlay(int id) { Request(4005, { { "request_buy_key", std::to_string(id) } }); }

// With the game's currencies

void NetManager::RequestHeroChest(int count)
{
    // Static, so every call shares one guard; a local one would forget the request before it.
    static RequestGuard summon;
    const ActionParam param { { "count", count } };
    if (PassCooldown(LastHeroChsetTime, 10)) {
        summon.Send(
            [&] { Request(2771, param); }, [] { LastHeroChsetTime = {}; }); // after a refusal he can try again at once
    }
}

void NetManager::RequestUnitChest(int index, int type, int skipType, ActionCallback callback)
{
    Request(2129, { { "index", index }, { "type", type }, { "skipType", skipType } }, ForReply(std::move(callback)));
}

void NetManager::RequestSuperUnitChest(int id, int count)
{
    // The wait is read from chestCD on each call, so a change to it applies at once. A call that
    // comes too early is dropped without a message.
    if (PassCooldown(lastClickChestTime, chestCD)) {
        Request(2133, { { "id", id }, { "counts", count } });
    }
}

void NetManager::HeroCallBuy(int count) { Request(2641, { { "count", count } }); }

void NetManager::RequsetRefreshLuckChestHeroIndex(ActionCallback callback) { Request(2151, {}, std::move(callback)); }

void NetManager::RequestSelectPackageIndex(int idx, ActionCallback callback)
{
    Request(2156, { { "index", idx } }, std::move(callback));
}

void NetManager::RequestQuickBuy(int16_t funcID, int itemId, int count, int type)
{
    Request(2550, FunctionalSetter(funcID, itemId, count, type));
}
