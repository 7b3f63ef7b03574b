/*
 * Sets up a battle and opens its first turn. Init clears the state, lets the mode choose its
 * rules, builds both formations and enters the opening state; if that fails, the battle is left
 * instead. OnGameStart then decides whether the first turn may open at once, as in stages, replays
 * and wars, or has to wait for the session with the opponent. CheckGameStart watches
 * `_canStartGame` for this and calls StartFirstTurn, which settles who begins and starts the clock
 * of the turn.
 */
#include "battle/flow/GameManager.h"
#include "app/APP.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/abilities/BeastBattleManager.h"
#include "battle/abilities/TurnAbilities.h"
#include "battle/ai/AITacticManager.h"
#include "battle/ai/AttackManage.h"
#include "battle/ai/EnemyAI.h"
#include "battle/ai/LocalAIManager.h"
#include "battle/bosses/BalloonStage.h"
#include "battle/bosses/GuildBossStage.h"
#include "battle/field/HPBar.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/ModeEffects.h"
#include "battle/modes/GameModes.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/props/FieldProps.h"
#include "battle/props/TakenProps.h"
#include "battle/rigging/FormationBuilder.h"
#include "battle/sync/NetSync.h"
#include "battle/weapons/LiuXingHuoYuParent.h"
#include "battle/weapons/WeaponClasses.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerProfile.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "features/modes/P2VEData.h"
#include "net/NetManager.h"
#include "net/requests/BattleRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/social/TalkTables.h"
#include "tables/stages/StageTables.h"
#include "util/LogManager.h"
#include "util/Random.h"
#include "util/battle/Unplayable.h"

namespace {

/// What belongs to one side passes through each other, its shield too; a side's stones meet all that is the others'.
/// The boss of two players and his items float past both sides; what he throws is in the centre's layer.
void SetUpLayers()
{
    // Each pair within these rows is named from both ends, for example Left with RightStone and
    // RightStone with Left. Keep the rows in agreement when a pair is added or removed.
    Physics::SetLayerMeetsOnly("Left", { "RightStone", "StageStoneCenter" });
    Physics::SetLayerMeetsOnly("Right", { "LeftStone", "StageStoneCenter" });
    Physics::SetLayerMeetsOnly("LeftStone", { "Right", "RightStone", "Default", "2VEBoss", "StageStoneCenter" });
    Physics::SetLayerMeetsOnly("RightStone", { "Left", "LeftStone", "Default", "2VEBoss", "StageStoneCenter" });
    Physics::SetLayerMeetsOnly("2VEBoss", { "LeftStone", "RightStone" });
    Physics::SetLayerMeetsOnly("StageStoneCenter", { "Left", "Right", "LeftStone", "RightStone" });
    for (const std::string_view layer : { "ArmHang", "Death", "CannotSee" }) {
        Physics::SetLayerMeetsOnly(layer, {});
    }
}

}

// --- set-up

void GameManager::VariableAssignment()
{
    // Init sets OPEN_COMPONENT after a set-up that succeeds. While it is set, the scene look-ups
    // are skipped and only the state is reset.
    if (!OPEN_COMPONENT) {
        SetUpLayers();
        // The rain nodes hang under the grandparent of this node. They are optional: without a
        // parent, a grandparent or the named child the loop adds nothing.
        const Maybe<Node> battle = GetNode().Parent() ? GetNode().Parent()->Parent() : nullptr;
        for (const std::string_view name : { "LiuXingHuoYu_R", "LiuXingHuoYu_L" }) {
            if (const Maybe<Node> rain = battle ? battle->Find(name) : nullptr) {
                rain->GetOrAdd<LiuXingHuoYuParent>();
            }
        }
        // These three nodes must be in the scene, because the result of the search is dereferenced
        // at once.
        _leftRoot = *World::Instance().Find("LeftRoot");
        _rightRoot = *World::Instance().Find("RightRoot");
        _backgroundParent = *World::Instance().Find("Background");
        _HPBar = MakePtr<HPBar>();
        _HPBar->Init();
    }
    InitOrResetVariables();
}

void GameManager::InitOrResetVariables()
{
    // Assigns the BattleState part of this object alone. The helpers below are overwritten in
    // place, so whoever holds a pointer to one of them still points to the same object.
    static_cast<BattleState&>(*this) = BattleState();
    *_tally = {};
    _props->BeginAfresh();
    *_taken = {};
    *_builder = {};
    *_bossStage = {};
    *_balloons = {};
    *_abilities = {};
    *_effects = {};
    PlayerBag::Instance().majorData->stageScore.clear(); // the last stage's result, kept behind its soul
    // Stays false until Init has run SetUp to its end, so a failed set-up never counts as ready.
    READY = false;
}

