/*
 * Builds the battle screen from its node paths, connects it to battle events and runs its clocks.
 * Initialize binds the widgets and adds the displays; OnPanelOpen then subscribes, opens modes,
 * displays and heads, and settles which buttons show. Event handlers mostly switch a widget on and
 * set a timer, and UpdateTimers switches it off again some frames later. OnFrame does nothing
 * without a GameManager; with one, it advances timers before tips, touch and dragging, while
 * OnLateFrame handles faces, the opponent's arm and the marks that follow animals.
 */
#include "screens/battle/UI_BattleScene.h"

#include "battle/BattleEvents.h"
#include "battle/ai/AttackManage.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerLevel.h"
#include "engine/effect/Animator.h"
#include "engine/input/Input.h"
#include "engine/object/Clock.h"
#include "engine/render/Pictures.h"
#include "engine/text/Letters.h"
#include "engine/widget/Label.h"
#include "engine/widget/Tween.h"
#include "screens/battle/displays/BattleDisplay.h"
#include "services/AudioManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/room/UnitTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIHelp.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

using Hud = UI_BattleScene;

// Dereferences each entry unchecked, so the widgets must be bound before this is called.
void HideAll(std::initializer_list<Ref<Node>> widgets)
{
    for (const Ref<Node>& widget : widgets) {
        widget->SetActive(false);
    }
}

/// During a fight new letters come some frames late. Until then the last seconds' disc would be empty.
void DrawDigits(const Label& number)
{
    // The look is taken from the label's own size and outline and the display's pixel scale, so
    // the digits asked for match those the label will show. The results are dropped; asking is the
    // point.
    const float pixelScale = Pictures::Instance().PixelScale();
    const LetterLook look = LetterLook::For(number.FontSize(), number.Style().outlined, false, pixelScale);
    for (char32_t digit = U'0'; digit <= U'9'; ++digit) {
        Letters::Instance().Get(digit, look);
    }
}

/// True in the frame in which the time runs out.
bool RunsOut(float& left, float passed)
{
    // A timer at or below 0 counts as idle, which makes the end fire once: 0.01 left with 0.016
    // passed gives -0.006 and true, and the next frame returns false without subtracting.
    if (left <= 0) {
        return false;
    }
    left -= passed;
    return left <= 0;
}

}

// --- creation

void UI_BattleScene::Initialize()
{
    BindTurnWidgets();
    BindHeadWidgets();
    BindModeWidgets();
    BindClicks();
    // Must have happened before the first OnPanelOpen, which looks the displays up below this node
    // in order to open them.
    AddBattleDisplays(GetNode());
}

void UI_BattleScene::BindTurnWidgets()
{
    Bind(tWaitForEnemy, "an_center/waitLable");
    Bind(tYouTurn, "an_center/YourTurn");
    Bind(tcombos, "an_center/combos");
    Bind(tSyncLabel, "an_center/syncLabel");
    Bind(tBattleEventParent, "an_center/Prop");
    Bind(tAnimalCanvasParent, "an_center/FR_AnimalCanvas");
    Bind(prefab_animalFace, "an_center/FR_AnimalCanvas/AnimalTotal");
    Bind(tTeachUI, "an_center/Stage_1_Tutorial");
    Bind(tYouAreRightSide, "an_right/SideTip");
    Bind(tInputTimer, "an_top/InputTimer");
    Bind(tBossStageInputTimer, "an_top/FR_Monster/InputTimer");
    Bind(tBack, "an_tr/Back");
    Bind(tRePlay, "an_tr/RePlay");
    Bind(tBackToMain, "an_tr/2.5");
    Bind(tChooseReplaySpeed, "an_b/ChooseReplaySpeed");
    Bind(tExitReplay, "an_b/ExitReplay");
    Bind(tCancelTip, "an_b/Label_CancelTip");
    Bind(tModeTip, "an_b/ModeTip");
    Bind(tLessonTip, "an_top/LessonTip");
    // Gives tTip a target before any tip has spoken, since UpdateCancelTip dereferences it as soon
    // as there is an attacker.
    tTip = tModeTip;
    // The skip button sits in the corner opposite the local player: bottom right for the left
    // side, bottom left for the right. The side is read here, once, so it must be known when the
    // screen is initialized.
    Bind(tSkipRound, GameManager::IsLocalLeft() ? "an_br/BT_SkipRound" : "an_bl/BT_SkipRound");
}

