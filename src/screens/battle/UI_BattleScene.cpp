#include "screens/battle/UI_BattleScene.h"

#include "app/AudioManager.h"
#include "app/GameConfige.h"
#include "battle/BattleEvents.h"
#include "battle/GameManager.h"
#include "core/PlayerData.h"
#include "engine/input/Input.h"
#include "engine/object/Clock.h"
#include "ui/framework/UIHelp.h"
#include "util/Language.h"

namespace {

constexpr int kBeginner = 4; // up to this level it is told how to take a shot back
constexpr int kTakeBack = 358;

}

void UI_BattleScene::Initialize()
{
    From("an_center");
    Bind(tWaitForEnemy, "waitLable");
    Bind(tYouTurn, "YourTurn");
    Bind(tcombos, "combos");
    Bind(tSyncLabel, "syncLabel");
    Bind(tBattleEventParent, "Prop");
    Bind(tAnimalCanvasParent, "FR_AnimalCanvas");
    Bind(prefab_animalFace, "FR_AnimalCanvas/AnimalTotal");
    From("");
    Bind(tYouAreRightSide, "an_right/SideTip");
    Bind(tInputTimer, "an_top/InputTimer");
    Bind(tLeftTalkParent, "an_top/Functions/AN_X/FR_LeftFunctions_Me");
    Bind(tRightTalkParent, "an_top/Functions/RightFunction_Me");
    Bind(tLeftHead, "an_tl/FR_Head");
    Bind(tRightHead, "an_tr/FR_Head");
    Bind(tLeftHeadStage, "an_tl/FR_HeadStage");
    Bind(tRightHeadStage, "an_tr/FR_HeadStage");
    Bind(tBack, "an_tr/Back");
    Bind(tRePlay, "an_tr/RePlay");
    Bind(tBackToMain, "an_tr/2.5");
    Bind(tChooseReplaySpeed, "an_b/ChooseReplaySpeed");
    Bind(tExitReplay, "an_b/ExitReplay");
    Bind(tCancelTip, "an_b/Label_CancelTip");
    const std::string skip = GameManager::IsLocalLeft() ? "an_br/BT_SkipRound" : "an_bl/BT_SkipRound";
    Bind(tSkipRound, skip);

    Click("an_tr/Back", [this] { ClickedBack(); });
    Click("an_tr/RePlay", [this] { ClickedRePlay(); });
    Click("an_tr/2.5", [this] { ClickedBackToMain(); });
    Click("an_b/ChooseReplaySpeed", [this] { ClickedChooseReplaySpeed(); });
    Click("an_b/ExitReplay", [this] { ClickedExitReplay(); });
    Click("an_top/Functions/AN_X/FR_LeftFunctions_Me/BT_TouXiang", [this] { ClickedDefeat(); });
    Click("an_top/Functions/RightFunction_Me/BT_TouXiang", [this] { ClickedDefeat(); });
    Click(skip, [this] { OnClickSkipRound(); });
}

void UI_BattleScene::OnShow() { GameConfige::TIME_SCALE_ALWAYS_1 = false; }

void UI_BattleScene::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    UIBasicPanel::OnPanelOpen(param);
    ListenAll();
    GameConfige::_practiceCanEnemyAttack = true;
    GameConfige::_practiceDisplayHPNumber = false;
    const bool replay = GameConfige::isReplay();
    tInputTimer->SetActive(!replay);
    tChooseReplaySpeed->SetActive(replay);
    tExitReplay->SetActive(replay);
    ShowHeads(param.As<OpenParamterBattleEnemyInfo>());
    const Maybe<GameManager> battle = GameManager::Instance();
    if (battle && battle->teachMode) {
        for (const Ref<Node>& button : { tRePlay, tBack, tBackToMain }) {
            button->SetActive(false);
        }
    }
    Input::OnPinch().Add(Callback<float>::Of<&UI_BattleScene::OnPinch>(this));
}

void UI_BattleScene::OnPanelClose()
{
    UIBasicPanel::OnPanelClose();
    Input::OnPinch().Remove(Callback<float>::Of<&UI_BattleScene::OnPinch>(this));
    layer_index = 0;
}