void GameManager::Init()
{
    VariableAssignment();
    const bool done = Guarded("GameManager", [this] { SetUp(); });
    if (done) {
        OPEN_COMPONENT = true;
        READY = true;
    } else {
        LogManager::LogError(Format("gamemanager场景初始化出错,玩家ID:{0}", PlayerProfile::Instance().ID));
        Unplayable::Leave(); // a formation may come from a newer game
    }
}

void GameManager::ChooseRules()
{
    const GameMode& mode = GameModes::Current();
    if (!mode.versus) {
        GameConfige::_specialTypeList.clear();
        QoDataAnalyticsManager::Instance().OnMissionBegin(Format("关卡{0}", GameConfige::stageID));
    }
    if (mode.onSetUp) {
        mode.onSetUp(*this);
    }
    LocalAIManager::init(*this, HasClock());
    const int lesson = GameConfige::stageID - GameDefines::_newbeeStageStartID;
    // Counted from the first lesson's stage: that stage gives 0 and the two after it 1 and 2, all
    // with teachMode; the next one gives 3 and an earlier stage a negative number, both without
    // it.
    teachMode = !mode.versus && lesson >= 0 && lesson <= 2;
    if (GameConfige::HasSpecialType(SpecialGameType::狙击) || mode.balloons) {
        // IsSniping asks only for a count above 0, so a count this large keeps both sides sniping
        // throughout.
        constexpr int kAllBattle = 1000;
        _taken->JuJiTimes(true) = kAllBattle;
        _taken->JuJiTimes(false) = kAllBattle;
    }
}

void GameManager::SetUp()
{
    const bool coop = GameConfige::_gameType == GameType::P2VE;
    // A coop battle keeps the manager it already has; any other battle drops the one left behind,
    // so that no boss of an earlier battle is found.
    if (!coop && !P2VEBattleManager::IsEmpty()) {
        P2VEBattleManager::Release();
    }
    BeastBattleManager::Release();
    AITacticManager::Drop(); // no combo goes on from another battle
    PrepareWeapons();
    _taken->InitPropDic();
    ChooseRules();
    CheckBackGround();
    GetHaiYangStr();
    GetLaoShuSeed();
    GetShanYangSeed();
    _bossStage->GetBossMoveSeed();
    // Made before what hangs, they come first in each physics step: a throw in one then has all its forces yet to come,
    // as a finger's throw between two has. So it flies alike on both clients and in the replay.
    NetSync::Instance();
    AttackManage::Instance();
    EnemyAI::Instance();
    _builder->InstantiateTree(FormationBuilder::BothSides);
    BeginOpening();
}

void GameManager::BeginOpening()
{
    freamsAfterInitTree = 0;
    if (GameConfige::_gameType == GameType::P2VE) {
        APP::StartRoutine(*this, Wait2Instantiate2VEBoss());
    }
    if (GameConfige::_isPVP() && !GameConfige::isReplay()) {
        SetGameState(GameState::PlayingPvPBattleInfo);
        PvPInfoTimer = -PvPInfoOpenTime;
    } else {
        SetGameState(GameState::PlayingStartAnimation);
        Tell(EID_OpenModeIcon);
    }
    // Read here because SetUp calls this method after InstantiateTree, when both sides have been
    // built.
    currentGameLeftMinAniCount = static_cast<int>(_leftAnimalList.size());
    currentGameRightMinAniCount = static_cast<int>(_rightAnimalList.size());
    const Maybe<const DataStage> stage = TableStage::Instance().GetData(static_cast<uint32_t>(GameConfige::stageID));
    // Needs both a PVE stage and its table row; otherwise `_inputTimer` keeps the value it had
    // after the reset.
    if (GameConfige::IsPVEStage() && stage) {
        _inputTimer = static_cast<float>(stage->waitCD);
    }
}

// --- the first turn

/// A lesson's opponent says hello.
static void TellLessonOpens()
{
    using Talk = TutorialStageTalkType;
    constexpr Talk kGreetings[] = { Talk::第一关开场, Talk::第二关开场, Talk::第三关开场, Talk::第四关开场 };
    if (GameConfige::IsNewbeePVPStage()) {
        auto param = MakePtr<EventAddTutorialTalk>();
        // The index is the distance from the first lesson's stage, so the second lesson has index
        // 1 and gets 第二关开场. There are four greetings: a fifth stage accepted by IsNewbeePVPStage
        // would need a fifth entry.
        param->type = kGreetings[GameConfige::stageID - GameDefines::_newbeeStageStartID];
        EventManager::Instance().SendEvent(EID_AddTutotialTalk, param);
    }
}

