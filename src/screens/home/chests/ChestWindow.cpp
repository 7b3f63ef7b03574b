/*
 * Shows one chest and sends the requests that finish it early. Open copies the slot, and each
 * Refresh draws again from that copy and the player's current data, until the chest is opened or
 * gone and the window hides itself. Starting the chest is left to the callback given to Open,
 * while finishing by diamonds, item or advert is requested here. The second button serves both
 * item and advert, and what ShowSecondItem last showed on it decides what a tap does.
 */
#include "screens/home/chests/ChestWindow.h"

#include "core/player/PlayerDaily.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "engine/effect/Animator.h"
#include "features/HowType.h"
#include "net/requests/PurchaseRequests.h"
#include "platform/AdManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameDefines.h"
#include "settings/ItemSettings.h"
#include "settings/ShopSettings.h"
#include "tables/events/Calendar.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/UnitChestTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"
#include "util/text/ChatText.h"
#include "util/text/TimeText.h"

namespace {

bool IsAdChestOpen()
{
    // A purchase counts for the given number of minutes, and the daily limit of adverts depends on
    // whether one still does.
    const bool pays = PlayerPurchases::Instance().LastPurchaseTime.AddMinutes(GameDefines::ChestAdsPurchaseRoleTimeMini)
        > Util::GetCurrentDateTime();
    const int most = pays ? GameDefines::ChestAdsMaxCount_Pay : GameDefines::ChestAdsMaxCount_NoPay;
    // With a limit of 3, counts of 0, 1 and 2 pass.
    return AdManager::Instance().IsChestAdReady() && PlayerDaily::Instance().TodayChsetCDWatchAdsCounts < most;
}

std::string Contents(const DataUnitChest& chest, int id)
{
    constexpr int kCoins = 20513;
    // Contents depend on the player's score group; without a row for it the text stays empty,
    // coins included.
    const auto group = TableChampionConfig::Instance()[static_cast<uint32_t>(PlayerScores::Instance().Group())];
    if (!group) {
        return {};
    }
    return Util::GetChestIntorText(chest, *group, id)
        + Kit::Words(kCoins, Util::PetMoneyConvert(Util::CoinsInChest(chest, *group)));
}

void OpenMonthCards()
{
    constexpr int kCards = 5; // a tab
    auto param = MakePtr<OpenParamEventPanel>();
    param->target_frame = kCards;
    OpenScreen(UIID_Event, param);
}

}

void ChestWindow::Initialize()
{
    Ui("BT_Unlock").Click([this] { Unlock(); });
    Ui("BT_Open").Click([this] { FinishChest(); });
    Ui("BT_UseItem").Click([this] { SpeedUpChest(); });
    Ui("BT_AutoOpen").Click(OpenMonthCards);
    Ui("BT_Intro").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::chest_des); });
    for (const char* closer : { "BT_Cancel", "BT_Close", "FR_Bg/SP_BgMask" }) {
        Ui(closer).Click([this] { Hide(); });
    }
}

void ChestWindow::Open(ChestSlot slot, Callback<> start)
{
    // Slot and callback are set before Show, since Refresh draws from the slot.
    _slot = slot;
    _start = std::move(start);
    Hide();
    Show();
    // FR_Ad is switched on whenever no item is owned, even if the button around it is hidden.
    // Asking for the whole tree counts only adverts that the player can see.
    if (Ui("BT_UseItem/FR_Ad").GetNode().ActiveInTree()) {
        QoDataAnalyticsManager::Instance().OnChestAdShown();
    }
}

void ChestWindow::Refresh()
{
    const auto row = _slot.Row();
    // A claimed chest leaves its place without a row, so the window closes in that case as well.
    if (!row || _slot.GetState() == ChestSlot::State::Opened) {
        Hide();
        return;
    }
    Ui("SP_Icon").Picture(row->icon);
    Ui("LB_Name").Text(Kit::Words(row->name_id));
    Ui("LB_Des").Text(Contents(*row, _slot.ShownId()));
    // One of the two is shown: starting is possible only while no chest is opening, and paying
    // takes its place otherwise, also for a chest that waits.
    Ui("BT_Unlock").Show(!ChestSlot::IsOpening());
    Ui("BT_Open").Show(ChestSlot::IsOpening());
    Ui("BT_AutoOpen")
        .Show(PlayerShops::Instance().RestAutoChestDays <= 0 && !GameDefines::APPLE_AUDIT
            && Calendar::Runs(EEventType::smallCard));
    ShowTime();
    ShowSecondItem();
}

