/*
 * Switches a battle between its states, pauses and resumes it, and answers the callbacks of the
 * turn clock. State changes go through SetGameState, which may refuse them, so a caller can't take
 * the new state for granted. Pausing remembers the state in `_lastState` and stops time; resuming
 * hands it back. The callbacks cancel or close a turn by way of AttackManage, ClientTurnOver and
 * the server requests, and the last functions pass calls on to the subjects created in the
 * constructor.
 */
#include "battle/flow/GameManager.h"

#include "app/GameRoot.h"
#include "battle/abilities/TurnAbilities.h"
#include "battle/ai/AttackManage.h"
#include "battle/ai/LocalAIManager.h"
#include "battle/bosses/BalloonStage.h"
#include "battle/bosses/GuildBossStage.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/ModeEffects.h"
#include "battle/modes/GameModes.h"
#include "battle/props/FieldProps.h"
#include "battle/props/TakenProps.h"
#include "battle/rigging/FormationBuilder.h"
#include "battle/weapons/GroupWeapon.h"
#include "engine/render/Camera.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/CoopRequests.h"
#include "settings/GameConfige.h"
#include "util/LogManager.h"

GameManager::GameManager()
    : _tally(std::make_unique<BattleTally>())
    , _props(std::make_unique<FieldProps>())
    , _taken(std::make_unique<TakenProps>())
    , _abilities(std::make_unique<TurnAbilities>())
    , _effects(std::make_unique<ModeEffects>())
    , _builder(std::make_unique<FormationBuilder>())
    , _bossStage(std::make_unique<GuildBossStage>())
    , _balloons(std::make_unique<BalloonStage>())
{
}
// Defaulted here and not in the header, which merely declares the owned types; `unique_ptr` needs
// them complete to delete them.
GameManager::~GameManager() = default;

Maybe<GameManager> GameManager::Instance()
{
    static Ref<GameManager> instance;
    // While the reference is empty, the main camera is asked again. GetOrAdd takes a manager that
    // already sits on the camera's node before it makes a new one.
    if (!instance) {
        const Maybe<Camera> camera = Camera::Main();
        if (!camera) {
            return nullptr;
        }
        instance = camera->GetNode().GetOrAdd<GameManager>();
    }
    return *instance;
}

GroupWeapon& GameManager::groupWeapon()
{
    if (!_groupWeapon) {
        _groupWeapon = MakePtr<GroupWeapon>();
    }
    return *_groupWeapon;
}

// --- the state machine

void GameManager::SetGameState(::GameState state)
{
    const ::GameState old = _gameState;
    const auto isEnd = [](::GameState s) { return s == GameState::GameOver || s == GameState::Victory; };
    // From Victory or GameOver the one way on is FormationDestory, and from there the way leads
    // back to one of those two. A pause after a victory is thus refused and the state stays
    // Victory.
    if ((isEnd(old) && state != GameState::FormationDestory) || (old == GameState::FormationDestory && !isEnd(state))) {
        return;
    }
    // Leaving an input state clears the turn's time, and going into a pause counts as leaving.
    if (old == GameState::WaitingForLeftInput || old == GameState::WaitingForRightInput) {
        _turnTimer = 0;
    }
    // The weapon has to be set before this state is, or the animals don't turn to look at it.
    if (state == GameState::StoneFlying && _currentWeapon) {
        for (const bool left : { false, true }) {
            for (const Ref<Node>& node : Animals(left)) {
                if (const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr) {
                    animal->AnimalLookAt(*_currentWeapon);
                }
            }
        }
    }
    // Going into a pause or out of it doesn't tell the camera that a state was left, since the
    // same state goes on afterwards.
    const bool pause = state == GameState::Pause || old == GameState::Pause;
    if (_cameraManager && state != old && !pause) {
        _cameraManager->OnStateLeft();
    }
    _gameState = state;
}

void GameManager::PauseGame()
{
    // A second pause must not store Pause itself, or resuming would lead back into the pause.
    if (_gameState != GameState::Pause) {
        _lastState = _gameState;
    }
    SetGameState(GameState::Pause);
    GameRoot::SetTimeScale(0);
}

void GameManager::ResumeGame()
{
    if (_gameState == GameState::Pause || _lastState != GameState::Null) { // between two floors there is no state
        // The exchange empties `_lastState`, so a further resume outside a pause changes no state.
        SetGameState(std::exchange(_lastState, GameState::Null));
    }
    GameRoot::SetTimeScale(1);
}

void GameManager::ResetCurWeapon(Node& weapon)
{
    _stoneFlyingTimer = 0;
    DisStoneTimer = -1;
    _currentWeapon = weapon;
}

// --- what the clock of the turns asks for

bool GameManager::HasBegun() const
{
    // Judged by the present state alone: any other one counts as begun, Pause and Null included.
    return _gameState != GameState::PlayingPvPBattleInfo && _gameState != GameState::PlayingStartAnimation
        && _gameState != GameState::WaitingForEmReady;
}

bool GameManager::HasClock()
{
    const GameMode& mode = GameModes::Current();
    return GameConfige::_isPlayWithAI && mode.versus && !mode.war && !GameConfige::isReplay();
}

void GameManager::cbSend(int i)
{
    NetManager::RequestRobotActionAllowed({ this, [this, i, turn = turns] {
                                               if (turns == turn) { // a late answer means no other turn
                                                   LocalAIManager::getInstance().onReceivePackage(i);
                                               }
                                           } });
}

void GameManager::cbAI攻击() { AttackManage::Instance().AIAttackCallBack(false); }

void GameManager::cb切回合()
{
    SetGameState(GameState::CheckGotoNextTurn);
    _canGoToNextTurn = true;
    // The turn number itself isn't changed here: in turn 4 this notes 5 and leaves `turns` at 4.
    // `_isClient` flips with each call, so two calls for one turn would cancel out.
    _nextGoToTurn = turns + 1;
    GameConfige::_isClient = !GameConfige::_isClient;
    AttackManage::Instance().SystemCancelAttack();
}

void GameManager::cb倒计时为0的切回合()
{
    AttackManage::Instance().SystemCancelAttack();
    ClientTurnOver();
    // From here on the checks in ModeEffects that need an attacker find none, so sleep and fear
    // don't fall on whoever shot earlier.
    _lastAttacker = nullptr;
}

void GameManager::cb网络异常()
{
    constexpr int kBrokenOff = 20234;
    if (GameModes::Current().war || IsOver()) {
        return;
    }
    if (GameConfige::_gameType == GameType::P2VE) {
        NetManager::Request2VETimeOut();
    }
    _turnTimer = 0;
    NetManager::RequestEndBattle(1);
    LogManager::LogError("A turn against the computer has lasted too long");
    NetManager::LeaveDuel(kBrokenOff); // who was away is about to get a new line, on which no answer comes
}

void GameManager::cb出道具() { InstatiatePropList(); }

// --- doors to the subjects that keep their own state

void GameManager::AddCurrentTurnKill(AnimalATKAndDamage& item) { _tally->AddCurrentTurnKill(item); }
Maybe<Node> GameManager::InstatiatePropList() { return _props->InstatiatePropList(); }
Maybe<Node> GameManager::InstantiateProp(int id, bool addForce, int level)
{
    return _props->InstantiateProp(id, addForce, level);
}
void GameManager::SetCheckMass(float seconds) { _builder->SetCheckMass(seconds); }
void GameManager::CreatePropEff(Node& prop, int type) { FieldProps::CreatePropEff(prop, type); }
