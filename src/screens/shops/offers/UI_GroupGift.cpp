/*
 * Sells offers of five items and lets the buyer pick one of them. Refresh decides between two
 * pages: a pending choice, marked by a GroupGiftToSelectID other than 0, comes first; otherwise
 * the offer at curIndex is shown while it is on sale, and with neither the screen closes. The
 * arrows move curIndex, while the change event resets both indices and draws again. Purchases go
 * to PurchaseManager, and the picked item goes out through Send.
 */
#include "screens/shops/offers/UI_GroupGift.h"

#include "core/events/Shops.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerShops.h"
#include "net/requests/GiftRequests.h"
#include "platform/PurchaseManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/GiftTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Costs.h"

namespace {

constexpr int kGroupProducts = 6000; // an offer's product is its id plus this

IntLists ChoicesOf(const DataGroupGift& row)
{
    IntLists choices { row.item1, row.item2, row.item3, row.item4, row.item5 };
    for (Ints& choice : choices) {
        // Brings each entry to exactly an item and a count, since ShowGroupItem reads both
        // unchecked; a short entry {7} becomes {7, 0}.
        choice.resize(2);
    }
    return choices;
}

void ShowGroupItem(const View& cell, const Ints& item)
{
    Kit::ShowItem(cell["FR_Item_Prefab"], item[0], item[1]);
    cell["LB_Name"].Text(Kit::ItemName(item[0]));
}

std::string GroupTimeLeft(int seconds)
{
    constexpr int kHours = 20465, kMinutes = 20466, kSeconds = 20467;
    // Only the largest unit is named, rounded down: 7300 seconds read as 2 hours and 150 as 2
    // minutes. The bounds are exclusive, so exactly 3600 reads as 60 minutes and exactly 60 as 60
    // seconds.
    return seconds > 3600 ? Kit::Words(kHours, seconds / 3600)
        : seconds > 60    ? Kit::Words(kMinutes, seconds / 60)
                          : Kit::Words(kSeconds, seconds);
}

void ReportGroupChoice(int itemId)
{
    constexpr int kAnimal = 2, kBoard = 3;
    const auto item = TableItem::Instance().GetData(itemId);
    // An item without a table row gets type 0 and so falls to the last case below, where item is
    // not dereferenced.
    const int type = item ? item->itemtype : 0;
    QoDataAnalyticsManager::Instance().OnEvent(type == kAnimal ? Format("UI_Choose_Group_Gift_Animal_{0}", item->itemId)
            : type == kBoard                                   ? Format("UI_Choose_Group_Gift_Board_{0}", item->itemId)
                                                               : "UI_Choose_Group_Gift_Diamond");
}

}

void UI_GroupGift::Initialize()
{
    Ui("BT_Last").Click([this] { OnClickLast(); });
    Ui("BT_Next").Click([this] { OnClickNext(); });
}

void UI_GroupGift::OnClickLast()
{
    // ShowOffer hides this button at the first offer, which keeps the index from falling below 0.
    --curIndex;
    Refresh();
}

void UI_GroupGift::OnClickNext()
{
    ++curIndex;
    Refresh();
}

void UI_GroupGift::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    PlayerDaily::Instance().HasShowGroupGift = true;
    for (const auto& offer : PlayerShops::Instance().groupGiftList) {
        QoDataAnalyticsManager::Instance().OnEvent(Format("UI_Show_Group_Gift_{0}", offer->id));
    }
    Listen<&UI_GroupGift::OnChange>(EID_RefreshGroupGift);
    UIBasicPanel::OnPanelOpen(param);
    // The first drawing comes through OnChange, so that both indices are set before Refresh reads
    // them.
    OnChange();
}

void UI_GroupGift::OnChange()
{
    // Starts at the last offer; an empty list gives -1, which Refresh takes as no offer.
    curIndex = static_cast<int>(PlayerShops::Instance().groupGiftList.size()) - 1;
    lastSelectIndex = 0;
    Refresh();
}

void UI_GroupGift::Refresh()
{
    const PlayerShops& player = PlayerShops::Instance();
    const auto& offers = player.groupGiftList;
    const bool choosing = player.GroupGiftToSelectID != 0;
    const Ptr<GroupGiftData> offer
        = curIndex >= 0 && curIndex < std::ssize(offers) ? offers[static_cast<size_t>(curIndex)] : nullptr;
    // The difference is negative while the end of the offer still lies ahead.
    const bool isOnSale = offer && Util::GetDeltaTime(offer->timeLimitDate) < 0;
    // Id 0 is the case of nothing on sale and must have no table row: the lookup then fails, the
    // screen closes, and ShowOffer below is reached only with a valid offer.
    const auto row = TableGroupGift::Instance().GetData(choosing ? player.GroupGiftToSelectID
            : isOnSale                                           ? offer->id
                                                                 : 0);
    if (!row) {
        Close();
        return;
    }
    // The stars are the hundreds of the id, so 302 gives 3.
    Kit::ShowStars(Ui("FR_Title"), static_cast<int>(row->id) / 100);
    Ui("FR_GroupGift").Show(!choosing);
    Ui("FR_GroupSelect").Show(choosing);
    choosing ? ShowChoice(*row) : ShowOffer(*row, offer->timeLimitDate);
}

void UI_GroupGift::ShowOffer(const DataGroupGift& row, int64_t end)
{
    constexpr int kBonus = 20464;
    const View page = Ui("FR_GroupGift");
    const int product = static_cast<int>(row.id) + kGroupProducts;
    page["LB_Choose"].Text(Kit::Words(kBonus, Util::PetMoneyConvert(row.awardBanana)));
    Kit::Fill(page["FR_Items"], ChoicesOf(row), ShowGroupItem);
    page["BT_Last"].Show(curIndex > 0);
    page["BT_Next"].Show(curIndex + 1 < std::ssize(PlayerShops::Instance().groupGiftList));
    page["BT_Buy"].Text(PurchaseManager::PriceText(product)).Click([product] {
        PurchaseManager::Instance().Purchase(product);
    });
    Kit::Countdown(page["FR_Time"], DateTime(end), [this] { Close(); }, GroupTimeLeft);
}

void UI_GroupGift::ShowChoice(const DataGroupGift& row)
{
    const View page = Ui("FR_GroupSelect");
    const IntLists choices = ChoicesOf(row);
    Kit::Fill(page["FR_Items"], choices, [this](View cell, const Ints& item, int index) {
        ShowGroupItem(cell, item);
        cell["FR_Selected"].Show(index == lastSelectIndex);
        // Refreshing moves the mark and also binds BT_Buy anew, whose handler holds a copy of the
        // picked item's id for the report.
        const auto pick = [this, index] {
            lastSelectIndex = index;
            Refresh();
        };
        cell["BT_Pick"].Click(pick);
        cell["FR_Item_Prefab"].Click(pick);
    });
    page["BT_Buy"].Click(
        [this, id = static_cast<int>(row.id), item = choices[static_cast<size_t>(lastSelectIndex)][0]] {
            ReportGroupChoice(item);
            Send([&] { NetManager::GetGroupGiftAward(id, lastSelectIndex); });
        });
}