void UI_BattleScene::ListenAll()
{
    using Screen = UI_BattleScene;
    Listen<&Screen::PlayYourTurn>(EID_PlayYourTurn);
    Listen<&Screen::ShowPushBack>(EID_ShowPushBack);
    Listen<&Screen::ShowEnemyTalk>(EID_ShowBattleEnemyTalk);
    Listen<&Screen::ShowMyAutoTalk>(EID_ShowBattleMyAutoTalk);
    Listen<&Screen::InputTimerChanged>(EID_InputTimerChanged);
    Listen<&Screen::ComboChanged>(EID_ComboChanged);
    Listen<&Screen::PlayerGetHurt>(EID_PlayerGetHurt);
    Listen<&Screen::AITalk>(EID_AITalk);
    Listen<&Screen::BalloonIconClosed>(EID_BalloonIconClosed);
    Listen<&Screen::BalloonTweenAniChanged>(EID_BalloonTweenAniChanged);
    Listen<&Screen::WaitEnemyInLableChanged>(EID_WaitEnemyInLableChanged);
    Listen<&Screen::PlayBattleEvent>(EID_PlayBattleEvent);
    Listen<&Screen::PlayPropEvent>(EID_PlayPropEvent);
    Listen<&Screen::UpdateStageScore>(EID_UpdateStageScore);
    Listen<&Screen::EvePvPInfoChanged>(EID_PvPInfoChanged);
    Listen<&Screen::EventShowStageTips>(EID_ShowStageTips);
    Listen<&Screen::EventBattleFinished>(EID_BattleFinished);
    Listen<&Screen::EvnetShowSyncLabel>(EID_ShowSyncLabel);
    Listen<&Screen::EventAddTutorialStageTalk>(EID_AddTutotialTalk);
    Listen<&Screen::CheckTutorialStageTalk>(EID_CheckTutotialTalk);
    Listen<&Screen::EventIniHpBar>(EID_InitHpBar);
    Listen<&Screen::EventGetDragArmInfo>(EID_GetDargArmInfo);
    Listen<&Screen::EventOpenModeIcon>(EID_OpenModeIcon);
    Listen<&Screen::EventShowTips>(EID_ShowTips_PVP);
    Listen<&Screen::EventShowTipsStage>(EID_ShowTips_Stage);
    Listen<&Screen::EventShowOffTipsStage>(EID_ShowOffTips_Stage);
    Listen<&Screen::EventCheckCloseNewbeeCangchuEff>(EID_CheckCloseNewbeeCangshu);
    Listen<&Screen::EventCheckOpenNewbeeCangchuEff>(EID_CheckOpenNewbeeCangshu);
    Listen<&Screen::EventBossHpChanged>(EID_BossHpChanged);
    Listen<&Screen::EventChangeWorldBossRate>(EID_ChangeWorldBossRate);
    Listen<&Screen::EventShowAnimalDeathMoneyAward>(EID_ShowAnimalDeathMoneyAward);
    Listen<&Screen::EShowTreasureSkill>(EID_ShowTreasureSkill);
    Listen<&Screen::EEnemyConnectChanged>(EID_BattleEnemyConnectChanged);
    Listen<&Screen::EventTreasureSkillBuffEnd>(EID_BattleTreasureSkillEnd);
    Listen<&Screen::EventBeastAttack>(EID_BeastAttack);
    Listen<&Screen::EventGameStart>(EID_GameStart);
    Listen<&Screen::EBeastPowerChanged>(EID_BeastPowerChanged);
    Listen<&Screen::EventBattleReset>(EID_BattleReset);
    Listen<&Screen::EventResetAnimalFace>(EID_ResetAnimalFace);
    Listen<&Screen::EventEndTurn>(EID_EndTurn);
    Listen<&Screen::EventWeaponOnFly>(EID_WeaponOnFly);
}

// --- events

void UI_BattleScene::EventEndTurn() { tSkipRound->SetActive(false); }

void UI_BattleScene::EvnetShowSyncLabel()
{
    syncTimer = 1.5f;
    tSyncLabel->SetActive(true);
}

void UI_BattleScene::EventBattleFinished()
{
    if (!GameConfige::_isPVP()) {
        for (const Ref<Node>& button : { tRePlay, tBack, tBackToMain }) {
            button->SetActive(false);
        }
    } else if (GameConfige::isReplay()) {
        tExitReplay->SetActive(false);
        tChooseReplaySpeed->SetActive(false);
    }
}

// --- every frame

void UI_BattleScene::OnFrame()
{
    const Maybe<GameManager> battle = GameManager::Instance();
    if (!battle) {
        return;
    }
    UpdateTimers();
    if (PlayerData::Instance().Level <= kBeginner && !GameConfige::_isPVP()) {
        tCancelTip->SetActive(battle->GameState() == GameState::LeftPullingStone);
        UIHelp::UpdateLabelText(tCancelTip.Get(), "", Util::GetLanguageStr(kTakeBack));
    }
    UpdateTouch();
    FollowPushBack();
}

void UI_BattleScene::OnLateFrame()
{
    const Maybe<GameManager> battle = GameManager::Instance();
    if (battle && battle->bInitAnimalFace) {
        InitAnimal();
        battle->bInitAnimalFace = false;
    }
}

void UI_BattleScene::UpdateTimers()
{
    constexpr float kCombo = 2;
    const float passed = Clock::Delta();
    /// True in the frame in which the time runs out.
    const auto ends = [](float& left, float step) {
        const bool ran = left > 0;
        left -= ran ? step : 0;
        return ran && left <= 0;
    };
    if (comboTimer >= 0 && (comboTimer += passed) >= kCombo) {
        currentAnimation->SetActive(false);
        comboTimer = -1;
    }
    if (ends(ComboAudioTimer, passed)) {
        AudioManager::Instance().play(ComboAudioID);
    }
    if (ends(sideTipsTimer, passed) || (sideTipsTimer > 0 && !GameManager::Instance()->_isLeftTurn())) {
        sideTipsTimer = 0;
        tYouAreRightSide->SetActive(false);
    }
    if (ends(syncTimer, passed)) {
        tSyncLabel->SetActive(false);
    }
    if (ends(battleEventTimer, passed)) {
        tBattleEventParent->SetActive(false);
    }
    ends(setCameraSizeTimer, Clock::UnscaledDelta());
    if (waitForEnemyTimer >= 0 && waitForEnemyTimer < 1 && (waitForEnemyTimer += passed) >= 1) {
        tWaitForEnemy->SetActive(true);
    }
}
