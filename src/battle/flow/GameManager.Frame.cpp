/*
 * Steps a battle through the engine's frame, late and fixed callbacks. A frame first moves the
 * banner, the boss and the AI and checks the clock of a versus turn, then handles rebuilding, the
 * hand-over of the turn, input and the flight of the weapon. Counting the living comes next to
 * last, since the check for an end reads those counts in the same frame. Several steps can cut the
 * frame short, and then what follows waits for the next one. Several timers are shared between the
 * steps and use negative values for "not running", so setting one to zero starts it.
 */
#include "battle/flow/GameManager.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/ai/AttackManage.h"
#include "battle/ai/LocalAIManager.h"
#include "battle/bosses/BalloonStage.h"
#include "battle/bosses/GuildBossStage.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/Event_StageAccount.h"
#include "battle/modes/GameModes.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/props/FieldProps.h"
#include "battle/rigging/FormationBuilder.h"
#include "battle/sync/NetSync.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBattle.h"
#include "core/player/RecordData.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/physics/Collider.h"
#include "features/modes/P2VEData.h"
#include "net/requests/BattleRequests.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/stages/StageTables.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatDamage.h"
#include "util/Shortcuts.h"
#include "util/battle/Aim.h"

namespace {

// An empty reference and a node without ATKAndDamage count as dead, just like one with exactly 0
// Hp.
bool IsPieceAlive(const Ref<Node>& node)
{
    const Maybe<ATKAndDamage> atk = node ? node->Get<ATKAndDamage>() : nullptr;
    return atk && atk->Hp > 0;
}

int CountAlive(const NodeList& animals)
{
    return static_cast<int>(std::count_if(animals.begin(), animals.end(), IsPieceAlive));
}

/// For the record: "animal,level,stars;"
std::string AnimalInfo(const NodeList& animals)
{
    // Each entry closes with its own semicolon, so two animals may give "12,3,2;15,1,0;". Nodes
    // without ATKAndDamage leave no entry, and an empty list gives an empty text.
    std::string info;
    for (const Ref<Node>& node : animals) {
        if (const Maybe<ATKAndDamage> animal = node ? node->Get<ATKAndDamage>() : nullptr) {
            info += Format("{0},{1},{2};", animal->GetObjRealID(), animal->Level, animal->Stars);
        }
    }
    return info;
}

}

void GameManager::OnFrame()
{
    if (!OPEN_COMPONENT || !READY) {
        return;
    }
    const float delta = Clock::Delta();
    // Runs before the steps that look at the state, so a banner that closes now already counts for
    // the rest of this frame.
    UpdatePvPInfo();
    _bossStage->UpdateBossMove();
    LocalAIManager::getInstance().onUpdate(delta);
    if (IsTooLate(delta)) {
        return;
    }
    UpdateAfterBuilding();
    if (_gameState == GameState::CheckGotoNextTurn && _canGoToNextTurn) {
        // Odd turns belong to the client and even ones to the other side. For a next turn of 3 the
        // client runs NetSelfTurnOver and its opponent NetEnemyTurnOver; for 4 it is the other way
        // round.
        if ((_nextGoToTurn % 2 != 0) == GameConfige::_isClient) {
            NetSelfTurnOver();
        } else {
            NetEnemyTurnOver();
        }
        // Uses up the permission, or the hand-over would run again on every frame that stays in
        // this state.
        _canGoToNextTurn = false;
    } else if (_gameState == GameState::WaitingForEmReady) {
        CheckGameStart();
    }
    if (_netDelayTimer >= 0) {
        _netDelayTimer += delta;
    }
    _props->Update();
    // False comes back only while the right side moves in a balloon mode; flight, result wait,
    // counts and end check then rest for this frame.
    if (!UpdateInput()) {
        return;
    }
    UpdateFlight();
    UpdateResultFallback();
    CountAnimals();
    CheckEnd();
}

void GameManager::OnLateFrame()
{
    if (_cameraManager) {
        _cameraManager->LateUpdate();
    }
    FloatDamage::Follow(); // a late step of their own might come before the camera's
}

void GameManager::OnFixedStep()
{
    // This doesn't wait for READY as OnFrame does, so masses are checked while the battle is still
    // being prepared, but not during a pause.
    if (OPEN_COMPONENT && _gameState != GameState::Pause) {
        _builder->CheckMass();
    }
}

// OnFrame and OnFixedStep test this flag first and do nothing from here on; OnLateFrame doesn't
// look at it.
void GameManager::OnDestroy() { OPEN_COMPONENT = false; }

// --- banners and moves

