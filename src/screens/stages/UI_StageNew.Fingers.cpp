/*
 * Puts the finger hints of the stage screen on or off and strings together what plays around them:
 * chapter comics, the opening clouds and the tutorial check. Hints and delayed checks run as
 * routines that wait first, so they judge the state at the moment they wake, not at the moment of
 * the call. PointAtNextStep sets its fingers both ways in one pass, so a later run also withdraws
 * what an earlier one showed.
 */
#include "screens/stages/UI_StageNew.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/StageRecords.h"
#include "engine/effect/Animator.h"
#include "engine/widget/DepthGroup.h"
#include "features/NewbeeFlagBit.h"
#include "features/shops/PopGiftManager.h"
#include "net/requests/ProfileRequests.h"
#include "screens/collections/souls/SoulPieceFrame.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/road/ChapterMap.h"
#include "screens/tips/ComicAnimation.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "tutorial/Guiding.h"
#include "tutorial/Lessons.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIFactory.h"
#include "util/Shortcuts.h"

// A clickId of 0 lets the finger in FR_Confirm show only if the next stage is 0 as well.
void UI_StageNew::CheckFingerNotGuiding(float time, int clickId) { StartRoutine(PointAtNextStep(time, clickId)); }

/// Only among the first stages, but for the next chapter; and unless a guide points.
Routine UI_StageNew::PointAtNextStep(float time, int clickId)
{
    constexpr int kLastPointedAt = 15;
    co_await Seconds(time);
    const PlayerStages& player = PlayerStages::Instance();
    const int next = player.GetMaxPassStage(StageRows::kNormal), standing = player.stageInfo->curHangUpStageID;
    const bool free = !Util::IsGuiding(), points = free && next <= kLastPointedAt;
    // With next at 7: a player standing on 7 is shown the battle button; one standing on 5 is
    // shown the entry of stage 7 or, once FR_Confirm is open for 7, its select button.
    FR_Stage["FR_Bottom/BT_Battle/Finger"].Show(points && next == standing);
    FR_Confirm["BT_Select/Finger"].Show(points && FR_Confirm.Shown() && next == clickId);
    for (size_t i = 0; i < BottomGrid.GetNode().ChildCount(); ++i) {
        // ShowStage names the entries after their stage ids, so the name tells which one is next.
        Node& entry = *BottomGrid.GetNode().Child(i);
        View(entry).Optional("Finger").Show(
            points && standing < next && !FR_Confirm.Shown() && entry.Name() == ToText(next));
    }
    // Either row may be missing, so both are tested before their chapters are compared.
    const auto here = StageRows::Row(standing), there = StageRows::Row(player.GetMaxPassStage(_stageType));
    const bool chapterWaits = here && there && here->chapter < there->chapter && !StageRows::HasStar(next, 0)
        && PlayerLevel::Instance().Level >= there->unlockLevel;
    BT_Map["Finger"].Show(free && chapterWaits);
}

void UI_StageNew::RecieveUIGetFinished()
{
    if (GetNode().ActiveInTree()) {
        // The guide check may run after 0.1 s and the fingers after 0.3 s, so a guide begun in
        // between already holds them back.
        StartRoutine(DelayCheckStageNewGuide(0.1f));
        CheckFingerNotGuiding(0.3f, 0);
    }
}

void UI_StageNew::OnClickNewbeeCloudAnimation()
{
    newbeeAniSpeed = 2;
    FR_Map["FR_OpenCloud"].Get<Animator>()->SetSpeed(newbeeAniSpeed);
}

// --- comics and lessons

/// Chapters 2 to 4 begin with a comic, once.
void UI_StageNew::PlayChapterComic(int chapter)
{
    constexpr int kFirst = 2, kLast = 4;
    // Chapter 2 takes StageNew_Ani2 itself and chapter 4 the bit two further on. For other
    // chapters the number means nothing, and the range test below comes before its first use.
    const int bit = NewbeeFlagBit::StageNew_Ani2 + chapter - kFirst;
    if (chapter < kFirst || chapter > kLast || PlayerTutorial::Instance().isNewbeeFlagBitDone(bit)) {
        return;
    }
    // Requested before the lesson is looked at, so a comic left out because of kElite has its bit
    // requested too.
    NetManager::RequestNewbeeFlagBit(bit);
    if (!Util::BGuidingType(Lessons::kElite)) {
        PlayComic(chapter, [] { PopGiftManager::Instance().SetEnabled(true); });
    }
}

/// The comic lies just above the currencies while it plays. Where there is none, it has ended at once.
void UI_StageNew::PlayComic(int id, Callback<> ended)
{
    static constexpr int kMapMusic = 4;
    const Maybe<UI_Tips> tips = UI_Tips::Instance();
    const Maybe<ComicAnimation> comic = tips ? tips->GetComicAnimation() : nullptr;
    if (!comic) {
        ended();
        return;
    }
    const Ref<DepthGroup> frame = comic->GetNode().GetOrAdd<DepthGroup>();
    // Read before the frame is raised; the callback keeps it to put the frame back afterwards.
    const int depth = frame->Depth();
    frame->SetDepth(Ui("an_tr").Get<DepthGroup>()->Depth() + 1);
    tips->PlayComicAnimation(id, Callback<>(this, [frame, depth, ended] {
        frame->SetDepth(depth);
        AudioManager::Instance().PlayerBGMClip(kMapMusic);
        ended();
    }));
}

void UI_StageNew::OpenClouds()
{
    ShowView(true);
    Map().RefreshMap();
    const View clouds = FR_Map["FR_OpenCloud"].Show();
    limitClick.Click([this] { OnClickNewbeeCloudAnimation(); });
    // Clips of 1.5 and 2 seconds add up to 3.5. A click on the clouds changes the animator's speed
    // but not this sum.
    checkNewbeeTimerAfterAnimation = 0;
    for (const Animator::Clip& clip : clouds.Get<Animator>()->Clips()) {
        checkNewbeeTimerAfterAnimation += clip.length;
    }
}

void UI_StageNew::CheckStageNewGuide()
{
    NewbeeGuide::Instance().NewbeeGuideStageNew();
    limitClick.Hide();
    FR_Map["FR_OpenCloud"].Hide();
    if (Util::IsGuiding()) { // it has a hand of its own
        // With a guide on, PointAtNextStep finds `free` false, so this call hides its fingers.
        CheckFingerNotGuiding(0, 0);
    }
}

/// What a sweep brought is told first.
Routine UI_StageNew::DelayCheckStageNewGuide(float time)
{
    co_await Seconds(time);
    // Asks again each frame, and goes on waiting for as long as another screen is the last one
    // pushed.
    while (SoulPieceFrame::IsTelling() || UIFactory::Instance().GetFinalPushEUIResID() != UIID_StageNew) {
        co_await NextFrame();
    }
    CheckStageNewGuide();
}

Routine UI_StageNew::DelayHideSweepFinger(float time)
{
    co_await Seconds(time);
    tBtQuickBattle["Finger"].Hide();
}
