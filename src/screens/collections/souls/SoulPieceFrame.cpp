/*
 * Presents a newly won piece of a soul's picture: a cover is lifted, then either the buttons or
 * the count of pieces appear. In the main scene Open first waits for the RewardsSeen routine;
 * elsewhere it presents the piece at once. Leaving outside the main scene brings up the account
 * screen with the stage's result.
 */
#include "screens/collections/souls/SoulPieceFrame.h"

#include "battle/flow/Event_StageAccount.h"
#include "battle/flow/GameManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PropRecords.h"
#include "screens/account/RewardsSeen.h"
#include "screens/tips/UILevelUp.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "tables/collections/MajorPowerTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/ClickBlock.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"

namespace {

constexpr int kSoulQuarters = 4;

}

void UI_Tips::ShowMajorChipItem(int id, int index)
{
    if (TableMajorPowerMain::Instance().ContainsKey(id)) {
        TipFrame::Get<SoulPieceFrame>().Open(id, index);
    }
}

void ShowSoulPhoto(View photo, const DataMajorPowerMain& soul)
{
    photo["SP_Hero"].Picture(soul.animal_Pic);
    photo["SP_HeroBg"].Picture(soul.Bg_Pic);
}

bool SoulPieceFrame::IsTelling()
{
    const Maybe<SoulPieceFrame> frame = TipFrame::Find<SoulPieceFrame>();
    // The waiting turn counts as well, since the frame isn't shown yet while the rewards are.
    return frame && (frame->Shown() || frame->_turn.Running());
}

void SoulPieceFrame::Open(int id, int index)
{
    // A newer piece replaces one still waiting, which would otherwise come up later over it.
    _turn.Stop();
    if (Util::IsMainScene()) {
        _turn = StartOnApp(this, OpenAfterRewards(id, index));
    } else {
        Present(id, index);
    }
}

Routine SoulPieceFrame::OpenAfterRewards(int id, int index)
{
    const RoutineHandle rewards = StartOnApp(this, RewardsSeen());
    co_await Ended(rewards);
    if (Util::IsMainScene()) { // else a battle has begun
        Present(id, index);
    }
}

void SoulPieceFrame::Present(int id, int index)
{
    constexpr float kStopped = -1;
    const DataMajorPowerMain& soul = *TableMajorPowerMain::Instance().GetData(id);
    const View frame = GetNode();
    Kit::Pop(frame);
    if (const Maybe<GameManager> battle = GameManager::Instance()) {
        battle->_forcePushAccountTimer = kStopped;
    }
    ShowSoulPhoto(frame["FR_Photo"], soul);
    for (int quarter = 1; quarter <= kSoulQuarters; ++quarter) {
        // Covers stay on from the new piece up to the number needed. For piece 2 of 3, covers 2
        // and 3 show, 1 is already gone and 4 isn't used. The new piece's own cover is lifted
        // later by PlayMajorChipAnimation.
        frame[Format("FR_Pic/FR_{0}", quarter)].Show(quarter >= index && quarter <= std::ssize(soul.From_Stage));
    }
    frame["LB_Name"].Text(Kit::Words(soul.Name));
    // Both stay hidden until the animation knows which of them applies.
    frame["FR_Buttons"].Hide();
    frame["FR_Progress"].Hide();
    frame["BT_Cancel"].Click([this] { Leave(false); });
    frame["LB_Continue"].Click([this] { Leave(false); });
    frame["BT_Okay"].Click([this] { Leave(true); });
    Start(PlayMajorChipAnimation(index, static_cast<int>(soul.From_Stage.size())));
}

Routine SoulPieceFrame::PlayMajorChipAnimation(int index, int needed)
{
    constexpr float kUntilOpened = 0.5f, kUntilDone = 0.8f; // seconds
    constexpr int kSoulGuide = 5700, kMissingText = 530380;
    const View frame = GetNode();
    // A local of the routine, so it lives on through the waits below.
    ClickBlock block;
    block.Hold(*this);
    co_await Seconds(kUntilOpened);
    AudioManager::Instance().play(AudioFile::sword01);
    frame["FR_Pic"].Optional(Format("FR_{0}", index)).Hide();
    Kit::Pop(frame["FR_Pic"]);
    co_await Seconds(kUntilDone);

    // With 4 needed, piece 4 completes the soul and brings the buttons; piece 3 shows 3 of 4, and
    // the tip names 1 missing.
    const bool complete = index >= needed;
    if (complete && !PlayerTutorial::Instance().isNewbeeFinished(kSoulGuide)) {
        NewbeeGuide::Instance().TriggerReplayGuide(kSoulGuide, true);
        // The level-up frame is looked for one frame after the guide starts, so one that opens in
        // between is closed too.
        co_await NextFrame();
        if (const Maybe<UILevelUp> levelUp = TipFrame::Find<UILevelUp>(); levelUp && levelUp->Shown()) {
            levelUp->OnClose();
        }
    }
    frame["FR_Buttons"].Show(complete);
    Kit::ShowProgress(frame["FR_Progress"].Show(!complete)["Pieces"], index, needed);
    frame["LB_Tip"].Text(Kit::Words(kMissingText, needed - index));
}

/// Without a result its screen tells that none has come.
static void ShowResult()
{
    constexpr float kNoAnswer = -2;
    OpenScreen(UIID_StageAccount);
    const Ptr<Event_StageAccount> result = Event_StageAccount::BehindSoul();
    if (const Maybe<GameManager> battle = GameManager::Instance(); battle && !result) {
        battle->_forcePushAccountTimer = kNoAnswer;
    }
    // Sent after the account screen is opened, and also when the result is empty.
    EventManager::Instance().SendEvent(EID_StageAccount, result);
}

void SoulPieceFrame::Leave(bool toSouls)
{
    Hide();
    // The account screen comes first, so that the soul screen, if asked for, is opened after it.
    if (!Util::IsMainScene()) { // he may have left the battle before it came
        ShowResult();
    }
    if (toSouls) {
        OpenScreen(UIID_Major);
    }
}
