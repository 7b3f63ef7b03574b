/*
 * Runs guides step by step, with currBigID and currStepID as the position. Begin sets the
 * position, SetCurStepData loads its row and triggers, and BeginGuide leads to ShowStep, at once
 * or after a delay. EndGuide advances the position, and RefreshCurrStep then loads the next step,
 * chains to the next guide or finishes. LeaveStep tidies up between steps, while SetGuideOver also
 * drops the row, after which nothing is being guided.
 */
#include "tutorial/NewbeeGuide.h"

#include "app/MainScene.h"
#include "core/EventManager.h"
#include "core/TimeEventManager.h"
#include "core/events/Battle.h"
#include "core/events/Tutorial.h"
#include "core/player/PlayerTutorial.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/FrameAnimation.h"
#include "engine/widget/Interface.h"
#include "net/ActionParam.h"
#include "net/requests/ProfileRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/QuilletSDKManager.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/missions/TutorialTables.h"
#include "tutorial/GuidePanel.h"
#include "tutorial/GuideScript.h"
#include "tutorial/NewBeeFingerManager.h"
#include "ui/framework/Overlays.h"
#include "util/LogManager.h"

namespace {

void CloseLevelUpFrame()
{
    if (const Maybe<PlayerNews> tips = PlayerNews::Instance()) {
        tips->ClickCloseAnim();
    }
}

}

void NewbeeGuide::Init()
{
    EventManager& events = EventManager::Instance();
    events.RegisterEvent(EID_NewbeeGuidance_Start, EventCallBack::Of<&NewbeeGuide::InitNewbeeGuide>(this));
    events.RegisterEvent(EID_Account, EventCallBack::Of<&NewbeeGuide::OnBattleResult>(this));
    ListenToTriggers();
}

void NewbeeGuide::Release()
{
    // Comes first because it deletes the pending timers, whose handlers call back into this
    // object, and still hides the panel that is destroyed next.
    LeaveStep();
    if (_panel) {
        _panel->GetNode().Destroy();
    }
    GuideScript::CloseStory();
}

GuidePanel& NewbeeGuide::Panel()
{
    // Built on first use and hidden until a step needs it. Code that only hides or reads the panel
    // tests _panel instead, so as not to build one for nothing.
    if (!_panel) {
        constexpr std::string_view kName = "NewbeeGuidePanel";
        _panel = *BuildLayout(kName, Interface::Root()).Add(kName).As<GuidePanel>();
        _panel->Hide();
    }
    return *_panel;
}

// --- what goes on

bool NewbeeGuide::IsGuiding(int guideId) const { return currentStepData && currentStepData->bigIndex == guideId; }
// The sum is the key that RunFixedStep compares: guide 600 at step 1 gives 601.
int NewbeeGuide::CurIdx() const { return currentStepData ? currBigID + currStepID : 0; }
NewbeeGuide::GuideTarget NewbeeGuide::GetGuideTarget() { return _panel ? _panel->Target() : GuideTarget(); }

void NewbeeGuide::FlashGuideFinger()
{
    if (_panel) {
        _panel->FlashFinger();
    }
}

void NewbeeGuide::SetGuideFingerAnimation(Node& finger)
{
    constexpr size_t kFrames = 4;
    // Frames are replaced only when their number differs from four, so a finger that has been set
    // up keeps its animation.
    if (const Maybe<FrameAnimation> frames = finger.Get<FrameAnimation>();
        frames && frames->Frames().size() != kFrames) {
        frames->SetFrames({ "finger01", "finger02", "finger03", "finger04" });
    }
}

// --- a step begins

void NewbeeGuide::TriggerReplayGuide(int guideId, bool ignoreTrigger)
{
    if (GuideScript::Has(guideId)) {
        GuideScript::SetRunning(true);
        Begin(guideId, ignoreTrigger);
    }
}

void NewbeeGuide::TriggerAdvancedGuide(AdvancedGuideType guide) { TriggerReplayGuide(static_cast<int>(guide), false); }

