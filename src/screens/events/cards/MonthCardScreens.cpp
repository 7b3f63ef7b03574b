/*
 * Draws the hub's tabs for the two month cards and for holding both of them. A card tab packs its
 * place in the player's lists, its awards, products and discount end into one struct and passes
 * that to a shared drawing method, so the two differ in data and not in layout logic. State is
 * read afresh from the player singletons at every redraw, while purchases and claims go out
 * through NetManager. The tab for both cards also redraws its buttons on Tick, because what it
 * offers depends on the clock.
 */
#include "families/MonthCardScreens.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerVip.h"
#include "features/home/MainFastShowManager.h"
#include "net/requests/GiftRequests.h"
#include "net/requests/PurchaseRequests.h"
#include "platform/PurchaseManager.h"
#include "screens/events/UI_Event.h"
#include "screens/events/funds/Benefits.h"
#include "screens/events/hub/EventTab.h"
#include "screens/events/hub/HubTabs.h"
#include "settings/EventSettings.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

namespace {

// A derived Refresh builds the Card and calls ShowCard. The countdown set up there holds a
// callback to the same Refresh, so Refresh has to be repeatable and must work from the current
// player data.
class MonthCardTab : public EventTab {
public:
    void ShowBenefits() override { Refresh(); }

protected:
    struct Card {
        size_t place; // in the player's lists of both cards
        const IntLists& daily;
        DateTime discountEnd;
        int product, discounted;
        PlayerBenefits benefits;
    };

    // card.place must be a valid index into VipRest. VipBuyTimes may be shorter, and a missing
    // entry counts as never bought.
    void ShowCard(const Card& card)
    {
        constexpr int kDaysOfCard = 30;
        const PlayerVip& me = PlayerVip::Instance();
        const int left = me.VipRest[card.place];
        const bool boughtBefore = card.place < me.VipBuyTimes.size() && me.VipBuyTimes[card.place] > 0;
        Ui("FR_FirstBuy").Show(!boughtBefore);
        Ui("FR_SecondBuy").Show(boughtBefore);
        Ui("SP_Total/LB_Time").Show(left < 1);
        Ui("SP_Total/LB_TimeLeft").Show(left > 0);
        // With 12 days left this shows 12; with none left it shows 30, the length of a new card,
        // beside the other caption.
        Ui("SP_Total/LB_TimeNum").Number(left > 0 ? left : kDaysOfCard);
        Kit::ShowItems(Ui("FR_Awards"), card.daily);
        RefreshBenefits(Ui(), card.benefits);

        // One of two buy buttons is visible at a time. Refreshing after discountEnd makes isCut
        // false, which brings back the full-price button.
        const bool isCut = card.discountEnd > Util::GetCurrentDateTime();
        Offer(Ui("BT_Buy").Show(!isCut), card.product);
        Offer(Ui("BT_BuyCut").Show(isCut), card.discounted);
        Ui("BT_BuyCut/LB_Before").Text(Format("[s]{0}[/s]", PurchaseManager::PriceText(card.product)));
        Kit::Countdown(Ui("LB-TimeCount"), card.discountEnd, { this, [this] { Refresh(); } }, Util::GetTime03Simple04);
    }

private:
    static void Offer(const View& button, int product)
    {
        button["Label"].Text(PurchaseManager::PriceText(product));
        button.Click([product] { NetManager::BuyRMBItem(product); });
    }
};

/// Chests cost less while it runs.
class SmallCardTab final : public MonthCardTab {
public:
    void Refresh() override { RefreshYueKa1(); }

private:
    void RefreshYueKa1()
    {
        constexpr int kDaysLeft = 10157;
        MainFastShowManager::Instance().isEnterGame_SmallCard = false;
        // The designators have to keep the order in which Card declares its fields, or the call
        // does not compile.
        ShowCard({ .place = 0,
            .daily = GameDefines::smallMonthDayAward,
            .discountEnd
            = PlayerPurchases::Instance().SmallCardStartTime.AddDays(PlayerPurchases::Instance().SmallCardContineDays),
            .product = 20025,
            .discounted = 20018,
            .benefits = PlayerBenefits::ChaoZhiYueKa });
        Ui("BT_Buy/LB_Time").Text(Kit::Words(kDaysLeft, PlayerVip::Instance().BaoxiangVIPRestDay()));
    }
};

class BigCardTab final : public MonthCardTab {
public:
    void Refresh() override { RefreshYueKa2(); }

private:
    void RefreshYueKa2()
    {
        const PlayerPurchases& me = PlayerPurchases::Instance();
        MainFastShowManager::Instance().isEnterGame_BigCard = false;
        ShowCard({ .place = 1,
            .daily = GameDefines::bigMonthDayAward,
            .discountEnd = me.BigCardStartTime.AddDays(me.BigCardContineDays),
            .product = 20098,
            .discounted = 20060,
            .benefits = PlayerBenefits::ZhiZunYueKa });
    }
};

/// A daily award for those who hold both cards, and a small gift for one.
class DoubleCardTab final : public EventTab {
public:
    void Refresh() override { RefreshDoubleMonthCard(); }
    void Tick() override { ShowButtons(); }

private:
    // Counts a full 24 hours and not a change of date: an award taken on Monday at 20:00 is due
    // again on Tuesday at 20:00.
    static bool IsDayAgo(DateTime taken) { return (Util::GetCurrentDateTime() - taken).TotalDays() >= 1; }
    static void SayTaken()
    {
        constexpr int kTakenAlready = 20613;
        Kit::Say(Kit::Words(kTakenAlready));
    }

