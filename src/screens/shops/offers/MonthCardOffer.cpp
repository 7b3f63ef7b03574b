/*
 * Drives the two monthly card pop-ups with one body of code, told apart by IsBig(). Opening stores
 * the purchase count and listens for the refresh event; on that event the screen closes if the
 * count has grown and is drawn again if not. The end of the card decides the product, and the
 * product decides the price shown and what a tap buys.
 */
#include "screens/shops/offers/MonthCardOffer.h"

#include "core/events/Events.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerVip.h"
#include "net/requests/PurchaseRequests.h"
#include "platform/PurchaseManager.h"
#include "settings/EventSettings.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

namespace {

int CardPurchases(bool big)
{
    const std::vector<int>& times = PlayerVip::Instance().VipBuyTimes;
    // Index 0 counts the small card, 1 the big one; a list with fewer than two entries reads as no
    // purchases.
    return times.size() < 2 ? 0 : times[big ? 1 : 0];
}

}

void MonthCardOffer::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    // Stored anew on each opening, since RefreshEvent closes the screen as soon as the count
    // exceeds it.
    _purchasesAtOpening = CardPurchases(IsBig());
    Listen<&MonthCardOffer::RefreshEvent>(EID_RefreshEvent);
    ScreenBase::OnPanelOpen(param);
}

DateTime MonthCardOffer::CardEnd() const
{
    const PlayerPurchases& player = PlayerPurchases::Instance();
    return IsBig() ? player.BigCardStartTime.AddDays(player.BigCardContineDays)
                   : player.SmallCardStartTime.AddDays(player.SmallCardContineDays);
}

int MonthCardOffer::Product() const
{
    constexpr int kSmall = 20025, kSmallRenewal = 20018, kBig = 20098, kBigRenewal = 20060;
    if (CardEnd() > Util::GetCurrentDateTime()) {
        return IsBig() ? kBigRenewal : kSmallRenewal;
    }
    return IsBig() ? kBig : kSmall;
}

void MonthCardOffer::Refresh()
{
    constexpr size_t kAwardsShown = 2;
    IntLists awards = IsBig() ? GameDefines::bigMonthDayAward : GameDefines::smallMonthDayAward;
    awards.resize(std::min(awards.size(), kAwardsShown));
    Kit::ShowItems(Ui("Grid"), awards);

    const bool runs = !IsBig() && CardEnd() > Util::GetCurrentDateTime(); // only the small one tells how long
    const int product = Product();
    const std::string price = PurchaseManager::PriceText(product);
    Kit::Countdown(Ui("FR_Time").Show(runs), CardEnd(), [this] { Refresh(); }, Util::GetTime03Simple04);
    const auto buy = [this, product] {
        // product was fixed at the last drawing. If the card has ended or begun since, this tap
        // only redraws, and the next one buys at the price then shown.
        product == Product() ? NetManager::BuyRMBItem(product) : Refresh(); // the price may just have changed
    };
    Ui("BT_GoTo").Show(!runs).Text(price).Click(buy);
    Ui("BT_GoToCut").Show(runs).Text(Kit::Words("续费 {0}", price)).Click(buy);
}

void MonthCardOffer::RefreshEvent() { CardPurchases(IsBig()) > _purchasesAtOpening ? Close() : Refresh(); }
