#include "net/requests/PurchaseRequests.h"

#include "net/requests/Request.h"

// With money

void PurchaseRequests::RequestGooglePlayPayKey() { Request(4000); }

void PurchaseRequests::PurchaseByRMBAppStore(int id, std::string_view receipt)
{
    Request(4001, { { "id", id }, { "receipt", receipt } });
}

void PurchaseRequests::PurchaseByRMBWeChat(int id) { Request(4002, { { "purchase_id", id } }); }

void PurchaseRequests::PurchaseByAlipay(int id) { Request(4003, { { "purchase_id", id } }); }

void PurchaseRequests::PurchaseCallBackGooglePlay(std::string_view msg) { Request(4004, { { "purchaseData", msg } }); }

// With the game's currencies

void PurchaseRequests::RequestUnitChest(int index, int type, int skipType, ActionCallback callback)
{
    Request(2129, { { "index", index }, { "type", type }, { "skipType", skipType } }, std::move(callback));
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