    void Initialize() override
    {
        Ui("BT_Goto").Click([this] {
            // The button is visible while at least one card is missing. If the chest card is held,
            // the missing one must be the big card; otherwise the small card is offered first.
            Owner<UI_Event>().Select(PlayerVip::Instance().IsChestVip() ? HubTabs::kBigCard : HubTabs::kSmallCard);
        });
        Ui("BT_Get").Click([this] { Take(false); });
        Ui("BT_Getted").Click(SayTaken);
        Ui("BT_FreeGift").Click([this] {
            // This button stays clickable after the gift is taken, so the click itself checks the
            // time and answers with a message when it is too early.
            IsDayAgo(PlayerPurchases::Instance().lastGetDbMonthCardAwardTime) ? Take(true) : SayTaken();
        });
    }

    void RefreshDoubleMonthCard()
    {
        Kit::ShowItems(Ui("FR_Award"), GameDefines::DoubleMonthCardAward);
        Ui("SP_SmallCard/SP_Lock").Show(!PlayerVip::Instance().IsChestVip());
        Ui("SP_BigCard/SP_Lock").Show(!PlayerVip::Instance().IsBattleVip());
        ShowButtons();
    }

    // Exactly one of the first three buttons is shown. The free gift runs on its own timestamp and
    // does not need either card.
    void ShowButtons() const
    {
        const PlayerPurchases& me = PlayerPurchases::Instance();
        const bool both = PlayerVip::Instance().IsChestVip() && PlayerVip::Instance().IsBattleVip(),
                   due = IsDayAgo(me.lastGetDoubleMonthCardAwardTime);
        Ui("BT_Goto").Show(!both);
        Ui("BT_Get").Show(both && due);
        Ui("BT_Getted").Show(both && !due);
        Ui("BT_FreeGift/FR_Enable").Show(IsDayAgo(me.lastGetDbMonthCardAwardTime));
        Ui("BT_FreeGift/FR_Finish").Show(!IsDayAgo(me.lastGetDbMonthCardAwardTime));
    }

    void Take(bool free)
    {
        Send([free] { NetManager::RequestDoubleMonthCardAward(free); });
    }
};

}

void AddMonthCardScreens(ComponentTable& all)
{
    all.Add<SmallCardTab>("FR_Detail_12_ChaoZhiYueKa");
    all.Add<BigCardTab>("FR_Detail_13_ZhiZunYueKa");
    all.Add<DoubleCardTab>("FR_Detail_24_ShuangYueKa");
}
