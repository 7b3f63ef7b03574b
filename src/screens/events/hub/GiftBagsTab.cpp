/*
 * Shows one kind of goods at a time: bags of the day, week or month, diamond packs or vouchers.
 * The choice lives in UI_Event's selectSaleType; SelectedKind turns it into a kind that can be
 * shown, and a refresh redraws the buttons and that one list from it. PurchasesLeft is the shared
 * measure of what can still be bought, read for the list, the cells and both steps of a purchase.
 * Free bags are requested at once, while paid ones pass through a confirmation box.
 */
#include "screens/events/hub/GiftBagsTab.h"

#include "core/events/Shops.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerShops.h"
#include "engine/controls/ScrollView.h"
#include "engine/layout/Layout.h"
#include "features/events/EventData.h"
#include "features/home/NoticeManager.h"
#include "net/requests/PurchaseRequests.h"
#include "net/requests/ShopRequests.h"
#include "platform/PurchaseManager.h"
#include "screens/events/UI_Event.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/RechargeTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Vip.h"
#include "util/text/TimeText.h"

namespace {

// Listed in the order of Kind, which starts at 1. Loops count up from kDay alongside the names, so
// a button out of place would select and mark the wrong kind.
constexpr std::string_view kKindButtons[]
    = { "Select_Day", "Select_Week", "Select_Month", "Select_Diamond", "Select_RMBPoint" };

constexpr const char* kLimitShopDoors[] = { "BT_LimitShop", "BT_LimitShopAlone" }; // below the bags; without them

// GetSaleBoughtCount serves here as the number still left. Negative counts and unknown bags both
// give 0, so callers treat them as sold out.
int PurchasesLeft(int bagId)
{
    const auto bag = TableSaleGiftBag::Instance().GetData(bagId);
    return bag ? std::max(EventData::Instance().GetSaleBoughtCount(*bag), 0) : 0;
}

bool SortSaleGiftBag(const DataSaleGiftBag* a, const DataSaleGiftBag* b) { return a->sortIndex < b->sortIndex; }

/// Of a chain, the next bag shows once the one before is sold out, and takes the first one's place.
std::vector<const DataSaleGiftBag*> ListedBags(int kind)
{
    const TableSaleGiftBag& table = TableSaleGiftBag::Instance();
    std::vector<const DataSaleGiftBag*> bags = table.GetListByType(kind, PlayerLevel::Instance().Level);
    // Say bag B requests bag A. While A has purchases left, B is dropped; once A is at 0, A is
    // dropped because another bag requests it, and B appears.
    std::erase_if(bags, [&](const DataSaleGiftBag* bag) {
        const auto id = static_cast<int>(bag->id);
        return bag->request != 0 ? PurchasesLeft(bag->request) > 0
                                 : PurchasesLeft(id) == 0 && table.IsHaveRequestData(kind, id);
    });
    std::ranges::stable_sort(bags, SortSaleGiftBag);
    return bags;
}

// The result is always a later day: with Sunday as 0, a Monday gives 7 - 0 = 7 days, a Wednesday 7
// - 2 = 5 and a Sunday 7 - 6 = 1.
DateTime GetNextMondayTime(DateTime today) { return today.AddDays(7 - (static_cast<int>(today.DayOfWeek()) + 6) % 7); }
// Going back to the first before adding the month avoids days that the next month lacks: 31
// January becomes 1 January, then 1 February.
DateTime GetNextMonthTime(DateTime today) { return today.AddDays(1 - today.Day()).AddMonths(1); }

void ShowPack(const View& cell, const DataRecharge& pack, int amount)
{
    const auto id = static_cast<int>(pack.id);
    cell["SP_Pack"].Picture(pack.icon);
    cell["LB_Gain"].Text(Format("x{0}", amount));
    cell["BT_Buy"].Text(PurchaseManager::PriceText(id)).Click([id] { NetManager::BuyRMBItem(id); });
}

}

// Counting from the logic refresh time, not from now itself, keeps the hour of that refresh in the
// result.
DateTime GiftBagsTab::NextRenewal(Kind kind, DateTime now)
{
    const DateTime today = Util::GetLogicRefreshTime(now);
    return kind == kWeek ? GetNextMondayTime(today) : kind == kMonth ? GetNextMonthTime(today) : today.AddDays(1);
}

