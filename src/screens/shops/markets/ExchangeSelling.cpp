/*
 * Lets a player sell goods from his bag and manage what he has on the market. The page draws his
 * stall and his sellable goods, and a click on either opens the sale box, which tells the cases
 * apart by the listing's uid and IsOnSale. The box keeps the listing as opened beside the offer
 * the player edits, checks the limits, sends the request and hides. The page refreshes on
 * EID_SwopItemDealWith. A cheap enough offer is handed to the page before the request goes out, so
 * that the refresh can show it for a second.
 */
#include "core/events/Shops.h"
#include "core/player/GoodData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerProfile.h"
#include "net/requests/CollectionRequests.h"
#include "screens/items/tip/CountField.h"
#include "screens/shops/markets/ExchangePages.h"
#include "screens/shops/markets/UI_ExchangeShop.h"
#include "settings/PetSettings.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"
#include "util/text/TextTools.h"

#include <cmath>

namespace {

// The first two bound the price around the base price. StepPrice applies the step to the price the
// box opened with, which for an expired listing may differ from the base price.
constexpr float kLowestShare = 0.5f, kHighestShare = 1.5f, kStepShare = 0.1f; // of the base price

int ShareOfPrice(int price, float share) { return ToInt(static_cast<float>(price) * share); }

BourseManager::Listings OwnListings()
{
    return BourseManager::Instance().GetSwopInfoListByUserId(PlayerProfile::Instance().ID);
}

// Leaves out goods whose type maps to no kind, empty stacks and whatever IsCanBoursePut refuses.
// The results get no uid, which is how ExchangeSaleBox::Open knows them as goods from the bag. The
// sort is stable, so goods of one colour keep their order in the bag.
BourseManager::Listings SellableGoods()
{
    BourseManager::Listings goods;
    for (const Ptr<GoodData>& good : PlayerBag::Instance().goodList) {
        if (BourseManager::GetEunmByItemType(good->type()) != PetFeedKind::None && good->count > 0
            && Util::IsCanBoursePut(good)) {
            goods.push_back({ .itemId = good->itemId, .count = good->count, .itemBuyTime = good->buyTime });
        }
    }
    std::ranges::stable_sort(goods, {}, [](const SwopItemInfo& good) { return good.ItemData()->itemColor; });
    return goods;
}

/// By how many tenths the price is off the usual one.
std::string PriceComparison(int price, int base)
{
    // Rounds to whole tenths: 130 against a base of 100 is 3 tenths and reads "+30%", while 104
    // rounds to none and reads "+0%". A base of zero gives 0 instead of dividing by it.
    const int percent = base > 0 ? 10 * ToInt(std::nearbyint(std::abs(price - base) * 10.0 / base)) : 0;
    return Kit::Words("推荐价格")
        + (price < base        ? Util::GetRedStr(Format("-{0}%", percent))
                : price > base ? Util::GetGreenStr(Format("+{0}%", percent))
                               : "");
}

ExchangeSaleBox& SaleBoxOf(UI_ExchangeShop& screen)
{
    return Kit::PageOf<ExchangeSaleBox>(screen.GetNode(), "FR_Exchange");
}

}

void ExchangeSalePage::OnShow() { RefreshOn({ EID_SwopItemDealWith }); }

void ExchangeSalePage::Refresh()
{
    ShowMySellUI();
    ShowMyGoodUI();
    if (_fakeSwopInfo) {
        Start(ClearPlaceholder());
    }
}

void ExchangeSalePage::ShowMySellUI()
{
    BourseManager::Listings listings = OwnListings();
    Ui("LB_Stall").Text(Kit::Words("我的摊位{0}/{1}", static_cast<int>(listings.size()), ExchangeViews::kStallSize));
    // Added after the count is written, so the placeholder shows on the stall without counting as
    // one of its places.
    if (_fakeSwopInfo) {
        listings.push_back(*_fakeSwopInfo);
    }
    Kit::Fill(Ui("FR_Booth"), listings, [this](View card, const SwopItemInfo& listing) {
        ExchangeViews::ShowListing(card, listing);
        card["LB_OutTime"].Show(listing.uid != 0 && !listing.IsOnSale());
        card.Click([this, uid = listing.uid] {
            // Looks the listing up again at the click, as it may have changed since the card was
            // drawn. If it is gone, no box opens.
            if (const auto now = BourseManager::Instance().GetSwopInfo(uid)) {
                SaleBoxOf(Owner<UI_ExchangeShop>()).Open(*now);
            }
        });
    });
}

void ExchangeSalePage::ShowMyGoodUI()
{
    Kit::Fill(Ui("FR_Package"), SellableGoods(), [this](View cell, const SwopItemInfo& good) {
        Kit::ShowItem(cell["FR_Item"], good.itemId, good.count);
        cell["FR_Item/LB_Num"].Text(Format("X{0}", good.count));
        cell["LB_Name"].Text(Kit::ItemName(good.itemId));
        cell.Click([this, good] { SaleBoxOf(Owner<UI_ExchangeShop>()).Open(good); });
    });
}

// Stores a copy without drawing it; the next Refresh shows it and starts the timer that clears it.
// The uid is zeroed so that ShowMySellUI doesn't mark it as out of time when it comes from an
// expired listing.
void ExchangeSalePage::ShowBriefly(const SwopItemInfo& listing)
{
    _fakeSwopInfo = listing;
    _fakeSwopInfo->uid = 0;
}

Routine ExchangeSalePage::ClearPlaceholder()
{
    co_await Seconds(1);
    _fakeSwopInfo.reset();
    ShowMySellUI();
}