// Three cases set the start differently. Stages and lessons show their tips and may start at once;
// replays and wars may start without tips; in other battles against an opponent `_canStartGame` is
// not set here, the waiting label opens and the session is refreshed, with a separate call when
// the opponent is the AI.
void GameManager::OnGameStart()
{
    SetGameState(GameState::WaitingForEmReady);
    if (!GameConfige::_isPVP() || GameConfige::IsNewbeePVPStage()) {
        Tell(EID_ShowStageTips);
        TellLessonOpens();
        _canStartGame = true;
    } else if (GameConfige::isReplay() || GameModes::Current().war) {
        _canStartGame = true;
    } else {
        auto param = MakePtr<Event_WaitEnemyInLableChanged>();
        param->isOpen = true;
        Tell(EID_WaitEnemyInLableChanged, param);
        if (GameConfige::_isPlayWithAI) {
            NetManager::RefreshSessionPlayWithAI();
        } else {
            NetManager::RefreshSession();
        }
    }
    _props->StageFirstPropCheck();
    BeastBattleManager::Instance().OnGameStart();
}

void GameManager::CheckGameStart()
{
    if (_canStartGame) {
        // Cleared before the turn opens, so one permission starts one first turn.
        _canStartGame = false;
        StartFirstTurn();
    }
    const bool coop = GameConfige::_gameType == GameType::P2VE;
    if (bEnemyRun) {
        if (coop) {
            // The flag was already tested above, so this takes effect at the next call.
            _canStartGame = true; // without the partner
        } else {
            OnVictory();
        }
    }
    if (coop && P2VEData::Instance().SubPlayerID() == GameDefines::P2VERobotID
        && P2VEData::Instance().IsFirstCoopStage()) {
        auto param = MakePtr<EventParamBattleTalk>();
        param->id = 1;
        Tell(EID_ShowBattleEnemyTalk, param);
    }
}

void GameManager::StartFirstTurn()
{
    const GameMode& mode = GameModes::Current();
    const bool isThirdLesson = !mode.versus && GameConfige::stageID == GameDefines::_newbeeStageStartID + 2;
    if (IsLocalLeft() && !isThirdLesson
        && !TableDialog::Instance().GetFightingDialog(GameConfige::stageID, turns).empty()) {
        auto param = MakePtr<EventDialogParam>();
        param->isMyDialog = true;
        Tell(EID_FightingDialog, param);
    }
    // The right side begins in the third lesson, or if the mode lets the stronger one start and
    // our power is lower: 900 against 1000 gives the start to the right, 1000 against 1000 leaves
    // it to the left.
    bool rightStarts = isThirdLesson || (mode.strongerStarts && MyPower() < EnemyPower());
    if (GameConfige::isReplay()) { // whoever watches it
        // The powers compared above depend on who is looking, so a replay goes by its record
        // instead. A start on the left is turn 0 and one on the right is turn 1; with no data for
        // turn 0, the right side must have begun.
        rightStarts = mode.strongerStarts && PlayerBattle::Instance()._rePlayBattleDataDic.Get(0).Empty();
        GameConfige::_isClient = rightStarts;
    }
    SetGameState(rightStarts ? GameState::WaitingForRightInput : GameState::WaitingForLeftInput);
    turns = rightStarts ? 1 : 0;
    _turnTimer = 0; // the wait for the other one is no part of the turn
    if (IsLocalTurn()) {
        Tell(EID_PlayYourTurn);
    }
    AudioManager::Instance().play(AudioFile::Potato_BeAttacked);
    Tell(EID_WaitEnemyInLableChanged, MakePtr<Event_WaitEnemyInLableChanged>());
    Tell(EID_CloseBattleShop);
    if (GameConfige::_isPlayWithAIAtLeft) {
        LocalAIManager::getInstance().StartTurn(LocalAIManager::TurnType::Player, 0);
    } else {
        // Drawn in hundredths: 350 becomes 3.5, and the range is 2 to 5. The same value goes to
        // the clock and stays in AIThinkTime.
        AIThinkTime = static_cast<float>(Util::RandomRange(200, 500)) / 100;
        LocalAIManager::getInstance().StartTurn(LocalAIManager::TurnType::AI, AIThinkTime);
    }
    // Comes last, so the mode's hook finds the state, the turn number and the clock already set.
    if (mode.onFirstTurn) {
        mode.onFirstTurn(*this);
    }
}
