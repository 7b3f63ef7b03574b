/*
 * Lets the player watch an advert and then draws a reward by running a light around a grid. GetCD
 * works out from the stored watch times whether another advert may be watched, and UpdateTime
 * turns that into one of three buttons on each tick. PlayAds is given PlayAnimation as its
 * callback, which picks the gift; UpdateAnimation then runs the light to it, sends the claim and
 * books the watch. While _drawing is set, the close buttons do nothing and no further advert
 * starts.
 */
#include "screens/home/UI_MainAd.h"

#include "core/player/PlayerDaily.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "net/ActionParam.h"
#include "net/requests/ProfileRequests.h"
#include "platform/AdManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/ShopSettings.h"
#include "tables/shops/AdvertTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

namespace {

constexpr int kMainAdPlace = 3;

bool IsNonPayer()
{
    const DateTime now = Util::GetCurrentDateTime();
    // Both conditions have to hold: the last purchase lies further back than the set minutes, and
    // the account is older than the set days. A new account therefore counts as a payer even
    // without a purchase.
    return PlayerPurchases::Instance().LastPurchaseTime.AddMinutes(GameDefines::MainUIAdsPurchaseRoleTimeMini) < now
        && (now - DateTime(PlayerProfile::Instance().RegisteTimeData)).TotalDays()
        > GameDefines::MainUIAdsNopayAdjustDay;
}

int AdPool() { return IsNonPayer() ? GameDefines::MainUIAdsPool_NoPay : GameDefines::MainUIAdsPool_Pay; }

Routine DelayGameObjctClose(View view, float seconds)
{
    co_await Seconds(seconds);
    view.Hide();
}

}

// Yields 0 when an advert may be watched now, -1 when the allowance is used up, and otherwise the
// seconds still to wait.
int UI_MainAd::GetCD()
{
    enum { kShortSeconds, kInGroup, kLongMinutes, kGroups, kSettings };
    const std::vector<DateTime>& watched = PlayerDaily::Instance().MainUIWatchAdsTimeList;
    const Ints& rule = IsNonPayer() ? GameDefines::MainUIAdsArr_Nopay : GameDefines::MainUIAdsArr_Pay;
    if (watched.empty()) {
        return 0;
    }
    const auto count = static_cast<int>(watched.size());
    // kSettings comes out as 4, the number of entries a rule needs; a shorter rule is caught
    // before its entries are read and gives -1.
    if (rule.size() < kSettings || count >= rule[kInGroup] * rule[kGroups]) {
        return -1;
    }
    // With 3 adverts in a group and 2 groups, counts 1, 2, 4 and 5 wait the short seconds, 3 waits
    // the long minutes, and 6 has already returned -1 above.
    const int wait = count % rule[kInGroup] != 0 ? rule[kShortSeconds] : rule[kLongMinutes] * 60;
    return static_cast<int>(std::max<int64_t>(0, wait - Util::GetDeltaTime(watched.back().Ticks())));
}

void UI_MainAd::Initialize()
{
    for (const std::string_view closer : { "BT_Close", "SP_BgMask" }) {
        Ui(closer).Click([this] {
            if (!_drawing) {
                Close();
            }
        });
    }
    Ui("BT_Ad").Click([this] {
        if (!AdManager::Instance().IsReady(kMainAdPlace)) {
            Kit::Say(Kit::Words("现在没有广告可看"));
        } else if (!_drawing) {
            AdManager::Instance().PlayAds(kMainAdPlace, Callback<>::Of<&UI_MainAd::PlayAnimation>(this));
        }
    });
}

void UI_MainAd::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Listen<&UI_MainAd::UpdateTime>(EID_SecondTicking);
    PlayerDaily::Instance().HasShowMainAds = true;
    // Left set from an unfinished drawing, the flag would keep the close buttons dead on this
    // opening.
    _drawing = false;
    Screen::OnPanelOpen(param);
}

void UI_MainAd::Refresh()
{
    Kit::Fill(Ui("grid"), TableAdsGift::Instance().GetAwardList(AdPool()), [](View slot, const DataAdsGift* award) {
        const bool hasOne = !award->Rewards.empty() && award->Rewards[0].size() >= 2;
        Kit::ShowItem(slot["Item"], hasOne ? award->Rewards[0][0] : 0, hasOne ? award->Rewards[0][1] : 0);
    });
    Light(-1);
    UpdateTime();
}

void UI_MainAd::UpdateTime()
{
    const int wait = GetCD();
    Ui("BT_Ad").Show(wait == 0);
    Ui("BT_Finish").Show(wait < 0);
    Ui("BT_CD").Show(wait > 0).Text(wait < 3600 ? Util::GetTime02(wait) : Util::GetTime(wait));
    // Reports only the change from unavailable to available; the new state is stored on each call,
    // so a button that stays up is not reported again.
    if (!std::exchange(lastAdActive, wait == 0) && wait == 0) {
        QoDataAnalyticsManager::Instance().OnTAEvent("reward_video_enter", { { "slot_id", kMainAdPlace } });
    }
}

void UI_MainAd::PlayAnimation()
{
    const TableAdsGift& table = TableAdsGift::Instance();
    int giftIndex = 0;
    // The call also fills giftIndex, the slot where the light has to stop. Without an award
    // nothing is drawn and no watch is booked.
    if (const auto award = table.GetRandomGift(AdPool(), IsNonPayer(), giftIndex)) {
        Refresh();
        _drawing = true;
        StartRoutine(UpdateAnimation(
            static_cast<int>(award->ID), giftIndex, static_cast<int>(table.GetAwardList(AdPool()).size())));
    }
}

/// Two laps, then slower over the last four slots.
Routine UI_MainAd::UpdateAnimation(int awardID, int giftIndex, int slots)
{
    constexpr float kStep = 0.12f, kBeforeTheEnd[] = { kStep, 0.72f, 0.48f, 0.24f, 0.18f };
    // With 8 slots and gift 6 the light passes steps 0 to 21 and ends at 22, the first step after
    // 16 that falls on slot 6. Steps 18 to 21 are 4, 3, 2 and 1 slots away and pause 0.18, 0.24,
    // 0.48 and 0.72 seconds. slots must be above 0 and giftIndex below it, or the loop could not
    // end.
    for (int curIndex = 0; curIndex <= 2 * slots || curIndex % slots != giftIndex; ++curIndex) {
        Light(curIndex % slots);
        const int distance = (giftIndex - curIndex % slots + slots) % slots;
        const float pause
            = curIndex > 2 * slots && distance < std::ssize(kBeforeTheEnd) ? kBeforeTheEnd[distance] : kStep;
        co_await Seconds(pause);
    }
    Light(giftIndex);
    _drawing = false;
    std::vector<DateTime>& watched = PlayerDaily::Instance().MainUIWatchAdsTimeList;
    // Copies the list before this watch is added below, so that calling it undoes the booking and
    // brings the button back.
    const auto takeBack = [this, before = watched] {
        PlayerDaily::Instance().MainUIWatchAdsTimeList = before;
        UpdateTime();
    };
    Send([awardID] { NetManager::RequsetMainUIAdsAward(awardID); }, takeBack);
    watched.push_back(Util::GetCurrentDateTime());
    UpdateTime();
    StartRoutine(DelayGameObjctClose(Ui("grid")[ToText(giftIndex)]["FR_Tween"], 1));
}

void UI_MainAd::Light(int slot) const
{
    const Node& grid = Ui("grid").GetNode();
    for (size_t i = 0; i < grid.ChildCount(); ++i) {
        View(*grid.Child(i))["FR_Tween"].Show(static_cast<int>(i) == slot);
    }
}
