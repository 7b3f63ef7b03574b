/*
 * Prepares a battle and opens its first turn. Init resets the shared battle state, builds the
 * battle in SetUp and marks it ready only if that succeeded. OnGameStart then puts the battle into
 * waiting and either permits the start at once or asks the server about the opponent.
 * CheckGameStart uses up that permission and calls StartFirstTurn, which chooses the side, wakes
 * the AI manager and applies rescue buffs. The reset has to come first, because SetUp fills the
 * fields that it clears.
 */
#include "battle/GameManager.h"
#include "app/APP.h"
#include "app/AudioManager.h"
#include "app/GameConfige.h"
#include "app/GameDefines.h"
#include "app/ModeSettings.h"
#include "app/ParticleManager.h"
#include "battle/AnimalATKAndDamage.h"
#include "battle/BattleEvents.h"
#include "battle/BeastBattleManager.h"
#include "battle/HPBar.h"
#include "battle/LiuXingHuoYuParent.h"
#include "battle/LocalAIManager.h"
#include "battle/P2VEBattleManager.h"
#include "battle/WorldBossBattleManager.h"
#include "core/EventManager.h"
#include "core/PlayerData.h"
#include "core/TimeEventManager.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "features/modes/P2VEData.h"
#include "features/modes/RescueModeManager.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "tables/RescueTables.h"
#include "tables/StageLayoutTables.h"
#include "tables/StageTables.h"
#include "tables/TalkTables.h"
#include "tables/WeaponTables.h"
#include "util/Jumps.h"
#include "util/LogManager.h"
#include "util/Random.h"

namespace {

void Tell(EventID id, Ptr<EventParam> param = nullptr) { EventManager::Instance().SendEvent(id, std::move(param)); }

/// Pieces of one side pass through each other; a side's stones meet the other side and all other stones.
void SetUpLayers()
{
    // Pairs among these five layers are named from both sides: Left lists RightStone, and
    // RightStone lists Left. Change both rows together, or they contradict each other.
    Physics::SetLayerMeetsOnly("Left", { "RightStone", "2VEBoss" });
    Physics::SetLayerMeetsOnly("Right", { "LeftStone", "2VEBoss" });
    Physics::SetLayerMeetsOnly("LeftStone", { "Right", "LeftStone", "RightStone", "Default", "2VEBoss" });
    Physics::SetLayerMeetsOnly("RightStone", { "Left", "LeftStone", "RightStone", "Default", "2VEBoss" });
    Physics::SetLayerMeetsOnly("2VEBoss", { "Left", "Right", "LeftStone", "RightStone" });
    // An empty list means that these layers meet nothing at all.
    for (const std::string_view layer : { "ArmHang", "Death", "CannotSee" }) {
        Physics::SetLayerMeetsOnly(layer, {});
    }
}

bool HasClock()
{
    // True only for a live versus battle against the AI outside the two guild modes; SetUp passes
    // the answer to the AI manager.
    return GameConfige::_isPlayWithAI && GameConfige::_isPVP() && GameConfige::_gameType != GameType::GuildBattle
        && GameConfige::_gameType != GameType::GVG && !GameConfige::isReplay();
}

}

// --- set-up

void GameManager::VariableAssignment()
{
    // The scene is searched until one set-up has succeeded, since Init raises this flag only then.
    // Later battles skip straight to the reset.
    if (!OPEN_COMPONENT) {
        SetUpLayers();
        // The rain nodes are looked up two levels above this one; if a level or a node is absent,
        // that part is passed over.
        const Maybe<Node> battle = GetNode().Parent() ? GetNode().Parent()->Parent() : nullptr;
        for (const std::string_view name : { "LiuXingHuoYu_R", "LiuXingHuoYu_L" }) {
            if (const Maybe<Node> rain = battle ? battle->Find(name) : nullptr) {
                rain->GetOrAdd<LiuXingHuoYuParent>();
            }
        }
        _leftRoot = *World::Instance().Find("LeftRoot");
        _rightRoot = *World::Instance().Find("RightRoot");
        _backgroundParent = *World::Instance().Find("Background");
        leftInitPos = { 3.8927f, 21.02f };
        rightInitPos = { 52.1872f, 21.02f };
        _HPBar = MakePtr<HPBar>();
        _HPBar->Init();
    }
    InitOrResetVariables();
}

