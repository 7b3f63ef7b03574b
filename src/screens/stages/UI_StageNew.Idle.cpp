/*
 * Turns the recorded stays on stages into what the player sees of them: the size of the idle
 * chest, the preview of finds and the bar that holds back the next battle; the weekend reward
 * button is kept here too. Times are worked out against the current time on each call, so
 * UpdateHangUpTime, which also redraws the chest, has to be called again for its bar to move. The
 * weekend button renews itself through a countdown. Taking the finds starts the item flights first
 * and sends the request after them.
 */
#include "screens/stages/UI_StageNew.h"

#include "core/player/PetRecords.h"
#include "core/player/PlayerData.h"
#include "core/player/StageRecords.h"
#include "net/NetManager.h"
#include "screens/home/yard/ItemFlight.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/pages/QuickBattlePage.h"
#include "tables/stages/StageTables.h"
#include "ui/kit/Kit.h"
#include "util/RedPoints.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

#include <cmath>

namespace {

constexpr int kEquipmentLesson = 4400, kItemOfTheLesson = 161011;

/// Since the earliest stay on a stage beyond that one; 0 without any.
int IdleSeconds(int beyondStage)
{
    int seconds = 0;
    for (const Ptr<HangUpInfo>& stay : PlayerData::Instance().hangUpEquipList) {
        if (stay->stageID > beyondStage) {
            // Stays are compared, not added up: starts 50 and 20 minutes ago give 3000 seconds,
            // not 4200.
            seconds = std::max(seconds, ToInt((Util::GetCurrentDateTime() - DateTime(stay->startTime)).TotalSeconds()));
        }
    }
    return seconds;
}

// Pairs of item and amount. During the equipment lesson the list is one fixed piece, whatever has
// been gathered, so it isn't empty then.
IntLists IdleFinds()
{
    if (Util::BGuidingType(kEquipmentLesson)) {
        return { { kItemOfTheLesson, 1 } };
    }
    IntLists finds;
    for (const auto& [item, amount] : PlayerData::Instance().GetHangUpGiftDic()) {
        finds.push_back({ item, ToInt(amount) });
    }
    return finds;
}

// Adds up the stays on one stage. An endTime of 0 marks a stay that still runs and is measured up
// to now: 100 seconds finished and 40 running give 140.
double SecondsStoodOn(int stageId)
{
    double seconds = 0;
    for (const Ptr<HangUpInfo>& stay : PlayerData::Instance().hangUpInfos) {
        const DateTime end = stay->endTime == 0 ? Util::GetCurrentDateTime() : DateTime(stay->endTime);
        seconds += stay->stageID == stageId ? (end - DateTime(stay->startTime)).TotalSeconds() : 0;
    }
    return seconds;
}

}

// --- what the team finds while it idles

/// The chest grows with the time spent on the later stages.
void UI_StageNew::CheckAndShowBoxGetUI()
{
    constexpr int kEarlyStages = 12, kNewPlayerMinutes = 60;
    constexpr int kGrowsAt[] = { 600, 1800, 7200, 21600 }; // seconds
    const PlayerData& player = PlayerData::Instance();
    // Counts the limits already reached: 599 seconds give 0, 600 give 1 and 21600 give 4. The
    // result is the index of a chest, so _idleChests needs five children.
    const auto size = static_cast<size_t>(std::ranges::upper_bound(kGrowsAt, IdleSeconds(kEarlyStages)) - kGrowsAt);
    // In the first 60 minutes online the finger comes after 600 seconds on whatever stage above 0;
    // later it waits for the largest chest.
    const bool points
        = player.SumOnlineMinutes < kNewPlayerMinutes ? IdleSeconds(0) >= kGrowsAt[0] : size == std::size(kGrowsAt);
    _idleChests->SetActive(!player.hangUpEquipList.empty());
    for (size_t i = 0; i < _idleChests->ChildCount(); ++i) {
        _idleChests->Child(i)->SetActive(i == size);
    }
    View(*_idleChests->Child(size))["Finger"].Show(points && !Util::IsGuiding());
}

void UI_StageNew::UpdateHangUpGet()
{
    const View preview = Child("an_center/FR_Return");
    Kit::Fill(preview["Finds"], ByQuality(IdleFinds()),
        [](View cell, const Ints& find) { Kit::ShowItem(cell, find[0], find[1]); });
    // Unlike the chest's size, this counts the early stages too: 2000 seconds on stage 10 are
    // shown here, while the chest stays at its smallest.
    preview["FR_Time"].Text(Util::GetTime(IdleSeconds(0)));
}

