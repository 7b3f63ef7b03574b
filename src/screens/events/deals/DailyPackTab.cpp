/*
 * Draws a day's packs and the week card that unlocks the paid ones, for whichever kind a derived
 * tab describes. The derived class supplies the packs and terms as an Offer and carries out
 * claims; the code here turns these into button states and routes clicks to a purchase or a claim.
 * The offer is fetched anew for a redraw and again when the card's box is opened or confirmed, so
 * nothing of it is kept between calls.
 */
#include "screens/events/deals/DailyPackTab.h"

#include "platform/PurchaseManager.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"

// Owning a card is not enough: one whose start lies in the future does not run yet, and ShowState
// shows FR_NextDay for it.
bool DailyPackTab::CardRuns(const Offer& offer)
{
    return offer.hasCard && offer.cardStart <= Util::GetCurrentDateTime();
}

void DailyPackTab::Initialize()
{
    constexpr int kAllTaken = 530319;
    Ui("FR_State/FR_Get/BT_Buy").Click([this] { OnDailyGetClick(kAllPacks, 0); });
    Ui("FR_State/FR_Finish/BT_Buy").Click([] { Kit::Say(Kit::Words(kAllTaken)); });
    Ui("FR_BuyCard")["BT_Okay"].Click([this] {
        // Asks again at the click, so a card that arrived while the box was open is not bought a
        // second time.
        if (const Offer offer = Today(); !offer.hasCard) {
            Ui("FR_BuyCard").Hide();
            PurchaseManager::Instance().Purchase(offer.cardProduct);
        }
    });
}

void DailyPackTab::ShowOffer()
{
    constexpr int kRound = 20168;
    const Offer offer = Today();
    Ui("LB_WeekCount").Text(Kit::Words(kRound, offer.group));
    ShowState(offer);
    Kit::Fill(Ui("FR_Packs"), offer.packs,
        [this, runs = CardRuns(offer)](View card, const Pack& pack, int place) { ShowPack(card, pack, place, runs); });
}

void DailyPackTab::ShowState(const Offer& offer)
{
    const View state = Ui("FR_State");
    // all_of is true for an empty list, so a running card without packs shows as finished.
    const bool runs = CardRuns(offer), allTaken = std::ranges::all_of(offer.packs, &Pack::taken);
    const DateTime today = Util::GameDay();
    // A card of 7 days that started exactly two days before the current game day has 5 left.
    const std::string left
        = Kit::Words(offer.daysLeftText, offer.cardDays - ToInt((today - offer.cardStart).TotalDays()));
    state["FR_Buy"].Show(!offer.hasCard);
    state["FR_NextDay"].Show(offer.hasCard && !runs);
    state["FR_Get"].Show(runs && !allTaken)["LB_Tip"].Text(left);
    state["FR_Finish"].Show(runs && allTaken)["LB_Tip"].Text(left);
}

void DailyPackTab::ShowPack(const View& card, const Pack& pack, int place, bool cardRuns)
{
    constexpr int kFree = 1207, kBagPictures = 4;
    // The card replaces payment for paid packs. Free ones keep BT_Buy even while it runs, and
    // OnDailyBuyClick turns their click into a claim because they have no product.
    const bool paid = pack.product > 0, byCard = paid && cardRuns;
    card["SP_Bag"].Picture(Format("shop-bag-{0}", place % kBagPictures));
    ShowAwards(card["Grid"], pack);
    card["BT_Buy"]
        .Show(!pack.taken && !byCard)
        .Text(paid ? PurchaseManager::PriceText(pack.product) : Kit::Words(kFree))
        .Click([this, pack] { OnDailyBuyClick(pack); });
    card["BT_Get"].Show(!pack.taken && byCard).Click([this, id = pack.id] { OnDailyGetClick(kOnePack, id); });
    card["BT_Finish"].Show(pack.taken);
}

void DailyPackTab::ShowAwards(const View& cells, const Pack& pack) const { Kit::ShowItems(cells, pack.awards); }

void DailyPackTab::OnDailyBuyClick(const Pack& pack)
{
    pack.product > 0 ? PurchaseManager::Instance().Purchase(pack.product) : OnDailyGetClick(kOnePack, pack.id);
}

void DailyPackTab::OnDailyGetClick(ClaimType type, int id)
{
    Send([&] { Claim(type, id); });
}

void DailyPackTab::ShowDailyWeekBuyUI()
{
    const Offer offer = Today();
    const View box = Ui("FR_BuyCard");
    box["LB_Terms"].Text(Kit::Words("连续{0}天，每天免费领取全部礼包", offer.cardDays));
    box["BT_Okay"].Text(PurchaseManager::PriceText(offer.cardProduct));
    box["SP_Mask"].Click([box] { box.Hide(); });
    Kit::Pop(box);
}
