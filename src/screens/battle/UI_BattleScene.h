#pragma once

#include "battle/BattleEvents.h"
#include "battle/weapons/ThrowingArm.h"
#include "engine/widget/Widget.h"
#include "ui/framework/UIBasicPanel.h"

class AnimalFaces;
struct OpenParamterBattleEnemyInfo;

/// The screen over every battle: both players' heads, the countdown, banners, the ways out, the animals' faces, and
/// the surface on which the player drags to aim. The battle talks to it only through events (BattleEvents.h).
/// What only some battles have shows itself, in displays/.
class UI_BattleScene final : public UIBasicPanel {
public:
    /// The arm with which the opponent of a versus battle is seen to aim.
    enum class DragState { Null = 0, Drag = 1, Cancel = 2 };

    EUIResID ResID() const override { return UIID_BattleMain; }
    void Initialize() override;
    void OnShow() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnFrame() override;
    void OnLateFrame() override;

    // --- UI_BattleScene.Aim.cpp
    void OnDrag();
    void CheckAttacker(Vec2 pixel);
    bool IsMoreFingersIn() const;
    void OnPinch(float delta);

    // --- UI_BattleScene.Leave.cpp
    void ClickedBack();
    void ClickedBackToMain();
    void ClickedRePlay();
    void ClickedDefeat();
    void ClickedChooseReplaySpeed();
    void ShowReplaySpeed();
    void ClickedExitReplay();

    // --- UI_BattleScene.Turn.cpp
    static bool CanSkipRound();
    void OnClickSkipRound();

    // --- UI_BattleScene.Field.cpp
    void InitAnimal();
    AnimalFaces& GetAnimalFace();
    /// A computer that is far stronger than the player understates its levels.
    static int GetHPBarDisplayLevel(const ATKAndDamage& atk);

private:
    // --- UI_BattleScene.cpp
    void BindTurnWidgets();
    void BindHeadWidgets();
    void BindModeWidgets();
    void BindClicks();
    void ListenToTurns();
    void ListenToTalk();
    void ListenToModes();
    void UpdateTimers();
    void UpdateCancelTip();
    void EventGameStart();
    void EventEndTurn();
    void EventWeaponOnFly() { EventEndTurn(); }
    void EvnetShowSyncLabel();
    void EventBattleFinished();
    void OpenAudioSwitch(Maybe<EventParam> param);
    void Ticking() { UpdatePVEStars(); }

    // --- UI_BattleScene.Modes.cpp: what only some kinds of battle show
    static bool IsPractice();
    void OpenModes();
    void OpenCoopFriends();
    void OpenPractice();
    void OpenBoss();
    void OpenTestButtons();
    void ShowRound();

    // --- UI_BattleScene.Heads.cpp
    void ShowHeads(const OpenParamterBattleEnemyInfo& enemy);
    void RouteSides(bool left);
    void ShowStageHeads();
    void ShowTutorialHeads();
    void AskPassMark(bool left);

    // --- UI_BattleScene.Versus.cpp
    void RecordHeads(const OpenParamterBattleEnemyInfo& enemy);
    void ShowVersusHeads(int enemyId);
    void ShowPower(bool left, int power);
    void ShowLiveVersus(const OpenParamterBattleEnemyInfo& enemy);
    void InitMyInfo(const OpenParamterBattleEnemyInfo& enemy);
    void UpdateEnemyInfo(const OpenParamterBattleEnemyInfo& enemy);
    void ShowModeLabel();
    void ShowReplayHeads();
    void EvePvPInfoChanged(Maybe<EventParam> param);
    void ClickedHead();
    void ShowTalks(bool show);
    void ShowLeaderSkills(bool left, bool show);
    void ClickedEnemyHead();
    void ShowEnemyFunctions(bool show);
    void ClickedRequsetAddFriend();
    void ClickedTipOff();
    void ClickedTuoGuan() { TuoGuan(true); }
    void ClickedTuoGuanCancel() { TuoGuan(false); }
    void TuoGuan(bool isTuoGuan);

    // --- UI_BattleScene.Aim.cpp
    void UpdateTouch();
    void TouchPressed();
    void TouchReleased();
    void TouchLost();
    void ForgetPull();
    void CheckUIOpenClose();
    void ShowSideTip();
    static bool IsOwnTurn();
    bool CanAim() const;
    bool MustCancel(Vec2 finger);

    // --- UI_BattleScene.Arm.cpp
    void EventGetDragArmInfo(Maybe<EventParam> param);
    void CancelDrag(bool isAttack);
    void SetDragPos(int PosID);
    void SetDragState(DragState state);
    void DragManagerUpdate();
    void UpdateDrag();
    void UpdateCanelDrag();
    void StretchArm(float share, float degrees);
    static float MaxMagnitude();

    // --- UI_BattleScene.Leave.cpp
    void LeaveStage();
    void ReplayGuildBoss();