void UI_StageNew::OnHangupAwardClick()
{
    constexpr int kNothingFound = 450401, kTakeAll = 2, kTakeInLesson = 4;
    const IntLists finds = IdleFinds();
    // While guiding, an empty list passes: nothing flies, but the request is still sent.
    if (finds.empty() && !Util::IsGuiding()) {
        Kit::Say(Kit::Words(kNothingFound));
        return;
    }
    Child("an_center/FR_Return").SetActive(false);
    for (const Ints& find : finds) {
        if (find[0] != Kit::kGold) {
            ItemFlight::Fly(find[0], *_idleChests, Child("an_center/FR_Stage/FR_Main/FR_Bottom/BT_Bag"));
        }
    }
    StartRoutine(SendGetHangupAward(Util::BGuidingType(kEquipmentLesson) ? kTakeInLesson : kTakeAll));
}

Routine UI_StageNew::SendGetHangupAward(int type)
{
    // Holds the request back for the time set for the flights, so no answer can come in before
    // that.
    co_await Seconds(ItemFlight::kSeconds);
    NetManager::Instance().RequestOnHookAward(type, 0);
}

/// A bar stands in for the battle button until the stage may be fought again.
void UI_StageNew::UpdateHangUpTime()
{
    constexpr int kLastWithoutWait = 5;
    CheckAndShowBoxGetUI();
    const auto stage = PlayerData::Instance().stageInfo->stageDic.Get(HangUpStage());
    // These values stand for no wait: no record of the stage, one of the first five stages, or a
    // guide that is on.
    double left = 0, span = 1;
    if (stage && HangUpStage() > kLastWithoutWait && !Util::IsGuiding()) {
        const double ofStay = stage->replayCD - SecondsStoodOn(HangUpStage());
        const double ofReplay = (stage->replayLocalEndTime - Util::GetCurrentDateTime()).TotalSeconds();
        // The longer wait wins, and the span has to come from the same source. A replayCD of 300
        // with 120 seconds stood leaves 180; against a replay that ends in 60 the bar shows 120 of
        // 300.
        left = std::max(ofStay, ofReplay);
        span = ofStay > ofReplay ? stage->replayCD
                                 : (stage->replayLocalEndTime - stage->replayLocalStartTime).TotalSeconds();
    }
    const bool waits = left > 0;
    // Bar and button are switched only on a change, so they must start out opposite to each other.
    if (waits != _tPrograss->Active()) {
        _tPrograss->SetActive(waits);
        _tPrograss->Parent()->Find("BT_Battle")->SetActive(!waits);
    }
    if (waits) {
        Kit::ShowProgress(*_tPrograss, ToInt(span - left), ToInt(span));
        // Rounded up, so that 0.4 seconds left read as 1 and the text doesn't reach 0 while the
        // bar is up.
        View(*_tPrograss).Text(Util::GetTime02(ToInt(std::ceil(left))));
    }
}

// --- the quick battle

void UI_StageNew::OpenQuickBattle()
{
    Child("an_center/FR_Return").SetActive(false);
    Kit::PageOf<QuickBattlePage>(GetNode(), "FR_QuickBattle").Show();
}

// --- the reward of the weekend

void UI_StageNew::UpdateWeekedReward()
{
    constexpr int kSaturday = 6;
    const PlayerData& player = PlayerData::Instance();
    const DateTime today = Util::GetCurrentDateTime().Date();
    const auto day = static_cast<int>(today.DayOfWeek());
    const View button = Child("an_center/FR_Stage/FR_Main/Scollview/grid/BT_StageWeeklyReward");
    // DayOfWeek starts with Sunday as 0, so the weekend is 6 and 0.
    const bool weekend = day == kSaturday || day == 0;
    // A WeeklyRewardStageID of 0 counts as not yet taken, and any other value as finished.
    button.Show(player.GetCurrentMaxPass(1) > 0 && !Util::IsGuiding()).Dot(weekend && player.WeeklyRewardStageID == 0);
    button["LB_Enable"].Show(weekend && player.WeeklyRewardStageID == 0);
    button["LB_Finish"].Show(weekend && player.WeeklyRewardStageID != 0);
    if (!button["LB_Wait"].Show(!weekend).Shown()) {
        Kit::StopCountdown(button["LB_Wait"]);
    } else {
        // On a Wednesday, day 3, this counts to midnight three days on, when Saturday begins. The
        // callback then runs this method again, which takes the other branch and stops the
        // countdown.
        Kit::Countdown(
            button["LB_Wait"], today.AddDays(kSaturday - day), [this] { UpdateWeekedReward(); }, Util::GetTime07);
    }
}
