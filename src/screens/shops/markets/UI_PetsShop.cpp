/*
 * Sells goods for hair in one tab of the exchange screen. The page listens to UserPetsShopProxy
 * while it shows, asks the service for data and fills the grid with entries. Each entry listens
 * for its own item and opens a panel, shared by the entries, where the count is set and the
 * purchase sent. Renewals are requested by the button, by the countdown's end, or when the due
 * time has already passed.
 */
#include "screens/shops/markets/UI_PetsShop.h"

#include "core/events/Player.h"
#include "features/home/PetsShopManager.h"
#include "net/services/PetsShopService.h"
#include "screens/items/tip/CountField.h"
#include "screens/shops/markets/ExchangePages.h"
#include "settings/ItemSettings.h"
#include "tables/modes/ModeShopTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"

namespace {

// The item must have a table row, as the result is dereferenced unchecked. UI_PetsShop::Refresh
// drops items without one before it fills the entries.
const DataPetsShopItem& PetsShopRow(const UserPetsShopItem& item)
{
    return *TablePetsShopItem::Instance().GetData(item.ItemID);
}

/// Hours, minutes and seconds without whole days, as in "1:2:5".
std::string TimeOfDay(int seconds)
{
    // Whole days fall away: 100000 seconds are 27 hours, 46 minutes and 40 seconds, and read
    // "3:46:40".
    constexpr int kMinute = 60, kHour = 3600, kHours = 24;
    return Format("{0}:{1}:{2}", seconds / kHour % kHours, seconds / kMinute % kMinute, seconds % kMinute);
}

}

void UI_PetsShopItemView::Set(const UserPetsShopItem& item)
{
    // Compared before mItem is overwritten. A mere change to the same item leaves the panel open.
    if (tfrLeftPut && item.ItemID != mItem.ItemID) {
        tfrLeftPut.Hide(); // it offers what this entry had
    }
    mItem = item;
    const DataPetsShopItem& row = PetsShopRow(item);
    const View cell = GetNode();
    Kit::ShowItem(cell["FR_Item"], row.Item_Include);
    cell["LB_Name"].Text(Kit::Words(row.Item_Name));
    cell["LB_Count"].Number(item.BoughtCount);
    Kit::ShowPrice(cell["BT_Buy"], { GameDefines::HairItemId, row.Item_Price });
    cell.Click([this] { BugPanel(); });
}

void UI_PetsShopItemView::OnShopItemChange(const UserPetsShopItem& item)
{
    // Entries all hear of each change, and only the one holding that item redraws.
    if (item.ItemID == mItem.ItemID) {
        Set(item);
    }
}

void UI_PetsShopItemView::BugPanel()
{
    // Climbs the parents until one has the panel, then keeps it, so later clicks skip the search.
    for (Maybe<Node> above = GetNode().Parent(); above && !tfrLeftPut; above = above->Parent()) {
        tfrLeftPut = View(*above).Optional("FR_LeftPut");
    }
    Kit::Pop(tfrLeftPut);
    ExchangeViews::ShowGoods(tfrLeftPut["FR_Left"], PetsShopRow(mItem).Item_Include);
    tfrLeftPut["FR_UnitPrice/LB_Num"].Number(PetsShopRow(mItem).Item_Price);
    // Set anew at each opening, since the panel serves whichever entry was clicked last. It lies
    // outside this entry, hence the owner passed along with the callback.
    tfrLeftPut["BT_Buy"].Click({ this, [this] { Purchase(); } });
    tfrLeftPut["BT_Cancel"].Click([panel = tfrLeftPut] { panel.Hide(); });
    CountField::On(tfrLeftPut["FR_Num"]).Begin(1, mItem.BoughtCount, { this, [this](int count) {
                                                                          GoodPrices(count);
                                                                      } });
}

void UI_PetsShopItemView::GoodPrices(int count)
{
    // Kept for Purchase, which has no other source for the chosen count.
    goodsNum = count;
    tfrLeftPut["FR_Total/LB_Num"].Number(int64_t { PetsShopRow(mItem).Item_Price } * count);
}

void UI_PetsShopItemView::Purchase()
{
    // Having exactly the price is enough. On a shortage the panel stays open, so the player can
    // lower the count.
    if (Kit::Owned(GameDefines::HairItemId) < int64_t { PetsShopRow(mItem).Item_Price } * goodsNum) {
        Kit::Say(Kit::Words("毛发数量不足"));
        return;
    }
    PetsShopService::BuyThing(mItem, goodsNum);
    tfrLeftPut.Hide();
}

void UI_PetsShop::Initialize()
{
    // The button passes true, the timed renewals false.
    Ui("BT_Refresh").Click([this] { Send([] { PetsShopService::RefreshShopList(true); }); });
}

void UI_PetsShop::OnShow()
{
    // Listens before asking, so that the answer to GetShopData can't be missed.
    UserPetsShopProxy::AddListener(*this);
    PetsShopService::GetShopData(false);
    RenewWhenDue();
    RefreshOn({ EID_UpdateGoodData });
}

void UI_PetsShop::OnRefreshTimeChange(DateTime)
{
    RenewWhenDue();
    Refresh();
}

/// The server renews the goods when it is asked to.
void UI_PetsShop::RenewWhenDue()
{
    const DateTime due = UserPetsShopProxy::RefreshTime();
    // A default DateTime means that no due time is known yet, and nothing is requested.
    if (due != DateTime() && due < Util::GetCurrentDateTime()) {
        PetsShopService::RefreshShopList(false);
    }
}

void UI_PetsShop::Refresh()
{
    const std::string refreshes
        = Format("{0}/{1}", UserPetsShopProxy::RefreshCount(), PetsShopManager::GetDailyMaxRefreshCount());
    Ui("FR_Money/LB_Num").Number(Kit::Owned(GameDefines::HairItemId));
    Ui("LB_Times").Text(Kit::Words(PetsShopManager::DefaultRefreshCountStr(), refreshes));
    Kit::Countdown(
        Ui("LB_Time"), UserPetsShopProxy::RefreshTime(), [] { PetsShopService::RefreshShopList(false); },
        [](int seconds) { return Kit::Words(PetsShopManager::DefaultRefreshTimeStr(), TimeOfDay(seconds)); });
    auto items = UserPetsShopProxy::Items();
    std::erase_if(
        items, [](const UserPetsShopItem& item) { return !TablePetsShopItem::Instance().GetData(item.ItemID); });
    // A cell may already carry its entry from an earlier fill and now get another item, which is
    // why Set checks for a changed ItemID.
    Kit::Fill(Ui("FR_Center"), items,
        [](View cell, const UserPetsShopItem& item) { cell.GetNode().GetOrAdd<UI_PetsShopItemView>().Set(item); });
}
