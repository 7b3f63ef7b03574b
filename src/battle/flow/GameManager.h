#pragma once

#include "battle/rigging/BattleFields.h"
#include "net/Forward.h"
#include "net/RequestGuard.h"

class BalloonStage;
class BattleTally;
class FieldProps;
class FormationBuilder;
class GuildBossStage;
class ModeEffects;
class TakenProps;
class TurnAbilities;

enum class RescueBuffType : int;

/// One battle, from the building of its formations to its result. It sits on the main camera of the battle scene and
/// ends with it.
///
/// In every frame it runs the state machine (`GameState`). A turn goes from an input state over the flight of the
/// weapon to `ClientTurnOver`; there, whatever has something to show at the turn's end makes the camera go there first
/// (TurnEnd.cpp lists it all), and the account that follows passes the turn on. What a kind of battle does differently
/// stands in `GameModes`.
class GameManager : public BattleFields {
public:
    GameManager();
    ~GameManager() override;

    /// Made on first use; nothing without a main camera.
    static Maybe<GameManager> Instance();

    // --- subjects with a state of their own; each begins afresh with every battle and tower floor
    BattleTally& Tally() const { return *_tally; }
    FieldProps& Props() const { return *_props; }
    TakenProps& Taken() const { return *_taken; }
    TurnAbilities& Abilities() const { return *_abilities; }
    ModeEffects& Effects() const { return *_effects; }
    FormationBuilder& Builder() const { return *_builder; }
    GuildBossStage& GuildBoss() const { return *_bossStage; }
    BalloonStage& Balloons() const { return *_balloons; }
    // and what others ask them most
    void AddCurrentTurnKill(AnimalATKAndDamage& item);
    Maybe<Node> InstatiatePropList();
    Maybe<Node> InstantiateProp(int id, bool addForce, int level);
    static void CreatePropEff(Node& prop, int type);
    void SetCheckMass(float seconds);

    // --- GameManager.cpp
    ::GameState GameState() const { return _gameState; }
    /// A finished battle only lets formations come down and ends again; other changes are then refused.
    void SetGameState(::GameState state);
    /// Both sides are there and have been introduced.
    bool HasBegun() const;
    bool HasWon() const { return _gameState == ::GameState::Victory; }
    /// Won or lost; the loser's formation may come down before.
    bool IsOver() const { return HasWon() || _gameState == ::GameState::GameOver; }
    /// As this client sees it, a duel is over; the server's word on it hasn't come yet.
    bool AwaitsVerdict() const;
    int Turns() const { return turns; }
    void SetTurns(int turn) { turns = turn; }
    Maybe<Node> CurrentWeapon() const { return _currentWeapon.Get(); }
    void SetCurrentWeapon(Maybe<Node> weapon) { _currentWeapon = weapon.Get(); }
    bool _isLeftTurn() const
    {
        return _gameState == ::GameState::WaitingForLeftInput || _gameState == ::GameState::LeftPullingStone;
    }
    bool _isRightTurn() const
    {
        return _gameState == ::GameState::WaitingForRightInput || _gameState == ::GameState::RightPullingStone;
    }
    GroupWeapon& groupWeapon();
    float CurrentTurnSumDamage() const { return _sumDamageThisTurn; }
    void SetCurrentTurnSumDamage(float damage) { _sumDamageThisTurn = damage; }
    bool CanAnimalsLaugh() const { return _canAnimalsLaugh; }
    void SetCanAnimalsLaugh(bool can) { _canAnimalsLaugh = can; }
    /// Another weapon takes over the flight.
    void ResetCurWeapon(Node& weapon);
    void PauseGame();
    void ResumeGame();
    void KeyCodeVDetail() { }
    /// The local clock ends the turns (`LocalAIManager`): a live match against the computer.
    static bool HasClock();

    void cbSend(int i) override;
    void cbAI攻击() override;
    void cb切回合() override;
    void cb倒计时为0的切回合() override;
    void cb网络异常() override;
    void cb出道具() override;

    // --- GameManager.Sides.cpp
    /// The local player's side.
    static bool IsLocalLeft();
    bool IsLocalTurn() const { return IsLeftToMove() == IsLocalLeft(); }
    bool IsLeftToMove() const { return turns % 2 == 0; }
    /// The side to move has sniper's shots left.
    bool IsSniping() const;
    NodeList& Objects(bool left) { return left ? _leftList : _rightList; }
    NodeList& Animals(bool left) { return left ? _leftAnimalList : _rightAnimalList; }
    ATKList& PartList(bool left) { return left ? leftATKList_ : rightATKList_; } // to fill
    const ATKList& Parts(bool left) { return left ? LeftATKList() : RightATKList(); }
    /// Looked up anew while there are none.
    const ATKList& LeftATKList();
    const ATKList& RightATKList();
    ATKList GetSameGroupList(const ATKAndDamage& atk);
    NodeList GetSameGroupAnimalList(const Node& animal);
    /// What has left the field on its balloon is no target any more.
    void LeaveField(const Node& balloon);
    std::vector<int> GetAnimalRealIDs(bool isLeft);

    // --- GameManager.Start.cpp
    void Init();
    void VariableAssignment();
    void InitOrResetVariables();
    /// The formations hang.
    void BeginOpening();
    void OnGameStart();
    void CheckGameStart();

    // --- GameManager.Frame.cpp
    void UpdatePvPInfo();
    void OnFrame() override;
    void OnLateFrame() override;
    void OnFixedStep() override;
    void OnDestroy() override;