void UI_BattleScene::BindHeadWidgets()
{
    Bind(tLeftHead, "an_tl/FR_Head");
    Bind(tRightHead, "an_tr/FR_Head");
    Bind(tLeftHeadStage, "an_tl/FR_HeadStage");
    Bind(tRightHeadStage, "an_tr/FR_HeadStage");
    Bind(tPvPInfoParent, "an_center/GameStart");
    Bind(tEmotion, "an_center/FR_Emotion");
}

void UI_BattleScene::BindModeWidgets()
{
    Bind(tStars, "an_br/FR_Stars");
    Bind(tClass, "an_br/Class");
    Bind(tHelp, "an_b/Help");
    Bind(tFairBalance, "an_b/BT_Fair");
    Bind(tBossParent, "an_top/FR_Monster");
    Bind(tGuildWarTimeLimit, "an_b/FR_TimeLimit");
}

void UI_BattleScene::BindClicks()
{
    Click("an_tr/Back", [this] { ClickedBack(); });
    Click("an_tr/RePlay", [this] { ClickedRePlay(); });
    Click("an_tr/2.5", [this] { ClickedBackToMain(); });
    Click("an_b/ChooseReplaySpeed", [this] { ClickedChooseReplaySpeed(); });
    Click("an_b/ExitReplay", [this] { ClickedExitReplay(); });
    Click("an_b/BT_Fair", [this] { OnClickFairBalance(); });
    Click("an_b/ModeTip/Label", [this] { EventShowOffTipsStage(); });
    Click("an_top/LessonTip/Label", [this] { EventShowOffTipsStage(); });
    // Both corners get the handler, though tSkipRound refers to just one of the two buttons.
    for (const std::string_view corner : { "an_bl", "an_br" }) {
        Click(Format("{0}/BT_SkipRound", corner), [this] { OnClickSkipRound(); });
    }
}

// --- open and close

void UI_BattleScene::OnShow() { GameConfige::TIME_SCALE_ALWAYS_1 = false; }

void UI_BattleScene::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    UIBasicPanel::OnPanelOpen(param);
    // Handlers are registered before the modes, displays and heads open, so an event raised by
    // those steps finds them in place.
    ListenToTurns();
    ListenToTalk();
    ListenToModes();
    Input::OnPinch().Add(Callback<float>::Of<&Hud::OnPinch>(this));
    OpenModes();
    // Finds the displays by their base class, so a new kind needs no change here once
    // AddBattleDisplays adds it.
    for (const Ref<BattleDisplay>& display : GetNode().AllBelow<BattleDisplay>()) {
        display->Open();
    }
    CheckTeachUIPos();
    const Maybe<OpenParamterBattleEnemyInfo> enemy = param.As<OpenParamterBattleEnemyInfo>();
    // Without a parameter, or with one of another type, the heads are filled from a
    // default-constructed info.
    ShowHeads(enemy ? *enemy : OpenParamterBattleEnemyInfo());

    const bool replay = GameConfige::isReplay();
    // curInputTimer must be chosen by now and its first child must carry a Label, because both are
    // dereferenced here.
    DrawDigits(*curInputTimer->Child(0)->Get<Label>());
    // The common countdown stays hidden in replays, and also when the battle has picked another
    // timer, such as the boss's.
    tInputTimer->SetActive(!replay && curInputTimer == tInputTimer);
    tChooseReplaySpeed->SetActive(replay);
    ShowReplaySpeed();
    tExitReplay->SetActive(replay);
    // Comes after the other opening steps, so that nothing they switched on leaves a way out
    // during teaching.
    if (const Maybe<GameManager> battle = GameManager::Instance(); battle && battle->teachMode) {
        HideAll({ tRePlay, tBack, tBackToMain });
    }
    if (GameConfige::stageID == GameDefines::PeakFightStageId) {
        HideAll({ tBack, tStars });
    }
}

void UI_BattleScene::OnPanelClose()
{
    UIBasicPanel::OnPanelClose();
    // Lets each display drop its own listeners; otherwise they would be registered a second time
    // on the next opening.
    for (const Ref<BattleDisplay>& display : GetNode().AllBelow<BattleDisplay>()) {
        display->Close();
    }
    // The next battle numbers its animal faces from 0 again.
    layer_index = 0;
    // The callback is built from the same method and object as in OnPanelOpen, which is what lets
    // the pinch event find the entry to remove.
    Input::OnPinch().Remove(Callback<float>::Of<&Hud::OnPinch>(this));
}

