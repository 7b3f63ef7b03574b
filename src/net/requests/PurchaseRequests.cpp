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
    if ((now - last).TotalSeconds() < seconds) {
        return false;
    }
    last = now;
    return true;
}

}

// With money

void PurchaseRequests::BuyRMBItem(int id)
{
    if (TableRecharge::Instance().GetData(id)) {
        PurchaseManager::Instance().Purchase(id);
    }
}

void PurchaseRequests::BuyLevelPackage(int id) { BuyRMBItem(id); }

void PurchaseRequests::BuyTimeLimitGoods(int id) { BuyRMBItem(id); }

void PurchaseRequests::RequestBuyTodayMoneyBoard() { BuyRMBItem(30001); }

void PurchaseRequests::RequestGooglePlayPayKey() { Request(4000); }

void PurchaseRequests::PurchaseByRMBAppStore(int id, std::string_view receipt)
{
    Request(4001, { { "id", id }, { "receipt", receipt } });
}

void PurchaseRequests::PurchaseByRMBWeChat(int id) { Request(4002, { { "purchase_id", id } }); }

void PurchaseRequests::PurchaseByAlipay(int id) { Request(4003, { { "purchase_id", id } }); }

void PurchaseRequests::PurchaseCallBackGooglePlay(std::string_view msg) { Request(4004, { { "purchaseData", msg } }); }

void PurchaseRequests::RequestPayItemGooglePlay(int id)
{
    Request(4005, { { "request_buy_key", std::to_string(id) } });
}

// With the game's currencies

void PurchaseRequests::RequestHeroChest(int count)
{
    static RequestGuard summon;
    const ActionParam param { { "count", count } };
    if (PassCooldown(LastHeroChsetTime, 10)) {
        // After a refusal he can try again at once.
        summon.Send([&] { Request(2771, param); }, [this] { LastHeroChsetTime = {}; });
    }
}

void PurchaseRequests::RequestUnitChest(int index, int type, int skipType, ActionCallback callback)
{
    Request(2129, { { "index", index }, { "type", type }, { "skipType", skipType } }, ForReply(std::move(callback)));
}

void PurchaseRequests::RequestSuperUnitChest(int id, int count)
{
    if (PassCooldown(lastClickChestTime, chestCD)) {
        Request(2133, { { "id", id }, { "counts", count } });
    }
}

void PurchaseRequests::HeroCallBuy(int count) { Request(2641, { { "count", count } }); }

void PurchaseRequests::RequsetRefreshLuckChestHeroIndex(ActionCallback callback)
{
    Request(2151, {}, std::move(callback));
}

void PurchaseRequests::RequestSelectPackageIndex(int idx, ActionCallback callback)
{
    Request(2156, { { "index", idx } }, std::move(callback));
}

void PurchaseRequests::RequestQuickBuy(int16_t funcID, int itemId, int count, int type)
{
    Request(2550, FunctionalSetter(funcID, itemId, count, type));
}
