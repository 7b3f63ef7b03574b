/*
 * Shows goals by day and type, a bar of score thresholds with an award for each, and a line of
 * advice. The chosen day and type are the state that the drawing methods share: picking a day
 * redraws everything through Refresh, while picking a type redraws just the type tabs and the
 * goals. Claims go out as network requests, and the screen redraws on the goal events. A countdown
 * from the creation of the role closes the screen when the period ends.
 */
#include "screens/missions/UI_NewbeeTarget.h"

#include "core/events/Missions.h"
#include "core/player/PlayerProfile.h"
#include "engine/widget/Tween.h"
#include "features/missions/NewbeeDayManager.h"
#include "net/requests/MissionRequests.h"
#include "screens/tips/UI_Tips.h"
#include "settings/EventSettings.h"
#include "tables/missions/NewcomerTables.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/Time.h"
#include "util/text/FixedText.h"

namespace {

constexpr int kGoalTypes = 2;

// Gives the two largest fitting units, the smaller one padded to two digits. 93784 seconds become
// 1 day and 02 hours, 3725 become 01 hours and 02 minutes, and 59 become 00 minutes and 59
// seconds. Negative input counts as 0.
std::string GetNewbeeDayEndTime(int seconds)
{
    constexpr int kDays = 20161, kHours = 10213, kMinutes = 10214, kSeconds = 10215;
    constexpr int kDay = 86400, kHour = 3600;
    const auto two = [](int value, int unit) { return (value < 10 ? "0" : "") + ToText(value) + Kit::Words(unit); };
    const int s = std::max(seconds, 0);
    if (s >= kDay) {
        return ToText(s / kDay) + Kit::Words(kDays) + two(s % kDay / kHour, kHours);
    }
    return s >= kHour ? two(s / kHour, kHours) + two(s % kHour / 60, kMinutes)
                      : two(s / 60, kMinutes) + two(s % 60, kSeconds);
}

/// In thousandths. Each threshold has an equal section of the bar.
int GoalBarFill(int score)
{
    const Ints& limits = GameDefines::NewbeeDayExtraLimit;
    // With limits 10 and 30 and a score of 20, the first section gives 1000 and the second (20 -
    // 10) * 1000 / 20 = 500, so the bar stands at 1500 / 2 = 750. The limits have to ascend.
    int fill = 0, before = 0;
    for (const int limit : limits) {
        // The lower bound of 1 on the divisor prevents a division by zero when two limits are
        // equal. A section that the score has not reached adds 0.
        fill += score >= limit ? 1000 : std::max(score - before, 0) * 1000 / std::max(limit - before, 1);
        before = limit;
    }
    return limits.empty() ? 0 : fill / static_cast<int>(limits.size());
}

void ShowGoalTab(View tab, const std::string& name, bool chosen)
{
    tab["SP_unactive"].Show(!chosen)["LB_Tab"].Text(name);
    tab["SP_active"].Show(chosen)["LB_Tab"].Text(name);
}

/// What the animal tells the player to do next.
std::string GoalAdvice()
{
    constexpr int kAllDone = 530062, kTakeExtra = 530063, kTakeGoal = 530064, kComeBack = 530065, kScoreMore = 530066;
    const NewbeeDayManager& goals = NewbeeDayManager::Instance();
    const Ints& limits = GameDefines::NewbeeDayExtraLimit;
    const int score = goals.GetCurrentAchieveCount();
    const bool extraWaits = goals.GetExtraCanGetAward();
    const bool extrasLeft = goals.GetExtraGetCount() < std::ssize(limits);
    const bool allTaken = std::ranges::all_of(goals.missionList, &NewbeeDayMissionInfo::isGet);
    const bool moreToCome = goals.missionList.size() < TableNewbeeDayMission::Instance().Count();
    // The order of these checks is the priority of the advice: awards that can be taken now come
    // before the hint to return and before the missing score.
    if (!extrasLeft) {
        return Kit::Words(allTaken && !moreToCome ? kAllDone : kTakeGoal);
    }
    if (extraWaits || goals.GetMissionCanGetAward()) {
        return Kit::Words(extraWaits ? kTakeExtra : kTakeGoal);
    }
    if (allTaken && moreToCome) {
        return Kit::Words(kComeBack);
    }
    // Finds the nearest threshold above the score: with limits 10 and 30, a score of 12 asks for
    // 18 more. Past the last one the text is empty, and RefreshTalk then hides the bubble.
    const auto next = std::ranges::find_if(limits, [score](int limit) { return limit > score; });
    return next == limits.end() ? std::string() : Kit::Words(kScoreMore, *next - score);
}

}

