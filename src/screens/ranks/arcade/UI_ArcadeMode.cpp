/*
 * Runs the arcade screen: a strip of seven days that starts with today, matching, quick games and
 * a panel of missions. RefreshUI draws the week, RefreshMeleeMissionParam the missions, and
 * RefreshButtom the buttons with their counts. Countdowns to the next day and to the end of a
 * mission's wait call Refresh, so the screen keeps up without being opened again. Taps on a
 * mission pass its id, and its state is looked up again before a request is sent.
 */
#include "screens/ranks/arcade/UI_ArcadeMode.h"

#include "core/events/Ranks.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerVip.h"
#include "engine/controls/ScrollView.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "features/UnLockType.h"
#include "features/missions/MeleeMissionManager.h"
#include "features/missions/Unlocking.h"
#include "features/role/LeadManager.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/MatchingRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/modes/ModeScreen.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/shops/VipTables.h"
#include "ui/bases/GradeBadge.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/goods/Vip.h"
#include "util/text/TimeText.h"

namespace {

// Indexed by the day of the week with Sunday as 0, the order that the tiles use as well.
constexpr std::string_view weekNameArr[] = { "天", "一", "二", "三", "四", "五", "六" };
constexpr int kWeek = 7;

// The count is used as what is left, not as what has been played: below 1 the rewards have run
// out.
int RewardsLeft() { return PlayerScores::Instance().TodayOtherModeBattleCounts; }

int MostRewards()
{
    const Maybe<const DataVIP> vip = PlayerVip::Instance().VipData();
    // Without VIP data only the basic number applies.
    return GameDefines::ArcadeMaxWinAwardCount + (vip ? ToInt(vip->value3) : 0);
}

// These numbers are sent with the request and tell the server what to do with the mission, so
// their values must not change.
enum { kCollectMission = 1, kRedrawMission };

// The target is the first number of the second parameter. MissionData must not be null here, which
// is why missions without a table row are removed before drawing.
int TargetOf(const MeleeMissionInfo& mission) { return mission.MissionData()->missionParam.at(1).at(0); }
bool IsUnfinished(const MeleeMissionInfo& mission) { return !mission.isGet && mission.step < TargetOf(mission); }
bool RedrawsForFree() { return PlayerVip::Instance().VIPLevelNew >= TableVIPNew::Instance().GetMeleeResetFreeLevel(); }
// From the free VIP level on the price is 0, so the shown price and the one that is checked agree.
Kit::Price RedrawPrice() { return { Kit::kDiamonds, RedrawsForFree() ? 0 : GameDefines::MeleeMissionRefreshCost }; }

void ShowCountOn(View button, int count) { button["SP_RedNotice"].Show(count > 0).Number(count); }

/// `needs` is { level, VIP level or 0 }.
bool IsMet(const Ints& needs, int levelsAhead = 0)
{
    // Any one of three ways is enough. With needs of { 20, 3 } and 5 levels ahead, level 15
    // passes, and so does VIP level 3 at a lower level. A VIP need of 0 closes that way instead of
    // opening it to everyone.
    return LeadManager::Instance().onekeyUnload || PlayerLevel::Instance().Level >= needs.at(0) - levelsAhead
        || (needs.at(1) > 0 && PlayerVip::Instance().VIPLevelNew >= needs[1]);
}

/// A list that is open to the right isn't cut off before the display ends.
void ReachRightEdge(ScrollView& list)
{
    DepthGroup& window = list.Group();
    const Vec2 end = window.ClipCenter() + window.ClipSize() / 2;
    // The distance from the list's right edge to that of the display, measured in the root's
    // space; it is negative when the list reaches too far.
    const float more = Interface::Size().x / 2 - Interface::Root().ToLocal(list.GetNode().ToWorld(end)).x;
    // This runs each frame, and the threshold keeps tiny differences from setting the clip again
    // and again. Moving the centre by half of what the width gains leaves the left edge in place:
    // from centre 0 and width 800, 60 more gives centre 30 and width 860, so the left edge stays
    // at -400.
    if (std::abs(more) >= 1) {
        window.SetClip(window.ClipCenter() + Vec2 { more / 2, 0 }, window.ClipSize() + Vec2 { more, 0 });
    }
}

}

