/*
 * Runs the stage screen, which switches between the road of one chapter and the chapter map, in a
 * normal or an elite mode held in `_stageType`. Opening the screen picks a stage and asks the
 * server for it through `_walk`. The server's answers arrive as events, and RefreshStageSkip then
 * redraws the road around the hang-up stage and fits the mode to it. The mode has to be set before
 * ChooseStage, NextStage or IsElite are used, since they read it. Delayed guides, fingers and
 * gifts run as routines that end when the screen is hidden.
 */
#include "screens/stages/UI_StageNew.h"

#include "core/events/Player.h"
#include "core/events/Stages.h"
#include "core/events/Tutorial.h"
#include "core/player/GradeType.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/StageRecords.h"
#include "engine/object/Clock.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Sprite.h"
#include "features/home/MainFastShowManager.h"
#include "features/shops/PopGiftManager.h"
#include "features/stages/ChapterAwards.h"
#include "net/requests/StageRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/MessageEvents.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/road/ChapterMap.h"
#include "screens/stages/road/IdlePages.h"
#include "screens/stages/road/Skirmish.h"
#include "screens/stages/road/StageDetailPage.h"
#include "screens/stages/road/StageFights.h"
#include "screens/stages/road/StageInfoPage.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/ranks/GradeRightTables.h"
#include "tutorial/DueGuides.h"
#include "tutorial/Guiding.h"
#include "tutorial/Lessons.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "ui/kit/SpanDisplay.h"
#include "ui/widgets/PlayerLook.h"
#include "ui/widgets/PlayerWealthBar.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"
#include "util/text/TimeText.h"

using StageRows::HangUpStage;
using StageRows::kElite;
using StageRows::kNormal;

namespace {

// Until HasStar holds for this stage, OnShow keeps `limitClick` shown.
constexpr int kLastGuidedStage = 5;
constexpr int kNoQuickBattle = 450373, kNeedsThreeStars = 530300; // language texts

}

// --- life

void UI_StageNew::Initialize()
{
    // BindButtons works on the views that FindWidgets has stored, so the two can't change places.
    FindWidgets();
    BindButtons();
    Kit::PageOf<IdleWatch>(FR_Stage, "FR_Main");
    // Asks for kNormal outright, so the reported chapter doesn't depend on `_stageType`.
    const int chapter = StageRows::Chapter(StageRows::NextStage(kNormal));
    QoDataAnalyticsManager::Instance().OnEventNew(1, Format("{0},{1}", 1, chapter));
}

void UI_StageNew::FindWidgets()
{
    tFrSwitch = Ui("an_left/FR_Switch");
    FR_Map = Ui("an_center/FR_Map");
    FR_Stage = Ui("an_center/FR_Stage");
    FR_Confirm = Ui("an_center/FR_Confirm");
    limitClick = Ui("an_center/LimitDragClick");
    // The paths from here on start at FR_Stage, which therefore has to be found first.
    BottomGrid = FR_Stage["FR_Select/Scollview/grid"];
    BottomStageTemplate = FR_Stage["FR_Select/Scollview/FR_Stage_1"];
    hangupMask = FR_Stage["FR_Select/Scollview/FR_Progress"];
    hangUpMaskNew = FR_Stage["FR_Select/Scollview/Sprite"];
    tEliteParent = FR_Stage["FR_Select/Scrollview_Hard/grid"];
    BT_Map = FR_Stage["FR_Bottom/BT_Map"];
    tBtQuickBattle = FR_Stage["FR_Bottom/BT_QuickBattle"];
}

void UI_StageNew::BindButtons()
{
    Ui("an_tl/BT_Back/SP_BackIcon").Click([this] { ClickBack(); });
    tFrSwitch["BT_Normal"].Click([this] { OnSwitchNormalClick(); });
    tFrSwitch["BT_Hard"].Click([this] { OnSwitchHardClick(); });
    FR_Stage["FR_Right/SP_Te"].Click([this] { Kit::Pop(FR_Stage["FR_RightTips"]); });
    FR_Stage["BT_Info"].Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::stage); });
    // `_curSelectStageID` is read at the click, not when the button is bound, so the window opens
    // on the stage selected by then.
    FR_Stage["BT_Detail"].Click(
        [this] { FR_Confirm.GetNode().GetOrAdd<StageInfoPage>().OpenStageInfo(_curSelectStageID, false); });
    FR_Stage["BT_StageWeeklyReward"].Click([] { OpenScreen(UIID_StageWeeklyReward); });
    FR_Stage["BT_Team"].Click([] { OpenScreen(UIID_MyRoomNew); });
    FR_Stage["BT_Bag"].Click([] { OpenScreen(PackView); });
    FR_Stage["BT_Battle"].Click([this] { OpenSelected(true); });
    FR_Stage["BT_QuickBattleCant"].Click([] { Kit::Say(Kit::Words(kNoQuickBattle)); });
    tBtQuickBattle.Click([this] { OpenSelected(false); });
    BT_Map.Click([this] {
        ShowView(true);
        Map().TurnToStage(HangUpStage());
    });
}

