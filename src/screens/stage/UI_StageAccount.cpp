/*
 * Turns the outcome of a battle into one of four views and leads from there back home or into
 * another battle. Opening the panel hides the views and starts listening; StageAccount then
 * chooses a view, and a victory also fills in awards, stars, experience and the button to the next
 * stage. Sounds wait in a queue that OnFrame works off, next to a frame countdown that holds
 * GoToNext back until the level check has run. The stage in question is GameConfige::stageID
 * throughout, and GoToNext overwrites it before it leaves.
 */
#include "screens/stage/UI_StageAccount.h"

#include "app/AudioFile.h"
#include "app/AudioManager.h"
#include "app/BattleScene.h"
#include "app/GameConfige.h"
#include "app/MainScene.h"
#include "app/ModeSettings.h"
#include "app/ResourceManager.h"
#include "battle/Event_StageAccount.h"
#include "battle/GameManager.h"
#include "core/PlayerData.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "net/NetManager.h"
#include "screens/stage/StageRows.h"
#include "ui/framework/UIHelp.h"
#include "util/BattleStart.h"
#include "util/ItemLook.h"
#include "util/Language.h"
#include "util/Progress.h"

namespace {

constexpr const char* kViews[] = { "WinP", "Losep", "7_Retry", "8_Replay" };

/// Home, and on to a screen there.
void LeaveBattle(EUIResID target)
{
    // The flags here and on the scene are set before Load, so they are in place when loading
    // begins.
    GameConfige::TIME_SCALE_ALWAYS_1 = true;
    const auto home = MakePtr<MainScene>(target);
    home->isReturnByBattle = true;
    home->Load();
}

// The comparison is exact: a timer of -1.9 or -2.1 still counts as waiting, and so does a missing
// GameManager.
bool GaveUpWaiting()
{
    constexpr float kNoAnswer = -2;
    const Maybe<GameManager> game = GameManager::Instance();
    return game && game->_forcePushAccountTimer == kNoAnswer;
}

}

// --- life

void UI_StageAccount::Initialize()
{
    Click("WinP/BUTTONS/1", [this] { BackToStage(); });
    Click("WinP/BUTTONS/3", [this] { GoToNext(); });
    Click("Losep/BUTTONS/back", [this] { BackToStage(); });
    Click("Losep/BUTTONS/rePlay", [this] { ClickedReFight(); });
    Click("7_Retry/1", [] { LeaveBattle(UIID_Begin); });
    Click("7_Retry/5", [] { Util::LoadPVEBattleScene(GameConfige::stageID); });
    Click("8_Replay/1", [] { LeaveBattle(UIID_NewMode); });
}

void UI_StageAccount::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    UIBasicPanel::OnPanelOpen(param);
    for (const char* view : kViews) {
        Child(view).SetActive(false);
    }
    PlayerData::Instance().CurScreenShotIndex = 1;
    Listen<&UI_StageAccount::StageAccount>(EID_StageAccount);
}

void UI_StageAccount::OnPanelClose()
{
    UIBasicPanel::OnPanelClose();
    ResourceManager::Instance().ClearScreenShots();
}

void UI_StageAccount::OnFrame()
{
    // The counter stops at 0, so the level check runs once, on the hundredth frame. OnPanelOpen
    // doesn't set it back, so opening the same panel again brings no second check.
    if (check_newbee_count > 0 && --check_newbee_count == 0) {
        Util::CheckLevelup();
    }
    // A sound plays in the first frame that takes its wait below zero and leaves the queue at
    // once. With a wait of 0.3 and frames of 0.25 seconds, 0.05 is left after the first frame, and
    // the second one plays it.
    std::erase_if(_sounds, [](DelayedSound& next) {
        next.wait -= Clock::Delta();
        if (next.wait < 0) {
            AudioManager::Instance().play(next.sound);
        }
        return next.wait < 0;
    });
}

// --- the result

void UI_StageAccount::StageAccount(Maybe<EventParam> record)
{
    // A result can still come after the waiting was given up, so the view shown for that case has
    // to make room first.
    Child("8_Replay").SetActive(false);
    // Practice comes before the look at the record: it offers the retry view whether or not a
    // result came with the event.
    if (GameConfige::stageID == GameDefines::PracticeStageID) {
        Child("7_Retry").SetActive(true);
    } else if (!record && GaveUpWaiting()) {
        Child("8_Replay").SetActive(true);
        return;
    } else if (const Maybe<Event_StageAccount> result = record.As<Event_StageAccount>()) {
        ShowResult(*result);
    } else {
        return;
    }
    PlayAnimations();
}

void UI_StageAccount::ShowResult(const Event_StageAccount& result)
{
    constexpr float kFanfare = 0.3f;
    // The assignment drops whatever is left of earlier sounds. ShowStars appends to this queue, so
    // it has to run afterwards.
    _sounds = { { kFanfare, result.win ? AudioFile::Tomato_Ready : AudioFile::Tomato_Jump } };
    Child("WinP").SetActive(result.win);
    Child("Losep").SetActive(!result.win);
    if (result.win) {
        ShowAwards(result);
        ShowStars(result.stageScore);
        ShowExp();
        // GetFinallyLevel does two things here: it decides whether the button shows, and it writes
        // the button's label.
        Child("WinP/BUTTONS/3").SetActive(GetFinallyLevel());
    } else if (const Maybe<const DataStage> stage = StageRows::Row(GameConfige::stageID)) {
        UIHelp::UpdateLabelText(GetNode(), "Losep/Label_Tip", Util::GetLanguageStr(stage->defeat_string_id));
    }
}