void UI_NewbeeTarget::Initialize()
{
    Ui("BT_Intro").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::newbeeDay_des); });
}

void UI_NewbeeTarget::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    static constexpr int kTimeLeft = 530067;
    const int days = TableNewbeeDayMission::Instance().GetMaxDay();
    const DateTime end = Util::GetLogicRefreshTime(PlayerProfile::Instance().roleCreateTime).AddDays(days);
    Kit::Countdown(
        Ui("FR_Time"), end, [this] { Close(); },
        [](int seconds) { return Kit::Words(kTimeLeft, GetNewbeeDayEndTime(seconds)); });
    RefreshOn({ EID_NewbeeDayMission });
    // The extra awards have their own narrower redraw, which leaves the chosen type alone; a full
    // Refresh could change it.
    Listen(EID_NewbeeDayExtra, EventCallBack(this, [this] {
        RefreshExtra();
        RefreshTalk();
    }));
    // Forgets the last advice, so that RefreshTalk plays its tween again on each opening, even for
    // the same words.
    _currentTalk.clear();
    _type = 1;
    // A role older than the table stays on the last day. The result never exceeds the current day,
    // so the lock check does not refuse it.
    OnSelectIndexChanged(std::min(NewbeeDayManager::Instance().GetDayFromCreateTime(), days));
    Screen::OnPanelOpen(param);
    // The period may be over before the screen opens. Closing waits a frame, so that this opening
    // has returned first.
    if (end <= Util::GetCurrentDateTime()) {
        StartRoutine(CloseAtOnce());
    }
}

Routine UI_NewbeeTarget::CloseAtOnce()
{
    co_await NextFrame();
    Close();
}

void UI_NewbeeTarget::OnSelectIndexChanged(int day)
{
    constexpr int kOpensOnDay = 530059;
    // Refuses before _day changes, so a click on a locked day leaves the screen as it was.
    if (day > NewbeeDayManager::Instance().GetDayFromCreateTime()) {
        Kit::Say(Kit::Words(kOpensOnDay, day));
        return;
    }
    _day = day;
    Refresh();
    Kit::ScrollTo(Ui("Goals"));
}

// Does not go through Refresh, because SelectTypeWithAward could overrule the type that the player
// has just picked.
void UI_NewbeeTarget::OnSelectIndexChanged2(int type)
{
    _type = type;
    ReFreshTabInfos();
    RefreshMission();
    Kit::ScrollTo(Ui("Goals"));
}

/// The first type with an award to take comes forward.
void UI_NewbeeTarget::SelectTypeWithAward()
{
    // Counts down so that the lowest type is written last and wins when both have awards. With
    // none, _type keeps its value.
    for (int type = kGoalTypes; type >= 1; --type) {
        _type = NewbeeDayManager::Instance().GetDayCanGetAwardByType(_day, type) ? type : _type;
    }
}

void UI_NewbeeTarget::Refresh()
{
    // Has to come first, since the type tabs and the goal list both read _type.
    SelectTypeWithAward();
    RefreshTableContainer();
    ReFreshTabInfos();
    RefreshMission();
    RefreshExtra();
    RefreshTalk();
}

void UI_NewbeeTarget::RefreshTableContainer()
{
    Kit::FillRows(Ui("FR_DayList"), TableNewbeeDayMission::Instance().GetMaxDay(), [this](View tab, int index) {
        const NewbeeDayManager& goals = NewbeeDayManager::Instance();
        const int day = index + 1;
        ShowGoalTab(tab, Kit::Words("第{0}天", day), day == _day);
        tab["SP_Lock"].Show(day > goals.GetDayFromCreateTime());
        tab.Dot(goals.GetDayCanGetAward(day)).Click([this, day] { OnSelectIndexChanged(day); });
    });
}

void UI_NewbeeTarget::ReFreshTabInfos()
{
    Kit::FillRows(Ui("FR_Tab"), kGoalTypes, [this](View tab, int index) {
        const NewbeeDayManager& goals = NewbeeDayManager::Instance();
        const int type = index + 1;
        int taken = 0, all = 0;
        goals.GetDayAwardList(_day, type, taken, all);
        ShowGoalTab(tab, type == 1 ? Kit::Words("闯荡") : Kit::Words("身手"), type == _type);
        // Both looks get the text, because ShowGoalTab shows one of them and hides the other.
        for (const char* look : { "SP_unactive", "SP_active" }) {
            tab[look]["LB_TabProgress"].Text(Format("({0}/{1})", taken, all));
        }
        tab.Dot(goals.GetDayCanGetAwardByType(_day, type)).Click([this, type] { OnSelectIndexChanged2(type); });
    });
}

