/*
 * Draws the month's sign-in calendar with its three running-total gifts, and sends the requests
 * that taps on them cause. What is shown comes from PlayerDaily, PlayerVip and the award table,
 * read again on each refresh. Small predicates decide which cell can be signed, repaired or
 * doubled, and the drawing code and the click handlers share them, so a cell reacts as it looks.
 * The handlers don't change the player's data themselves.
 */
#include "screens/events/signin/SignInTab.h"

#include "core/player/PlayerDaily.h"
#include "core/player/PlayerVip.h"
#include "engine/widget/Sprite.h"
#include "net/requests/MissionRequests.h"
#include "screens/tips/UI_Tips.h"
#include "tables/events/SigninTables.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/ShopTables.h"
#include "ui/framework/TipRecords.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/Time.h"

namespace {

// Sent as the first argument of NetManager::Signin, so these numbers are part of the request and
// can't be renumbered here alone.
enum SignInType { kSignToday = 1, kRepairDay = 4, kTakeTotalGift = 5 };
constexpr size_t kTotalGiftSlots = 3;
// The bar and the gifts on it are measured against 28, while the label counts to the month's real
// length: 28 sign-ins in a 31-day month fill the bar and read 28/31.
constexpr int kDaysOfFullBar = 28;

int DaysOfSignInMonth() { return DateTime::DaysInMonth(Util::GameDay().Year(), Util::GameDay().Month()); }

// A gift's index in this list is also its index in TotalMonthSignInGiftList and the number sent to
// claim it, so the order matters.
std::vector<const DataSignInAward*> TotalGifts()
{
    return TableSignInAward::Instance().GetTotalAwardListByMonth(static_cast<uint32_t>(Util::GameDay().Month()));
}

// A place beyond the end of the player's list counts as not taken yet.
Kit::Claim TotalGiftState(const DataSignInAward& row, size_t place)
{
    const PlayerDaily& me = PlayerDaily::Instance();
    return Kit::ClaimOf(me.CurMonthSigninDays >= static_cast<int>(row.day),
        place < me.TotalMonthSignInGiftList.size() && me.TotalMonthSignInGiftList[place] != 0);
}

// With 9 sign-ins made and none today, this is cell 10, even on the 15th. Once today is signed, no
// cell qualifies.
bool IsTodaysCell(int number)
{
    const PlayerDaily& me = PlayerDaily::Instance();
    return !me.IsSignInToday && number == me.CurMonthSigninDays + 1;
}

// Repairs open after today's sign-in. On the 15th with 10 made, cell 11 can be repaired; with 15
// made no day was missed, and cell 16 fails the date test.
bool IsRepairCell(int number)
{
    const PlayerDaily& me = PlayerDaily::Instance();
    return me.IsSignInToday && me.RestRepairCounts > 0 && number == me.CurMonthSigninDays + 1
        && number <= Util::GameDay().Day();
}

// A negative VIPLevel means the day has no double. Neither the player's own level nor whether the
// day is signed is tested here; callers do that.
bool HasDoubleLeft(const DataSignInAward& row)
{
    return !row.signAward.empty() && row.VIPLevel >= 0
        && std::ranges::count(PlayerVip::Instance().VipSignList, static_cast<int>(row.id)) == 0;
}

void ShowFirstAward(const View& cell, const IntLists& awards)
{
    const bool named = !awards.empty() && awards[0].size() >= 2;
    Kit::ShowItem(cell, named ? awards[0][0] : 0, named ? awards[0][1] : 0);
}

/// The month's last gift may be a unit, which the shop has a larger picture of.
void ShowShopIcon(const View& cell, int itemId)
{
    constexpr int kUnits = 2;
    const auto item = TableItem::Instance().GetData(itemId);
    const auto offer = item ? TableShopItem::Instance().GetDataBuyTypeAndID(kUnits, item->itemId) : nullptr;
    // Without a shop offer the cell keeps its picture, so this has to run after ShowFirstAward.
    if (offer && !offer->icon.empty()) {
        cell["SP_Icon"].Picture(offer->icon[0]);
    }
}

}

void SignInTab::Initialize()
{
    Ui("BT_BuQianIntro").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::retroactive); });
}

void SignInTab::RefreshSignin()
{
    constexpr int kRepairsLeft = 3200018;
    const PlayerDaily& me = PlayerDaily::Instance();
    const int days = DaysOfSignInMonth();
    Ui("LB_signinDays").Text(Format("{0}/{1}", me.CurMonthSigninDays, days));
    // Counts from today's date, not from the sign-ins: on the 12th of a 30-day month it says 18.
    Ui("LB_Reset").Text(Kit::Words("{0}天后重置", days - Util::GameDay().Day()));
    Kit::ShowProgress(Ui("SP_ProgressBar"), me.CurMonthSigninDays, kDaysOfFullBar);
    Ui("BT_BuQianIntro").Show(me.RestRepairCounts > 0);
    Ui("LB_BuQian").Show(me.RestRepairCounts > 0).Text(Kit::Words(kRepairsLeft, me.RestRepairCounts));
    Ui("LB_CantBuQian").Show(me.RestRepairCounts < 1);
    ShowTotalGifts();
    ShowDays();
}