void UI_BattleScene::ListenToTurns()
{
    Listen<&Hud::EventGameStart>(EID_GameStart);
    Listen<&Hud::EvePvPInfoChanged>(EID_PvPInfoChanged);
    Listen<&Hud::WaitEnemyInLableChanged>(EID_WaitEnemyInLableChanged);
    Listen<&Hud::PlayYourTurn>(EID_PlayYourTurn);
    Listen<&Hud::InputTimerChanged>(EID_InputTimerChanged);
    Listen<&Hud::ShowPushBack>(EID_ShowPushBack);
    Listen<&Hud::EventGetDragArmInfo>(EID_GetDargArmInfo);
    Listen<&Hud::EventWeaponOnFly>(EID_WeaponOnFly);
    Listen<&Hud::PlayerGetHurt>(EID_PlayerGetHurt);
    Listen<&Hud::ComboChanged>(EID_ComboChanged);
    Listen<&Hud::PlayBattleEvent>(EID_PlayBattleEvent);
    Listen<&Hud::PlayPropEvent>(EID_PlayPropEvent);
    Listen<&Hud::EventIniHpBar>(EID_InitHpBar);
    Listen<&Hud::EventResetAnimalFace>(EID_ResetAnimalFace);
    Listen<&Hud::EventEndTurn>(EID_EndTurn);
    Listen<&Hud::EvnetShowSyncLabel>(EID_ShowSyncLabel);
    Listen<&Hud::EventBattleFinished>(EID_BattleFinished);
    Listen<&Hud::Ticking>(EID_SecondTicking);
}

void UI_BattleScene::ListenToTalk()
{
    Listen<&Hud::OpenAudioSwitch>(EID_OpenTalk);
    Listen<&Hud::TestMagic>(EID_FightingMagic);
    Listen<&Hud::TestDialog>(EID_FightingDialog);
    Listen<&Hud::ClosePeakFightDialog>(EID_PeakFightDialog);
    Listen<&Hud::TeachUIOpened>(EID_TeachUIOpened);
    Listen<&Hud::EventAddTutorialStageTalk>(EID_AddTutotialTalk);
    Listen<&Hud::EventCheckTutorialStageVoide>(EID_CheckTutotialViode);
    Listen<&Hud::CheckTutorialStageTalk>(EID_CheckTutotialTalk);
    Listen<&Hud::EventSetModeTipsActive>(EID_SetModeTipsActive);
    Listen<&Hud::EventShowTips>(EID_ShowTips_PVP);
    Listen<&Hud::EventShowTipsStage>(EID_ShowTips_Stage);
    Listen<&Hud::EventShowOffTipsStage>(EID_ShowOffTips_Stage);
    Listen<&Hud::CancelNeebeeLockOnLight>(EID_CancelNewbeeLockOnlight);
    Listen<&Hud::EventCheckCloseNewbeeCangchuEff>(EID_CheckCloseNewbeeCangshu);
    Listen<&Hud::EventCheckOpenNewbeeCangchuEff>(EID_CheckOpenNewbeeCangshu);
}

void UI_BattleScene::ListenToModes()
{
    Listen<&Hud::UpdateStageScore>(EID_UpdateStageScore);
    Listen<&Hud::ShowFairBalance>(EID_ShowFairBalance);
}

// --- events

void UI_BattleScene::EventGameStart() { GetNode().Get<Animator>()->SetTrigger("start"); }

// Also reached through EventWeaponOnFly, so the button goes away as soon as a shot is in the air,
// not just at the end of the turn.
void UI_BattleScene::EventEndTurn() { tSkipRound->SetActive(false); }

void UI_BattleScene::EvnetShowSyncLabel()
{
    // Seconds until UpdateTimers hides the label. A further event while it shows starts the 1.5
    // seconds afresh.
    syncTimer = 1.5f;
    tSyncLabel->SetActive(true);
}

void UI_BattleScene::EventBattleFinished()
{
    HideAll({ tFairBalance, tEmotion, tModeTip, tLessonTip, tSkipRound });
    CancelNeebeeLockOnLight();
    // Outside versus battles the ways out and the stage widgets go too. In a versus replay the
    // replay controls go instead, and a live versus battle keeps its buttons.
    if (!GameConfige::_isPVP()) {
        HideAll({ tRePlay, tBack, tHelp, tClass, tBackToMain, tStars });
    } else if (GameConfige::isReplay()) {
        HideAll({ tExitReplay, tChooseReplaySpeed });
    }
}

void UI_BattleScene::OpenAudioSwitch(Maybe<EventParam> param)
{
    (param.As<Event_OpenTalk>()->isClient ? clientSend : severSend) = true;
    // An event marks one side and never withdraws consent. After the first side's event this is
    // still false; it turns true with the other's.
    canVoiceTalk = clientSend && severSend;
}

// --- every frame