void UI_ArcadeMode::Initialize()
{
    ModeScreen::Bind(*this, Ui("BT_Exit"));
    Ui("BT_Rank").Click([this] { ClickedQuickGame(false); });
    Ui("BT_OneKey").Click([this] { ClickedQuickGame(true); });
    Ui("BT_Mission").Click([this] { OpenMeleeDetail(); });
    Ui("BT_Team").Click([] { OpenScreen(UIID_MyRoomNew); });
    Ui("BT_Match").Click([this] {
        Ui("FR_BananaBattle").Hide();
        ClickedBananamodeMatch();
    });
}

void UI_ArcadeMode::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    constexpr int kLesson = 4200;
    ModeScreen::Visit(kLesson);
    RefreshOn({ EID_UpdateMeleeMission });
    Screen::OnPanelOpen(param);
    ReachRightEdge(*Ui("Week/Scrollview").Get<ScrollView>());
    Kit::ScrollTo(Ui("Week"));
    // The exchange stands first, so the wish for a match is used up on this opening even if it was
    // for another type of game.
    if (std::exchange(GameConfige::_playerClickedAutoMatch, false) && GameConfige::_gameType == GameType::Arcade) {
        ClickedBananamodeMatch();
    }
    RefreshGradeIcon(Ui(), ResID());
}

void UI_ArcadeMode::OnFrame() { ReachRightEdge(*Ui("Week/Scrollview").Get<ScrollView>()); }

void UI_ArcadeMode::Refresh()
{
    RefreshUI();
    RefreshMeleeMissionParam();
}

// Run after a quick game: the counts and the week are drawn anew, the missions are not.
void UI_ArcadeMode::QuickBattleUI()
{
    RefreshButtom();
    RefreshUI();
}

void UI_ArcadeMode::RefreshMeleeMissionParam()
{
    RefreshButtom();
    std::vector<MeleeMissionInfo> missions = MeleeMissionManager::Instance().missionList;
    // This works on a copy, so the manager's own list keeps them.
    std::erase_if(missions, [](const MeleeMissionInfo& mission) { return !mission.MissionData(); });
    Kit::Fill(
        Ui("Missions"), std::move(missions), [this](View row, const auto& mission) { ShowMeleeItem(row, mission); });
}

/// Today first. Each tile holds the looks of all seven days.
void UI_ArcadeMode::RefreshUI()
{
    const int today = static_cast<int>(Util::GameDay().DayOfWeek());
    Kit::FillRows(Ui("Week"), kWeek, [&](View tile, int ahead) {
        // Wraps around the end of the week: if today is 5, the tile three days ahead shows day 1.
        const int day = (today + ahead) % kWeek;
        for (int each = 0; each < kWeek; ++each) {
            tile[Format("FR_Mode_{0}", each)].Show(each == day);
        }
        const std::string opens = Kit::Words(Format("每周{0}开启", weekNameArr[day]));
        tile["FR_Closed"].Show(ahead > 0).Text(opens);
        if (tile["FR_Now"].Show(ahead == 0).Shown()) {
            tile["FR_Now/LB_TimeCount"].Text(Format("{0}/{1}", RewardsLeft(), MostRewards()));
            tile["Finger"].Show(RewardsLeft() > 0 && !Util::IsGuiding());
            Kit::ShowItem(tile["FR_ItemPrefab"], GameDefines::ArcadeWinAward.at(0), GameDefines::ArcadeWinAward.at(1));
        }
        if (tile["FR_Next"].Show(ahead == 1).Shown()) {
            // Only tomorrow's tile counts down. At zero the whole screen is drawn again, and that
            // day moves to the front.
            Kit::Countdown(tile["FR_Next"], Util::GameDay().AddDays(1), { this, [this] { Refresh(); } }, Util::GetTime);
        }
        // Today's tile joins a match; the others only tell when they open.
        tile.Click([=, this] { ahead == 0 ? ClickedBananamodeMatch() : Kit::Say(opens); });
    });
}

