/*
 * Sells gifts for in-game currencies on two pages that share one base. A list row leads to an
 * immediate purchase, to the quantity box or to an offer to find more of the currency, depending
 * on what the player can pay and how many are left. The box works on a kept copy of the gift and
 * its count, both set by ShowBuyView, and its OK button hands them to the virtual GotoBuyItem. An
 * update event redraws the list. The red-dot switch is stored outside the pages and reached
 * through Setting and SetSetting.
 */
#include "screens/events/activity/gifts/DiamondGiftViews.h"

#include "core/events/Events.h"
#include "engine/controls/InputField.h"
#include "features/home/MainFastShowManager.h"
#include "net/ActionParam.h"
#include "net/requests/ShopRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/events/UI_EventActivity.h"
#include "screens/events/activity/gifts/GiftShelf.h"
#include "screens/events/activity/views/ActivityPages.h"
#include "tables/events/Event15Tables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Awards.h"

namespace {

/// What gifts are paid with.
struct GiftCoin {
    int item = 0;
    int costType = 0; // as the server knows it
    std::string_view way; // where there is more of it
    // A tab of the event hub for diamonds, otherwise a tab of UI_EventActivity.
    int frame = 0;
};
constexpr GiftCoin kGiftCoins[] = {
    { GratitudeData::kCoins[0], 2, "UIID_Event", 1 },
    { GratitudeData::kCoins[1], 1, "EID_SelectEventActivity", UI_EventActivity::kTasks },
    { GratitudeData::kCoins[2], 4, "EID_SelectEventActivity", UI_EventActivity::kTasks },
    { GratitudeData::kCoins[3], 5, "EID_SelectEventActivity", UI_EventActivity::kDiscounts },
};

// Matches the gift's price item against kGiftCoins. An item that is not listed gives an empty
// GiftCoin, whose item 0 marks it as unknown.
GiftCoin GetWay(const GratitudeData& gift)
{
    const auto coin = std::ranges::find(kGiftCoins, gift.PriceItem(), &GiftCoin::item);
    return coin == std::end(kGiftCoins) ? GiftCoin() : *coin;
}

void OfferMoreCoins(const GratitudeData& gift)
{
    // The coin is captured by value, because the answer can come after this call has ended and the
    // gift is gone. For an unlisted currency, with item 0, agreeing leads nowhere.
    ActivityPages::OfferMore(gift.PriceItem(), [coin = GetWay(gift)] {
        if (coin.item == Kit::kDiamonds) {
            ActivityPages::OpenHub(coin.frame);
        } else if (coin.item != 0) {
            UI_EventActivity::SelectActivityTab(coin.frame);
        }
    });
}

/// The page shows a gift by its first reward.
Kit::Price FirstRewardOf(const GratitudeData& gift)
{
    // A reward is an item followed by its count. at() throws when a gift has no reward or the
    // entry is too short.
    const Ints& reward = gift.config->rewards.at(0);
    return { reward.at(0), reward.at(1) };
}

}

void BaseBuyDiamondView::Init()
{
    const View box = Ui("FR_Buy");
    Ui("BT_Refuse").Click([this] { onClickRefuse(); });
    // The minus buttons may ask for less than one: from 3, BT_-10 asks for -7. ChangeCount lets
    // GratitudeData::Check settle the number before it is shown.
    for (const auto& [button, change] : { std::pair("BT_Add", 1), { "BT_Minus", -1 }, { "BT_-10", -10 } }) {
        box[button].Click([this, change = change] { ChangeCount(_count + change); });
    }
    box["BT_Max"].Click([this] { ChangeCount(GratitudeData::kMostAtOnce); });
    // A submit that arrives while the box is hidden is dropped, as there is no open choice for it
    // to change.
    box["SP_InputBg"].Get<InputField>()->onSubmit.Add({ this, [this](const std::string& typed) {
                                                           if (Ui("FR_Buy").Shown()) {
                                                               ChangeCount(NumberOr(typed));
                                                           }
                                                       } });
    box["BT_Cancel"].Click([this] { CloseBuyView(); });
    box["BT_Okay"].Click([this] {
        // Closing merely hides the box, so _gratitudeData and _count still hold the choice on the
        // next line.
        CloseBuyView();
        GotoBuyItem(_gratitudeData, _count);
    });
}

void BaseBuyDiamondView::OnPanelOpen()
{
    Listen(EID_UpdateCostDiamond, [this](Maybe<EventParam>) { RefreshView(); });
    RefreshView();
    Kit::ScrollTo(Ui("Scroll View"));
    ActivityPages::ReportShown(_button);
}

void BaseBuyDiamondView::RefreshView()
{
    Ui("SP_Gou").Show(Setting());
    Kit::Fill(Ui("Scroll View"), EventGifts::ForCoins(SubViewType()),
        [this](View row, const GratitudeData& gift) { ShowGift(row, gift); });
}