void UI_BattleScene::OnFrame()
{
    // UpdateTimers and UpdateCancelTip dereference the manager, so the timers stand still too
    // while there is none.
    if (!GameManager::Instance()) {
        return;
    }
    UpdateTimers();
    UpdateCancelTip();
    UpdateTouch();
    // Read after UpdateTouch, so a change made there counts in this same frame.
    if (draging) {
        OnDrag();
    }
}

void UI_BattleScene::OnLateFrame()
{
    const Maybe<GameManager> battle = GameManager::Instance();
    if (!battle) {
        return;
    }
    // The flag is cleared before the faces are built: one request builds them once, and a request
    // raised during InitAnimal is kept for the next frame.
    if (std::exchange(battle->bInitAnimalFace, false)) {
        InitAnimal();
    }
    DragManagerUpdate();
    FollowPushBack();
    UpdateTeachingHand();
}

void UI_BattleScene::UpdateTimers()
{
    constexpr float kCombo = 2, kPatience = 1;
    const float passed = Clock::Delta();
    // Counts up, unlike the timers handled by RunsOut: 0 already means running and -1 idle. While
    // it runs, currentAnimation must be set, since it is hidden and forgotten here after 2
    // seconds.
    if (comboTimer >= 0 && (comboTimer += passed) >= kCombo) {
        std::exchange(currentAnimation, nullptr)->SetActive(false);
        comboTimer = -1;
    }
    // The side tip ends early once the turn is no longer the left side's; zeroing the timer keeps
    // this from repeating.
    if (RunsOut(sideTipsTimer, passed) || (sideTipsTimer > 0 && !GameManager::Instance()->_isLeftTurn())) {
        sideTipsTimer = 0;
        tYouAreRightSide->SetActive(false);
    }
    if (RunsOut(ComboAudioTimer, passed)) {
        AudioManager::Instance().play(ComboAudioID);
    }
    if (RunsOut(syncTimer, passed)) {
        tSyncLabel->SetActive(false);
    }
    // Uses unscaled time, so the pause in aiming after a pinch lasts equally long at any replay
    // speed. The result is ignored because nothing has to be hidden at its end.
    RunsOut(setCameraSizeTimer, Clock::UnscaledDelta());
    // The label appears after a full second of waiting, so short waits show nothing. Having passed
    // 1 the timer stops growing, and the label is not switched on again until the timer is reset.
    if (waitForEnemyTimer >= 0 && waitForEnemyTimer < kPatience && (waitForEnemyTimer += passed) >= kPatience) {
        tWaitForEnemy->SetActive(true);
    }
    if (RunsOut(battleEventTimer, passed)) {
        tBattleEventParent->SetActive(false);
    }
    // The rule is folded away by playing its tween in reverse; the button around it stays active.
    if (RunsOut(fairBalanceTimer, passed)) {
        fairBalanceTimer = -1;
        tFairBalance->Find("FR_Rule")->Get<Tween>()->PlayBackward();
    }
}

/// While beginners pull, a stage tells them how to take the shot back, other battles what their animal can do.
void UI_BattleScene::UpdateCancelTip()
{
    constexpr int kBeginner = 4; // level
    constexpr int kTakeBack = 358;
    // Level 4 still gets the tip, level 5 does not. Returning here leaves tCancelTip as it was.
    if (PlayerLevel::Instance().Level > kBeginner || GameConfige::isReplay()) {
        return;
    }
    const bool versus = GameConfige::_isPVP();
    // Outside versus battles the player is always taken to be on the left.
    const bool left = !versus || GameManager::IsLocalLeft();
    const Ref<Node>& attacker = AttackManage::Instance().AnimalAttacker;
    // The state is compared with the player's own side, so the opponent's pull shows nothing. A
    // tip that is already on display has precedence.
    const bool pulls = attacker && !tTip->Active()
        && GameManager::Instance()->GameState() == (left ? GameState::LeftPullingStone : GameState::RightPullingStone);
    // The text is looked up just when the tip appears, not in each frame of the pull.
    if (pulls && !tCancelTip->Active()) {
        const auto type = static_cast<uint32_t>(attacker->Get<ATKAndDamage>()->GetObjTypeID(true));
        const auto row = TableAnimals::Instance()[type];
        // The animal's description needs a table row and a versus or practice battle. In an
        // ordinary stage the text is number 358 even if the row exists.
        const bool describes = row && (versus || GameConfige::stageID == GameDefines::PracticeStageID);
        UIHelp::UpdateLabelText(tCancelTip.Get(), "", Util::GetLanguageStr(describes ? row->describe_id : kTakeBack));
    }
    // Set in each frame, so the tip vanishes as soon as the pull ends or another tip comes up.
    tCancelTip->SetActive(pulls);
}
