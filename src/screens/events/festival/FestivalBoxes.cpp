/*
 * Runs two popups: one settles how many of a row to buy and sends the purchase, the other reveals
 * the coins won. In the first, each change of the count goes through RefreshFee, and Confirm
 * checks it again before Buy. In the second, OnShow starts two routines side by side, one whirling
 * the digits and one setting the result; canCloseFuGet then ends the whirl and lets a click close
 * the page.
 */
#include "screens/events/festival/FestivalBoxes.h"

#include "core/player/PlayerWallet.h"
#include "engine/effect/Animator.h"
#include "net/requests/FestivalRequests.h"
#include "screens/events/festival/FestivalGoods.h"
#include "services/AudioManager.h"
#include "tables/modes/ModeShopTables.h"
#include "ui/kit/Kit.h"
#include "util/Random.h"
#include "util/goods/Costs.h"

namespace {

constexpr int kOnlySoManyLeft = 20411;
constexpr int kPlaceValues[] = { 1, 10, 100, 1000, 10000 };

}

void FestivalBuyBox::Initialize()
{
    Ui("FR_Buy/BT_Minus").Click([this] { RefreshFee(_count - 1); });
    Ui("FR_Buy/BT_Add").Click([this] { RefreshFee(_count + 1); });
    Ui("BT_Okay").Click([this] { Confirm(); });
    Ui("BT_Cancel").Click([this] { Hide(); });
}

void FestivalBuyBox::OpenBuy(const DataEventFestivalShop& goods)
{
    curData = &goods;
    Show();
    FestivalGoods::ShowItem(Ui("FR_Item"), goods);
    Ui("FR_Bg/LB_Name").Text(FestivalGoods::Words(goods.itemName));
    Ui("FR_Bg/LB_Des").Text(FestivalGoods::Words(goods.des));
    RefreshFee(1);
}

void FestivalBuyBox::RefreshFee(int wanted)
{
    // With 100 coins, a fee of 30, 2 left and 4 wanted, 3 are affordable; as only 2 are left, the
    // player is told so and the count becomes 2 at a cost of 60. With 20 coins the count stays at
    // 1 and the cost of 30 is shown in coral.
    const int money = PlayerWallet::Instance().festivalMoney;
    const int left = FestivalGoods::LeftToday(*curData);
    const int affordable = std::min(wanted, curData->fee > 0 ? money / curData->fee : 0);
    if (left < affordable) {
        Kit::Say(Kit::Words(kOnlySoManyLeft, left));
    }
    _count = std::max(std::min(affordable, left), 1);
    const int cost = curData->fee * _count;
    Ui("FR_Buy/LB_Input").Number(_count);
    Ui("FR_Buy/LB_Count").Text(Format("{0}/{1}", money, cost)).Tint(money < cost ? "coral" : "plum");
}

void FestivalBuyBox::Confirm()
{
    // The count is at least 1 even when nothing is left or the money is short, so both are tested
    // here.
    if (const int left = FestivalGoods::LeftToday(*curData); left < _count) {
        Kit::Say(Kit::Words(kOnlySoManyLeft, left));
    } else if (Util::FestivalMoneyEnough(_count * curData->fee)) {
        Buy();
    }
}

void FestivalBuyBox::Buy()
{
    // The box hides in the request's callback, not on sending.
    Send([this] {
        NetManager::RequestFestiveBuy(
            static_cast<int>(curData->id), _count, { this, [this](Ptr<ActionResult>) { Hide(); } });
    });
}

void FestivalReveal::Initialize()
{
    Ui("LB_Tip").Click([this] {
        if (canCloseFuGet) {
            Hide();
        }
    });
}

void FestivalReveal::ShowFuGet(int count)
{
    // Set before Show, because OnShow passes it to the routine.
    _won = count;
    Hide(); // ends a reveal that still runs
    Show();
}

/// A screen that covers it ends its routines, so it begins again when that goes.
void FestivalReveal::OnShow()
{
    // Has to be false before ChangeFuLabel starts, or its loop would end at once.
    canCloseFuGet = false;
    Ui().Get<Animator>()->SetTrigger("whirl");
    Start(ChangeFuLabel());
    Start(ShowFuResLabel(_won));
}

Routine FestivalReveal::ChangeFuLabel()
{
    constexpr float kSecondsApart = 0.05f;
    while (!canCloseFuGet) {
        for (size_t place = 1; place <= std::size(kPlaceValues); ++place) {
            Ui(Format("FR_Bg/SP_NumSet_{0}/LB_Num", place)).Number(Util::RandomRange(0, 10));
        }
        co_await Seconds(kSecondsApart);
    }
}

Routine FestivalReveal::ShowFuResLabel(int count)
{
    constexpr float kWhirlSeconds = 2, kStopSeconds = 0.9f;
    co_await Seconds(kWhirlSeconds);
    for (const int value : kPlaceValues) {
        // A count of 307 gives 7, 0, 3, 0 and 0, from the units up.
        const int digit = count / value % 10;
        Ui(Format("LB_Num_{0}", value)).Number(digit)["LB_NumLight"].Number(digit);
    }
    Ui().Get<Animator>()->SetTrigger("play");
    AudioManager::Instance().play(AudioFile::leg04);
    co_await Seconds(kStopSeconds);
    canCloseFuGet = true;
}