void UI_StageNew::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    for (const char* window : { "FR_Detail", "FR_GiftDetail", "FR_Return", "FR_QuickBattle" }) {
        Ui("an_center")[window].Hide(); // a jump from a screen above may have left it open
    }
    RefreshStageSkip(); // the road as it is, until the server has answered
    // Catches up on the elite lesson: a player who has a star on the stage that opens elite mode,
    // but hasn't finished the lesson, gets the step reported here.
    if (!PlayerTutorial::Instance().isNewbeeFinished(Lessons::kElite)
        && StageRows::HasStar(GameDefines::OpenEliteStageId, 0)) {
        NewbeeGuide::Instance().SendStepToServer(Lessons::kElite);
    }
    const Maybe<UIStageNewOpenParam> open = param.As<UIStageNewOpenParam>();
    // RefreshStageSkip above may have set the mode from the hang-up stage; what the caller asked
    // for replaces it here. This has to come before ChooseStage, whose NextStage calls read the
    // mode.
    _stageType = open && open->showEliteType ? kElite : kNormal;
    UpdateWeekedReward();
    // Listening begins before WalkTo sends its request, so that the events of the answer find
    // their handlers.
    ListenAll();
    Preferences::SetString(
        Format("LastOpenStageTime{0}", PlayerProfile::Instance().ID), ToText(Util::GetCurrentDateTime().Ticks()));
    BottomStageTemplate.Hide();
    CheckOpenHangUp();
    SetExp();
    const int stage = ChooseStage(open), taught = DueGuides::ChapterOnStageMap();
    // A `taught` of 0 means that no chapter lesson is due. Otherwise the walk stays in that
    // chapter: with chapter 2 due and a chosen stage in chapter 3, the request names GetNewId(2)
    // instead, while a chosen stage in chapter 2 is kept.
    WalkTo(taught == 0 || StageRows::Chapter(stage) == taught ? stage : GetNewId(taught));
    tFrSwitch.Show(ModesAreOpen());
    SetFrSwitchShow(!IsElite());
    RefreshSwitchRedPoint();
    MainFastShowManager::Instance().SetCurrentLoginIn(MainFastType::Adventure);
    MainFastShowManager::Instance().SetCurrentDayIn(MainFastType::Adventure);
    StartRoutine(PopGiftShow(1));
    RefreshGradeIcon();
    if (const Maybe<PlayerWealthBar> bar = Ui("an_tr/WealthParent").Get<PlayerWealthBarWidget>()->Bar()) {
        bar->SetShowState({ "5SP_Banana", "6SP_Diamond", "12SP_Power" });
    }
    if (FR_Map.Shown()) {
        Map().RefreshMap(); // it was drawn before the mode was known
    }
}

void UI_StageNew::ListenAll()
{
    Listen<&UI_StageNew::EventStageUpdate>(EID_Stages_Update);
    Listen<&UI_StageNew::RecieveUIGetFinished>(EID_NewbeeGuidance_GetEnd);
    Listen<&UI_StageNew::RefreshStageSkip>(EID_StageSkip);
    Listen<&UI_StageNew::RefreshStageFightSweep>(EID_UpdateStageFightSweep);
    Listen<&UI_StageNew::RefreshVit>(EID_UpdateVit);
    Listen<&UI_StageNew::RefreshEliteSweepBuy>(EID_EliteSweepBuy);
    Listen<&UI_StageNew::RefreshQuickBattleSweep>(EID_QuickBattleSweep);
    Listen<&UI_StageNew::SetExp>(EID_ExpChanged); // sweeps bring experience
    Listen<&UI_StageNew::SetExp>(EID_LevelUp);
}

