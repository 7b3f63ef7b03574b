#include "screens/stages/UI_StageNew.h"

#include "core/player/PlayerData.h"
#include "core/player/StageRecords.h"
#include "engine/effect/Animator.h"
#include "screens/stages/StageRows.h"
#include "ui/kit/View.h"
#include "util/Shortcuts.h"

void UI_StageNew::CheckFingerNotGuiding(float time, int clickId) { StartRoutine(PointAtNextStep(time, clickId)); }

/// Among the first stages a finger shows what to do next, unless a guide does. `clickId` is the stage that is asked
/// about.
Routine UI_StageNew::PointAtNextStep(float time, int clickId)
{
    constexpr int kLastPointedAt = 15;
    co_await Seconds(time);
    const PlayerData& player = PlayerData::Instance();
    const int next = player.GetMaxPassStage(StageRows::kNormal), standing = player.stageInfo->curHangUpStageID;
    const bool points = !Util::IsGuiding() && next <= kLastPointedAt;
    View(GetNode())["FR_Bottom/BT_Battle/Finger"].Show(points && next == standing);
    View(*FR_Confirm)["BT_Select/Finger"].Show(points && FR_Confirm->Active() && next == clickId);
    for (size_t i = 0; i < BottomGrid->ChildCount(); ++i) {
        Node& entry = *BottomGrid->Child(i);
        View(entry).Optional("Finger").Show(
            points && standing < next && !FR_Confirm->Active() && entry.Name() == ToText(next));
    }
    const auto here = StageRows::Row(standing), there = StageRows::Row(player.GetMaxPassStage(_stageType));
    View(*BT_Map)["Finger"].Show(!Util::IsGuiding() && here && there && here->chapter < there->chapter
        && !StageRows::HasStar(next, 0) && player.Level >= there->unlockLevel);
}

void UI_StageNew::RecieveUIGetFinished()
{
    if (GetNode().ActiveInTree()) {
        StartRoutine(DelayCheckStageNewGuide(0.1f));
        CheckFingerNotGuiding(0.3f, 0);
    }
}

void UI_StageNew::OnClickNewbeeCloudAnimation()
{
    newbeeAniSpeed = 2;
    View(*tMapChapterParent)["FR_OpenCloud"].Get<Animator>()->SetSpeed(newbeeAniSpeed);
}