/// The first victory brings what the stage promises, a later one what the server drew.
void UI_StageAccount::ShowAwards(const Event_StageAccount& result)
{
    IntLists awards;
    if (const Maybe<const DataStage> stage = StageRows::Row(GameConfige::stageID); stage && result.isFirstPass) {
        awards = stage->pass_stage_award;
    }
    // These entries are added on a first victory too, behind the promised ones.
    for (const auto& [item, count] : result.sweepAwardList) {
        awards.push_back({ item, count });
    }
    // Entries without a count or with a count below 1 go: {5} and {5, 0} vanish, {5, 1} stays. The
    // size is tested first because award[1] mustn't be read from a shorter entry.
    std::erase_if(awards, [](const Ints& award) { return award.size() < 2 || award[1] < 1; });
    Util::ShowItems(Child("WinP/2_GAIN_FRAME/FR_ItemList/Scrollview/grid"), Util::GetRewards(awards));
}

// A sound belongs to the place of its target, but the stars fill up from the left. A score of {1,
// 0, 1} queues the first sound at 1.1 seconds and the third at 1.7, and lights the first two
// stars. Looking at three entries at most keeps the index within kSounds.
void UI_StageAccount::ShowStars(const std::vector<int>& score)
{
    constexpr int kSounds[] = { AudioFile::Tomato_Move, AudioFile::Pick_Weapon, AudioFile::Pick_Buff };
    constexpr float kFirst = 1.1f, kNext = 0.3f; // seconds
    Node& stars = Child("WinP/3_WIN_LOSE_STAGE/FR_Stars");
    size_t won = 0;
    for (size_t i = 0; i < std::min<size_t>(score.size(), 3); ++i) {
        if (score[i] > 0) {
            ++won;
            _sounds.push_back({ kFirst + kNext * static_cast<float>(i), kSounds[i] });
        }
    }
    for (size_t i = 0; i < stars.ChildCount(); ++i) {
        stars.Child(i)->SetActive(i < won);
    }
}

void UI_StageAccount::ShowExp()
{
    const auto [gained, span] = StageRows::LevelProgress();
    Node& bar = Child("WinP/1_EXP_FRAME");
    // A span of 0 shows a full bar and avoids the division by zero.
    UIHelp::UpdateFillAmount(bar, "SP_EXP", span > 0 ? static_cast<float>(gained) / static_cast<float>(span) : 1);
    UIHelp::UpdateLabelText(bar, "SP_EXP/EXP_Label", Format("{0} / {1}", gained, span));
    UIHelp::UpdateLabelText(bar, "SP_EXP/SP_LV_bg1/Label", ToText(PlayerData::Instance().Level));
}

void UI_StageAccount::PlayAnimations() { RestartTweensBelow(GetNode(), false); }

// A nextid below 1 means that no stage follows. If there is a nextid but no row for it, the answer
// is still true and the label keeps its text; GoToNext then ends in BackToStage.
bool UI_StageAccount::GetFinallyLevel()
{
    constexpr int kNextStage = 3004, kNextChapter = 3105;
    const Maybe<const DataStage> stage = StageRows::Row(GameConfige::stageID);
    if (!stage || stage->nextid < 1) {
        return false;
    }
    if (const Maybe<const DataStage> next = StageRows::Row(stage->nextid)) {
        const std::string text = next->chapter == stage->chapter
            ? Util::GetLanguageStr(kNextStage)
            : Format(Util::GetLanguageStr(kNextChapter), next->chapter);
        UIHelp::UpdateLabelText(GetNode(), "WinP/BUTTONS/3/Label", text);
    }
    return true;
}

// --- the ways out

void UI_StageAccount::GoToNext()
{
    // Until the countdown has ended the click does nothing, so the level isn't compared with
    // unlockLevel before Util::CheckLevelup has run.
    if (check_newbee_count > 0) {
        return;
    }
    const Maybe<const DataStage> stage = StageRows::Row(GameConfige::stageID);
    const Maybe<const DataStage> next = stage ? StageRows::Row(stage->nextid) : nullptr;
    if (!next) {
        BackToStage();
    } else if (PlayerData::Instance().Level < next->unlockLevel) {
        StageRows::TellLockedLevel(*next);
    } else {
        // The new stage is stored first, because the request takes its number from there; the
        // request goes out before the scene changes.
        GameConfige::stageID = static_cast<int>(next->id);
        NetManager::Instance().RequestChangeHangUp(GameConfige::stageID);
        LeaveBattle(UIID_StageNew);
    }
}

void UI_StageAccount::BackToStage()
{
    GameConfige::StageBattleToOld = true;
    LeaveBattle(UIID_StageNew);
}

// GameConfige::stageID stays as it is, so the same stage remains set for the new battle.
void UI_StageAccount::ClickedReFight() { MakePtr<BattleScene>()->Load(); }
