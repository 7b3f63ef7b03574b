/*
 * Prices and buys chests, and runs the detail page on which a chest's possible contents scroll by.
 * The static methods work without an open page, so other views can use the same prices, waiting
 * texts and purchase path. On the page, `ShowChestDetail` sets the chest, `Refresh` redraws the
 * buttons on events and every second, and `OnFrame` moves the contents. The chest for gold has its
 * own button and its own purchase function.
 */
#include "screens/shops/main/ChestCounter.h"

#include "core/events/Shops.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerVip.h"
#include "engine/layout/Layout.h"
#include "engine/object/Clock.h"
#include "net/requests/PurchaseRequests.h"
#include "net/requests/ServiceRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/shops/main/ShopSections.h"
#include "screens/shops/main/ShopViews.h"
#include "settings/GameDefines.h"
#include "settings/ShopSettings.h"
#include "settings/UnitSettings.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EEventType.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/text/TimeText.h"

namespace {

// Chest 2 gives "Shop_Chest_2danchou" for one; a count other than 1 ends in "liulian".
std::string ChestEvent(int chestId, int count)
{
    return Format("Shop_Chest_{0}{1}", chestId, count == 1 ? "danchou" : "liulian");
}

void RequestChests(int chestId, int count)
{
    NetManager::RequestSuperUnitChest(chestId, count);
    ShopViews::RingUp({});
}

void BuySuperMoneyChest()
{
    constexpr int kNotNow = 3050008;
    const MainShop::MoneyChest chest = MainShop::SuperMoneyChest();
    // Gold is checked first, so a player who lacks it returns here and doesn't get the message
    // about the limit or the wait. Without a price the check is skipped and the chest counts as
    // not on sale.
    if (chest.price && !Util::MoneyEnough(*chest.price)) {
        return;
    }
    if (!chest.price || chest.limitReached || chest.wait > 0) {
        Kit::Say(Kit::Words(kNotNow));
        return;
    }
    NetManager::RequestSuperMoneyChest();
    ShopViews::RingUp(ChestEvent(ShopPrices::kMoneyChest, 1));
}

/// Its renewal is another product.
void BuySmallCard()
{
    constexpr int kCard = 20025, kRenewal = 20018;
    const PlayerPurchases& player = PlayerPurchases::Instance();
    // The card runs for its number of days from its start. While that end lies ahead the renewal
    // is bought, afterwards the card itself.
    const DateTime end = player.SmallCardStartTime.AddDays(player.SmallCardContineDays);
    NetManager::BuyRMBItem(end > Util::GetCurrentDateTime() ? kRenewal : kCard);
}

// Both the price on the second button and its click take their count from here, so what is shown
// is what is bought.
int SeveralOf(int chestId)
{
    return chestId == ShopPrices::kHeroChest ? ShopPrices::kSeveralHeroes : ShopPrices::kSeveralChests;
}

}

Kit::Price ChestCounter::PriceOf(int chestId, int count)
{
    if (const auto* chest = ShopPrices::FindChest(chestId)) {
        // Only a single chest can be free. For several, the full price of that count is asked even
        // while a free one is ready.
        return { chest->forSeeds ? ShopPrices::kSeeds : Kit::kDiamonds,
            count == 1 && MainShop::IsFree(*chest) ? 0 : MainShop::ChestPrice(*chest, count) };
    }
    // An id that `FindChest` doesn't know is paid with the summoning item, one for each.
    return { GameDefines::HeroCallItemId, count };
}

std::string ChestCounter::WaitText(int chestId)
{
    constexpr int kSoldAgainIn = 530301;
    if (chestId == ShopPrices::kMoneyChest) {
        const MainShop::MoneyChest chest = MainShop::SuperMoneyChest();
        return !chest.limitReached && chest.wait > 0 ? Kit::Words(kSoldAgainIn, Util::GetTime02(chest.wait)) : "";
    }
    const auto* chest = ShopPrices::FindChest(chestId);
    const int wait = chest ? MainShop::FreeChestWait(*chest).value_or(0) : 0;
    return wait > 0 ? Util::GetTime03Plus04(wait) : "";
}

void ChestCounter::Buy(Component& owner, int chestId, int count)
{
    constexpr int kMissingSeeds = 20327, kYes = 3303, kNo = 3304;
    const Kit::Price price = PriceOf(chestId, count);
    // Zero or negative when the player has enough: a price of 10 with 7 owned gives 3, with 12
    // owned -2.
    const auto missing = static_cast<int>(price.count - Kit::Owned(price.item));
    QoDataAnalyticsManager::Instance().OnEvent(ChestEvent(chestId, count)); // counts the refused too
    // Tested before the prices below, because `Summon` decides itself whether the call goes
    // through; the ring-up follows only if it does.
    if (chestId == ShopPrices::kHeroChest) {
        if (HeroCallSection::Summon(count)) {
            ShopViews::RingUp({});
        }
    } else if (price.item == ShopPrices::kSeeds && missing > 0) {
        // Runs after the answer, when `Buy` has long returned, so it holds copies. Each missing
        // seed costs one diamond, and the diamonds are checked at that later moment.
        const auto pay = [=] {
            if (Kit::CanPay({ Kit::kDiamonds, missing })) {
                RequestChests(chestId, count);
            }
        };
        Kit::Ask(Kit::Words(kMissingSeeds, missing, missing), { &owner, pay }, Kit::Words(kYes), Kit::Words(kNo));
    } else if (Kit::CanPay(price)) {
        RequestChests(chestId, count);
    }
}

