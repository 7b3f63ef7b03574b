/*
 * Plans the phone's notifications for the time that the player is away. When the app pauses,
 * `RefreshNotification` cancels the old ones, lets the `Plan` methods and the come-back table fill
 * `dic`, and passes the result to the phone; when the app returns it just cancels. `dic` holds one
 * entry for each type.
 */
#include "platform/QoNotificationManager.h"

#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerVip.h"
#include "engine/host/Phone.h"
#include "engine/storage/Preferences.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/shops/VipTables.h"
#include "util/Time.h"
#include "util/text/Language.h"

namespace {

constexpr int kAllChestsText = 300007, kChestText = 20349, kIdleChestText = 20348, kShopText = 300011,
              kTicketsText = 300017;

struct ComeBack {
    NotificationType type;
    int days;
    int text;
};
constexpr ComeBack kComeBacks[] = {
    { NotificationType::一天, 1, 300008 },
    { NotificationType::三天, 3, 300009 },
    { NotificationType::七天, 7, 300012 },
    { NotificationType::十四天, 14, 300013 },
    { NotificationType::三十天, 30, 300014 },
};

}

void QoNotificationManager::KeepChoice()
{
    using namespace GameConfige;
    // One choice left on is enough for 1; with all four off it is 0.
    const bool any = Notice_Chest || Notice_Shop || Notice_Mission || Notice_OtherModeBattleCounts;
    Preferences::SetInt("bAllowedNotification", any ? 1 : 0);
}

void QoNotificationManager::RequestCancelAllNotification()
{
    dic.Clear();
    Phone::Instance().Call("CancelAllNotifications");
}

void QoNotificationManager::AddNotification(NotificationType type, std::string content, DateTime dateTime)
{
    // The first call for a type fixes its time, later ones change just the text. `PlanShop` relies
    // on this.
    if (!dic.Contains(type)) {
        dic[type].dateTime = dateTime;
    }
    dic[type].content = std::move(content);
}

void QoNotificationManager::RefreshNotification(bool isAppPause)
{
    // Comes before the check, so that a return to the game also clears what was planned.
    RequestCancelAllNotification();
    if (!isAppPause) {
        return;
    }
    if (GameConfige::Notice_Chest) {
        PlanChests();
    }
    if (GameConfige::Notice_Shop) {
        PlanShop();
    }
    if (GameConfige::Notice_OtherModeBattleCounts) {
        PlanTickets();
    }
    // These depend on none of the player's choices.
    for (const auto& [type, days, text] : kComeBacks) {
        AddNotification(type, Util::GetLanguageStr(text), Util::GetCurrentDateTime().AddDays(days));
    }
    CheckAllNotification();
}

void QoNotificationManager::PlanChests()
{
    const PlayerShops& player = PlayerShops::Instance();
    const std::vector<int64_t>& ends = player.UnitChestFinishedTimeDataList;
    const auto isSet = [](int64_t value) { return value > 0; };
    // `GetDeltaTime` counts seconds since a moment and is negative for one to come; below 1 thus
    // means ahead or just now. 0 stands for no end.
    const auto liesAhead = [](int64_t end) { return end > 0 && Util::GetDeltaTime(end) < 1; };
    const DateTime soon = Util::GetCurrentDateTime().AddMinutes(3);
    if (player.RestAutoChestDays != 0) {
        // With automatic chests just the last end matters. If it has passed, nothing is planned.
        if (const int64_t last = ends.empty() ? 0 : std::ranges::max(ends); liesAhead(last)) {
            AddNotification(NotificationType::宝箱好了, Util::GetLanguageStr(kAllChestsText), DateTime(last));
        }
    } else if (const auto end = std::ranges::find_if(ends, isSet); end != ends.end()) {
        // Takes the first end that is set in the list's order, not the earliest. A chest that is
        // ready already is announced in 3 minutes.
        AddNotification(
            NotificationType::宝箱好了, Util::GetLanguageStr(kChestText), liesAhead(*end) ? DateTime(*end) : soon);
    } else if (std::ranges::any_of(player.UnitChestIDList, isSet)) {
        AddNotification(NotificationType::忘了激活宝箱, Util::GetLanguageStr(kIdleChestText), soon);
    }
}

void QoNotificationManager::PlanShop()
{
    const DateTime now = Util::GetCurrentDateTime();
    // At 13:30 the hours 18, 21 and 24 lie ahead; the first of them sets the time and the others
    // leave it. 24 is the coming midnight, so one is found at any hour.
    for (const int hour : { 9, 12, 18, 21, 24 }) {
        if (const DateTime refresh = now.Date().AddHours(hour); refresh > now) {
            AddNotification(NotificationType::商店刷新, Util::GetLanguageStr(kShopText), refresh);
        }
    }
}

void QoNotificationManager::PlanTickets()
{
    constexpr int kTickets = 5;
    const PlayerScores& player = PlayerScores::Instance();
    const auto vip = PlayerVip::Instance().VipData();
    // Tickets still to come back: with 5, a VIP bonus of 2 and 4 in hand, 3 are missing.
    const int missing = kTickets + (vip ? static_cast<int>(vip->value3) : 0) - player.TodayOtherModeBattleCounts;
    if (missing <= 0) {
        return;
    }
    const int64_t each = GameDefines::BananaModeRecoveryTime;
    const int64_t waited = player.LastOthermodeAddTime >= 1 ? Util::GetDeltaTime(player.LastOthermodeAddTime) : 0;
    // The ticket in progress needs the rest of its time, the others the full time. With 600
    // seconds each, 200 waited and 3 missing, that is 400 + 1200 = 1600. The `max` keeps an
    // overlong wait from shortening the rest.
    const int64_t seconds = std::max<int64_t>(each - waited, 0) + each * (missing - 1);
    AddNotification(NotificationType::香蕉券满了, Util::GetLanguageStr(kTicketsText),
        Util::GetCurrentDateTime().AddSeconds(static_cast<double>(seconds)));
}

/// The phone is told seconds from now, so that its own clock and zone don't matter.
void QoNotificationManager::CheckAllNotification() const
{
    // The minus turns the negative delta of a coming moment into seconds from now.
    for (const auto& [type, info] : dic) {
        Phone::Instance().Call(
            "ScheduleNotification", static_cast<int>(type), info.content, -Util::GetDeltaTime(info.dateTime.Ticks()));
    }
}