void NewbeeGuide::Begin(int guideId, bool ignoreTrigger)
{
    // The position and the cleared report flag must be in place before SetCurStepData, which may
    // report the guide straight away.
    currBigID = guideId;
    currStepID = 1;
    hasSendToServer = false;
    SetCurStepData(ignoreTrigger);
}

void NewbeeGuide::SetCurStepData(bool ignoreTrigger)
{
    // Clears the timer and triggers of the step before, also when RepeatStep loads the same step
    // again.
    LeaveStep();
    currentStepData = GuideScript::Step(currBigID, currStepID);
    if (!currentStepData) {
        LogManager::Log("not found step : {0}", currBigID + currStepID);
        SetGuideOver();
        return;
    }
    const DataNewbee2& row = *currentStepData;
    // A row with bIsNecessary 0 has its guide reported now instead of at its end; hasSendToServer
    // keeps the end from reporting it twice.
    if (row.bIsNecessary == 0 && !hasSendToServer) {
        LogManager::Log("unnecessary big step, send to server");
        SendStepToServer(currBigID);
    }
    for (const auto& [name, value] : row.triggers) {
        const bool holds = name == "no_trigger" || (ignoreTrigger && currentPassTrigger.Empty());
        currentPassTrigger.Set(name, { value, holds });
    }
    // Runs before the triggers are met, so a stage or the home scene begins to load while the step
    // still waits.
    RunFixedStep();
    // The value of "no_trigger" is the delay in seconds: "1.5" waits that long, and text that
    // isn't a number counts as 0.
    if (const auto delay = row.triggers.Find("no_trigger")) {
        BeginGuide(ParseNumber<float>(*delay).value_or(0));
    } else if (ignoreTrigger && !row.triggers.Empty()) {
        BeginGuide(0);
    } else if (row.triggers.Contains("wait_chest_open")) {
        // The step isn't shown yet, but the flag keeps hints closed in SetNeeBeePrefabActive and
        // keeps IsStuck from taking the wait at home for a standstill.
        _bIsGuiding = true;
        Panel().ShowMask(true, row.buttonPath());
    }
}

/// What some steps do besides showing themselves.
void NewbeeGuide::RunFixedStep()
{
    const int step = CurIdx();
    if (const int stage = GuideScript::StageOfStep(step)) {
        GuideScript::LoadStage(stage);
        if (stage == GameDefines::_newbeeStageStartID) {
            QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickTutorial");
        }
    } else if ((step == 601 || step == 801 || step == 1001) && !_isReconnect) {
        // The first steps of guides 600, 800 and 1000 lead home; a resumed guide skips the load.
        MakePtr<MainScene>()->Load();
    } else if (step == 1007) {
        CloseLevelUpFrame();
    } else if (step == 5101 || step == 5151) {
        Panel().SpecialShow();
    } else if (step == 5102 || step == 5152) {
        Panel().SpecialHide();
    }
}

void NewbeeGuide::BeginGuide(float delay)
{
    if (delay > 0) {
        After(delay, &NewbeeGuide::ShowStep);
    } else {
        ShowStep();
    }
}

/// Unless the step has ended by then.
void NewbeeGuide::After(float seconds, void (NewbeeGuide::*action)())
{
    // Delayed steps and repeated lessons share this timer id. LeaveStep deletes by it, and that is
    // what ties an action to its step.
    const TimedEvent::EventHandler end(this, [this, action](TimedEvent&) { (this->*action)(); });
    TimeEventManager::Instance().InitTimeEvent(NEWBEE_WAIT_NOTRIGGER_TIME, seconds, end)->Start();
}

void NewbeeGuide::ShowStep()
{
    // Steps count from 1, so the first step of guide 300000 has the key 300001 and is already past
    // the limit: _LeavePoint becomes -1 and the preference is set. Step 601 stores 601.
    constexpr int kLastOpeningStep = 300000;
    if (!currentStepData) {
        LogManager::Log("guidance not found step data");
        return;
    }
    _bIsGuiding = true;
    Panel().SetShowData(*currentStepData);
    GameDefines::_LeavePoint = CurIdx() > kLastOpeningStep ? -1 : CurIdx();
    if (CurIdx() > kLastOpeningStep) {
        Preferences::SetInt("NEWBEE_IS_STEP_ONE_DONE", 1);
    }
}