    // --- GameManager.TurnOver.cpp
    void ClientTurnOver();
    Routine IEClientTurnOver(float delay);
    void NetSelfTurnOver();
    void NetEnemyTurnOver();
    void CheckProp();
    void CheckPropWhenCamLookAt();
    void AITurnChangeSend();
    bool CheckCanAttack(const NodeList& animals);
    void CheckAITalk();
    void AnimalTalk(Maybe<AnimalATKAndDamage> animal, const std::string& text);
    void ReSetFormation();

    // --- GameManager.RescueBuffs.cpp
    void StartCheckRescueBuff(int extarAddTimeCount);
    Routine DelayCheckRescueBuff(int buff, float delay);
    void CheckRescueBuff(int buffType);
    void CheckRescueBuff(PropType type, bool bShowPropIcon, int level);

    // --- GameManager.Field.cpp: background and shared draws
    void CheckBackGround();
    void GetHaiYangStr();
    void GetLaoShuSeed();
    void GetShanYangSeed();
    void Check英雄乱斗();
    void CheckAnimation_英雄乱斗(bool bLeft, bool bInit);
    void ReSetAnimalType(Node& obj, int typeID, bool bChangeToHero);

    // --- GameManager.CoopBoss.cpp
    Routine Wait2Instantiate2VEBoss();
    void Instantiate2VEBoss();

    // --- GameManager.Power.cpp
    int MyPower();
    int EnemyPower();
    float GVGBattle_X();
    float DamageFontSizeCOE();

    // --- GameManager.Account.cpp
    void OnAttackOver();
    void CheckContinueDamage();
    Routine IEContinueDamageAccountOver();
    void ContinueDamageAccountOver();
    void ClearAllContinueDamage();
    void TellATKObjTurnsOver();
    /// Takes one that works once out of `rescueModeBuffList`. False when it isn't there.
    bool UseRescueBuff(RescueBuffType buff);

    // --- GameManager.Animals.cpp
    void AnimalsLaugh();
    void CheckAphla();
    bool CanAniamlAttack(const Node& animal);
    static bool IsObjGetBuff(const Node& obj, BuffType buff);
    static int GetBuffRest(const Node& animal, BuffType buff);
    bool CheckBeastAttack();
    float GetRecoverRate(Node& attacker);
    void CheckSaiYaEff(const NodeList& animals, int effId);
    void CheckTianZhaoShenYu();
    void Shuangji();
    Routine DelayShuangJi(float damageCoe, float delay);

    // --- GameManager.Treasures.cpp
    void CheckTreasureActiveSkill();
    void _CheckTreasureSkill(const std::vector<int>& skills, bool isLeft);

    // --- GameManager.Replay.cpp
    void RePlayAttackOver();
    bool IsMoreReplayTurns();

    // --- GameManager.Result.cpp
    void OnVictory();
    void OnGameOver();
    /// What every lost match and stage begins with: its screen, its state, and what the player has.
    void AcceptDefeat();
    Routine Wait2OnVictory();
    void OnVictoryAccount();
    std::string GetAnimalUseStr();

    // --- GameManager.Finish.cpp
    void StartResultFallback();
    void OnBattleFinish(bool leftWon);
    void OnNetVictory();
    void BattleWithAIDefeat();
    void OnRunAway(int pay);
    void EnemyRun();
    void FormationDestory();
    /// All that hangs on that side is gone at once.
    void TakeDown(bool left);
    void ResetBattle();
    void battle_result(Ptr<ActionResult> result);
    static void FinishMission(int actionId, int functionCode, const std::string& text, int count);

private:
    // --- GameManager.Start.cpp
    void SetUp();
    void ChooseRules();
    void StartFirstTurn();

    // --- GameManager.Frame.cpp
    bool IsTooLate(float delta);
    void UpdateAfterBuilding();
    bool UpdateInput();
    void UpdateFlight();
    void UpdateResultFallback();
    void CountAnimals();
    void CheckEnd();
    void GreetFormations();

    // --- GameManager.TurnOver.cpp
    bool CoopBossActs();
    void CloseTurn();
    void RefreshAbilityState();
    static void RelieveFear(const NodeList& animals);
    void HandTurnOver();

    // --- GameManager.Power.cpp
    int FindEnemyPower();

    // --- GameManager.Account.cpp
    NodeList SufferingObjects();
    void CloseCounters();
    int NextTurn() const;
    void AdvanceTurn();
    void MakeAllSolid();
    void LetRightPlay();
    void StartRightTurn();
    void StartLeftTurn();
    void AnnounceLastAnimals(bool left);
    void HandOnWeapons();

    // --- GameManager.Result.cpp
    void ReportVictory();
    void TakeStock();
    void CountStandingBoards();
    void ReportStageEnd();
    void ShowStageEnd(const std::vector<int>& stars, bool isFirst, bool hasSoul, const Ptr<ActionResult>& reply);
    void ReportLostStage();
    void ReportVersus();
    void ReportLesson();

    // --- GameManager.Finish.cpp
    void EndVersus(bool won);
    void AskForVerdict();
    void EndWhatRuns();

    std::unique_ptr<BattleTally> _tally;
    RequestGuard _verdict;
    std::unique_ptr<FieldProps> _props;
    std::unique_ptr<TakenProps> _taken;
    std::unique_ptr<TurnAbilities> _abilities;
    std::unique_ptr<ModeEffects> _effects;
    std::unique_ptr<FormationBuilder> _builder;
    std::unique_ptr<GuildBossStage> _bossStage;
    std::unique_ptr<BalloonStage> _balloons;
};
