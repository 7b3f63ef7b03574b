/*
 * Adds two helpers to the mode choice: arrows that point at what to play next, and a box of
 * rewards for idle time. RefreshFinger waits, notes whether the screen is still active and lets
 * ShowFingerState choose the arrow. Opening the box runs UpdateHangUpGet, which fetches the
 * rewards, works out the idle times and draws the box; the confirming tap then relies on the
 * rewards kept there.
 */
#include "screens/versus/hub/UI_ChooseMode.h"

#include "core/player/PetRecords.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerTutorial.h"
#include "engine/controls/ScrollView.h"
#include "features/UnLockType.h"
#include "net/requests/MissionRequests.h"
#include "net/requests/StageRequests.h"
#include "screens/stages/StageRows.h"
#include "screens/versus/settlement/DailyWinsRow.h"
#include "tables/room/ItemTables.h"
#include "tutorial/Guiding.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "ui/kit/SpanDisplay.h"
#include "util/Messages.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Items.h"
#include "util/text/TimeText.h"

namespace {

constexpr int kIdleBoxSteps[] = { 600, 1800, 7200, 21600 }; // seconds

/// The best first; in its lesson the box holds one thing.
IntLists IdleRewardList(const Dict<int, float>& amounts)
{
    constexpr int kIdleLesson = 4400, kLessonItem = 161011;
    if (Util::IsGuiding() && Util::BGuidingType(kIdleLesson)) {
        return { { kLessonItem, 1 } };
    }
    IntLists rewards;
    for (const auto& [item, amount] : amounts) {
        rewards.push_back({ item, ToInt(amount) });
    }
    // Items of the same colour keep the order they came in, and an item missing from the table
    // counts as colour 0.
    std::ranges::stable_sort(rewards, std::greater(), [](const Ints& reward) {
        const auto item = TableItem::Instance().GetData(static_cast<uint32_t>(reward[0]));
        return item ? item->itemColor : 0;
    });
    return rewards;
}

}

// --- what to play next

void UI_ChooseMode::ShowFingerState()
{
    constexpr int kLowGrades = 4;
    // While pointing outside a guide, exactly one of the three arrows shows: the match while both
    // functions are locked, the adventure if only PVE is open, and once rank is open, rank or
    // adventure.
    const bool points = _pointing && !Util::IsGuiding();
    const bool rankOpen = points && Util::IsUnlockFunction(UnLockType::Rank);
    const bool pveOpen = points && Util::IsUnlockFunction(UnLockType::PVEBattle);
    const bool rankedEnough
        = PlayerScores::Instance().Group() > kLowGrades || DailyWinsRow::IsTaken(*std::rbegin(kDailyGifts));
    const bool adventure = rankOpen ? rankedEnough && Util::IsCanContinueStage(false, true) : pveOpen;
    Ui("arrow_match").Show(points && !rankOpen && !pveOpen);
    Ui("arrow_adventure").Show(adventure);
    Ui("arrow_rank").Show(rankOpen && !adventure);
}

Routine UI_ChooseMode::RefreshFinger(float time)
{
    constexpr int kNewStageOpen = 3091008;
    co_await Seconds(time);
    // The screen may have been left during the wait; then the arrows go out and no offer pops up.
    _pointing = GetNode().Active();
    ShowFingerState();
    const auto next = StageRows::Row(PlayerStages::Instance().GetMaxPassStage(StageRows::kNormal));
    if (_pointing && !Util::IsGuiding() && Util::IsUnlockFunction(UnLockType::PVEBattle) && next
        && PlayerLevel::Instance().Level >= next->unlockLevel
        && !PlayerTutorial::Instance().IsStageLevelBitDone(next->unlockLevel)) {
        // Reported before the question is shown, whatever the answer; the check above skips a
        // level whose bit is done.
        NetManager::RequestStageLevelBit(next->unlockLevel);
        Util::ShowNewBeeYesNo(Kit::Words(kNewStageOpen), [] { OpenScreen(UIID_StageNew); });
    }
}

