/*
 * Brings a battle to its end and handles what follows: the loser's collapse, the report to the
 * server, the result screen or the trial tower's next floor. Stage battles end through
 * OnBattleFinish, versus battles through EndVersus, which asks the server for its verdict unless
 * the mode reports by itself. The server's answer reaches battle_result, which turns it into the
 * account event. All these paths share _forcePushAccountTimer: 0 starts the wait for a result
 * screen that comes without an answer, and -1 calls it off.
 */
#include "battle/flow/GameManager.h"
#include "app/GameRoot.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/ai/LocalAIManager.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/Event_Account.h"
#include "battle/flow/Event_StageAccount.h"
#include "battle/modes/GameModes.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/props/HuDun.h"
#include "battle/sync/NetSync.h"
#include "battle/weapons/Weapon.h"
#include "core/EventManager.h"
#include "core/TimeEventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "engine/object/Scheduler.h"
#include "engine/physics/Joint.h"
#include "features/missions/ReportQueue.h"
#include "features/modes/TrialTowerManager.h"
#include "net/ActionParam.h"
#include "net/FunctionalSetter.h"
#include "net/Net.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/BattleResultRequests.h"
#include "net/requests/Request.h"
#include "net/requests/StageRequests.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/modes/TrialTables.h"
#include "tables/stages/StageLayoutTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatWord.h"
#include "util/Random.h"
#include "util/text/Language.h"

/// The result screen comes by itself when the server doesn't answer.
void GameManager::StartResultFallback()
{
    // Replays and the peak fight lesson never start the timer here; it keeps the value it had.
    const bool lesson = !GameModes::Current().versus && GameConfige::stageID == GameDefines::PeakFightStageId;
    if (!lesson && !GameConfige::isReplay()) {
        _forcePushAccountTimer = 0;
    }
}

void GameManager::OnBattleFinish(bool leftWon)
{
    StartResultFallback();
    // Set before the state changes, because FormationDestory picks the losing side from it.
    isLeftWinGame = leftWon;
    SetGameState(GameState::FormationDestory);
    // PVP battles stop here and skip the stage report, the tutorial talk and the mode's own
    // finishing step.
    if (GameConfige::_isPVP()) {
        return;
    }
    constexpr int kLastStage = 9999;
    if (GameConfige::stageID <= kLastStage) {
        NetManager::RequestChangeStageIQ(leftWon);
    }
    if (leftWon && GameConfige::_stageType() == StageType::Tutorial) {
        // All four moments are announced whichever tutorial stage was won, so the receiver has to
        // tell which one fits.
        for (const TutorialStageTalkType talk :
            { TutorialStageTalkType::第一关被击败瞬间, TutorialStageTalkType::第二关被击败的瞬间,
                TutorialStageTalkType::第三关被击败的瞬间, TutorialStageTalkType::第四关被击败的瞬间 }) {
            auto param = MakePtr<EventAddTutorialTalk>();
            param->type = talk;
            Tell(EID_AddTutotialTalk, param);
        }
    }
    // A mode may leave this step empty, hence the test before the call.
    if (const GameMode::Step onFinish = GameModes::Current().onFinish) {
        onFinish(*this);
    }
}

// --- versus battles

void GameManager::OnNetVictory() { EndVersus(true); }
void GameManager::BattleWithAIDefeat() { EndVersus(false); }

void GameManager::EndVersus(bool won)
{
    StartResultFallback();
    SetGameState(won ? GameState::Victory : GameState::GameOver);
    ClientTurnOver();
    // With _isClient set this sends on the left's turn, otherwise on the right's. Of two players
    // with opposite flags, exactly one sends.
    if (IsLeftToMove() == GameConfige::_isClient) {
        NetSync::Instance().SendSyncOnAttackOver(); // also when effects were still due
    }
    LocalAIManager::getInstance().GameOver();
    const GameMode& mode = GameModes::Current();
    // A mode with its own reportEnd never enters the verdict loop. One without it must provide
    // keepResult, which is called untested.
    if (mode.reportEnd) {
        mode.reportEnd(won);
        return;
    }
    mode.keepResult(won);
    AskForVerdict();
}

/// Once, and again when the question was refused, or it or the answer has gone down with a line.
void GameManager::AskForVerdict()
{
    constexpr float kPause = 1; // seconds
    // While reporting isn't possible the question is skipped, but the timer below still starts, so
    // the next try comes a second later.
    if (CanReport()) {
        _verdict.Send(HasWon() ? &NetManager::RequestWinBattle : &NetManager::BattleWithAIDefeat);
    }
    // Each call sets up the next one and nothing in this method ends the chain; it goes on for as
    // long as the Battle_End event keeps firing.
    TimeEventManager::Instance()
        .InitTimeEvent(Battle_End, kPause, Callback<>::Of<&GameManager::AskForVerdict>(this))
        ->Start();
}