void UI_NewbeeTarget::RefreshMission()
{
    auto goals = NewbeeDayManager::Instance().GetInfoListByDay(_day, _type);
    // Orders the goals by their claim state. The sort is stable, so goals in the same state keep
    // the order of the list.
    std::ranges::stable_sort(
        goals, {}, [](const NewbeeDayMissionInfo& goal) { return Kit::ClaimOf(goal.Finished(), goal.isGet); });
    Kit::Fill(Ui("Goals"), goals, [this](View row, const NewbeeDayMissionInfo& goal) { FillGoal(row, goal); });
}

void UI_NewbeeTarget::FillGoal(View row, const NewbeeDayMissionInfo& goal)
{
    constexpr int kScoreItem = 81170, kDone = 530061;
    const DataNewbeeDayMission& data = *goal.NewbeeDayMission();
    row["LB_TargetDes"].Text(Util::WordsOf(data.missionDes));
    // The step is capped at the target, so 12 steps towards 10 read as (10/10).
    Kit::ShowProgress(
        row["LB_TargetNum"].Show(!goal.isGet), std::min(goal.step, goal.Target()), goal.Target(), "({0}/{1})");
    Kit::ShowItem(row["FR_ItemPrefab"], data.award.at(0), data.award.at(1));
    Kit::ShowItem(row["FR_ItemPrefabScore"], kScoreItem, data.Score);
    // The handlers run after this call has returned, so they capture the id and the jump by value,
    // not the goal or its row.
    Kit::ShowClaim(
        row["Claim"], Kit::ClaimOf(goal.Finished(), goal.isGet),
        [this, id = goal.missionId] { Send([id] { NetManager::RequestNewbeeDayAward(id); }); },
        [this, jump = data.skipTo] {
            // The screen closes only if the jump reports success; otherwise the player stays here.
            if (Util::SkipCommonFunction(jump)) {
                Close();
            }
        });
    row["BT_Finish"].Click([] { Kit::Say(Kit::Words(kDone)); });
}

void UI_NewbeeTarget::RefreshExtra()
{
    constexpr int kPoints = 530058;
    const NewbeeDayManager& goals = NewbeeDayManager::Instance();
    const Ints& limits = GameDefines::NewbeeDayExtraLimit;
    const int score = goals.GetMissionGetCount();
    // Limits and awards are two parallel tables. The shorter one sets the number of slots, so an
    // index is valid in both.
    const auto slots = static_cast<int>(std::min(limits.size(), GameDefines::NewbeeDayExtraAward.size()));
    Ui("LB_Score").Text(Format("({0}/{1})", score, limits.empty() ? 0 : limits.back()));
    Kit::ShowProgress(Ui("FR_Progress"), GoalBarFill(score), 1000);
    Kit::FillRows(Ui("FR_GiftGrid"), slots, [&](View slot, int place) {
        const auto index = static_cast<size_t>(place);
        const Ints& award = GameDefines::NewbeeDayExtraAward[index];
        const bool ready = !goals.IsExtraTaken(index) && score >= limits[index];
        const View cell = slot["FR_Item"];
        Kit::ShowItem(cell, award.at(0), award.at(1));
        cell.Get<TweenScale>()->SetEnabled(ready);
        // A tween that is switched off halfway would leave the cell at an odd size.
        cell.GetNode().SetScale(1);
        cell.Click([this, index] { OnExtraItemClcik(index); });
        slot["LB_Finish"].Show(goals.IsExtraTaken(index));
        slot["LB_Target"].Text(Kit::Words(kPoints, limits[index]));
    });
}

void UI_NewbeeTarget::OnExtraItemClcik(size_t index)
{
    constexpr int kScoreMore = 530056, kTaken = 530057;
    const NewbeeDayManager& goals = NewbeeDayManager::Instance();
    // The slot can be clicked in any state. A missing score is told first, then an award already
    // taken, and only what is left sends a request.
    if (const int missing = GameDefines::NewbeeDayExtraLimit[index] - goals.GetCurrentAchieveCount(); missing > 0) {
        Kit::Say(Kit::Words(kScoreMore, missing));
    } else if (goals.IsExtraTaken(index)) {
        Kit::Say(Kit::Words(kTaken));
    } else {
        Send([index] { NetManager::RequestNewbeeDayExtra(static_cast<int>(index)); });
    }
}

void UI_NewbeeTarget::RefreshTalk()
{
    // The exchange stores the new advice and returns the old one, so the tween restarts only when
    // the words change, not on every redraw.
    if (const std::string advice = GoalAdvice(); advice != std::exchange(_currentTalk, advice)) {
        Ui("FR_Talk").Show(!advice.empty()).Text(advice).Get<TweenScale>()->Restart();
    }
}