// --- and ends

void NewbeeGuide::LeaveStep()
{
    TimeEventManager::Instance().DeleteAllTimeEventByID(NEWBEE_WAIT_NOTRIGGER_TIME);
    _bIsGuiding = false;
    _stuckFor = 0;
    ClearTriggers();
    if (_panel) {
        _panel->Hide();
    }
}

void NewbeeGuide::EndGuide()
{
    if (!currentStepData || !TriggerAllOkay()) {
        return;
    }
    // Leaves currentStepData in place, because RefreshCurrStep still reads the finished row.
    LeaveStep();
    ++currStepID;
    LogManager::Log("current small step id:{0}{1}", currBigID, currStepID);
    QuilletSDKManager::Instance().QUILLET_SDK_CUSTOMEVENT(Format("newbee_step:{0}-{1}", currBigID, currStepID));
    // The counter has moved on by now: ending step 1 of guide 600 sends 602.
    QoDataAnalyticsManager::Instance().OnTAEvent("guide", { { "guild_id", currBigID + currStepID } });
    RefreshCurrStep();
}

void NewbeeGuide::RefreshCurrStep()
{
    constexpr uint32_t kWatchesLevelUp = 3605, kWatchesSeveral = 3655;
    if (GuideScript::Step(currBigID, currStepID)) {
        SetCurStepData(false);
        return;
    }
    LogManager::Log("big step over, chain to next big step");
    const DataNewbee2& last = *currentStepData;
    // Must precede Begin, which overwrites currBigID and clears the flag for the next guide.
    if (!hasSendToServer) {
        SendStepToServer(currBigID);
    }
    if (last.stepIndex == kWatchesLevelUp || last.stepIndex == kWatchesSeveral) {
        CloseLevelUpFrame();
    }
    // A resumed guide doesn't follow nextBigIndex.
    if (_isReconnect) {
        EndResumedGuide();
    } else if (GuideScript::Has(last.nextBigIndex)) {
        Begin(last.nextBigIndex, false);
    } else {
        SetGuideOver();
    }
}

/// The home screen finds out what follows.
void NewbeeGuide::EndResumedGuide()
{
    const bool isExam = currBigID == Lessons::kFirstSteps; // its result leads there itself, once the new level is told
    // Adding 2 gives the key of the guide's second step, 502 for guide 500. If that step plays a
    // stage, the player is brought home from it.
    if (!isExam && GuideScript::StageOfStep(currBigID + 2) != 0) {
        MakePtr<MainScene>()->Load();
    }
    SetGuideOver();
    // Sent last, so a guide that a listener begins isn't ended by SetGuideOver above.
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_ReconnectEnd);
}

void NewbeeGuide::EndGuideBigStep()
{
    // Callers that must end a waiting guide, such as SkipForcedGuides and Recover, call
    // ClearTriggers first.
    if (!TriggerAllOkay()) {
        return;
    }
    if (currentStepData && !hasSendToServer) {
        SendStepToServer(currBigID);
    }
    if (NewBeeFingerManager& hints = NewBeeFingerManager::Instance(); hints.curNewBeeID > 0) {
        hints.CloseTrigger(hints.curNewBeeID);
    }
    SetGuideOver();
}

void NewbeeGuide::SetGuideOver()
{
    LeaveStep();
    if (_panel) {
        _panel->SpecialHide();
    }
    // Without a row CurIdx gives 0, and Satisfy and EndGuide do nothing.
    currentStepData = nullptr;
    // Recover relies on this order: it ends the guide first, and NewbeeGuideReconnect then sets
    // the flag anew.
    _isReconnect = false;
    GuideScript::SetRunning(false);
}

/// It counts as done at once, so that a lost reply doesn't bring it back.
void NewbeeGuide::SendStepToServer(int guideId)
{
    NetManager::RequestCancelNeeBee(guideId);
    PlayerTutorial::Instance().SetNewbeeFinish(guideId);
    // SkipForcedGuides reports other guides too; only the current one may set the flag, and a flag
    // once set stays.
    hasSendToServer |= guideId == currBigID;
}