void GiftBagsTab::Initialize()
{
    for (int kind = kDay; const std::string_view button : kKindButtons) {
        // The kind is captured by value, so each button keeps its own number while the loop counts
        // on.
        Ui(button).Click([this, kind] {
            Owner<UI_Event>().selectSaleType = kind;
            Refresh();
        });
        ++kind;
    }
    _bags = Ui("Bags");
    _moreArrow = Ui("BT_Arrow").Click([this] { Kit::ScrollTo(_bags, _listedBags - 1); });
    for (const char* door : kLimitShopDoors) {
        Ui(door).Click([] { OpenScreen(UIID_TimeLimitShop); });
    }
}

void GiftBagsTab::OnShow()
{
    for (const char* door : kLimitShopDoors) {
        NoticeManager::Instance().RegisterTransform(&Ui(door).GetNode(), NoticeType::limitShop);
    }
    Listen(EID_RefreshTimeLimitShopUI, [this] {
        NoticeManager::Instance().RefreshNotice();
        Refresh();
    });
}

// Diamonds and vouchers do not depend on the sale shop; while that is closed, a chosen week falls
// back to diamonds. While it is open, an unset or unknown choice means the day's bags.
GiftBagsTab::Kind GiftBagsTab::SelectedKind() const
{
    const int chosen = Owner<UI_Event>().selectSaleType;
    if (chosen == kDiamonds || chosen == kVouchers) {
        return static_cast<Kind>(chosen);
    }
    if (!EventData::Instance().IsSaleShopActive()) {
        return kDiamonds;
    }
    return chosen == kWeek || chosen == kMonth ? static_cast<Kind>(chosen) : kDay;
}

void GiftBagsTab::RefreshSaleGiftBag()
{
    const Kind kind = SelectedKind();
    Ui("FR_BuyDetail").Hide();
    ShowSaleTypeUI(kind);
    ShowSaleListUI(kind);
}

void GiftBagsTab::ShowSaleTypeUI(Kind kind)
{
    const EventData& events = EventData::Instance();
    Ui("Select_Day").Show(events.IsSaleShopActive()).Dot(events.CanGetSaleDayFreeGift());
    Ui("Select_Week").Show(events.IsSaleShopActive()).Dot(events.CanGetSaleWeekFreeGift());
    Ui("Select_Month").Show(events.IsSaleShopActive()).Dot(events.CanGetSaleMonthFreeGift());
    Ui("Select_RMBPoint").Show(Util::GetVipPowerValueInt(Util::Power17_DaiJinJuan) > 0);
    const bool limitShop = !PlayerShops::Instance().timeLimitShopList.empty();
    Ui("BT_LimitShop").Show(limitShop);
    Ui("BT_LimitShopAlone").Show(limitShop && !events.IsSaleShopActive());
    Ui("FR_Kinds").Get<Layout>()->Reposition();
    for (int each = kDay; const std::string_view button : kKindButtons) {
        Ui(button)["SP_Selected"].Show(each++ == kind);
    }
}

void GiftBagsTab::ShowSaleListUI(Kind kind)
{
    // Relies on the three bag kinds coming before kDiamonds in Kind.
    Ui("FR_Bags").Show(kind < kDiamonds);
    Ui("FR_Diamond").Show(kind == kDiamonds);
    Ui("FR_RMBPoint").Show(kind == kVouchers);
    kind == kDiamonds ? ShowDiamonds() : kind == kVouchers ? ShowVouchers() : ShowBags(kind);
}

void GiftBagsTab::OnFrame()
{
    constexpr int kBagsInView = 4;
    _moreArrow.Show(_listedBags > kBagsInView && _bags["Scrollview"].Get<ScrollView>()->DragAmount().x < 0.8f);
}

void GiftBagsTab::ShowSaleNextTime(Kind kind)
{
    constexpr int kSecondsOfDay = 86400;
    Kit::Countdown(Ui("TimeLabel"), NextRenewal(kind, Util::GetCurrentDateTime()), { this, [this] { Refresh(); } },
        [](int left) { return left > kSecondsOfDay ? Util::GetTime03Simple03(left) : Util::GetTime06(left); });
}

void GiftBagsTab::ShowBags(Kind kind)
{
    ShowSaleNextTime(kind);
    const std::vector<const DataSaleGiftBag*> bags = ListedBags(kind);
    _listedBags = static_cast<int>(bags.size());
    Kit::Fill(_bags, bags, [this](View cell, const DataSaleGiftBag* bag) { ShowBag(cell, *bag); });
    // Only a change of kind scrolls back to the start, so a refresh after a purchase does not send
    // the player there.
    if (std::exchange(_listedKind, kind) != kind) {
        Kit::ScrollTo(_bags);
    }
}