void UI_ArcadeMode::RefreshButtom()
{
    constexpr int kShownAhead = 5; // levels
    const bool oneKey = IsMet(GameDefines::arcadeOneKeyUnlockArr);
    ShowCountOn(Ui("BT_OneKey").Show(oneKey), RewardsLeft());
    // The quick game appears five levels before its unlock, but gives way to the one-key button
    // once that is available.
    Ui("BT_Rank").Show(!oneKey && IsMet(GameDefines::arcadeQuickGameUnlockArr, kShownAhead));
    // The badge stays away until the first win of the day, which ClickedQuickGame also demands.
    ShowCountOn(Ui("BT_Rank"), PlayerDaily::Instance().TodayArcadeWinTimes >= 1 ? RewardsLeft() : 0);
    ShowCountOn(Ui("BT_Mission"), MeleeMissionManager::Instance().GetCanGetCount());
    Ui("BT_Match")["Finger"].Show(!MeleeMissionManager::Instance().IsAllGetAward() && !Util::IsGuiding());
    Ui("LB_Ticket").Text(Kit::Words("奖励次数{0}/{1}", RewardsLeft(), GameDefines::ArcadeMaxWinAwardCount));
}

void UI_ArcadeMode::ClickedBananamodeMatch()
{
    constexpr int kWithoutReward = 20197; // language text
    const auto join = [this] {
        // The type is noted before the request, while the search itself is shown only from the
        // callback.
        PlayerScores::Instance().Cur_Matching_GameType = GameType::Arcade;
        const auto searching = [](Ptr<ActionResult>) {
            UI_Tips::Instance()->StartPlayBattleMatch();
            MainFastShowManager::Instance().SetCurrentDayChange(MainFastType::Melee);
        };
        Send([&] { NetManager::JoinMatching(static_cast<int>(GameType::Arcade), searching); });
        QoDataAnalyticsManager::Instance().OnEvent("mode3");
    };
    // The question comes once: the first tap without rewards sets the flag, and later ones join at
    // once. While rewards are left the exchange isn't reached, so the flag stays as it was.
    if (RewardsLeft() < 1 && !std::exchange(isBananaModeNoRewardAsked, true)) {
        Kit::Ask(Kit::Words(kWithoutReward), { this, join });
    } else {
        join();
    }
}

void UI_ArcadeMode::ClickedQuickGame(bool oneKey)
{
    constexpr int kWinFirst = 20659, kNoneLeft = 20374, kNeedsLevel = 3303001, kNeedsLevelOrVip = 3319107;
    const Ints& needs = GameDefines::arcadeQuickGameUnlockArr;
    if (!Util::IsUnlockFunctionAndTips(static_cast<int>(UnLockType::Melee), true)) {
        return;
    }
    // The plain quick game needs a win today, the one-key game doesn't. Only the first obstacle
    // found is told.
    if (!oneKey && PlayerDaily::Instance().TodayArcadeWinTimes < 1) {
        Kit::Tell(Kit::Words(kWinFirst));
    } else if (RewardsLeft() < 1) {
        Kit::Say(Kit::Words(kNoneLeft));
    } else if (oneKey && !IsMet(needs)) {
        Kit::Say(Kit::Words(needs[1] > 0 ? kNeedsLevelOrVip : kNeedsLevel, needs[0], needs[1]));
    } else {
        Send([this] { NetManager::RequestQuickGame({ this, [this](auto&&...) { QuickBattleUI(); } }); });
    }
}

void UI_ArcadeMode::OpenMeleeDetail()
{
    Kit::Pop(Ui("FR_BananaBattle"));
    ShowMeleeTime();
    Refresh();
    MainFastShowManager::Instance().SetCurrentLoginIn(MainFastType::Melee);
    MainFastShowManager::Instance().SetCurrentDayIn(MainFastType::Melee);
}