void GameManager::InitOrResetVariables()
{
    // Overwrites the whole BattleState part with a fresh one, so a new field declared there is
    // reset without being listed. Fields of GameManager itself are untouched, which is why READY
    // is cleared by hand.
    static_cast<BattleState&>(*this) = BattleState();
    READY = false;
}

void GameManager::Init()
{
    VariableAssignment();
    // A failure inside SetUp comes back as false; both flags then stay as they were, and the
    // player is sent to log in again.
    const bool done = Guarded("GameManager", [this] { SetUp(); });
    if (done) {
        OPEN_COMPONENT = true;
        READY = true;
    } else {
        LogManager::LogError(Format("gamemanager场景初始化出错,玩家ID:{0}", PlayerData::Instance().ID));
        NetManager::Instance().RequestRelogin();
    }
}

void GameManager::SetUp()
{
    const GameType mode = GameConfige::_gameType;
    const bool versus = GameConfige::_isPVP();
    // The coop data is kept when the new battle is coop too; other modes drop it if there is any.
    if (mode != GameType::P2VE && !P2VEBattleManager::IsEmpty()) {
        P2VEBattleManager::Release();
    }
    BeastBattleManager::Release();
    InitPropDic();
    if (mode == GameType::Stage_Rescue) {
        // Copies the chosen buffs in table order, each as often as it was chosen: 104, 103, 103
        // becomes 103, 103, 104 if the table lists 103 first. Ids that the table lacks are left
        // out.
        for (const DataRescueBuff& row : TableRescueBuff::Instance().Values()) {
            const std::vector<int>& chosen = RescueModeManager::Instance().buffList;
            rescueModeBuffList.insert(rescueModeBuffList.end(),
                static_cast<size_t>(std::count(chosen.begin(), chosen.end(), row.buffId)), row.buffId);
        }
    }
    if (!versus) {
        GameConfige::_specialTypeList.clear();
        QoDataAnalyticsManager::Instance().OnMissionBegin(Format("关卡{0}", GameConfige::stageID));
        const Maybe<const DataStage_tree> tree = mode == GameType::Stage_tree
            ? TableStage_tree::Instance().GetData(static_cast<uint32_t>(GameConfige::_analysisStageID))
            : nullptr;
        // Zeros are empty places, so modes 3, 0, 5 add two types. Outside Stage_tree, or without a
        // row, nothing is added.
        for (const int special : tree ? tree->mode : Ints()) {
            if (special != 0) {
                GameConfige::_specialTypeList.push_back(static_cast<SpecialGameType>(special));
            }
        }
    }
    // A replay leaves today's type out, as it would belong to the day of watching and not to the
    // day of the battle.
    const Maybe<const DataBananaMode> today
        = mode == GameType::Arcade_Invite && !GameConfige::isReplay() ? Util::GetTodayGameType() : nullptr;
    if (today) {
        GameConfige::_specialTypeList.push_back(static_cast<SpecialGameType>(today->typeid_));
    }
    LocalAIManager::init(*this, HasClock());
    const int lesson = GameConfige::stageID - GameDefines::_newbeeStageStartID;
    // The first three lesson stages, start id to start id + 2, count as teaching.
    teachMode = !versus && lesson >= 0 && lesson <= 2;
    CheckBackGround();
    // Asks for the special types, so it must stay below the code that collects them.
    if (GameConfige::HasSpecialType(SpecialGameType::狙击) || mode == GameType::Stage_balloon
        || mode == GameType::Stage_Daily) {
        constexpr int kAllBattle = 1000;
        _leftJuJiTimes = kAllBattle;
        _rightJuJiTimes = kAllBattle;
    }
    GetHaiYangStr();
    GetLaoShuSeed();
    GetShanYangSeed();
    GetBossMoveSeed();
    InstantiateTree(BothSides);
    freamsAfterInitTree = 0;
    if (mode == GameType::P2VE) {
        APP::StartRoutine(*this, Wait2Instantiate2VEBoss());
    }
    // A live versus battle shows its banner first; other battles go directly to the start
    // animation.
    if (versus && !GameConfige::isReplay()) {
        SetGameState(GameState::PlayingPvPBattleInfo);
        PvPInfoTimer = -PvPInfoOpenTime;
    } else {
        SetGameState(GameState::PlayingStartAnimation);
        Tell(EID_OpenModeIcon);
    }
    // Read after InstantiateTree, so that the counts match the formations as placed.
    currentGameLeftMinAniCount = static_cast<int>(_leftAnimalList.size());
    currentGameRightMinAniCount = static_cast<int>(_rightAnimalList.size());
    const Maybe<const DataStage> stage = TableStage::Instance().GetData(static_cast<uint32_t>(GameConfige::stageID));
    if (GameConfige::IsPVEStage() && stage) {
        _inputTimer = static_cast<float>(stage->waitCD);
    }
}