// The pending Battle_End event doubles as the sign that the question is still open, so no separate
// flag has to be kept in step.
bool GameManager::AwaitsVerdict() const { return IsOver() && TimeEventManager::Instance().HasEvent(Battle_End); }

void GameManager::OnRunAway(int pay)
{
    IRunAway = true;
    for (const Ref<ATKAndDamage>& atk : Parts(IsLocalLeft())) {
        if (atk) {
            atk->Hp = 0;
        }
    }
    // War is tested first, so that a war battle sends the exit notice even if it counts as PVP
    // too.
    if (GameModes::Current().war) {
        NetManager::RefreshPlayerExitInBattle(PlayerProfile::Instance().ID, 1, 0);
    } else if (GameConfige::_isPVP()) {
        NetManager::PlayerRunAway(pay);
    }
}

void GameManager::EnemyRun()
{
    constexpr int kSneakedAway = 20016;
    FloatWord::text(Util::GetLanguageStr(kSneakedAway));
    if (GameConfige::_gameType == GameType::P2VE) {
        const PlayerBattle& player = PlayerBattle::Instance();
        // Whichever of the two ids isn't the local player's: with 7 on the left and 7 as the own
        // id, the partner is the right user.
        const int partner
            = player._leftUserID == PlayerProfile::Instance().ID ? player._rightUserID : player._leftUserID;
        NetManager::RefreshPlayerExitInBattle(partner, 1, 0);
        P2VEBattleManager::Instance().bPartnerOutBattle = true;
    } else {
        // Here the one who left was an opponent, so that side's animals drop to zero Hp. A
        // partner's exit in P2VE leaves the animals as they are.
        for (const Ref<Node>& animal : Animals(!IsLocalLeft())) {
            if (const Maybe<ATKAndDamage> atk = animal ? animal->Get<ATKAndDamage>() : nullptr) {
                atk->Hp = 0;
            }
        }
    }
    bEnemyRun = true;
}

// --- the loser's formation

void GameManager::FormationDestory()
{
    constexpr int kPan02 = 125;
    // The side that falls apart is the one that lost.
    const bool left = !isLeftWinGame;
    const Vec2 centre = (left ? _leftRoot : _rightRoot)->WorldPosition() - Vec2 { 0, 3 };
    for (const Ref<ATKAndDamage>& atk : Parts(left)) {
        if (!atk) {
            continue;
        }
        atk->Hp = 0;
        if (const Maybe<Body> body = atk->GetNode().GetBelow<Body>()) {
            const auto speed = static_cast<float>(Util::RandomRange(5, 10));
            // The direction is brought to length 1 first, so distance from the centre doesn't
            // affect the speed. A part 3 to the right of the centre and 4 above it, with a drawn
            // speed of 5, gains (0.6, 0.8) * 5 = (3, 4).
            GameRoot::AddVelocity(*body, (atk->GetNode().WorldPosition() - centre).Normalized() * speed);
        }
    }
    AudioManager::Instance().play(kPan02);
    ParticleManager::Instance().CreateParticleEffect(centre + Vec2 { 0, 2 }, 0, 154, false, true, false);
}

// --- the next floor of the trial tower

/// The top floor leads to no other, so its victory is shown like a result.
static void FinishTower(GameManager& battle, int floor)
{
    // Handed on for the server's reply, which comes after this function has returned; floor is
    // therefore captured by value.
    const auto show = [&battle, floor] {
        battle._forcePushAccountTimer = -1;
        UIFactory::Instance().PushGamePanel(UIID_StageAccount);
        auto result = MakePtr<Event_TrialTower>();
        result->win = true;
        // The row is used without a test, so floor must be one that exists in the table;
        // ResetBattle passes the last one found before the gap.
        result->awardList = TableTrial::Instance().GetData(static_cast<uint32_t>(floor))->award;
        EventManager::Instance().SendEvent(EID_StageAccount, result);
    };
    // ResetBattle has just set the timer to -1, so it is started again here in case the reply
    // stays out.
    battle.StartResultFallback();
    NetManager::SendTrialTowerResult(floor, true, ForReply({ &battle, show }));
    NetManager::LogTrialTower(floor, true);
}

/// What the won floor still had under way would play on in the next one.
void GameManager::EndWhatRuns()
{
    Scheduler::Instance().StopOn(GetNode());
    TimeEventManager::Instance().ReleaseBattle();
    ClearAllContinueDamage();
}

void GameManager::TakeDown(bool left)
{
    // Walks a copy, so that DestroyItem may change the side's own list without upsetting the loop.
    for (const Ref<ATKAndDamage>& part : ATKList(Parts(left))) {
        if (part) {
            part->DestroyItem();
        }
    }
}