void ExchangeSaleBox::Initialize()
{
    Ui("BT_Cheaper").Click([this] { StepPrice(-1); });
    Ui("BT_Dearer").Click([this] { StepPrice(1); });
    Ui("BT_Cancel").Click([this] { Hide(); });
    Ui("BT_Put").Click([this] { Offer(PutUp); });
    Ui("BT_ResetBuy").Click([this] { Offer(PutUpAgain); });
    // Both buttons send the listing as it was opened, so price steps made in the box don't go
    // along.
    for (const auto name : { "BT_Out", "BT_TakeBack" }) {
        Ui(name).Click([this] { Request(TakeBack, _opened); });
    }
}

// Sets the box up for one of three states. Goods from the bag can be priced, counted, put up or
// cancelled. A listing on sale has a fixed price and can be taken back or cancelled. An expired
// one can be repriced and put up again or taken out, and has no cancel button.
void ExchangeSaleBox::Open(const SwopItemInfo& listing)
{
    const bool fromBag = listing.uid == 0, expired = !fromBag && !listing.IsOnSale();
    _opened = listing;
    if (fromBag) {
        _opened.onePrice = BourseManager::Instance().BasePrice(listing.itemId);
        _opened.count = std::min(listing.count, GameDefines::SwopItemMaxSellNum);
    }
    _offer = _opened;
    ExchangeViews::ShowGoods(Ui("FR_Left"), listing.itemId);
    // Comes before the plain label text below, because this callback ends in ShowAmounts, which
    // writes the comparison to that same label.
    CountField::On(Ui("FR_Num").Show(fromBag)).Begin(_offer.count, _offer.count, [this](int count) {
        _offer.count = count;
        ShowAmounts();
    });
    Ui("LB_RecommendPrice").Text(Kit::Words("推荐价格")); // how far off it is shows with the first change
    Ui("LB_Listed").Show(!fromBag).Number(listing.count);
    for (const auto name : { "BT_Cheaper", "BT_Dearer", "LB_RecommendPrice" }) {
        Ui(name).Show(fromBag || expired);
    }
    Ui("BT_Put").Show(fromBag);
    Ui("BT_ResetBuy").Show(expired);
    Ui("LB_OutTime").Show(expired);
    Ui("BT_Out").Show(expired);
    Ui("BT_TakeBack").Show(!fromBag && !expired);
    Ui("BT_Cancel").Show(!expired);
    Kit::Pop(Ui());
    Kit::FillLong(Ui("FR_Right"),
        BourseManager::Instance().GetOtherSwopInfoList(listing.itemId, PlayerProfile::Instance().ID),
        ExchangeViews::ShowListing);
}

void ExchangeSaleBox::ShowAmounts()
{
    Ui("FR_UnitPrice/LB_Num").Text(Util::PetMoneyConvert(_offer.onePrice));
    // One factor is widened first, so the product can't overflow an int.
    Ui("FR_Total/LB_Num").Text(Util::PetMoneyConvert(int64_t(_offer.onePrice) * _offer.count));
    Ui("LB_RecommendPrice").Text(PriceComparison(_offer.onePrice, BourseManager::Instance().BasePrice(_offer.itemId)));
}

void ExchangeSaleBox::StepPrice(int direction)
{
    const int base = BourseManager::Instance().BasePrice(_offer.itemId);
    // At least 1, or a tenth of a small price could round to nothing and the buttons would do
    // nothing. With a base and opening price of 200 the step is 20 and the range 100 to 300.
    const int wanted = _offer.onePrice + direction * std::max(ShareOfPrice(_opened.onePrice, kStepShare), 1);
    _offer.onePrice = std::clamp(wanted, ShareOfPrice(base, kLowestShare), ShareOfPrice(base, kHighestShare));
    // A difference means the clamp stepped in: at 300 a step up wants 320 and is told of the
    // highest price. Landing exactly on a bound says nothing.
    if (wanted != _offer.onePrice) {
        Kit::Say(wanted < _offer.onePrice ? Kit::Words("当前已为最低出售价") : Kit::Words("当前已为最高出售价"));
    }
    ShowAmounts();
}

void ExchangeSaleBox::Offer(Deal deal)
{
    const BourseManager& market = BourseManager::Instance();
    const DataItem& item = *_offer.ItemData();
    // With 8 listings a new one makes 9 and is refused, while offering an expired one again leaves
    // 8 and passes.
    const int added = deal == PutUp ? 1 : 0; // one that is offered again has its place already
    if (std::ssize(OwnListings()) + added > ExchangeViews::kStallSize) {
        Kit::Say(Kit::Words("最多上架八种商品"));
    } else if (market.GetItemKindPutCount(item.itemtype, item.itemId) + added > GameDefines::SwopKindMaxSellNum) {
        Kit::Say(Kit::Words("此类商品上架数量已经达到最大数量"));
    } else {
        // Must precede Request, so the placeholder is in place when the deal's event refreshes the
        // page.
        if (_offer.onePrice <= ShareOfPrice(market.BasePrice(_offer.itemId), GameDefines::BourseAutoTrigger)) {
            Kit::PageOf<ExchangeSalePage>(Owner<UI_ExchangeShop>().GetNode(), "Page_Sale").ShowBriefly(_offer);
        }
        Request(deal, _offer);
    }
}

// Sends the deal's number as the server expects it and closes without waiting for the answer.
void ExchangeSaleBox::Request(Deal deal, const SwopItemInfo& listing)
{
    NetManager::RequestDealWithSwopItem(
        deal, listing.uid, listing.itemId, listing.count, listing.onePrice, listing.itemBuyTime);
    Hide();
}
