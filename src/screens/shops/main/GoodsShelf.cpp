/*
 * Lays out the day's goods in two rows, with a waiting gift in front and locked places behind, and
 * runs the button that exchanges the goods for new ones. `GoodsShelf::Refresh` rebuilds the cells
 * from `MainShop` whenever a purchase, a refresh, a gift or the VIP state changes. Clicks on goods
 * and gift lead to the shop's details. `GoodsRefresher` shows the fee and the countdown to the
 * next day.
 */
#include "core/events/Shops.h"
#include "features/shops/stores/MainShop.h"
#include "net/requests/ShopRequests.h"
#include "screens/shops/main/ShopDetails.h"
#include "screens/shops/main/ShopSections.h"
#include "screens/shops/main/ShopViews.h"
#include "screens/shops/main/UI_ShopNew.h"
#include "settings/GameDefines.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/ShopTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/text/TextTools.h"
#include "util/text/TimeText.h"

namespace {

constexpr size_t kGoodsCells = 8;

}

void ShopCells::Place(View cell, int index, float left)
{
    constexpr float kHalfRow = 122;
    // Cells fill column by column, the even index above and the odd one below. Index 5 lies in
    // column 2, in the lower row, with its centre 2.5 steps from the rim.
    const int column = index / 2;
    cell.Show().GetNode().SetPosition(
        { left + kRim + (static_cast<float>(column) + 0.5f) * kStep, index % 2 == 0 ? kHalfRow : -kHalfRow });
}

float GoodsShelf::Width()
{
    const size_t cells = MainShop::GetSortCanBuyShopList().size() + MainShop::LockedPlaces().size();
    // Has to count as `Refresh` places: 6 goods and 4 locked places are cut to 8 cells, and a
    // waiting gift makes 9.
    return ShopCells::Width(std::min(cells, kGoodsCells) + (MainShop::WaitingGift() ? 1 : 0));
}

void GoodsShelf::OnShow()
{
    RefreshOn({ EID_ShopBuySucc, EID_RefreshShopTimesChanged, EID_RefreshGiftUI, EID_PurchaseVIPInfoChanged });
}

void GoodsShelf::Refresh()
{
    constexpr int kNeedsVip = 530328;
    // Counts the cells placed so far, not the cell numbers, so a gift takes place 0 and pushes the
    // goods on by one.
    int position = 0;
    const auto gift = MainShop::WaitingGift();
    if (const View cell = Ui("FR_UnitPerfab_Free").Show(static_cast<bool>(gift)); cell.Shown()) {
        ShopCells::Place(cell, position++);
        ShowGift(cell, *gift);
    }
    const auto goods = MainShop::GetSortCanBuyShopList();
    const Ints locked = MainShop::LockedPlaces();
    for (size_t i = 0; i < kGoodsCells; ++i) {
        // Hidden first, and shown again by `Place` only if there is something for it; cells beyond
        // goods and locked places stay hidden.
        const View cell = Ui(Format("FR_UnitPerfab_{0}", i + 1)).Hide();
        if (i >= goods.size() + locked.size()) {
            continue;
        }
        ShopCells::Place(cell, position++);
        cell["FR_Open"].Show(i < goods.size());
        if (cell["FR_Locked"].Show(i >= goods.size()).Shown()) {
            // Locked places follow the goods: with 5 goods, i = 6 reads the second entry of
            // `locked`.
            cell["FR_Locked/LB_Price"].Text(
                GameDefines::APPLE_AUDIT ? Kit::Words("未解锁") : Kit::Words(kNeedsVip, locked[i - goods.size()]));
            // Clears the click, since the same cell may have held goods at an earlier refresh.
            cell.Click({});
        } else {
            ShowGoods(cell, goods[i]);
        }
    }
}

void GoodsShelf::ShowGift(View cell, const DataGift& gift)
{
    cell.Dot(true);
    if (const auto item = TableItem::Instance().GetData(gift.item_id)) {
        Kit::ShowIcon(cell["FR_Item"], item->icon, item->itemColor);
    }
    cell["FR_Item/LB_Num"].Text(Kit::Words(gift.Des_id, Util::PetMoneyConvert(gift.counts)));
    cell["LB_Name"].Text(Kit::Words(gift.name_id, Util::PetMoneyConvert(gift.counts)));
    cell.Click([this] { Owner<UI_ShopNew>().Details().ShowGift(); });
}

void GoodsShelf::ShowGoods(View cell, const ShopGoodsSortInfo& goods)
{
    const DataShopRandom& row = *TableShopRandom::Instance().GetData(goods.id);
    const bool bought = goods.BuyTimesToday > 0;
    Kit::ShowIcon(cell["FR_Item"], row.item_pic, row.rarity);
    cell["FR_Item/LB_Num"].Text(Format("x{0}", MainShop::GoodsCount(row)));
    cell["LB_Name"].Text(Util::GetReplaceStr(Kit::Words(row.name_id)));
    Kit::ShowPrice(
        cell["BT_Buy"].Show(!bought), { ShopViews::CurrencyOf(row.priceType), MainShop::GetGoodsPrice(row) });
    cell["LB_Finish"].Show(bought);
    cell["SP_Mask"].Show(bought);
    if (cell["FR_Value"].Show(EShopItemType::IsWhole(row.type) || EShopItemType::IsPieces(row.type)).Shown()) {
        const auto [owned, needed] = MainShop::ProgressOf(row);
        // Without a needed number only the owned count is written, such as "3" in place of "3/10".
        Kit::ShowProgress(cell["FR_Value"], owned, needed, needed > 0 ? "{0}/{1}" : "{0}");
    }
    // The index is copied, because `goods` refers to a list that is gone once `Refresh` returns.
    cell.Click([this, bought, index = goods.index] {
        if (!bought) {
            Owner<UI_ShopNew>().Details().ShowGoods(index);
        }
    });
}

void GoodsRefresher::OnShow() { RefreshOn({ EID_RefreshShopTimesChanged }); }

void GoodsRefresher::Refresh()
{
    static constexpr int kQuestion = 530352;
    const int fee = MainShop::RefreshFee();
    // A negative fee means that no refresh can be had now, and the other button takes the place of
    // the priced one.
    Ui("BT_CantRefresh").Show(fee < 0);
    Kit::ShowPrice(Ui("BT_Refresh").Show(fee >= 0), { Kit::kDiamonds, fee }, [this, fee] {
        const Callback<> refresh(this, [this] { Send([] { NetManager::RequestRefreshShop(); }); });
        // Only a refresh that costs diamonds is asked about; at a fee of 0 the request goes out at
        // once.
        fee > 0 ? Kit::Ask(Kit::Words(kQuestion, fee), refresh) : refresh();
    });
    // When the next game day comes, `Refresh` runs again, which reads the new fee and starts the
    // next countdown.
    Kit::Countdown(
        Ui("LB_Time"), Util::GameDay().AddDays(1), [this] { Refresh(); },
        [](int seconds) { return Kit::Words("{0}后刷新", Util::GetTime(seconds)); });
}