void BaseBuyDiamondView::ShowGift(View row, const GratitudeData& gift)
{
    constexpr int kDiscount = 3301004;
    const DataEvent15_gift& config = *gift.config;
    const Kit::Price reward = FirstRewardOf(gift);
    row["FR_Hot"].Show(config.heat > 0);
    row["FR_Cold"].Show(config.heat < 1);
    row["LB_Name"].Text(Kit::ItemName(reward.item));
    Kit::ShowItem(row["FR_Item"], reward.item, reward.count);
    // Rounded because the product can fall just short of a whole number. A discount of 0.85 gives
    // 85, passed on as 8.5 tenths and 15 percent off; 0.8 gives 80, passed on as 8 and 20.
    const int percent = ToInt(std::round(config.discount * 100));
    const std::string tenths = percent % 10 == 0 ? ToText(percent / 10) : Format("{0}.{1}", percent / 10, percent % 10);
    // A percent of 0, or of 100 and more, hides the badge.
    row["FR_Discount"].Show(percent > 0 && percent < 100).Text(Kit::Words(kDiscount, tenths, 100 - percent));
    // A negative limitCount hides the line, and a negative remainder is shown as 0.
    row["LB_RestTimes"].Show(config.limitCount >= 0).Text(Kit::Words("剩余{0}", std::max(gift.Left(), 0)));
    Kit::ShowPrice(row["BT_Get"], { gift.PriceItem(), gift.UnitPrice() });
    // The handler keeps its own copy of the gift, since the reference may not outlast this call.
    row["BT_Get"].Show(!gift.IsMax()).Click([this, gift] { onClickBuy(gift); });
    row["FR_SoldOut"].Show(gift.IsMax());
    row["SP_Light"].Show(HasRedPointByConfig(gift));
}

bool BaseBuyDiamondView::HasRedPointByConfig(const GratitudeData& gift) const
{
    // The light needs three things: the dots are not silenced, the gift is not sold out, and at
    // least one can be paid for.
    return !Setting() && !gift.IsMax() && gift.GetMaxPriceCount() >= 1;
}

// Takes the first case that fits. Too little currency for one leads to the offer, a last remaining
// gift is bought without asking for a quantity, and otherwise the box opens at 1.
void BaseBuyDiamondView::onClickBuy(const GratitudeData& gift)
{
    if (gift.GetMaxPriceCount() < 1) {
        OfferMoreCoins(gift);
    } else if (gift.Left() == 1) {
        GotoBuyItem(gift, 1);
    } else {
        Kit::Pop(Ui("FR_Buy"));
        ShowBuyView(gift, 1);
    }
}

void BaseBuyDiamondView::ShowBuyView(const GratitudeData& gift, int count)
{
    // When ChangeCount calls, gift is _gratitudeData itself, so this assigns the field to itself
    // and the count is what changes.
    _gratitudeData = gift;
    _count = count;
    const View box = Ui("FR_Buy");
    const Kit::Price reward = FirstRewardOf(gift);
    const TableItem& items = TableItem::Instance();
    box["SP_InputBg"].Get<InputField>()->SetText(ToText(count));
    box["LB_Name"].Text(Kit::ItemName(reward.item));
    box["LB_Des"].Text(Util::ConvertToTimeItemDes(Kit::Words(items.GetData(reward.item)->des_id), reward.item, 1));
    // Widened before multiplying: 1,000,000 a piece times 3,000 is 3,000,000,000, more than a
    // 32-bit int holds. The price below is treated the same way.
    Kit::ShowItem(box["FR_Item"], reward.item, int64_t { reward.count } * count);
    box["SP_PriceIcon"].Picture(items.GetData(gift.PriceItem())->icon_little);
    box["LB_Count"].Number(int64_t { gift.UnitPrice() } * count);
}

// Passes on the result of Send, by which the base GotoBuyItem decides whether to report a
// purchase.
bool BaseBuyDiamondView::RequestGift(const GratitudeData& gift, int count)
{
    return Send(
        [&] { NetManager::CostDiamondForGift(static_cast<int>(gift.config->Id), GetWay(gift).costType, count); });
}

void BaseBuyDiamondView::GotoBuyItem(const GratitudeData& gift, int count)
{
    // Tested again for the whole count, because onClickBuy made sure of a single one.
    if (gift.GetMaxPriceCount() < count) {
        OfferMoreCoins(gift);
    } else if (RequestGift(gift, count)) {
        const GiftCoin coin = GetWay(gift);
        const Ints& price = gift.config->price;
        // cost_number is the second number of the configured price, not multiplied by the count. A
        // price without a second number is reported as 0.
        QoDataAnalyticsManager::Instance().OnTAEvent("godswill_gift_buy",
            { { "get_way", std::string(coin.way) }, { "way_sub_id", coin.frame }, { "cost_id", gift.PriceItem() },
                { "cost_number", price.size() > 1 ? price[1] : 0 } });
    }
}

void BaseBuyDiamondView::onClickRefuse()
{
    // Works as a toggle: an empty DateTime ends a silence that is on, the current time starts one.
    SetSetting(Setting() ? DateTime() : Util::GetCurrentDateTime());
    RefreshView();
    // Makes the screen's RefreshContainer read HasRedPoint again, so the dot on the tab follows.
    // It has to come after SetSetting, or the old state would be read.
    EventManager::Instance().SendEvent(EID_refreshEventActivity);
}

bool LimitTimeDiscountView::Setting() const { return MainFastShowManager::Instance().ExchangeSetting1(); }

void LimitTimeDiscountView::SetSetting(DateTime silencedAt)
{
    MainFastShowManager::Instance().SetExchangeSetting1(silencedAt);
}

// Differs from the base: with 2 affordable and 3 wanted it shows a message instead of offering
// more coins, and it sends no purchase report.
void LimitTimeDiscountView::GotoBuyItem(const GratitudeData& gift, int count)
{
    constexpr int kTooFewDiamonds = 450384;
    if (gift.GetMaxPriceCount() < count) {
        Kit::Say(Kit::Words(kTooFewDiamonds));
    } else {
        RequestGift(gift, count);
    }
}

// Has its own stored setting, so silencing this page leaves the dots of the discount page alone.
bool WelfareExchange::Setting() const { return MainFastShowManager::Instance().ExchangeSetting2(); }

void WelfareExchange::SetSetting(DateTime silencedAt)
{
    MainFastShowManager::Instance().SetExchangeSetting2(silencedAt);
}