void UI_StageNew::CheckOpenHangUp()
{
    // With no hang-up entries, stage 1 is requested. This goes out directly and not through
    // `_walk`, which OnPanelOpen uses later for the stage it has chosen.
    if (PlayerHome::Instance().hangUpInfos.empty()) {
        NetManager::RequestChangeHangUp(1);
    }
}

// Tries the reasons for a certain stage in a fixed order: a running sweep lesson, the finger for a
// sweep, a jump to a sweep, staying on the present stage, and otherwise the next stage as
// StageAllowed passes it. The first that applies wins.
int UI_StageNew::ChooseStage(Maybe<UIStageNewOpenParam> param)
{
    constexpr float kFingerTime = 2;
    if (Util::IsGuiding() && Util::BGuidingType(Lessons::kSweep)) {
        return StageFights::RecentlyThreeStarStage(NextStage(), _stageType, false);
    }
    if (param && param->showSweepFinger) {
        const int stage = StageFights::RecentlyThreeStarStage(NextStage(), _stageType, true);
        // The finger is shown only when there is a stage to sweep. DelayHideSweepFinger takes it
        // away again after two seconds.
        if (stage > 0) {
            NewbeeGuide::Instance().SetGuideFingerAnimation(tBtQuickBattle["Finger"].Show().GetNode());
            StartRoutine(DelayHideSweepFinger(kFingerTime));
        }
        return stage;
    }
    if (param && param->skipToSweep) {
        return StageFights::RecentlyCanSweepStage(NextStage(), _stageType);
    }
    return param && param->battleToOld ? HangUpStage() : Util::StageAllowed(NextStage());
}

// Lets go of the previous request before sending the new one, so `_walk` stands for the latest
// wish. When the request fails, the second callback redraws from the present hang-up stage.
// Meanwhile RefreshStageSkip finds `_walk` busy and holds back a change of mode.
void UI_StageNew::WalkTo(int stageID)
{
    _walk.Release();
    _walk.Send([&] { NetManager::RequestChangeHangUp(stageID); }, [this] { EventStageUpdate(); });
}

void UI_StageNew::OnShow()
{
    if (!PlayerHome::Instance().hangUpInfos.empty()) {
        Skirmish::ResetAnimation(FR_Stage["FR_Offset"]);
    }
    limitClick.Show(!StageRows::HasStar(kLastGuidedStage, 0));
    // A player who hasn't got past stage 1 sees the comic and then the clouds. For others the
    // guide check comes at 0.5 seconds and the finger at 0.7, so a guide may already have begun
    // when the finger is considered.
    if (StageRows::HasStar(1, 0) || PlayerTutorial::Instance().isNewbeeFinished(Lessons::kFirstStage)) {
        StartRoutine(DelayCheckStageNewGuide(0.5f));
        CheckFingerNotGuiding(0.7f, 0);
    } else {
        PlayComic(1, Callback<>::Of<&UI_StageNew::OpenClouds>(this));
    }
}

void UI_StageNew::OnHide()
{
    // Also ends a guide check or gift start that is still waiting, so neither fires on a hidden
    // screen.
    StopAllRoutines();
    checkNewbeeTimerAfterAnimation = 0; // the clouds come again
    tBtQuickBattle["Finger"].Hide(); // its routine would have
}

void UI_StageNew::OnPanelClose()
{
    Screen::OnPanelClose();
    _walk.Release();
    // Takes back what PopGiftShow switched on.
    PopGiftManager::Instance().SetEnabled(false);
}

void UI_StageNew::OnFrame()
{
    Kit::SpanDisplay(Road());
    if (checkNewbeeTimerAfterAnimation > 0) {
        // The speed scales the wait: with 3 seconds left and a speed of 2, it is over after 1.5.
        // The value then stays at or below 0, so the guide check runs once for each start of the
        // timer.
        checkNewbeeTimerAfterAnimation -= Clock::Delta() * newbeeAniSpeed;
        if (checkNewbeeTimerAfterAnimation <= 0) {
            CheckStageNewGuide();
        }
    }
}

// --- events

void UI_StageNew::EventStageUpdate()
{
    UpdateWeekedReward();
    // Comes before ModesAreOpen, whose NextStage depends on the mode that this call may change.
    RefreshStageSkip();
    tFrSwitch.Show(ModesAreOpen());
    RefreshSwitchRedPoint();
    CheckFingerNotGuiding(0.7f, 0);
}