/// Each stands on the bar at its day.
void SignInTab::ShowTotalGifts()
{
    const std::vector<const DataSignInAward*> gifts = TotalGifts();
    const float barWidth = Ui("SP_ProgressBar").Get<Sprite>()->Size().x;
    for (size_t place = 0; place < kTotalGiftSlots; ++place) {
        const View slot = Ui("TotalSigiInGiftParent")[Format("FR_Total{0}", place + 1)];
        // Slots without a gift are hidden, and gifts beyond the third have no slot.
        if (!slot.Show(place < gifts.size()).Shown()) {
            continue;
        }
        const DataSignInAward& row = *gifts[place];
        // Day 7 gives a share of 0.25, which lies a quarter of the bar's width left of its middle.
        // Days past 28 stay at the right end.
        const float share = std::min(static_cast<float>(row.day) / kDaysOfFullBar, 1.f);
        slot.GetNode().SetPosition({ (share - 0.5f) * barWidth, 0 });
        slot["LB_Days"].Text(Kit::Words("{0}天", row.day));
        const View cell = slot["FR_Item_Prefab"].Click([this, place] { ClickTotalSignInDaysPrefabEvent(place); });
        ShowFirstAward(cell, row.totalSignAward);
        if (place == kTotalGiftSlots - 1) {
            ShowShopIcon(cell, row.totalSignAward[0][0]);
        }
        slot["BT_Get"].Show(TotalGiftState(row, place) == Kit::Claim::Ready);
        slot["BT_Finish"].Show(TotalGiftState(row, place) == Kit::Claim::Taken);
    }
}

void SignInTab::ShowDays()
{
    const int signedDays = PlayerDaily::Instance().CurMonthSigninDays;
    const auto month = static_cast<uint32_t>(Util::GameDay().Month());
    bool invited = false; // to the month's first double
    Kit::FillRows(Ui("FR_Days"), DaysOfSignInMonth(), [&](View cell, int index) {
        const auto& row = TableSignInAward::Instance().GetDataByMonthAndDay(month, static_cast<uint32_t>(index + 1));
        ShowDay(cell, row, index + 1);
        // True for a cell that is signed already but whose double is still unclaimed.
        const bool waits = index < signedDays && HasDoubleLeft(row);
        // The exchange runs only if the cell waits, so cells before it don't use up the one
        // invitation.
        cell["LB_Continue"].Show(waits && !std::exchange(invited, true));
    });
    // Scrolls after the tab was hidden, or when today's unsigned cell is no longer the one last
    // scrolled to, as on a new day. Signing in or repairing while the tab is open leaves the list
    // where the player put it.
    if (_pointedAt < 0 || (IsTodaysCell(signedDays + 1) && _pointedAt != signedDays)) {
        _pointedAt = signedDays;
        Start(DelayShowMeiRiQianDao(signedDays));
    }
}

void SignInTab::ShowDay(const View& cell, const DataSignInAward& row, int number)
{
    constexpr int kDoubleFromVip = 3307047;
    // Holds the row by reference, so callers must pass the table's own row, not a temporary copy.
    const auto click = [this, &row, number] { ClickObjEvent(row, number); };
    const bool offersDouble = !row.signAward.empty() && row.VIPLevel >= 0;
    ShowFirstAward(cell.Click(click)["FR_Item_Prefab"].Click(click), row.signAward);
    cell["LB_Day"].Number(number);
    // The mark is held back while a double is unclaimed, even if the player's VIP level is too low
    // for it.
    cell["SP_IsSign"].Show(number <= PlayerDaily::Instance().CurMonthSigninDays && !HasDoubleLeft(row));
    cell["BT_Get"].Show(IsTodaysCell(number));
    // In spite of its name, this part marks the cell that can be repaired.
    cell["FR_Double"].Show(IsRepairCell(number));
    cell["LB_Double"].Show(offersDouble).Text(Kit::Words(kDoubleFromVip, row.VIPLevel));
}

/// A page that has just been built knows its size a frame later.
Routine SignInTab::DelayShowMeiRiQianDao(int index)
{
    // With 13 sign-ins the list goes to its top, with 14 to the month's last cell.
    constexpr int kDaysAtTop = 14;
    co_await NextFrame();
    Kit::ScrollTo(Ui("FR_Days"), index < kDaysAtTop ? 0 : DaysOfSignInMonth() - 1);
}

void SignInTab::ClickObjEvent(const DataSignInAward& row, int number)
{
    constexpr int kDoubleNeedsVip = 3307051, kShowMe = 530334;
    const bool today = IsTodaysCell(number), signs = today || IsRepairCell(number);
    const bool doubles = HasDoubleLeft(row) && (signs || number <= PlayerDaily::Instance().CurMonthSigninDays)
        && number <= Util::GameDay().Day();
    const bool isVip = PlayerVip::Instance().VIPLevelNew >= row.VIPLevel;
    // The VIP offer comes up only when there is nothing to sign; otherwise a player below the
    // level still gets the plain sign-in.
    if (doubles && !isVip && !signs) {
        Kit::Ask(
            Kit::Words(kDoubleNeedsVip, row.VIPLevel), [] { Util::SkilCommonFunction("UIID_VipNew", -1, -1); },
            Kit::Words(kShowMe));
        return;
    }
    // One tap can send two requests, the sign-in first and then its double. A cell signed earlier
    // sends just the double, and a cell still ahead sends neither.
    Send([&] {
        if (signs) {
            NetManager::Signin(today ? kSignToday : kRepairDay, 0);
        }
        if (doubles && isVip) {
            NetManager::SigninVip(static_cast<int>(row.id));
        }
    });
}

void SignInTab::ClickTotalSignInDaysPrefabEvent(size_t place)
{
    const std::vector<const DataSignInAward*> gifts = TotalGifts();
    // The state is worked out again at the tap, so a gift that is not reached or already taken
    // sends nothing.
    if (place < gifts.size() && TotalGiftState(*gifts[place], place) == Kit::Claim::Ready) {
        Send([place] { NetManager::Signin(kTakeTotalGift, static_cast<int>(place)); });
    }
}
