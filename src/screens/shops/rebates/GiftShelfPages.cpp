/*
 * Shows shelves of gift bags and handles taking the free ones and buying the rest. OpenServerPage
 * and LimitShopPage supply the gifts, the bought counts and the free request, while GiftShelfPage
 * does the drawing and the clicks. Refresh passes its gifts to ShowGifts, which orders them and
 * draws a card for each. A free gift is requested straight from its card; a paid one passes the
 * level check, then the detail box, and only there reaches PurchaseManager.
 */
#include "core/player/PlayerLevel.h"
#include "features/events/EventData.h"
#include "features/shops/stores/ShopPrices.h"
#include "net/ActionParam.h"
#include "net/requests/ShopRequests.h"
#include "platform/PurchaseManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/shops/rebates/RebatePages.h"
#include "tables/collections/BeastTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EventGroups.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/ShopTables.h"
#include "ui/kit/Kit.h"
#include "util/text/TimeText.h"

namespace {

// Used both on the card and in the refusal after a click, so the player reads the same level
// requirement in both places.
constexpr int kGiftLevelText = 20061;

/// An animal's or a beast's own picture, else the item's icon.
std::string LargePictureOf(int itemId)
{
    constexpr int kBeastItem = 107;
    const auto item = TableItem::Instance().GetData(itemId);
    if (!item) {
        return "icon-gift";
    }
    if (item->itemtype == EShopItemType::actor) {
        const auto animal = TableShopItem::Instance().GetDataBuyTypeAndID(EShopItemType::actor, item->itemId);
        return animal && !animal->icon.empty() ? animal->icon.front() : item->icon;
    }
    const auto beast = item->itemtype == kBeastItem ? TableBeastDetail::Instance().GetData(item->itemId) : nullptr;
    return beast ? beast->beastIcon : item->icon;
}

/// A featured gift shows off its prize; a plain one lays out what it holds.
void ShowGiftContents(const View& card, const Rebates::Gift& gift)
{
    // Both layouts are switched on every drawing, so exactly one of them shows, whichever was
    // visible before.
    card["FR_Hero"].Show(gift.featured);
    card["FR_Free"].Show(!gift.featured);
    const View look = card[gift.featured ? "FR_Hero" : "FR_Free"];
    look["SP_Gift"].Picture(LargePictureOf(gift.item));
    Kit::ShowItems(look["FR_Award"], gift.awards);
    if (gift.featured) {
        look["LB_HeroName"].Text(gift.heroNameId > 0 ? Kit::Words(gift.heroNameId) : "");
    }
}

}

void GiftShelfPage::ShowGifts(std::vector<Gift> gifts)
{
    // Partitioning keeps the given order within the available and the sold-out gifts. It runs
    // before the titles are read, so they come from the gift that is shown first.
    std::ranges::stable_partition(gifts, [this](const Gift& gift) { return Left(gift) > 0; });
    const Ints titles = gifts.empty() ? Ints() : gifts.front().titles;
    Ui("LB_Title_1").Text(titles.empty() ? "" : Kit::Words(titles[0]));
    Ui("LB_Title_2").Text(titles.size() < 2 ? "" : Kit::Words(titles[1]));
    Kit::Fill(Ui("FR_Gifts"), std::move(gifts), [this](View card, const Gift& gift) { ShowGift(card, gift); });
}

// Exactly one of the three buttons shows: BT_Geted when none are left, BT_Buy when some are left
// and the gift has a product, and BT_Free when some are left without one.
void GiftShelfPage::ShowGift(View card, const Gift& gift)
{
    constexpr int kDayLimit = 450513, kEventLimit = 450514, kUsualPrice = 3301517;
    const bool left = Left(gift) > 0, onSale = left && gift.product > 0;
    const bool tellsDiscount = onSale && gift.disCount > 0 && !gift.featured;
    card["LB_Name"].Text(Kit::Words(gift.nameId));
    ShowGiftContents(card, gift);
    card.Optional("SP_Daily").Show(gift.daily);
    // disCount is a fraction, shown with at most two decimals: 0.8 reads as 80%.
    card["SP_Discount"].Show(tellsDiscount).Text(Format("{0:0.##}%", gift.disCount * 100));
    card["LB_Origin"].Show(tellsDiscount).Text(Kit::Words(kUsualPrice, gift.originPrice));
    // A missing level takes precedence over the remaining count. BT_Buy stays visible below that
    // level, and OnLimitShopRechargeClick explains the refusal.
    card["LB_Tip"].Show(onSale).Text(PlayerLevel::Instance().Level < gift.level ? Kit::Words(kGiftLevelText, gift.level)
            : gift.limit != Gift::kNoLimit ? Kit::Words(gift.daily ? kDayLimit : kEventLimit, Left(gift), gift.limit)
                                           : "");
    card["BT_Geted"].Show(!left);
    // The handlers copy the gift because the list it came from doesn't outlive the drawing.
    card["BT_Free"].Show(left && !onSale).Click([this, gift] { OnLimitShopFreeClick(gift); });
    card["BT_Buy"].Show(onSale).Text(PurchaseManager::PriceText(gift.product)).Click([this, gift] {
        OnLimitShopRechargeClick(gift);
    });
}

