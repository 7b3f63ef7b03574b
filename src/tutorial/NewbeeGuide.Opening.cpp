#include "tutorial/NewbeeGuide.h"

#include "app/MainScene.h"
#include "battle/flow/Event_Account.h"
#include "core/EventManager.h"
#include "core/events/Tutorial.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "engine/object/Clock.h"
#include "net/NetManager.h"
#include "net/requests/LoginRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/Animals.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tutorial/DueGuides.h"
#include "tutorial/GuidePanel.h"
#include "tutorial/GuideScript.h"
#include "tutorial/Lessons.h"
#include "ui/framework/UIFactory.h"
#include "util/Shortcuts.h"

namespace {

constexpr int kForcedSpacing = 100; // between the ids of the forced guides

/// The forced guide to go on with, by the last one that was reported and what it should have brought; 0 for none.
int GuideToResume(int last)
{
    constexpr int kClaimed = 2, kHempBoard = 10022, kCat = Animals::Type(Species::Cat),
                  kHamster = Animals::Type(Species::Hamster), kElephant = Animals::Type(Species::Elephant);
    const PlayerUnits& player = PlayerUnits::Instance();
    const auto claimed = [&](size_t chest) {
        return chest < PlayerTutorial::Instance().tutorialAwardList.size()
            && PlayerTutorial::Instance().tutorialAwardList[chest] == kClaimed;
    };
    const auto waits = [&](int type) { return player._newActorDic.Contains(type) && !GuideScript::HangsAnimal(type); };
    const auto nextIf = [=](bool done) { return done ? last + kForcedSpacing : last; };
    switch (last) {
    case 300:
        return Lessons::kFirstFight;
    case 500:
    case 700:
    case 900:
    case 1100:
        return nextIf(claimed(static_cast<size_t>((last - Lessons::kFirstFight) / (2 * kForcedSpacing))));
    case 600:
        return nextIf(!waits(kCat));
    case 800:
        return nextIf(!waits(kHamster));
    case 1000:
        return nextIf(!GuideScript::HangsAnimal(kCat) || GuideScript::AnimalLevel(kCat) >= 2
            || !player._newBoardDic.Contains(kHempBoard) || GuideScript::HangsBoard(kHempBoard));
    case 1200:
        return nextIf(player._newActorDic.Contains(kElephant));
    case 1300:
        return nextIf(!waits(kElephant));
    default:
        return 0;
    }
}

}

void NewbeeGuide::StartGuidance(int guideId)
{
    const auto param = MakePtr<NewbeeParam>();
    param->id = guideId;
    constexpr bool kAtOnce = true; // the login's cover stays only while a scene loads
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_Start, param, kAtOnce);
}

void NewbeeGuide::InitNewbeeGuide(Maybe<EventParam> param)
{
    constexpr int kBlock = 100000, kBlocks = 5;
    const Maybe<NewbeeParam> start = param.As<NewbeeParam>();
    if (!start || GameDefines::APPLE_AUDIT) {
        return;
    }
    if (start->id == Lessons::kPeakFight) {
        GuideScript::LoadStage(GameDefines::PeakFightStageId);
        TriggerReplayGuide(Lessons::kPeakFight, false);
        QoDataAnalyticsManager::Instance().OnEvent("Newbee_Enter");
    } else if (start->id % kBlock == 0 && start->id >= kBlock && start->id <= kBlocks * kBlock) {
        Begin(start->id, false);
    }
}

void NewbeeGuide::NewbeeGuideReconnect()
{
    if (PlayerProfile::Instance().isNewbeeCancelReconnect || Util::IsGuiding()) {
        return;
    }
    const int guide = GuideToResume(PlayerTutorial::Instance().GetMaxForceGuideId());
    _isSkipRename = guide == Lessons::kFirstFight;
    _isReconnect = GuideScript::Has(guide);
    TriggerReplayGuide(guide, true);
}

void NewbeeGuide::NewbeeGuideStageNew()
{
    if (const int guide = DueGuides::OnStageMap()) {
        TriggerReplayGuide(guide, true);
    }
}

bool NewbeeGuide::IsBattleUnlockFunction() { return DueGuides::WaitAtHome(); }

void NewbeeGuide::SkipForcedGuides()
{
    ClearTriggers();
    EndGuideBigStep();
    if (!std::exchange(PlayerProfile::Instance().isNewbeeCancelReconnect, true)) {
        NetManager::RequestCancelReconnect();
        for (int guide = 0; guide <= Lessons::kChests; guide += kForcedSpacing) {
            if (!PlayerTutorial::Instance().isNewbeeFinished(guide)) {
                SendStepToServer(guide);
            }
        }
    }
    if (PlayerProfile::Instance().ID < 1) {
        NetManager::RequestRelogin();
    } else {
        MakePtr<MainScene>()->Load();
    }
}

// --- a guide never traps its player

/// A lesson that was lost is fought again.
void NewbeeGuide::OnBattleResult(Maybe<EventParam> param)
{
    constexpr float kResultShown = 2; // seconds
    const Maybe<Event_Account> result = param.As<Event_Account>();
    if (result && !result->win && GuideScript::StageOfStep(CurIdx()) != 0) {
        After(kResultShown, &NewbeeGuide::RepeatStep);
    }
}

void NewbeeGuide::Update()
{
    constexpr float kPatience = 8; // seconds
    const float passed = std::min(Clock::UnscaledDelta(), Clock::MaxFrame()); // what he waits for moves no further
    _stuckFor = currentStepData && IsStuck() ? _stuckFor + passed : 0;
    if (_stuckFor > kPatience) {
        Recover();
    }
}

/// The step waits, or seeks its target, while nothing goes on that could bring either: the player may look at a reward
/// for as long as he likes. Away from home only a later guide's lost target counts: the opening must go on where it is.
bool NewbeeGuide::IsStuck() const
{
    const Ref<Node>& reward = UIFactory::Instance().RewardPanel;
    if (Util::IsSceneLoading() || GuideScript::TellsStory() || (reward && reward->Active())) {
        return false;
    }
    const bool lost = _bIsGuiding && _panel->HasLostTarget();
    const bool atHome = UIFactory::Instance().GetFinalPushEUIResID() == UIID_Main;
    return atHome ? lost || !_bIsGuiding : lost && currBigID >= Lessons::kChests;
}

/// A forced guide begins again from what the player has; any other is given up.
void NewbeeGuide::Recover()
{
    if (currBigID < Lessons::kChests) {
        SetGuideOver();
        NewbeeGuideReconnect();
    } else {
        ClearTriggers();
        EndGuideBigStep();
    }
}
