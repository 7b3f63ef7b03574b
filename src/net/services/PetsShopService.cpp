/*
 * Sends the pets' shop requests, all under 2550, where the first value picks the action: 10 buys,
 * 11 fetches and 12 refreshes.
 */
#include "net/services/PetsShopService.h"

#include "net/requests/Request.h"
#include "net/services/UserPetsShopProxy.h"
#include "settings/ItemSettings.h"
#include "tables/modes/ModeShopTables.h"
#include "ui/widgets/FloatWord.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"

void PetsShopService::GetShopData(bool isGuide) { Request(2550, FunctionalSetter(11, isGuide)); }

void PetsShopService::RefreshShopList(bool userRefeshCount)
{
    // Only a refresh that uses up the count is held back; the other kind goes out even at 0.
    if (userRefeshCount && UserPetsShopProxy::RefreshCount() == 0) {
        FloatWord::text(Util::FixedText("今日刷新次数已用完"));
        return;
    }
    Request(2550, FunctionalSetter(12, userRefeshCount));
}

void PetsShopService::BuyThing(const UserPetsShopItem& item, int count)
{
    const auto row = TablePetsShopItem::Instance().GetData(item.ItemID);
    if (!row) {
        return;
    }
    if (Util::GetGoodCountByItemId(GameDefines::HairItemId) < row->Item_Price) {
        FloatWord::text(Util::FixedText("没有足够的毛发来购买此商品"));
    } else if (item.BoughtCount == 0) {
        // BoughtCount holds the purchases still allowed, so 0 means the limit is reached.
        FloatWord::text(Util::FixedText("购买次数已到上限"));
    } else {
        Request(2550, FunctionalSetter(10, item.ItemID, count));
    }
}