void ChestCounter::ShowChestDetail(int chestID)
{
    // The id and the list are set before the page is drawn, as `UpdateChestDetail` and `Refresh`
    // read them. Index and shift start at 0, so that a new chest doesn't begin in the middle of
    // the last one's scroll.
    chestDetailID = chestID;
    chestDetailTotal = MainShop::GetChestPossibleList(chestID);
    chestDetailDisplayIndex = 0;
    _turned = 0;
    Show();
    UpdateChestDetail();
    Refresh();
}

void ChestCounter::Initialize()
{
    // The chest id is read at the click, so these handlers, set once, serve whichever chest is on
    // the page.
    const auto buy = [this](int count) { Send([&] { Buy(*this, chestDetailID, count); }); };
    Ui("BT_Buy_Spiecal").Click([this] { Send(&BuySuperMoneyChest); });
    Ui("BT_Buy_1").Click([buy] { buy(1); });
    Ui("BT_Buy_2").Click([this, buy] { buy(SeveralOf(chestDetailID)); });
    Ui("BT_BattleVip").Click(BuySmallCard);
}

void ChestCounter::OnShow() { RefreshOn({ EID_SecondTicking, EID_ShopBuySucc, EID_GiftPackageChanged }); }

void ChestCounter::Refresh()
{
    const bool forGold = chestDetailID == ShopPrices::kMoneyChest;
    const MainShop::MoneyChest gold = MainShop::SuperMoneyChest();
    if (const View button = Ui("BT_Buy_Spiecal").Show(forGold); button.Shown()) { // sold out, it keeps its place
        // Without a current price the first entry of the price table stands in, so the button
        // still shows an amount.
        Kit::ShowPrice(button, { Kit::kGold, gold.price.value_or(GameDefines::ShopMoneyBoxPrice.at(0).at(0)) });
        button.Picture(gold.limitReached || gold.wait > 0 ? "ui-btn-grey" : "ui-btn-teal");
        button["LB_Num"].Text(gold.limitReached ? Kit::Words("明天再来") : Kit::Words("今天第{0}个", gold.bought + 1));
    }
    // Comes after the gold button is shown or hidden, so that the layout reckons with its new
    // state.
    Ui("BuyButtons").Get<Layout>()->Reposition();
    for (const auto& [name, count] : { std::pair("BT_Buy_1", 1), std::pair("BT_Buy_2", SeveralOf(chestDetailID)) }) {
        const Kit::Price price = PriceOf(chestDetailID, count);
        Kit::ShowPrice(Ui(name), price);
        Ui(name)["LB_Num"].Text(Kit::Words("购买{0}次", count));
        // The dot marks chests that can be paid with seeds in hand; a diamond price gets none,
        // however many the player has.
        Ui(name).Dot(price.item == ShopPrices::kSeeds && Kit::Owned(price.item) >= price.count);
    }
    Ui("SP_CutBg").Show(chestDetailID != ShopPrices::kRareChest && chestDetailID != ShopPrices::kHeroChest);
    Ui("LB_Countdown").Text(WaitText(chestDetailID));
    Ui("BT_BattleVip")
        .Show(!PlayerVip::Instance().IsChestVip() && !GameDefines::APPLE_AUDIT
            && TableEventActive::Instance().GetCurData(EEventType::smallCard));
}

void ChestCounter::OnFrame()
{
    constexpr float kSecondsForOne = 1.5f, kCellStep = 100;
    _turned += Clock::Delta() / kSecondsForOne;
    if (_turned >= 1) {
        // The strip jumps back to 0 just as the contents move up by one cell, which makes the two
        // steps look like one steady scroll. Halfway, after 0.75 seconds, it stands at -50.
        _turned = 0;
        ++chestDetailDisplayIndex;
        UpdateChestDetail();
    }
    Ui("grid").GetNode().SetPosition({ -_turned * kCellStep, 0 });
}

void ChestCounter::UpdateChestDetail()
{
    constexpr size_t kCells = 6;
    constexpr int kSR = 4, kSSR = 5;
    // With an empty list this returns before the modulo below, which would otherwise divide by
    // zero.
    if (!Ui("FR_Show").Show(!chestDetailTotal.empty()).Shown()) {
        return;
    }
    const int raised = chestDetailID == ShopPrices::kRareChest ? kSR
        : chestDetailID == ShopPrices::kLegendChest            ? kSSR
                                                               : 0;
    for (size_t i = 0; i < kCells; ++i) {
        // The list wraps around: with 4 contents and a display index of 3, the six cells show 3,
        // 0, 1, 2, 3, 0.
        const ChestDetailInfo& content = chestDetailTotal[(chestDetailDisplayIndex + i) % chestDetailTotal.size()];
        const View cell = Ui(Format("FR_Content_{0}", i + 1));
        Kit::ShowIcon(cell, content.icon, content.quality);
        cell["LB_Up"].Show(content.quality == raised);
    }
}