void ChestWindow::ShowTime()
{
    static constexpr int kOpenFor = 20476, kHours = 20343, kMinutes = 20475;
    const auto showFee = [this] { Ui("BT_Open/LB_Price").Text(Kit::Words(kOpenFor, _slot.GetSkipFee())); };
    if (_slot.GetState() != ChestSlot::State::Opening) {
        // The label may still run the countdown of a slot shown earlier, which would write over
        // this fixed text.
        Kit::StopCountdown(Ui("LB_Time").Text(_slot.Duration(kHours, kMinutes)));
        showFee();
        return;
    }
    // The fee is worked out again with each update of the time, so price and countdown stay in
    // step.
    Kit::Countdown(
        Ui("LB_Time"), _slot.Finish(), [this] { Hide(); },
        [showFee](int seconds) {
            showFee();
            return Util::GetTime(seconds);
        });
}

/// The things that skip the time. Without any the button offers an advert.
void ChestWindow::ShowSecondItem()
{
    constexpr Vec2 kAlone { 115, -135 }, kBeside { 205, -125 };
    const int64_t count = Kit::Owned(GameDefines::SecondCDItemId);
    const View button = Ui("BT_UseItem");
    // Only the chest that is opening can be sped up this way. Items come first, and an advert is
    // offered when none is left.
    button.Show(_slot.GetState() == ChestSlot::State::Opening && (count > 0 || IsAdChestOpen()));
    button["FR_Effect"].Show(count > 0)["LB_Count"].Text("x" + ToText(count));
    button["SP_Notice"].Show(count > 0);
    button["FR_Ad"].Show(count == 0);
    // The pay button moves aside only when the second one is there.
    Ui("BT_Open").GetNode().SetPosition(button.Shown() ? kBeside : kAlone);
}

void ChestWindow::Unlock()
{
    constexpr int kOneAtATime = 20477;
    // The button was shown by the last Refresh, and another chest may have started since, so this
    // is checked again.
    if (ChestSlot::IsOpening()) {
        Kit::Say(Kit::Words(kOneAtATime));
        return;
    }
    // Hiding comes first; after the callback it would also close a window that the callback had
    // opened.
    Hide();
    _start();
}

void ChestWindow::FinishChest()
{
    constexpr int kSure = 20474;
    const int fee = _slot.GetSkipFee();
    // The fee and the slot are copied, so the answer applies to the chest and price that were
    // asked about, even if the window has moved on. The chest may run out while the question is
    // up, hence the second look at its state.
    const auto finish = [this, fee, slot = _slot] {
        if (slot.GetState() != ChestSlot::State::Opened && Kit::CanPay({ Kit::kDiamonds, fee })) {
            QoDataAnalyticsManager::Instance().OnEvent("ChestCD_miaoCD");
            NetManager::RequestUnitChest(slot.index, ChestSlot::kFinish, ChestSlot::kDiamonds);
            Hide();
        }
    };
    Kit::Ask(Kit::Words(kSure, fee), { this, finish });
}

void ChestWindow::SpeedUpChest()
{
    // FR_Ad tells what the player saw on the button. The request for an advert goes out from the
    // callback of PlayChestAd, not at the tap.
    if (Ui("BT_UseItem/FR_Ad").Shown()) {
        AdManager::Instance().PlayChestAd({ this, [this] { SpeedUpBy(ChestSlot::kAdvert); } });
    } else if (Kit::Owned(GameDefines::SecondCDItemId) > 0) {
        SpeedUpBy(ChestSlot::kItem);
    } else {
        OpenHow(HowType::SecondCD);
    }
}

void ChestWindow::SpeedUpBy(ChestSlot::Means means)
{
    const auto spedUp = [this] {
        // The reply may come after the window was closed. FR_Tween is hidden by OnHide, so it has
        // to be shown before its trigger; Refresh comes last because it may hide the window.
        if (Running()) {
            Ui("FR_Tween").Show().Get<Animator>()->SetTrigger("play");
            Refresh();
        }
    };
    Send([&] { NetManager::RequestUnitChest(_slot.index, ChestSlot::kFinish, means, { this, spedUp }); });
}