// Left asks for the current bought count, so a click on a card drawn before the last one was taken
// sends nothing.
void GiftShelfPage::OnLimitShopFreeClick(const Gift& gift)
{
    if (Left(gift) > 0) {
        Send([&] { RequestFree(gift.id); });
    }
}

void GiftShelfPage::OnLimitShopRechargeClick(const Gift& gift)
{
    if (PlayerLevel::Instance().Level < gift.level) {
        Kit::Say(Kit::Words(kGiftLevelText, gift.level));
    } else {
        ShowLimitRechargeDetail(gift);
    }
}

void GiftShelfPage::ShowLimitRechargeDetail(const Gift& gift)
{
    const View box = Ui("FR_BuyDetail");
    Kit::Pop(box);
    box["LB_Title"].Text(Kit::Words(gift.nameId));
    box["LB_Note"].Text(gift.limit != Gift::kNoLimit ? Kit::Words("还可购买{0}次", Left(gift)) : "");
    Kit::ShowItems(box["FR_Contents"], gift.awards);
    // The count is checked again on the click, since it may have changed while the box was open.
    // At the limit the box stays open and only a message appears; otherwise it closes before the
    // purchase starts.
    box["BT_Ok"].Text(PurchaseManager::PriceText(gift.product)).Click([this, box, gift] {
        if (Left(gift) < 1) {
            Kit::Say(Kit::Words("已达限购最大次数"));
            return;
        }
        box.Hide();
        PurchaseManager::Instance().Purchase(gift.product);
    });
}

std::string OpenServerPage::Caption()
{
    const auto rows = Rebates::OpenServerRows();
    return rows.empty() ? Kit::Words("开服特惠") : Kit::Words(rows.front()->GiftTap);
}

void OpenServerPage::Refresh()
{
    ShowFreeBox(EEventType::OpenServer);
    ShowRestOf(EEventType::OpenServer, Util::GetTime03Plus03);
    ShowGifts(Rebates::GiftsOf(Rebates::OpenServerRows()));
}

int OpenServerPage::BoughtCount(int id) const { return EventData::Instance().GetOpenServerBoughtCount(id); }

void OpenServerPage::RequestFree(int id) { NetManager::RequestOpenServerFreeGet(id); }

std::string LimitShopPage::Caption(int activity)
{
    return Kit::Words(Rebates::LimitShopRows(activity).front()->containerId);
}

// Scrolling back to the start belongs here and not in Refresh, so a redraw while the page is open
// doesn't move the list.
void LimitShopPage::OnShow()
{
    Kit::ScrollTo(Ui("FR_Gifts"));
    const auto activity = TableMainActivity::Instance().GetData(activityId);
    if (activity && activity->TypeId == EEventType::Zillionaire) {
        QoDataAnalyticsManager::Instance().OnTAEvent("foresttreasure_gift_enter", {});
    }
}

void LimitShopPage::Refresh()
{
    const auto rows = Rebates::LimitShopRows(activityId);
    // Without rows there is no first row to take the banner from, so the page keeps what it showed
    // before.
    if (rows.empty()) {
        return;
    }
    const TableMainActivity& calendar = TableMainActivity::Instance();
    const DataLimitShopNew& first = *rows.front();
    // bannerIcon holds either an item id or a picture's name. A positive number such as "1203"
    // shows that item's large picture, other text is used as the name itself, and an empty one
    // hides the picture.
    const int bannerItem = NumberOr<int>(first.bannerIcon);
    Ui("SP_TitleBg").Picture(first.titleBg);
    Ui("SP_Picture")
        .Show(!first.bannerIcon.empty())
        .Picture(bannerItem > 0 ? LargePictureOf(bannerItem) : first.bannerIcon);
    // The time left and the bought counts are looked up by activityId, not by event type, so each
    // activity with such a shop keeps its own.
    Kit::Countdown(Ui("FR_Time"), calendar.GetRestTime_Sec(*calendar.GetData(activityId)), {}, Util::GetTime03Plus03);
    ShowGifts(Rebates::GiftsOf(rows));
}

int LimitShopPage::BoughtCount(int id) const { return EventData::Instance().GetLimitShopBoughtCount(activityId, id); }

void LimitShopPage::RequestFree(int id) { NetManager::RequestLimitShopFreeGet(activityId, id); }
