/*
 * Handles the ways out of a battle: giving up, going back, starting again and closing a replay. A
 * click first sorts out the cases that need no question, then mostly asks and acts in the callback
 * of the answer. The battle may change while a question is open, so several callbacks check its
 * state again before they act. Ordinary stages are paused behind the question, while boss fights
 * run on and are settled instead of just left.
 */
#include "screens/battle/UI_BattleScene.h"
#include "app/BattleScene.h"
#include "app/GameRoot.h"
#include "app/GuildScenes.h"
#include "app/MainScene.h"
#include "battle/Shorthand.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "engine/input/Button.h"
#include "features/guild/club/MyGuild.h"
#include "net/Net.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/CoopRequests.h"
#include "net/requests/GuildRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"
#include "util/LogManager.h"
#include "util/Messages.h"
#include "util/Shortcuts.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Costs.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

constexpr int kSureToLeave = 20040, kSureToLeaveForMain = 20235, kNotYet = 20358, kEndGuildBoss = 20609; // texts
constexpr int kAgain = 20662, kAgainFor = 20663;

void Ask(std::string text, Callback<> yes, Callback<> close = {}, Callback<> no = {})
{
    Util::ShowMessageYesNo(
        TipType::OkayAndCancel, std::move(text), {}, std::move(yes), std::move(close), std::move(no));
}

void Resume()
{
    // The battle may be gone by the time a question is closed. In teachMode the pause isn't
    // touched from here, neither to start nor to end it.
    const Maybe<GameManager> battle = GameManager::Instance();
    if (battle && !battle->teachMode) {
        battle->ResumeGame();
    }
}

void TogglePause()
{
    if (Battle().GameState() == GameState::Pause) {
        Resume();
    } else if (!Battle().teachMode) {
        Battle().PauseGame();
    }
}

void Load(const Ptr<Scene>& scene)
{
    GameConfige::TIME_SCALE_ALWAYS_1 = true;
    scene->Load();
}

void ReportExit(const std::string& reason)
{
    QoDataAnalyticsManager::Instance().OnMissionFailed("关卡" + ToText(GameConfige::stageID), reason);
}

/// The opponent's last animal has fallen: a way out would throw the victory away, which comes in a moment.
bool IsWon()
{
    const GameManager& battle = Battle();
    if (!battle.HasBegun() || battle.GameState() == GameState::Null) { // nothing hangs there, or a tower's next floor
        return false;
    }
    // Once a formation has fallen the result is already known and is used directly. Before that,
    // an opponent without living animals counts as beaten, except in modes that end by themselves.
    // For a local player on the left it is RightAliveAnimalCount that has to be 0.
    const bool left = GameManager::IsLocalLeft();
    return battle.GameState() == GameState::FormationDestory
        ? battle.isLeftWinGame == left
        : (left ? battle.RightAliveAnimalCount : battle.LeftAliveAnimalCount) == 0 && !GameModes::Current().endsItself;
}

/// The damage done so far counts. The fight goes on behind the question and may have ended by itself.
void EndBossFight()
{
    // Asked when the answer comes, not when the question opens, so a finished fight isn't reported
    // a second time.
    if (Battle().IsOver() || Battle().GameState() == GameState::FormationDestory) {
        return;
    }
    // A mode without a reportDefeat of its own has its result sent by reportVictory, so it needs
    // at least one of the two.
    const GameMode& mode = GameModes::Current();
    Battle().StartResultFallback();
    (mode.reportDefeat ? mode.reportDefeat : mode.reportVictory)(Battle());
    Battle().SetGameState(GameState::GameOver);
}

void GiveCoopBossUp()
{
    // The requests go out before the battle socket is closed, since nothing can be sent through it
    // afterwards.
    NetManager::PlayerRunAway(0);
    NetManager::RefreshPlayerExitInBattle(PlayerProfile::Instance().ID, 1, 0);
    NetManager::RequestQuit2VERoom();
    GameConfige::SetBattleKey("");
    Net::Instance().CloseBattleSocket();
    const auto home = MakePtr<MainScene>(UIID_CoopeationBoss);
    home->isReturnByBattle = true;
    home->Load();
}

}

// --- giving up

void UI_BattleScene::ClickedDefeat()
{
    constexpr int kFirstBattles = 4; // the last one that can't be given up
    if (!GameConfige::_isPVP() || GameConfige::isReplay()) {
        return;
    }
    if (GameConfige::_gameType == GameType::P2VE) {
        Ask(Util::FixedText("退出战斗将不会获得任何奖励，确定退出吗？"), [] { GiveCoopBossUp(); });
    } else if (PlayerScores::Instance().SumBattleTimesFromBeginning() == kFirstBattles || Util::IsGuiding()) {
        FloatWord::text(Util::GetLanguageStr(kNotYet));
    } else {
        Ask(Util::FixedText("是否确认投降？"), Callback<>(this, [this] {
            // The opponent's last animal may have fallen while the question was open; then nothing
            // is given up and only the talks are closed.
            if (!IsWon()) {
                Battle().OnRunAway(0);
            }
            ShowTalks(false);
        }));
    }
}

// --- back

void UI_BattleScene::ClickedBack()
{
    // A practice has nothing to lose, so it is left without a question.
    if (IsPractice()) {
        Load(MakePtr<MainScene>(UIID_MyRoomNew));
    } else if (GameConfige::_gameType == GameType::Stage_Boss) {
        Ask(Util::GetLanguageStr(kEndGuildBoss), EndBossFight);
    } else if (GameConfige::_gameType == GameType::World_Boss) {
        Ask(Util::FixedText("退出战斗将立即进行战斗结算，是否继续？"), EndBossFight);
    } else if (!IsWon()) {
        Ask(Util::GetLanguageStr(kSureToLeave), { this, [this] { LeaveStage(); } }, Resume, Resume);
        // The fight waits behind the question. Both closing it and saying no go to Resume; a yes
        // loads another scene and needs none.
        TogglePause();
    }
}