void GameManager::ResetBattle()
{
    // The state becomes Null further down, so a repeated call ends here and the floor counter goes
    // up once per win.
    if (_gameState == GameState::Null) {
        return;
    }
    EndWhatRuns();
    _gameState = GameState::Null;
    _forcePushAccountTimer = -1; // a floor that was won has no result
    CameraManager::Instance().ChangeCameraState(CameraManager::CameraState::NULL_, false);
    // Raised before the lookup: after floor 12 it asks for 13, and if there is no such row,
    // FinishTower gets 12.
    const int floor = ++TrialTowerManager::Instance().CurrentBatttleID;
    const Maybe<const DataTrial> trial = TableTrial::Instance().GetData(static_cast<uint32_t>(floor));
    if (!trial) {
        return FinishTower(*this, floor - 1);
    }
    const Floats& rules = trial->special_rules;
    // The rules may be short: an empty list means type 0, and a single entry leaves the parameter
    // at 0.
    GameConfige::battleSpecialType = static_cast<BattleSpecialType>(rules.empty() ? 0 : ToInt(rules[0]));
    GameConfige::battleSpecialParam = rules.size() > 1 ? rules[1] : 0;
    // If the stage has no row, enemyPower keeps the previous floor's value.
    if (const Maybe<const DataStage_tree> stage
        = TableStage_tree::Instance().GetData(static_cast<uint32_t>(trial->monster_ID))) {
        GameConfige::enemyPower = PlayerPower::Instance().GetFormationPower(stage->right_formation, 0);
    }
    TakeDown(false); // the winners hang there until the next floor's sides are made
    for (const Ref<Weapon>& weapon : weaponList) {
        if (weapon) {
            weapon->reboundTimer = 10;
        }
    }
    if (const Maybe<HuDun> shield = _chaiQuanHuDun ? _chaiQuanHuDun->Get<HuDun>() : nullptr) {
        shield->ShowOff();
        _chaiQuanHuDunTurns = 0;
    }
    _rightRoot->Get<Hinge>()->SetEnabled(true);
    // Told last, when the new floor's number, rules and enemy power are in place and the old right
    // side has been taken down.
    Tell(EID_BattleReset);
}

// --- the server's answer

/// One to four stars by the animals left, the winner's for a victory.
static int ArcadeScore(bool won, int animalsLeft)
{
    // With 3 animals left many is 1, so a victory scores 3 and a defeat 2. With 5 left it is 4
    // against 1, with 2 left 2 against 3: the closer the fight, the better for the loser.
    const int many = animalsLeft > 4 ? 2 : animalsLeft > 2 ? 1 : 0;
    return won ? 2 + many : 3 - many;
}

/// The server's answer to the result of a versus battle or lesson.
void GameManager::battle_result(Ptr<ActionResult> result)
{
    // Without an answer nothing is touched, so a running fallback timer can still bring up the
    // result screen.
    if (!result) {
        return;
    }
    GameConfige::SetBattleKey("");
    const auto number = [&](std::string_view name) { return result->Get<int>(name); };
    const PlayerScores& player = PlayerScores::Instance();
    const GameType mode = GameConfige::_gameType;
    const bool won = HasWon();
    _forcePushAccountTimer = -1;

    auto account = MakePtr<Event_Account>();
    account->sumExp = _battleStartExp;
    // The server sends totals, so the gain is the difference from the value kept at the start:
    // 1200 before and 1260 now give 60.
    account->addExp = result->Get<int64_t>("totle_exp") - _battleStartExp;
    account->sumMoney = _battleStartMoney;
    account->addMoney = result->Get<int64_t>("money_totle") - _battleStartMoney;
    account->extraAddMoney = _currentBattleAddExtMoney;
    account->extraAddDiamond = number("arcade_award_diamond");
    account->score = mode == GameType::Rank ? number("score") : 0;
    account->sumWin = player.SumWin;
    account->sumlose = player.SumLose;
    account->win = won;
    account->gain_chest_idx = number("chest_id");
    account->WinStreak = number("win_streak");
    account->otherModeWinStreak = number("other_mode_win_streak");
    account->game_type = number("battle_type");
    account->win_friends = number("friends_win_times");
    account->lose_friends = number("friends_lose_times");
    if (mode == GameType::Arcade) {
        // Picks the winner's count: a local left player who won and a local right player who lost
        // both lead to the left side.
        account->stage_score = ArcadeScore(won, IsLocalLeft() == won ? LeftAliveAnimalCount : RightAliveAnimalCount);
    }
    account->today_relax_rank_win_count = number("champion_ship_win_count_daily");
    account->score_changes = number("score_changes");
    account->is_super_rating = number("is_super_rating");
    EventManager::Instance().SendEvent(EID_Account, account);

    // Watching a replay must not count the same battle again in the statistics and achievements.
    if (GameConfige::_isPVP() && !GameConfige::isReplay()) {
        _tally->BattleStatistics(won);
        _tally->AchievementStatistics(won);
    }
}

// The parameter list goes out empty; code, text and count are handed over through the
// FunctionalSetter.
void GameManager::FinishMission(int actionId, int functionCode, const std::string& text, int count)
{
    Net::Instance().Send(actionId, {}, FunctionalSetter(functionCode, text, count), false);
}