void GameManager::UpdatePvPInfo()
{
    if (_gameState != GameState::PlayingPvPBattleInfo) {
        return;
    }
    // Without a second player there is nobody to present: the timer stands still, no banner event
    // goes out and the start animation begins at once.
    const bool alone = GameConfige::_gameType == GameType::P2VE && P2VEData::Instance().SubPlayerID() == 0;
    const float before = PvPInfoTimer;
    PvPInfoTimer += alone ? 0 : Clock::Delta();
    const auto show = [](bool isOpen) {
        auto param = MakePtr<EventPvPInfoChanged>();
        param->isOpen = isOpen;
        Tell(EID_PvPInfoChanged, param);
    };
    // Comparing the time before and after the step catches the one frame that crosses zero. From
    // -0.01 a step of 0.016 leads to 0.006 and opens the banner; the next frame starts at 0.006
    // and doesn't. A timer that starts at zero or above sends no opening event.
    if (before < 0 && PvPInfoTimer >= 0) {
        show(true);
    }
    if (alone || PvPInfoTimer >= PvPInfoCloseTime) {
        SetGameState(GameState::PlayingStartAnimation);
        if (!alone) {
            show(false);
        }
        Tell(EID_OpenModeIcon);
    }
}

// --- clocks

/// A versus turn that nobody ends is ended by the server, or else by the player.
bool GameManager::IsTooLate(float delta)
{
    constexpr float kWarning = 37;
    constexpr float kEnd = 40;
    if (!GameConfige::_isPVP() || GameConfige::_stageType() == StageType::Tutorial) {
        return false;
    }
    _turnTimer += delta;
    // UpdateResultFallback leaves -2 once it has shown a result without an answer, while a plain
    // -1 means that no wait runs.
    const bool mayLeave = _forcePushAccountTimer < -1;
    if (_turnTimer <= kWarning || IsOver() || mayLeave) {
        return false;
    }
    // Between 37 and 40 seconds only the signal is set, again on each frame, and the frame goes on
    // as usual.
    StatusCovers::signalNotGood = 3;
    if (_turnTimer <= kEnd) {
        return false;
    }
    // Starts the count afresh, so the request isn't sent again on the very next frame.
    _turnTimer = 0;
    NetManager::RequestEndBattle(0);
    StartResultFallback();
    return true;
}

/// In their first frame.
void GameManager::GreetFormations()
{
    FormationBuilder::MakeSolid(*_leftRoot);
    FormationBuilder::MakeSolid(*_rightRoot);
    _tally->Greet(_leftAnimalList);
    _tally->Greet(_rightAnimalList);
    PlayerBattle& player = PlayerBattle::Instance();
    if (!GameConfige::_isPVP()) {
        constexpr int kFullSide = 6;
        // Places of a full side that were empty from the start count as fallen: a stage with 4
        // animals gives 2.
        _stageInitDeathAnimal = kFullSide - static_cast<int>(_rightAnimalList.size());
    } else if (player.CurRecordData) {
        player.CurRecordData->left_animals = player.GetAnimalsID(true);
        player.CurRecordData->right_animals = player.GetAnimalsID(false);
        player.CurRecordData->left_animalInfo = AnimalInfo(_leftAnimalList);
        player.CurRecordData->right_animalInfo = AnimalInfo(_rightAnimalList);
    }
    if (GameConfige::_isPlayWithAI && GameConfige::_gameType != GameType::P2VE) {
        auto param = MakePtr<EventAITalk>();
        param->eventID = EventAITalk::BattleStarts;
        Tell(EID_AITalk, param);
    }
}

void GameManager::UpdateAfterBuilding()
{
    constexpr int kMirrorFrame = 3;
    // A negative counter means that no new formation waits. From 0 the first frame greets and
    // leaves 1, the second leaves 2, and the third reaches 3 and mirrors the right side. It then
    // counts on, so neither step repeats until the counter is set back.
    if (freamsAfterInitTree >= 0) {
        if (freamsAfterInitTree == 0) {
            GreetFormations();
        }
        if (++freamsAfterInitTree == kMirrorFrame) {
            FormationBuilder::MirrorRight();
        }
    }
    _builder->FinishRebuilding();
}

bool GameManager::UpdateInput()
{
    auto param = MakePtr<EventInputTimerChanged>();
    const bool waits = _isLeftTurn() || _isRightTurn();
    if (!waits) {
        // Listeners hear -1 on every frame in which neither side has to move.
        param->timer = -1;
        Tell(EID_InputTimerChanged, param);
        return true;
    }
    if (_isRightTurn() && GameModes::Current().balloons) {
        return false;
    }
    // With a clock the rest is derived from the time that has passed, so 4 seconds leave 7;
    // otherwise the timer itself is counted down by the frame time.
    if (HasClock()) {
        constexpr float kTurn = 11;
        _inputTimer = kTurn - static_cast<float>(LocalAIManager::getInstance().GetTime());
    } else {
        _inputTimer -= Clock::Delta();
    }
    param->timer = _inputTimer;
    Tell(EID_InputTimerChanged, param);
    const bool isLesson = !GameConfige::_isPVP() && GameConfige::_stageType() == StageType::Tutorial;
    // Only the timer counted down here ends the turn. With a clock, reaching zero has no effect at
    // this place, and a lesson lets the player think for as long as they like.
    if (_inputTimer <= 0 && !HasClock() && !isLesson) {
        cb倒计时为0的切回合();
    }
    return true;
}

