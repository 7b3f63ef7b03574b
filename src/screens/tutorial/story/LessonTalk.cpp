/*
 * Shows a speech bubble and an explaining rabbit over the battle. Events reach it through Add: a
 * line tied to a lesson goes straight to the bubble, while the others compete by level for one
 * slot, which EndTurn speaks and frees. Both ways end in the same bubble routine, so a new line
 * replaces the one on show. Instruct stands apart: it pauses the game and resumes it on the tap.
 */
#include "screens/tutorial/story/LessonTalk.h"

#include "battle/BattleEvents.h"
#include "battle/flow/GameManager.h"
#include "engine/widget/Tween.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "ui/kit/Kit.h"

namespace {

struct TotorialStageTalkInfo {
    int level = 0; // the higher one wins within a turn
    int talkID = 0;
    int lesson = 0; // from 1: it is said at once, and only there
    bool once = false; // in a battle, and not in its first round

    bool CanImmediatelyShow() const { return lesson > 0; }
};

/// In the order of `TutorialStageTalkType`, from 1.
constexpr TotorialStageTalkInfo kLessonLines[]
    = { { 3, 20248, 1 }, { 3, 20249, 1 }, { 3, 20250, 2 }, { 1, 20251 }, { 2, 20265 }, { 2, 20252, 0, true },
          { 3, 20253, 2 }, { 3, 20254, 3 }, { 0, 20268 }, { 1, 20255 }, { 1, 20256 }, { 2, 20257, 0, true },
          { 3, 20258, 3 }, { 3, 20259, 4 }, { 1, 20260 }, { 1, 20261 }, { 1, 20262 }, { 3, 20263, 4 } };

Maybe<const TotorialStageTalkInfo> LessonLine(TutorialStageTalkType type)
{
    // A type of 0 wraps round to a huge index, so the one bounds check refuses values below the
    // list as well as above it.
    const auto index = static_cast<size_t>(type) - 1;
    return index < std::size(kLessonLines) ? &kLessonLines[index] : nullptr;
}

}

void LessonTalk::Add(TutorialStageTalkType type)
{
    if (!CanAdd(type)) {
        return;
    }
    const TotorialStageTalkInfo& line = *LessonLine(type);
    if (line.once) {
        _saidOnce.push_back(type);
    }
    // Only a strictly higher level takes the slot, so among equals the first stays; from -1 even a
    // line of level 0 gets in.
    if (line.CanImmediatelyShow()) {
        TutorialStageTalk(line.talkID);
    } else if (line.level > CurTurnLevel) {
        CurTurnLevel = line.level;
        _waitingText = line.talkID;
    }
}

bool LessonTalk::CanAdd(TutorialStageTalkType type) const
{
    const Maybe<const TotorialStageTalkInfo> line = LessonLine(type);
    const int turn = GameManager::Instance()->Turns();
    if (!line || turn % 2 != 0 || GameConfige::_isPVP() || !GameConfige::IsNewbeeStage()) {
        return false;
    }
    if (line->CanImmediatelyShow()) {
        // Lesson 1 is the start stage itself, so a line of lesson 3 needs the start ID plus 2.
        return GameConfige::stageID == GameDefines::_newbeeStageStartID + line->lesson - 1;
    }
    return !line->once || (turn >= 2 && std::ranges::count(_saidOnce, type) == 0);
}

void LessonTalk::EndTurn()
{
    // The level falls back to -1 as it is read, so a turn without lines says nothing.
    if (std::exchange(CurTurnLevel, -1) >= 0) {
        TutorialStageTalk(_waitingText);
    }
}

void LessonTalk::TutorialStageTalk(int talkID)
{
    // The old routine works on the same bubble and would hide it in the middle of the new line.
    _saying.Stop();
    _saying = Start(Say(talkID));
}

Routine LessonTalk::Say(int talkID)
{
    const View bubble = View(GetNode())["an_tr/FR_HeadStage/TalkLabel"].Show().Text(Kit::Words(talkID));
    bubble.Get<Tween>()->Restart();
    co_await Seconds(2);
    bubble.Get<Tween>()->PlayBackward();
    co_await Seconds(1);
    bubble.Hide();
}

void LessonTalk::Instruct(int instruction, Callback<> heard)
{
    constexpr int kFirstText = 20265, kFirstVoice = 126, kInstructions = 8;
    // From 0 to 7 the texts run from 20265 to 20272 and the voices from 126 to 133; other values
    // return before the pause, and `heard` isn't called.
    if (instruction < 0 || instruction >= kInstructions) {
        return;
    }
    GameManager::Instance()->PauseGame();
    const View rabbit = View(GetNode())["an_br/Rabbit_Talk"].Show();
    rabbit["Label"].Text(Kit::Words(kFirstText + instruction));
    if (lastAudioID != 0) {
        AudioManager::Instance().stop(lastAudioID);
    }
    AudioManager::Instance().play(lastAudioID = kFirstVoice + instruction);
    rabbit["SP_Rabbit"].Click([rabbit, heard] {
        GameManager::Instance()->ResumeGame();
        rabbit.Hide();
        heard();
    });
}
