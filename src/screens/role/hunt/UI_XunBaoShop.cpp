/*
 * Lists the rows of TableWeaponShop that carry a full price and turns a click on one into a
 * purchase request. In costArr the first entry is the item to pay with and the second is the
 * amount for one piece. A click checks the amount against what the player owns, then lets a dialog
 * settle the count, and the request is sent from that dialog's callback.
 */
#include "screens/role/hunt/UI_XunBaoShop.h"

#include "core/events/Player.h"
#include "features/HowType.h"
#include "features/home/MainFastShowManager.h"
#include "net/requests/ShopRequests.h"
#include "screens/role/RoleLook.h"
#include "screens/tips/UI_Tips.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Kit.h"
#include "util/text/TextTools.h"

namespace {

constexpr int kShells = 81139; // what is marked as affordable, whichever currency a row names

}

void UI_XunBaoShop::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    MainFastShowManager::Instance().SetTodayXunbaoShopFirstEnter(false);
    RefreshOn({ EID_UpdateGoodData });
    Screen::OnPanelOpen(param);
}

void UI_XunBaoShop::Refresh()
{
    std::vector<const DataWeaponShop*> rows;
    for (const DataWeaponShop& row : TableWeaponShop::Instance().Values()) {
        // Both entries of costArr are read below and again on a click, so a row with fewer than
        // two must not get through.
        if (row.costArr.size() > 1) {
            rows.push_back(&row);
        }
    }
    Kit::Fill(Ui("FR_Shop"), rows, [this](View cell, const DataWeaponShop* row) {
        const Kit::Price price { kShells, row->costArr[1] };
        Kit::ShowItem(cell["FR_Item"], row->itemId, 1);
        cell["LB_ItemName"].Text(Util::GetReplaceStr(Kit::ItemName(row->itemId)));
        const View button = cell["BT_Click"].Dot(Kit::Owned(kShells) >= price.count);
        Kit::ShowPrice(button.Click([this, row] { OnShopItemClick(*row); }), price);
        if (const auto currency = TableItem::Instance().GetData(row->costArr[0])) {
            button["SP_Icon"].Picture(currency->icon_little);
        }
    });
    Kit::ScrollTo(Ui("FR_Shop"));
}

void UI_XunBaoShop::OnShopItemClick(const DataWeaponShop& row)
{
    const BuyItemInfo offer { .itemId = row.itemId,
        .itemCount = 1,
        .onePrice = row.costArr[1],
        .coins = Kit::Owned(row.costArr[0]),
        .coinsItemId = row.costArr[0] };
    // Owning exactly the price is enough: at a price of 100, 100 owned opens the dialog and 99
    // leads to OpenHow.
    if (offer.coins < offer.onePrice) {
        OpenHow(HowType::XunbaoShopCoin);
        return;
    }
    // The callback holds a copy of the id and so needs no reference to row once this method has
    // returned.
    UI_Tips::Instance()->ShowItemBuyParent(offer, { this, [this, id = static_cast<int>(row.shopId)](int count) {
                                                       Send([&] { NetManager::RequestXunbaoShopBuy(id, count); });
                                                   } });
}
