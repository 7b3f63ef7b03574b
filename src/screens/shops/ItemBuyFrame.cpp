/*
 * Sets up the purchase of one shop item: works out how many the player may choose, then fills in
 * goods, currency icon and button text. The base frame calls back for the price whenever the count
 * changes.
 */
#include "screens/shops/ItemBuyFrame.h"

#include "tables/room/ItemTables.h"
#include "ui/framework/UIHelp.h"
#include "util/goods/Costs.h"
#include "util/text/FixedText.h"

#include <algorithm>
#include <limits>

void ItemBuyFrame::Open(const BuyItemInfo& info, Callback<int> action)
{
    constexpr int kPaidDiamonds = 13; // an item type
    // Stored before `Begin`, which already draws the price from it.
    _buyItemInfo = info;
    _action = std::move(action);
    const int64_t affordable = info.onePrice > 0 ? info.coins / info.onePrice : 1;
    // A `residueCount` below 1 sets no limit. With 950 coins, a price of 100 and 5 left, 9 are
    // affordable and 5 may be chosen.
    const int64_t most = info.residueCount >= 1 ? std::min<int64_t>(info.residueCount, affordable) : affordable;
    Begin(static_cast<int>(std::clamp<int64_t>(most, 1, std::numeric_limits<int>::max())));
    HideOnClick({ "BT_Close" });
    ShowGoods(info.itemId, false);
    if (TableItem::Instance().GetData(info.itemId)) {
        SetText("FR_Item/LB_Num", "x" + Util::PetMoneyConvert(info.itemCount));
    }
    if (const Maybe<const DataItem> coins = TableItem::Instance().GetData(info.coinsItemId)) {
        UIHelp::UpdateSprite(GetNode(), "FR_Buy/SP_PriceIcon", coins->icon_little);
        SetText(
            "BT_Okay/LB_Button", coins->itemtype == kPaidDiamonds ? Util::FixedText("购买") : Util::FixedText("兑换"));
    }
}

void ItemBuyFrame::RefreshGuildGoodsPrice()
{
    SetText("FR_Buy/LB_Count", Format("{0}/{1}", _buyItemInfo.coins, int64_t { _buyItemInfo.onePrice } * Count()));
}