void UI_BattleScene::LeaveStage()
{
    // Versus battles are sorted out first, because the switch below picks the screen from which a
    // stage is entered.
    if (GameConfige::_isPVP()) {
        Load(MakePtr<MainScene>());
        return;
    }
    switch (GameConfige::_gameType) {
    case GameType::Stage_Trial_Tower:
        return Load(MakePtr<MainScene>(UIID_TrialTower));
    case GameType::Stage_Rescue:
        return Load(MakePtr<MainScene>(UIID_RescueMode));
    case GameType::Stage_Daily:
        return Load(MakePtr<MainScene>(UIID_DailyChallenge));
    default:
        // Only ordinary stages get here: they report the exit and keep the stage for the screen
        // that follows, which the modes above don't.
        GameConfige::StageBattleToOld = true;
        ReportExit("退出");
        Util::DelayStage(GameConfige::stageID);
        Load(MakePtr<MainScene>(UIID_StageNew));
    }
}

void UI_BattleScene::ClickedBackToMain()
{
    if (IsPractice()) {
        Load(MakePtr<MainScene>());
        return;
    }
    if (IsWon()) {
        return;
    }
    const auto leave = [] {
        // The report names a stage, so it is left out for a versus battle.
        if (!GameConfige::_isPVP()) {
            ReportExit("退出至联网对战");
        }
        Load(MakePtr<MainScene>());
    };
    Ask(Util::GetLanguageStr(kSureToLeaveForMain), leave, {}, Resume); // dismissed, it leaves the fight paused
    TogglePause();
}

// --- once more

void UI_BattleScene::ClickedRePlay()
{
    if (IsPractice()) {
        Load(MakePtr<BattleScene>());
    } else if (GameConfige::_gameType == GameType::Stage_Boss) {
        ReplayGuildBoss();
    } else if (!IsWon()) {
        Load(MakePtr<BattleScene>());
        ReportExit("重玩");
        TogglePause();
    }
}

/// Each further try of a day costs more.
void UI_BattleScene::ReplayGuildBoss()
{
    const auto guild = MyGuild::Get();
    // A reference into the guild's data, so the clamping below corrects the stored count as well.
    int& tries = guild->todayBossStageBattleReplayCounts;
    const auto& fees = GameDefines::ReplayBossBattleFeeArr;
    // Without this, the upper bound of the clamp would be -1, below the lower one, which
    // std::clamp doesn't allow.
    if (fees.empty()) {
        LogManager::LogError("There are no fees for another try at the guild's boss");
        return;
    }
    // After the last entry the fee stays the same: with three fees, a count of 5 becomes 2 and
    // takes the third.
    tries = std::clamp(tries, 0, static_cast<int>(fees.size()) - 1);
    const int fee = fees[static_cast<size_t>(tries)];
    const std::string text = fee == 0 ? Util::GetLanguageStr(kAgain) : Format(Util::GetLanguageStr(kAgainFor), fee);
    // Fee and guild ID are captured by value, so the answer is about the price that the question
    // named.
    Ask(text, [fee, id = guild->id] {
        if (Battle().LeftAliveAnimalCount == 0) {
            // The own side may have fallen while the question was open; then no new fight is
            // requested.
            FloatWord::text(Util::FixedText("游戏已结束"));
        } else if (fee == 0 || Util::RMBDiamondEnough(fee)) {
            NetManager::RequestStartGuildBossBattle(id, true);
        }
    });
}

// --- replays

void UI_BattleScene::ClickedChooseReplaySpeed()
{
    // Switches between 1 and 1.5: 2.5 - 1 = 1.5 and 2.5 - 1.5 = 1. Floats hold these values
    // exactly, so the comparison with 1 in ShowReplaySpeed is reliable.
    GameConfige::ReplayTimeScaleRate = 2.5f - GameConfige::ReplayTimeScaleRate;
    GameRoot::SetTimeScale(1);
    ShowReplaySpeed();
}

/// Watching again keeps it.
void UI_BattleScene::ShowReplaySpeed()
{
    const float rate = GameConfige::ReplayTimeScaleRate;
    tChooseReplaySpeed->Get<Button>()->SetPicture(
        rate != 1 ? "UI_NewStyle_Battle_Button_2x" : "UI_NewStyle_Battle_Button_1x");
    // The rate is rounded for the label, so 1.5 is shown as "X2".
    UIHelp::UpdateLabelText(tChooseReplaySpeed.Get(), "Label", Format("X{0}", static_cast<int>(rate + 0.5f)));
}

void UI_BattleScene::ClickedExitReplay()
{
    Close();
    // Rate and replay type are static and outlive this screen, so they are put back before the
    // next scene loads.
    GameConfige::ReplayTimeScaleRate = 1;
    GameConfige::_replayType = ReplayType::NotReplay;
    if (GameConfige::_gameType == GameType::GuildBattle) {
        Load(MakePtr<GuildBattleScene>());
    } else {
        // A replay that was opened from the list, with a type of 1 or more, returns to it; others
        // end on the main screen.
        Load(GameConfige::Need_Load_ReplayType >= 1 ? MakePtr<MainScene>(UIID_Replays) : MakePtr<MainScene>());
    }
}
