/*
 * Draws the goals of one fund period with their free and paid awards, and starts its purchase.
 * ShowFundList reads the period once through Chosen and hands that copy to the buttons and the
 * entries, so a derived tab must settle _selectTurn before calling it. Claims go out through
 * Funds, and purchases through PurchaseManager.
 */
#include "screens/events/funds/FundPage.h"

#include "core/player/PlayerVip.h"
#include "platform/PurchaseManager.h"
#include "screens/events/funds/Benefits.h"
#include "tables/shops/VipTables.h"
#include "ui/kit/Kit.h"

namespace {

bool VipMayBuyFunds()
{
    const auto vip = PlayerVip::Instance().VipData();
    return vip && vip->value4 > 0;
}

int FundsVipLevel()
{
    // The first match in table order, so it is the lowest level as long as the rows ascend; 0 if
    // no level qualifies.
    const auto first = TableVIP::Instance().First([](const DataVIP& row) { return row.value4 > 0; });
    return first ? first->level : 0;
}

}

void FundPage::Initialize()
{
    const View details = Ui("FR_Buytip");
    Ui("FR_Offer/BT_Buy").Click([this] { Buy(); });
    details["SP_Close"].Click([details] { details.Hide(); });
    details["BT_Buy"].Click([this, details] {
        Buy();
        details.Hide();
    });
}

void FundPage::OnHide()
{
    Ui("FR_Buytip").Hide();
    // Forgotten so that the next visit scrolls to its entry again.
    _inView = {};
}

void FundPage::ShowBenefits() { RefreshBenefits(Ui(), _benefits); }

void FundPage::ShowFundList()
{
    const FundPeriod period = Chosen();
    ShowBuyButtons(period);
    ShowBenefits();
    const View list = Ui("FR_Entries");
    Kit::FillRows(list, static_cast<int>(period.entries.size()),
        [&](View card, int index) { ShowEntry(card, period, period.entries[static_cast<size_t>(index)]); });
    // The list moves when the period or its first entry in view has changed, say from (2, 4) to
    // (2, 5). Any other redraw leaves the player's scroll position alone.
    if (const std::pair place(period.number, period.FirstInView()); std::exchange(_inView, place) != place) {
        Kit::ScrollTo(list, place.second);
    }
}

void FundPage::ShowBuyButtons(const FundPeriod& period) const
{
    const View offer = Ui("FR_Offer");
    const bool onSale = !period.bought && !period.entries.empty();
    offer["BT_Finish"].Show(period.bought);
    offer["BT_Buy"].Show(onSale && VipMayBuyFunds()).Text(PurchaseManager::PriceText(period.product));
    offer["BT_Unfinish"].Show(onSale && !VipMayBuyFunds()).Text(Kit::Words("执照{0}级可买", FundsVipLevel()));
    if (period.bought) {
        Ui("FR_Buytip").Hide();
    }
}

void FundPage::ShowEntry(const View& card, const FundPeriod& period, const FundEntry& entry)
{
    const bool freeTaken = entry.reached && entry.FreeTaken();
    const bool superTaken = entry.reached && period.bought && entry.SuperTaken();
    // The entry is copied, because the period it belongs to is a local of ShowFundList and is gone
    // by the time of a tap.
    const auto claim = [this, entry] { Send([&] { Funds::Claim(_kind, entry); }); };
    card["LB_Request"].Text(Kit::Words(entry.name));
    Kit::ShowItems(card["FR_Gifts"], { entry.award });
    Kit::ShowItems(card["FR_GiftsSuper"], entry.superAwards);
    card["SP_FinishFree"].Show(freeTaken);
    card["SP_FinishSuper"].Show(superTaken);
    card["SP_Lock"].Show(!period.bought);
    // Exactly one of the five buttons shows. A free award taken before buying leads to
    // BT_ContinueNo; once the period is bought, BT_ContinueYes claims the rest, and then BT_Finish
    // remains.
    card["BT_FreeGet"]
        .Show(entry.reached && !freeTaken)
        .Text(period.bought ? Kit::Words("全部领取") : Kit::Words("免费领取"))
        .Click(claim);
    card["BT_ContinueYes"].Show(freeTaken && period.bought && !superTaken).Click(claim);
    card["BT_ContinueNo"].Show(freeTaken && !period.bought).Click([this] { OpenFundUnlockInfo(); });
    card["BT_Finish"].Show(freeTaken && superTaken);
    card["BT_Unfinish"].Show(!entry.reached).Text(Format("{0}/{1}", entry.progress, entry.need));
}

void FundPage::OpenFundUnlockInfo()
{
    const FundPeriod period = Chosen();
    const View details = Ui("FR_Buytip");
    Kit::Pop(details);
    details["BT_Buy"].Text(PurchaseManager::PriceText(period.product));
    Kit::ShowItems(details["FR_Tip_1"], period.SuperAwards(false));
    Kit::ShowItems(details["FR_Tip_2"], period.SuperAwards(true));
}

void FundPage::Buy() const
{
    // Read again at the tap, so a period bought since the last redraw is not purchased twice.
    if (const FundPeriod period = Chosen(); !period.bought) {
        PurchaseManager::Instance().Purchase(period.product);
    }
}