void UI_ArcadeMode::ShowMeleeTime()
{
    static constexpr int kNewIn = 530339; // language text
    // At the change of day this calls itself, which starts the count towards the following day.
    Kit::Countdown(Ui("LB_Tip"), Util::GameDay().AddDays(1), { this, [this] { ShowMeleeTime(); } },
        [](int seconds) { return Kit::Words(kNewIn, Util::GetTime01(seconds)); });
}

void UI_ArcadeMode::ShowMeleeItem(View row, const MeleeMissionInfo& mission)
{
    const DataMeleeMission& data = *mission.MissionData();
    const int id = mission.missionId;
    row["LB_Name"].Text(Kit::Words(data.missionName));
    row["LB_Des"].Text(
        Format("{0} [ffd800]({1}/{2})[-]", Kit::Words(data.missionDes), mission.step, TargetOf(mission)));
    Kit::ShowStars(row["FR_Stars"], data.star);
    Kit::ShowItem(row["FR_Item"], data.award.at(0), data.award.at(1));
    // The claim shows once the target is reached, and remains in another state after the award is
    // taken. As the redraw buttons need an unfinished mission, the two are never offered together.
    Kit::ShowClaim(row["Claim"].Show(!IsUnfinished(mission)), Kit::ClaimOf(true, mission.isGet),
        [this, id] { OnMeleeGetClick(id); });
    Kit::ShowPrice(row["BT_Rerandom"], RedrawPrice());
    row["BT_Rerandom"].Click([this, id] { OnMeleeResetCostClick(id); });
    row["BT_Rerandom_Free"].Click([this, id] { OnMeleeResetFreeClick(id); });
    CheckMeleeMissionWait(row, mission);
}

/// A mission that has just been drawn can't be drawn anew for a while.
void UI_ArcadeMode::CheckMeleeMissionWait(View row, const MeleeMissionInfo& mission)
{
    // An unfinished mission shows exactly one of the three buttons: paid, free or wait. A finished
    // one shows none.
    const bool open = IsUnfinished(mission), waiting = mission.refreshTime > Util::GetCurrentDateTime();
    row["BT_Rerandom"].Show(open && !waiting && !RedrawsForFree());
    row["BT_Rerandom_Free"].Show(open && !waiting && RedrawsForFree());
    // When the wait ends, Refresh puts the right redraw button in place of the countdown.
    Kit::Countdown(
        row["BT_Wait"].Show(open && waiting), mission.refreshTime, { this, [this] { Refresh(); } }, Util::GetTime02);
}

void UI_ArcadeMode::OnMeleeGetClick(int id)
{
    // The manager's current state decides, so a second tap after the award has been marked as
    // taken sends nothing.
    if (const auto mission = MeleeMissionManager::Instance().GetInfo(id);
        mission && !mission->isGet && !IsUnfinished(*mission)) {
        Send([=] { NetManager::RequestMeleeMissionRefresh(kCollectMission, id); });
    }
}

void UI_ArcadeMode::OnMeleeResetCostClick(int id)
{
    // The price is checked again at the tap. If redraws have become free since the row was drawn,
    // this button does nothing.
    if (!RedrawsForFree() && Kit::CanPay(RedrawPrice())) {
        Redraw(id);
    }
}

void UI_ArcadeMode::OnMeleeResetFreeClick(int id)
{
    if (RedrawsForFree()) {
        Redraw(id);
    }
}

void UI_ArcadeMode::Redraw(int id)
{
    // Only an unfinished mission is drawn anew, so one whose award still waits can't be lost by
    // it.
    if (const auto mission = MeleeMissionManager::Instance().GetInfo(id); mission && IsUnfinished(*mission)) {
        Send([=] { NetManager::RequestMeleeMissionRefresh(kRedrawMission, id); });
    }
}