void UI_ChooseMode::ScrollForLesson()
{
    constexpr int kAtTheEnd[] = { 4200, 4300, 5300, 7100 }, kInTheMiddle[] = { 3000, 4000 }; // lessons
    constexpr float kSettling = 0.15f;
    const bool toEnd = std::ranges::any_of(kAtTheEnd, Util::BGuidingType);
    if (toEnd) {
        // Taps are held back while the list settles at its end.
        _block.Hold(*this, kSettling);
    }
    ScrollView& tiles = *Ui("StartGame").Get<ScrollView>();
    Kit::SpanDisplay(tiles);
    // 0 is the start of the list, 0.5 its middle and 1 its end; a lesson in neither list leaves it
    // at the start.
    tiles.SetDragAmount(toEnd ? 1 : std::ranges::any_of(kInTheMiddle, Util::BGuidingType) ? 0.5f : 0, 0);
}

// --- the box of idle rewards; the layout keeps it hidden

void UI_ChooseMode::BindIdleBox()
{
    Ui("FR_ChestGet").Click([this] {
        Kit::Pop(Ui("FR_Return"));
        UpdateHangUpGet();
    });
    Ui("FR_Return/BT_OK").Click([this] { OnHangupAwardClick(); });
}

int UI_ChooseMode::BoxStage(int idleSeconds)
{
    // Counts the steps already reached, from 0 to 4: 599 seconds give 0, 600 give 1 and 21600 give
    // 4.
    return static_cast<int>(std::ranges::upper_bound(kIdleBoxSteps, idleSeconds) - kIdleBoxSteps);
}

void UI_ChooseMode::UpdateHangUpGet()
{
    constexpr int kEarlyStages = 12; // time on these doesn't fill the box
    const PlayerHome& player = PlayerHome::Instance();
    if (player.hangUpInfos.empty()) {
        return;
    }
    _hangupAwardDic = player.GetHangUpGiftDic();
    // The longest single time counts, not the sum. `idle` covers all pieces and is shown as the
    // time; `idleLate` leaves out the early stages and picks the look of the box. A piece without
    // a start time counts as 0 seconds.
    int idle = 0, idleLate = 0;
    for (const Ptr<HangUpInfo>& piece : player.hangUpEquipList) {
        const int seconds = piece->startTime > 0 ? static_cast<int>(Util::GetDeltaTime(piece->startTime)) : 0;
        idle = std::max(idle, seconds);
        idleLate = std::max(idleLate, piece->stageID > kEarlyStages ? seconds : 0);
    }
    CheckAndShowBoxGetUI(idleLate, idle);
    Kit::ShowItems(Ui("AwardGrid"), IdleRewardList(_hangupAwardDic));
    Ui("FR_Time").Text(Util::GetTime(idle));
}

void UI_ChooseMode::CheckAndShowBoxGetUI(int totalTime, int trueTotalTime)
{
    // One look for each result of BoxStage, so a new step in `kIdleBoxSteps` needs a new picture
    // here.
    constexpr std::string_view kLooks[]
        = { "icon-basket", "icon-chest", "icon-chest-silver", "icon-chest-gold", "icon-chest-magic" };
    constexpr double kFirstHour = 60; // minutes
    const double online = PlayerScores::Instance().SumOnlineMinutes;
    const int stage = BoxStage(totalTime);
    // The finger shows in two cases: in the first hour online once 600 seconds have passed on any
    // stage, and after that hour only when the box is at its last step.
    const bool invites = (trueTotalTime >= kIdleBoxSteps[0] && online < kFirstHour)
        || (stage == std::ssize(kIdleBoxSteps) && online > kFirstHour);
    Ui("FR_ChestGet").Picture(kLooks[stage])["Finger"].Show(invites && !Util::IsGuiding());
}

void UI_ChooseMode::OnHangupAwardClick()
{
    constexpr int kNothingYet = 450401, kTakeAll = 2;
    // The rewards are those fetched when the box was opened; with none, the box stays open and
    // nothing is requested.
    if (_hangupAwardDic.Empty()) {
        Kit::Say(Kit::Words(kNothingYet));
        return;
    }
    Send([] { NetManager::RequestOnHookAward(kTakeAll, 0); });
    Ui("FR_Return").Hide();
}