/// The mode follows the stage that the server names, unless a later answer is about to name another.
void UI_StageNew::RefreshStageSkip()
{
    if (const int kind = StageRows::Kind(HangUpStage()); kind != _stageType) {
        // When the screen is opened for elite while the hang-up stage is still a normal one, an
        // event that arrives before the answer to WalkTo would throw it back to normal. The road
        // isn't redrawn in that case either.
        if (_walk.Busy()) {
            return;
        }
        _stageType = kind;
        SetFrSwitchShow(!IsElite());
        if (FR_Map.Shown()) {
            Map().LimitToStage(HangUpStage());
        }
    }
    // An id without a row leaves the road as it is.
    if (const Maybe<const DataStage> stage = StageRows::Row(HangUpStage())) {
        OpenChapter(stage->chapter);
        ChangeStageTo(HangUpStage());
    }
}

/// The new counts may come after the sweep's own reply.
void UI_StageNew::RefreshStageFightSweep(Maybe<EventParam> param)
{
    if (const auto counts = param.As<EventFightSweepParam>(); counts) {
        ShowFightsLeft(counts->stageId); // the details may have stepped to it
        CheckShowThreeStar(_curSelectStageID);
    }
}

Routine UI_StageNew::PopGiftShow(float time)
{
    co_await Seconds(time);
    // Asked after the wait, so a lesson that has started in the meantime still holds the gifts
    // back.
    if (!Util::IsGuiding()) {
        PopGiftManager::Instance().SetEnabled(true);
    }
}

/// Only stamina that has grown comes with a parameter.
void UI_StageNew::RefreshVit(Maybe<EventParam> param)
{
    if (param) {
        CheckShowThreeStar(_curSelectStageID);
    }
}

// --- the two views

ChapterMap& UI_StageNew::Map() const { return FR_Map.GetNode().GetOrAdd<ChapterMap>(); }

// A battle opens without a look at the stars; the quick battle needs them and otherwise answers
// with a text. The kind is taken from the stage id itself, not from `_stageType`.
void UI_StageNew::OpenSelected(bool forBattle)
{
    if (forBattle || StageRows::HasAllStars(HangUpStage())) {
        Kit::PageOf<StageDetailPage>(Ui(), "an_center/FR_Detail")
            .OpenBattleInfo({ _curSelectStageID, StageRows::Kind(_curSelectStageID) }, forBattle);
    } else {
        Kit::Say(Kit::Words(kNeedsThreeStars));
    }
}

// Shows one view and hides the other. Other methods ask FR_Map.Shown() to learn which one is open,
// so the two have to be switched together.
void UI_StageNew::ShowView(bool map)
{
    FR_Map.Show(map);
    FR_Stage.Show(!map);
}

void UI_StageNew::ClickBack()
{
    // From the map, back leads to the road first, with the hang-up stage selected again; the next
    // click closes the screen.
    if (FR_Map.Shown()) {
        ShowView(false);
        ChangeStageTo(HangUpStage());
        return;
    }
    Close();
    // The exchange clears the flag while reading it, so the mode screen opens after this closing
    // and not after later ones.
    if (std::exchange(GameConfige::Need_Load_ChooseMode, false)) {
        OpenScreen(UIID_NewMode);
    }
}

// --- normal and elite stages

bool UI_StageNew::IsElite() const { return _stageType == kElite; }

bool UI_StageNew::ModesAreOpen() const
{
    // The star covers the case where NextStage() still names the opening stage itself. If that
    // were stage 20, a next stage of 21 opens the modes, and so does 20 with its star, but not 20
    // without it.
    return NextStage() > GameDefines::OpenEliteStageId || StageRows::HasStar(GameDefines::OpenEliteStageId, 0);
}

int UI_StageNew::NextStage() const { return StageRows::NextStage(_stageType); }

void UI_StageNew::OnSwitchNormalClick()
{
    // A click on the mode that is already on does nothing, so no request goes out for it.
    if (IsElite()) {
        SetSwitch(kNormal);
    }
}

void UI_StageNew::OnSwitchHardClick()
{
    if (!IsElite()) {
        SetSwitch(kElite);
    }
}

