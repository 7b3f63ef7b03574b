#pragma once

#include "battle/Forward.h"
#include "ui/framework/UIBasicPanel.h"

#include <optional>

class AnimalFaces;
struct OpenParamterBattleEnemyInfo;

/// The screen over every battle: both players' heads, the countdown, banners, the ways out, the animals' faces, and
/// the surface on which the player drags to aim. The battle talks to it only through events (BattleEvents.h).
class UI_BattleScene final : public UIBasicPanel {
public:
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
    void ClickedExitReplay();

    // --- UI_BattleScene.Turn.cpp
    static bool CanSkipRound();
    void OnClickSkipRound();

    // --- UI_BattleScene.Faces.cpp
    void InitAnimal();
    AnimalFaces& GetAnimalFace();

private:
    void ListenAll();
    void UpdateTimers();

    // events
    void EventGameStart();
    void EventEndTurn();
    void EventWeaponOnFly() { EventEndTurn(); }
    void EvnetShowSyncLabel();
    void EventBattleFinished();

    // --- UI_BattleScene.Aim.cpp
    void UpdateTouch();
    void TouchPressed();
    void TouchReleased();
    void ShowSideTip();
    bool CanAim() const;
    bool MustCancel(Vec2 finger, Vec2 world, Vec2 body);
    void EventGetDragArmInfo(Maybe<EventParam> param);

    // --- UI_BattleScene.Heads.cpp
    void ShowHeads(Maybe<OpenParamterBattleEnemyInfo> enemy);
    void ShowVersusHeads(Maybe<OpenParamterBattleEnemyInfo> enemy);
    void ShowStageHead();
    void ShowTutorialHeads();
    void InitMyInfo();
    void UpdateEnemyInfo(const OpenParamterBattleEnemyInfo& enemy);
    void ShowReplayHeads();
    void RecordHeads(const OpenParamterBattleEnemyInfo& enemy);

    // --- UI_BattleScene.Leave.cpp
    void LeaveStage();
    void ReplayGuildBoss();

    // --- UI_BattleScene.Turn.cpp
    void InputTimerChanged(Maybe<EventParam> param);
    void PlayYourTurn();
    Routine Wait2ColseYourTurn();
    void ComboChanged(Maybe<EventParam> param);
    void ShowPushBack(Maybe<EventParam> param);
    void FollowPushBack();
    void PlayerGetHurt(Maybe<EventParam> param);
    void WaitEnemyInLableChanged(Maybe<EventParam> param);
    void PlayBattleEvent(Maybe<EventParam> param);
    void PlayPropEvent(Maybe<EventParam> param);
    void ShowBanner(std::string_view name, Color color, std::string_view icon, std::string_view text);
    void EventCheckOpenNewbeeCangchuEff();
    void EventCheckCloseNewbeeCangchuEff();

    // --- UI_BattleScene.Faces.cpp
    void EventResetAnimalFace(Maybe<EventParam> param);

    // --- UI_BattleScene.Bars.cpp
    void EventIniHpBar(Maybe<EventParam> param);

    // chat, tips, scores, skills, bosses, tutorial talk, automatic play
    void ShowEnemyTalk(Maybe<EventParam> param);
    void ShowMyAutoTalk(Maybe<EventParam> param);
    void AITalk(Maybe<EventParam> param);
    void EventAddTutorialStageTalk(Maybe<EventParam> param);
    void CheckTutorialStageTalk();
    void EventShowTips(Maybe<EventParam> param);
    void EventShowTipsStage(Maybe<EventParam> param);
    void EventShowOffTipsStage();
    void EventShowStageTips();
    void EventOpenModeIcon();
    void EvePvPInfoChanged(Maybe<EventParam> param);
    void UpdateStageScore();
    void EventBossHpChanged(Maybe<EventParam> param);
    void EventChangeWorldBossRate();
    void EventShowAnimalDeathMoneyAward(Maybe<EventParam> param);
    void EShowTreasureSkill(Maybe<EventParam> param);
    void EventTreasureSkillBuffEnd(Maybe<EventParam> param);
    void EventBeastAttack();
    void EBeastPowerChanged(Maybe<EventParam> param);
    void EEnemyConnectChanged(Maybe<EventParam> param);
    void EventBattleReset();
    void BalloonIconClosed(Maybe<EventParam> param);
    void BalloonTweenAniChanged(Maybe<EventParam> param);

    Ref<Node> tWaitForEnemy, tYouTurn, tInputTimer, tcombos, tSyncLabel, tBattleEventParent, tYouAreRightSide;
    Ref<Node> tBack, tRePlay, tBackToMain, tChooseReplaySpeed, tExitReplay, tSkipRound, tCancelTip;
    Ref<Node> tLeftHead, tRightHead, tLeftHeadStage, tRightHeadStage;
    Ref<Node> tLeftTalkParent, tRightTalkParent; // each side's own buttons
    Ref<Node> tAnimalCanvasParent, prefab_animalFace;
    Ref<Node> mHead, mEnemyHead; // of the local player and the other side

    // seconds; below 0: idle
    float comboTimer = -1; // since it appeared
    float waitForEnemyTimer = -1; // since the opponent is awaited
    float sideTipsTimer = 0, ComboAudioTimer = 0, syncTimer = 0, battleEventTimer = 0; // left
    float setCameraSizeTimer = -1; // left after a pinch, in which nobody aims
    int ComboAudioID = 0;
    int lastInputTimer = 0; // the second shown
    Ref<Node> currentAnimation; // the combo shown
    int newbeeCangshuEffID = -1; // the mark on the animal to shoot with

    // the hint over the animal that aims
    Ref<Node> push_back_followed_target, cur_push_back_obj;

    // the drag
    bool draging = false; // the finger is down
    bool attackOnce = false; // this touch may aim
    bool isInstantitaWeapon = false; // the animal has its weapon in hand
    bool weaponEverAtBack = false; // the finger has been behind the animal
    Vec2 startPos;
    std::optional<Vec2> lastPos; // at the last step of the pull
    std::vector<int> fingerIDList; // on the display when the pull began

    std::vector<Ref<Node>> animalFacePool;
    int layer_index = 0; // of the next face
};