void GameManager::UpdateFlight()
{
    constexpr float kLongestFlight = 10;
    constexpr float kOutside = 0.8f;
    if (_gameState != GameState::StoneFlying) {
        return;
    }
    // A negative DisStoneTimer means that the weapon hasn't left the field yet. Leaving starts the
    // timer and hides the weapon once; coming back inside doesn't stop it.
    if (_currentWeapon && DisStoneTimer < 0) {
        const Rect field { { GameDefines::LeftBoard(), GameDefines::DownBoard() },
            { GameDefines::RightBoard(), GameDefines::UpBoard() } };
        if (!field.Contains(_currentWeapon->WorldPosition())) {
            DisStoneTimer = 0;
            _currentWeapon->SetLayer(Layers::Number("CannotSee"), true);
        }
    }
    if (DisStoneTimer >= 0) {
        DisStoneTimer += Clock::Delta();
    }
    _stoneFlyingTimer += Clock::Delta();
    // The turn ends 0.8 seconds after the weapon has left, at once when it no longer exists, and
    // after 10 seconds in any case, so a weapon that comes to rest inside can't hold up the
    // battle.
    if (_stoneFlyingTimer > kLongestFlight || !_currentWeapon || DisStoneTimer > kOutside) {
        ClientTurnOver();
    }
}

/// A result that the server doesn't answer shows all the same.
void GameManager::UpdateResultFallback()
{
    constexpr float kPatience = 8;
    // While the guild result is open the wait stands still rather than ending.
    if (_forcePushAccountTimer < 0 || UIFactory::Instance().GetUiPanel(UIID_GuildBattleAccount)) {
        return;
    }
    _forcePushAccountTimer += Clock::Delta();
    if (_forcePushAccountTimer < kPatience) {
        return;
    }
    // Marks the result as shown without an answer. IsTooLate then stops ending turns, and
    // ShowStageEnd knows that a late reply still has to open the result.
    _forcePushAccountTimer = -2;
    const bool stage = GameModes::Current().stageResult;
    UIFactory::Instance().PushGamePanel(stage ? UIID_StageAccount : UIID_Account);
    if (stage) {
        // Passes on the result that was kept behind a soul, or null when none was kept.
        Tell(EID_StageAccount, Event_StageAccount::BehindSoul());
    } else {
        Tell(EID_Account);
    }
}

// --- the end

void GameManager::CountAnimals()
{
    const auto gone = [](const Ref<Node>& node) { return !node; };
    // Nodes that are gone leave all four lists, so an index into them may shift from one frame to
    // the next.
    for (NodeList* list : { &_rightList, &_leftList, &_rightAnimalList, &_leftAnimalList }) {
        std::erase_if(*list, gone);
    }
    RightAliveAnimalCount = CountAlive(_rightAnimalList);
    LeftAliveAnimalCount = CountAlive(_leftAnimalList);
}

void GameManager::CheckEnd()
{
    const bool ended = _gameState == GameState::Null || _gameState == GameState::FormationDestory || IsOver();
    // A replay doesn't end by counting; RePlayAttackOver finishes it from the recorded turns.
    if (ended || GameConfige::isReplay() || CameraManager::Instance()._lookAtMons) {
        return;
    }
    const int left = LeftAliveAnimalCount;
    const int right = RightAliveAnimalCount;
    const bool isClient = GameConfige::_isClient;
    if (GameConfige::_gameType == GameType::P2VE) {
        // The two players' animals are the left and the right side here, so the battle is lost
        // when both are down, or when the partner has left and one's own side is down.
        const bool allFell = left == 0 && right == 0 && IsLeftToMove() == isClient;
        const bool alone = P2VEBattleManager::Instance().bPartnerOutBattle && (isClient ? left : right) == 0;
        if (allFell || alone) {
            OnGameOver();
        }
        return;
    }
    if (left > 0 && right > 0) {
        return;
    }
    // What fell before anybody threw fell on both clients.
    const bool isTold = bEnemyRun || !_lastAttacker || NetSync::IsTurnAccounted(turns);
    // When the decision lies elsewhere, the fall of a side counts only once this turn has been
    // accounted, unless the enemy ran or nobody has attacked yet.
    if (NetSync::IsDecidedElsewhere() && !isTold) {
        return;
    }
    // If both sides are down, the left one wins, because only the right count is looked at. When
    // the enemy ran, the counts don't matter and the local side wins.
    const bool leftWon = bEnemyRun ? IsLocalLeft() : right == 0;
    if (!GameConfige::_isPVP()) {
        // A mode that ends itself handles the client's victory on its own, but its defeat is still
        // finished here. With the client on the left and left at 0, leftWon is false and
        // OnBattleFinish receives false.
        if (!leftWon || !isClient || !GameModes::Current().endsItself) {
            OnBattleFinish(leftWon == isClient);
        }
        return;
    }
    // A defeat by a real opponent starts nothing here; only one's own victory and a defeat by the
    // AI do.
    if (leftWon == IsLocalLeft()) {
        OnNetVictory();
        BattleTally::ReportFastVictory(turns);
    } else if (GameConfige::_isPlayWithAI) {
        BattleWithAIDefeat();
    }
}