void UI_StageNew::OnMapSwitchClick() { SetSwitch(IsElite() ? kNormal : kElite); }

void UI_StageNew::SetSwitch(int stageType)
{
    _stageType = stageType;
    SetFrSwitchShow(!IsElite());
    const int stage = Util::StageAllowed(NextStage());
    // Compared before the exchange below changes the player's record. Nothing is requested when
    // the player already stands on the next stage of the new mode.
    if (NextStage() != HangUpStage()) {
        // Creating this lambda already writes: the exchange in its capture puts the new stage into
        // `curHangUpStageID` at once and keeps the old one in `before`. Coming from stage 12, a
        // refusal writes 12 back and then runs the stage update.
        const auto stay = [this, before = std::exchange(PlayerStages::Instance().stageInfo->curHangUpStageID, stage)] {
            PlayerStages::Instance().stageInfo->curHangUpStageID = before;
            EventStageUpdate();
        };
        _walk.Release();
        _walk.Send([stage] { NetManager::RequestChangeHangUp(stage); }, stay);
    }
    // An open map goes along at once, without waiting for the answer.
    if (FR_Map.Shown()) {
        Map().LimitToStage(stage);
    }
}

// `isShowCommon` is true for normal mode. The method doesn't touch `_stageType`; its callers set
// that first and pass !IsElite().
void UI_StageNew::SetFrSwitchShow(bool isShowCommon)
{
    tFrSwitch["BT_Normal/SP_Selected"].Show(isShowCommon);
    tFrSwitch["BT_Normal/SP_UnSelected"].Show(!isShowCommon);
    tFrSwitch["BT_Hard/SP_Selected"].Show(!isShowCommon);
    tFrSwitch["BT_Hard/SP_UnSelected"].Show(isShowCommon);
    ClearMarks();
}

void UI_StageNew::RefreshSwitchRedPoint()
{
    // Each button asks for its own mode, so the mode that isn't open can show a notice too.
    tFrSwitch["BT_Normal/SP_Notice"].Show(Util::BHaveNoGetChapterIdList(kNormal));
    tFrSwitch["BT_Hard/SP_Notice"].Show(Util::BHaveNoGetChapterIdList(kElite));
}

// --- the player

void UI_StageNew::SetExp() { Util::SetExpUI(Ui("an_tl/FR_Level")); }

/// The further elite fights that the player's grade allows.
void UI_StageNew::RefreshGradeIcon()
{
    constexpr int kRight = static_cast<int>(GradeType::AdventureChange);
    const float more = PlayerLevel::Instance().GetGradeParamByType(kRight);
    // A grade without further fights hides the sign. The table text is a pattern that takes the
    // number; without a text the label keeps its old words.
    FR_Stage["FR_Right"].Show(more > 0);
    if (const Maybe<const std::string> text = TableGradeRight::Instance().GetText(kRight)) {
        FR_Stage["FR_Right/FR_RightTips/LB_Right"].Text(Format(*text, more));
    }
}

void UI_StageNew::UpdateWeekedReward()
{
    constexpr int kSaturday = 6;
    const PlayerDaily& player = PlayerDaily::Instance();
    const DateTime today = Util::GetCurrentDateTime().Date();
    const auto day = static_cast<int>(today.DayOfWeek());
    const View button = FR_Stage["BT_StageWeeklyReward"];
    // DayOfWeek starts with Sunday as 0, so the weekend is the two ends of the range 0 to 6.
    const bool weekend = day == kSaturday || day == 0;
    // Hidden until a first normal stage has been passed, and while a guide is running.
    button.Show(PlayerStages::Instance().GetCurrentMaxPass(1) > 0 && !Util::IsGuiding());
    button["LB_Enable"].Show(weekend && player.WeeklyRewardStageID == 0);
    button["LB_Finish"].Show(weekend && player.WeeklyRewardStageID != 0);
    if (!button["LB_Wait"].Show(!weekend).Shown()) {
        Kit::StopCountdown(button["LB_Wait"]);
    } else {
        // Runs to the start of Saturday: on a Wednesday, day 3, 6 - 3 adds three days to the start
        // of today. At its end this method runs again, finds the weekend and stops the countdown
        // in the other branch.
        Kit::Countdown(
            button["LB_Wait"], today.AddDays(kSaturday - day), [this] { UpdateWeekedReward(); }, Util::GetTime07);
    }
}
