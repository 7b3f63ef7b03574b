/*
 * Shows the weekly reward for the highest normal stage passed, on a bar that covers one stretch of
 * stages, and lets the player claim it at the weekend. Refresh works out `starCounts`,
 * `_stretchStart` and `levelNum` first, because the drawing methods read them. A claim and the end
 * of the countdown both lead back to Refresh.
 */
#include "screens/stages/pages/UI_StageWeeklyReward.h"

#include "core/EventManager.h"
#include "core/events/Stages.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerStages.h"
#include "net/ActionParam.h"
#include "net/requests/StageRequests.h"
#include "screens/stages/StageRows.h"
#include "ui/kit/Kit.h"
#include "util/Progress.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

namespace {

int WeeklyAwardOf(int stageId)
{
    const Maybe<const DataStage> stage = StageRows::Row(stageId);
    return stage ? stage->weeklyAward : 0;
}

// Centres the bar on 0: step 3 of 12 is a share of 0.25 and lands at -147.5. `steps` must not be
// 0; `levelNum` stays at 1 or more.
void PlaceOnWeeklyBar(View mark, int step, int steps)
{
    constexpr float kLength = 590;
    const float share = static_cast<float>(step) / static_cast<float>(steps);
    mark.GetNode().SetPosition({ (share - 0.5f) * kLength, mark.GetNode().Position().y });
}

}

void UI_StageWeeklyReward::Refresh()
{
    constexpr int kFirstStretch = 5, kLaterStretches = 12;
    starCounts = PlayerStages::Instance().GetCurrentMaxPass(1);
    const bool later = Util::IsPassOneChapter();
    const int stretch = later ? kLaterStretches : kFirstStretch;
    // Taking one off keeps the last stage of a stretch inside it: with stretches of 12, stage 12
    // still starts at 0 and stage 13 starts at 12.
    _stretchStart = std::max(starCounts - 1, 0) / stretch * stretch;
    levelNum = stretch;
    // If stage 40 were the last, a start of 36 would shrink the stretch from 12 to 4.
    while (levelNum > 1 && !StageRows::Row(_stretchStart + levelNum)) {
        --levelNum; // the last stretch ends with the last stage
    }
    ShowStageProgress();
    // In the first stretch this target marks the end and the other is hidden; later it marks the
    // middle.
    levelAward(Ui("FR_Target_6"), later ? levelNum / 2 : levelNum);
    levelAward(Ui("FR_Target_12").Show(later), levelNum);
    ShowTime();
}

void UI_StageWeeklyReward::ShowStageProgress()
{
    constexpr int kChapterNames = 3105;
    const int chapter = StageRows::Chapter(starCounts), paidStage = PlayerDaily::Instance().WeeklyRewardStageID;
    Ui("FR_Bgs/SP_BackGround").Picture(StageRows::ChapterPicture(chapter));
    Ui("LB_Chapter").Text(Kit::Words(kChapterNames + StageRows::Look(chapter)));
    // Once claimed, the amount is that of the stage it was paid for, so further progress doesn't
    // change it.
    Ui("FR_TotalAward").Show(paidStage < 1)["LB_Num"].Number(WeeklyAwardOf(starCounts));
    Ui("FR_ReceiveAward").Show(paidStage > 0)["LB_Num"].Number(WeeklyAwardOf(paidStage));
    Kit::ShowProgress(Ui("FR_Value"), starCounts - _stretchStart, levelNum);
    PlaceOnWeeklyBar(Ui("FR_Pos"), starCounts - _stretchStart, levelNum);
}

void UI_StageWeeklyReward::levelAward(View target, int num)
{
    const Maybe<const DataStage> stage = StageRows::Row(_stretchStart + num);
    target["LB_Num"].Number(WeeklyAwardOf(_stretchStart + num));
    target["LB_Stage"].Text(stage ? stage->Number() : "");
    PlaceOnWeeklyBar(target, num, levelNum);
}

void UI_StageWeeklyReward::ShowTime()
{
    constexpr int kUntilWeekend = 450446, kClaimable = 450447, kClaimed = 450448;
    constexpr int kWeek = 7, kSaturday = 6, kMonday = 1;
    const DateTime today = Util::GetCurrentDateTime().Date();
    const auto day = static_cast<int>(today.DayOfWeek());
    const bool weekend = day == kSaturday || day == 0, taken = PlayerDaily::Instance().WeeklyRewardStageID > 0;
    const int text = !weekend ? kUntilWeekend : taken ? kClaimed : kClaimable;
    Kit::Countdown(
        Ui("LB_TimeLeft"), today.AddDays(((weekend ? kMonday : kSaturday) - day + kWeek) % kWeek),
        [this] { Refresh(); }, [text](int seconds) { return Kit::Words(text, Util::GetTime07Simple01(seconds)); });
    Kit::ShowClaim(
        Ui("FR_Buttom"), Kit::ClaimOf(weekend && starCounts > 0, weekend && taken), [this] { OnClickGetBtn(); });
}

void UI_StageWeeklyReward::OnClickGetBtn()
{
    Send([this] {
        NetManager::RequestGetWeeklyStageReward(ActionCallback(this, [this](Ptr<ActionResult>) {
            Refresh();
            // Lets the stage screen redraw its weekly reward button too.
            EventManager::Instance().SendEvent(EID_Stages_Update);
        }));
    });
}