// --- the first turn

void GameManager::OnGameStart()
{
    SetGameState(GameState::WaitingForEmReady);
    const GameType mode = GameConfige::_gameType;
    if (!GameConfige::_isPVP() || GameConfige::IsNewbeePVPStage()) {
        Tell(EID_ShowStageTips);
        // There is no opponent to wait for here, so the next CheckGameStart may begin the first
        // turn.
        _canStartGame = true;
    } else if (GameConfige::isReplay() || mode == GameType::GuildBattle || mode == GameType::GVG) {
        _canStartGame = true;
    } else {
        auto param = MakePtr<Event_WaitEnemyInLableChanged>();
        // Shows the waiting label; StartFirstTurn sends the same event without setting isOpen.
        param->isOpen = true;
        Tell(EID_WaitEnemyInLableChanged, param);
        if (GameConfige::_isPlayWithAI) {
            NetManager::Instance().RefreshSessionPlayWithAI();
        } else {
            NetManager::Instance().RefreshSession();
        }
    }
    StageFirstPropCheck();
    BeastBattleManager::Instance().OnGameStart();
}

void GameManager::CheckGameStart()
{
    if (_canStartGame) {
        // Cleared before the turn starts, so that repeated checks do not start it a second time.
        _canStartGame = false;
        StartFirstTurn();
    }
    const bool coop = GameConfige::_gameType == GameType::P2VE;
    if (bEnemyRun) {
        if (coop) {
            // The flag is tested above, so a coop battle starts with the next check, not with this
            // one.
            _canStartGame = true; // without the partner
        } else {
            OnVictory();
        }
    }
    if (IRunAway) {
        OnGameOver();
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
    const GameType mode = GameConfige::_gameType;
    // In the third lesson the right side starts, and the opening dialog is skipped.
    const bool isThirdLesson = !GameConfige::_isPVP() && GameConfige::stageID == GameDefines::_newbeeStageStartID + 2;
    if (IsLocalLeft() && !isThirdLesson
        && !TableDialog::Instance().GetFightingDialog(GameConfige::stageID, turns).empty()) {
        auto param = MakePtr<EventDialogParam>();
        param->isMyDialog = true;
        Tell(EID_FightingDialog, param);
    }
    const bool strongerStarts = mode == GameType::Stage_tree || mode == GameType::GuildBattle || mode == GameType::GVG;
    // In the three modes above, the stronger side begins: with 900 against 1000 the right side
    // starts, while equal power leaves the start to the left.
    const bool rightStarts
        = isThirdLesson || (strongerStarts && PlayerData::Instance().GetPlayerPower() < EnemyPower());
    SetGameState(rightStarts ? GameState::WaitingForRightInput : GameState::WaitingForLeftInput);
    turns = rightStarts ? 1 : 0;
    // State and turn number are set by now, so the question of whose turn it is gets the new
    // answer.
    if (IsLocalTurn()) {
        Tell(EID_PlayYourTurn);
    }
    if (mode == GameType::World_Boss) {
        WorldBossBattleManager::Instance().CurTurnBeAttackCount = 0;
    }
    AudioManager::Instance().play(AudioFile::Potato_BeAttacked);
    Tell(EID_WaitEnemyInLableChanged, MakePtr<Event_WaitEnemyInLableChanged>());
    Tell(EID_CloseBattleShop);
    if (GameConfige::_isPlayWithAIAtLeft) {
        LocalAIManager::getInstance().StartTurn(LocalAIManager::TurnType::Player, 0);
    } else {
        // Gives a pause of about 2 to 5 seconds in hundredths: 350 becomes 3.5. The cast comes
        // before the division, so the fraction is kept.
        AIThinkTime = static_cast<float>(Util::RandomRange(200, 500)) / 100;
        LocalAIManager::getInstance().StartTurn(LocalAIManager::TurnType::AI, AIThinkTime);
    }
    // Runs last because a blizzard moves the state on to FireRainTransition; done earlier, the
    // choice of the starting side would overwrite it.
    if (mode == GameType::Stage_Rescue) {
        StartRescueBuffs();
    }
}

void GameManager::StartRescueBuffs()
{
    constexpr int kStrongest = 5; // level of what a buff does
    const std::vector<int>& buffs = RescueModeManager::Instance().buffList;
    const auto holds = [&](RescueBuffType buff) {
        return std::find(buffs.begin(), buffs.end(), static_cast<int>(buff)) != buffs.end();
    };
    if (holds(RescueBuffType::HideBody)) {
        _getInvisibleThisRound = kStrongest;
        _canAnimalsLaugh = false;
        CheckAnimation_GetProp_Invisible(true);
    }
    if (holds(RescueBuffType::Snipe)) {
        _leftJuJiTimes = 2;
        _leftJuJiLevel = kStrongest;
    }
    if (holds(RescueBuffType::AimAt)) {
        // Replaces the -1 that InitPropDic stored during set-up.
        PropParamDic.Set(PropParamString::_miaozhunLeftCounter, kStrongest);
        PropParamDic.Set(PropParamString::_miaozhunLeftLevel, kStrongest);
    }
    // The two lights are handled one after the other and add up: an animal with 200 initial health
    // is given 30 by the first and 60 by the second. A light that is not held runs over an empty
    // list.
    for (const auto& [buff, share] :
        { std::pair(RescueBuffType::HolyLight1, 0.15f), { RescueBuffType::HolyLight2, 0.3f } }) {
        for (const Ref<Node>& node : holds(buff) ? _leftAnimalList : NodeList()) {
            ATKAndDamage& animal = *node->Get<ATKAndDamage>();
            animal.RecoverHp(animal.InitialHp * share);
            ParticleManager::Instance().CreateParticleEffect(animal.GetBodyTrans(), 132, true, false, true);
        }
    }
    const auto blizzard = static_cast<int>(RescueBuffType::Blizzard);
    // Looks in the list that SetUp built, so a blizzard counts only if the buff table knows it.
    if (std::find(rescueModeBuffList.begin(), rescueModeBuffList.end(), blizzard) != rescueModeBuffList.end()) {
        StartBlizzard();
    }
    if (holds(RescueBuffType::Fortress)) {
        _getBaoLeiThisRound = kStrongest;
        CheckAnimation_BaoLei(_leftAnimalList);
    }
}

void GameManager::StartBlizzard()
{
    // The first living animal on the left counts as the one that shoots; if none lives, the rain
    // gets no attacker.
    const auto attacker = std::find_if(_leftAnimalList.begin(), _leftAnimalList.end(),
        [](const Ref<Node>& node) { return node && node->Get<ATKAndDamage>()->Hp > 0; });
    const Maybe<const DataProps> row = TableProps::Instance().GetData(static_cast<uint32_t>(PropType::暴雪));
    // The strength is the sixth value over the first: 30 over 10 gives 3. A short row, or a first
    // value of 0, falls back to 1 and avoids a division by zero.
    const float strength = row && row->value.size() > 5 && row->value[0] != 0 ? row->value[5] / row->value[0] : 1;
    if (const Maybe<Node> rain = World::Instance().Find("BattleRoot/LiuXingHuoYu_R")) {
        rain->GetOrAdd<LiuXingHuoYuParent>().OnShot(
            strength, attacker == _leftAnimalList.end() ? nullptr : attacker->Get(), false, false, false, 6);
    }
    SetGameState(GameState::FireRainTransition);
    TimeEventManager::Instance()
        .InitTimeEvent(Self_Increase, 1, { this, [] { AudioManager::Instance().play(AudioFile::Ternip_Attack); } })
        ->Start();
    AudioManager::Instance().play(AudioFile::Chilli_BeAttacked);
}