void GiftBagsTab::ShowBag(View cell, const DataSaleGiftBag& bag)
{
    constexpr int kFree = 1207, kCountLeft = 50230001;
    const auto id = static_cast<int>(bag.id);
    const int left = PurchasesLeft(id);
    const bool isFree = bag.price < 1;
    const auto buy = [this, id] { OnSaleBuyClick(id); };
    cell.Tint(left > 0 ? "white" : "stone-light").Click(buy);
    // The hundreds of an id choose the picture: a paid bag 203 gets shop-bag-2, while a free bag
    // gets shop-bag-0.
    cell["SP_Bag"].Picture(Format("shop-bag-{0}", isFree ? 0 : id / 100));
    cell["LB_LimitCount"].Text(Kit::Words(kCountLeft, left, bag.limitBuyNum));
    Kit::ShowItems(cell["Grid"], bag.rewardList);
    cell["BT_Buy"]
        .Text(isFree ? Kit::Words(kFree) : PurchaseManager::PriceText(id))
        .Click(buy)
        .Enable(left > 0)
        .Dot(isFree && left > 0);
}

void GiftBagsTab::ShowDiamonds()
{
    const auto bought = static_cast<uint32_t>(PlayerShops::Instance().CoinFirstBuyNumber);
    Kit::Fill(Ui("FR_Diamond"), TableRecharge::Instance().GetRMBToDiamondList(),
        [bought](View cell, const DataRecharge* pack, int index) {
            ShowPack(cell, *pack, pack->gain);
            // Bit index + 1 tells that a pack was bought before: a value of 2 hides the mark on
            // the first pack only. From index 31 on, the bit would lie outside the 32 bits, where
            // shifting is undefined, so the mark simply shows.
            cell["FR_First"].Show(index >= 31 || (bought >> (index + 1) & 1) == 0);
        });
}

void GiftBagsTab::ShowVouchers()
{
    std::vector<const DataRecharge*> packs;
    for (const int id : PurchaseManager::kVoucherProducts) {
        if (const auto pack = TableRecharge::Instance().GetData(id)) {
            packs.push_back(&*pack);
        }
    }
    Kit::Fill(Ui("FR_RMBPoint"), packs,
        [](View cell, const DataRecharge* pack) { ShowPack(cell, *pack, static_cast<int>(pack->cost)); });
}

void GiftBagsTab::OnSaleBuyClick(int id)
{
    // An unknown id has no purchases left either, so past this check the table row exists and can
    // be dereferenced.
    if (PurchasesLeft(id) == 0) {
        return;
    }
    if (const DataSaleGiftBag& bag = *TableSaleGiftBag::Instance().GetData(id); bag.price >= 1) {
        ShowSaleDetailUI(bag);
    } else {
        Send([id] { NetManager::RequestSaleFreeGet(id); });
    }
}

void GiftBagsTab::ShowSaleDetailUI(const DataSaleGiftBag& bag)
{
    const auto id = static_cast<int>(bag.id);
    const auto product = TableRecharge::Instance().GetData(id);
    const std::string price = product ? ToText(product->cost) : ToText(bag.price);
    const View box = Ui("FR_BuyDetail");
    box["LB_Title"].Text(id / 100 == kDay ? Kit::Words("{0}元日礼包", price)
            : id / 100 == kWeek           ? Kit::Words("{0}元周礼包", price)
                                          : Kit::Words("{0}元月礼包", price));
    box["LB_CanBuy"].Text(Kit::Words("还可购买{0}次", PurchasesLeft(id)));
    Kit::ShowItems(box["Grid"], bag.rewardList);
    box["BT_Cancel"].Click([box] { box.Hide(); });
    box["BT_Ok"].Text(PurchaseManager::PriceText(id)).Click([box, id] {
        // The box may have stood open while the count changed, so it is asked again before the
        // payment starts.
        if (PurchasesLeft(id) == 0) {
            Kit::Say(Kit::Words("已达限购最大次数"));
            return;
        }
        box.Hide();
        PurchaseManager::Instance().Purchase(id);
    });
    Kit::Pop(box);
}
