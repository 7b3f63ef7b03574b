#include "families/StagePageScreens.h"
#include "core/player/PlayerData.h"
#include "net/NetManager.h"
#include "protocol/ActionParam.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/pages/UI_Stages.h"
#include "tables/stages/StageTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

namespace {

/// Once a week, on Saturday or Sunday, the highest stage passed pays diamonds. Its days are those of the calendar.
class UI_StageWeeklyReward final : public Screen<UIID_StageWeeklyReward> {
    void Refresh() override
    {
        constexpr int kChapterNames = 3105, kUntilWeekend = 450446, kClaimable = 450447, kClaimed = 450448;
        constexpr int kWeek = 7, kSaturday = 6, kMonday = 1;
        const PlayerData& player = PlayerData::Instance();
        const bool taken = player.WeeklyRewardStageID > 0;
        const int stageId = taken ? player.WeeklyRewardStageID : player.GetCurrentMaxPass(1);
        const Maybe<const DataStage> stage = StageRows::Row(stageId);
        Ui("SP_BackGround").Picture(StageRows::ChapterPicture(StageRows::Chapter(stageId)));
        Ui("LB_Chapter").Text(Kit::Words(kChapterNames + StageRows::Look(StageRows::Chapter(stageId))));
        Kit::ShowItem(Ui("FR_TotalAward"), Kit::kDiamonds, stage ? stage->weeklyAward : 0);

        const DateTime today = Util::GetCurrentDateTime().Date();
        const auto day = static_cast<int>(today.DayOfWeek());
        const bool weekend = day == kSaturday || day == 0;
        const int text = !weekend ? kUntilWeekend : taken ? kClaimed : kClaimable;
        Kit::Countdown(
            Ui("LB_TimeLeft"), today.AddDays(((weekend ? kMonday : kSaturday) - day + kWeek) % kWeek),
            [this] { Refresh(); }, [text](int seconds) { return Kit::Words(text, Util::GetTime07Simple01(seconds)); });
        Kit::ShowClaim(Ui("FR_Buttom"), Kit::ClaimOf(weekend && stage, weekend && taken), [this] { OnClickGetBtn(); });
    }

    void OnClickGetBtn()
    {
        Send([this] {
            NetManager::Instance().RequestGetWeeklyStageReward(ActionCallback(this, [this](Ptr<ActionResult>) {
                Refresh();
                EventManager::Instance().SendEvent(EID_Stages_Update);
            }));
        });
    }
};

}

void AddStagePageScreens(ComponentTable& all)
{
    all.Add<UI_Stages>("UI_Stages");
    all.Add<UI_StageWeeklyReward>("UI_StageWeeklyReward");
}