    // --- UI_BattleScene.Turn.cpp
    void InputTimerChanged(Maybe<EventParam> param);
    void PlayYourTurn();
    int ShowGuildRounds(); // those left
    bool CountGuildRounds();
    Routine Wait2ColseYourTurn();
    void ColseYourTurn() { tYouTurn->SetActive(false); }
    void ComboChanged(Maybe<EventParam> param);
    void ShowPushBack(Maybe<EventParam> param);
    void FollowPushBack();
    void PlayerGetHurt(Maybe<EventParam> param);
    void WaitEnemyInLableChanged(Maybe<EventParam> param);
    void PlayBattleEvent(Maybe<EventParam> param);
    void PlayPropEvent(Maybe<EventParam> param);
    void ShowBanner(std::string_view name, Color color, std::string_view icon, std::string_view text);

    // --- UI_BattleScene.Guide.cpp: marks and tips for newcomers, and a stage's targets
    void TellLesson();
    void EventCheckOpenNewbeeCangchuEff();
    void EventCheckCloseNewbeeCangchuEff();
    void CheckNewbee_Open1002Particel();
    void CancelNeebeeLockOnLight();
    void CheckTeachUIPos();
    void TeachUIOpened() { }
    void UpdateTeachingHand();
    void EventShowTips(Maybe<EventParam> param);
    void EventShowTipsStage(Maybe<EventParam> param);
    void EventShowOffTipsStage();
    void ShowTip(Node& strip, std::string_view text);
    Routine Wait2DelayCloseTips(float delay);
    void UpdatePVEStars();

    // --- UI_BattleScene.Field.cpp: faces and bars
    void EventResetAnimalFace(Maybe<EventParam> param);
    void EventIniHpBar(Maybe<EventParam> param);

    // --- UI_BattleScene.Dialogs.cpp
    void TestDialog(Maybe<EventParam> param);
    void TestMagic();
    void ClosePeakFightDialog();
    void EventSetModeTipsActive(Maybe<EventParam> param);
    void ShowFairBalance();
    void OnClickFairBalance();
    void UpdateStageScore();

    // --- UI_BattleScene.Lessons.cpp: the tutorial's talk
    void EventAddTutorialStageTalk(Maybe<EventParam> param);
    void EventCheckTutorialStageVoide(Maybe<EventParam> param);
    void CheckTutorialStageTalk();

    // turns
    Ref<Node> tWaitForEnemy, tYouTurn, tcombos, tSyncLabel, tBattleEventParent, tYouAreRightSide;
    Ref<Node> tInputTimer, tBossStageInputTimer, curInputTimer;
    Ref<Node> tSkipRound, tCancelTip, tTeachUI;
    Ref<Node> tModeTip, tLessonTip, tTip; // the strips of tips, and the one that spoke last
    Ref<Node> tBack, tRePlay, tBackToMain, tChooseReplaySpeed, tExitReplay;
    Ref<Node> tAnimalCanvasParent, prefab_animalFace;
    // heads; those with an m belong to the local player or the other side
    Ref<Node> tLeftHead, tRightHead, tLeftHeadStage, tRightHeadStage, tPvPInfoParent;
    Ref<Node> tEmotion;
    Ref<Node> mHead, mEnemyHead, mTalkParent, mEnemyFunctions;
    // kinds of battle
    Ref<Node> tStars, tClass, tHelp, tFairBalance, tBossParent, tGuildWarTimeLimit;

    // seconds; below 0: idle
    float comboTimer = -1; // since it appeared
    float waitForEnemyTimer = -1; // since the opponent is awaited
    float sideTipsTimer = 0, ComboAudioTimer = 0, syncTimer = 0, battleEventTimer = 0, fairBalanceTimer = -1; // left
    float setCameraSizeTimer = -1; // left after a pinch, in which nobody aims
    int ComboAudioID = 0;
    int lastInputTimer = 0; // the second shown
    Ref<Node> currentAnimation; // the combo shown
    Ref<Node> push_back_followed_target, cur_push_back_obj; // the hint over the animal that aims

    // newcomers
    int newbeeCangshuEffID = -1; // the mark on the animal to shoot with
    int newBeelockOnLightParticelID = 0; // the one on its target
    Ref<Node> createProp; // that the peak fight has thrown in
    RoutineHandle _closingTip;
    bool tModeTipTempActive = false; // the strip is hidden for a picture

    // the drag
    bool draging = false; // the finger is down
    bool attackOnce = false; // this touch may aim
    bool isInstantitaWeapon = false; // the animal has its weapon in hand
    bool weaponEverAtBack = false; // the finger has been behind the animal
    Vec2 startPos; // where the finger went down
    Vec2 lastPos; // where it last went backwards, or clearly forwards
    Vec2 _pulledFrom; // where the animal was on the display when it took its weapon
    std::vector<int> fingerIDList; // on the display when the pull began

    // the opponent's arm
    DragState _dragState = DragState::Null;
    float stateTimer = 0;
    int _curDragAniID = 0, _nextDragAniID = 0; // places of the animal shown and of the one that waits; 0: none
    ThrowingArm _curDragArm;

    // talk
    bool open_talk_select = false, open_enemy_functions = false; // the heads' menus
    bool clientSend = false, severSend = false, canVoiceTalk = false; // voices need the consent of both sides

    std::vector<Ref<Node>> animalFacePool;
    int layer_index = 0; // of the next face
};
