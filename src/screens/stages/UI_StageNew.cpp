#include "screens/stages/UI_StageNew.h"

#include "core/player/PlayerData.h"
#include "core/player/StageRecords.h"
#include "engine/controls/ScrollView.h"
#include "engine/effect/Animator.h"
#include "engine/object/Clock.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Tween.h"
#include "features/GradeType.h"
#include "features/home/MainFastShowManager.h"
#include "features/shops/PopGiftManager.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/OpenScreen.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/StageWidgets.h"
#include "screens/tips/ComicAnimation.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/ranks/GradeRightTables.h"
#include "tutorial/Lessons.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"
#include "ui/widgets/PlayerWealthBar.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "util/RedPoints.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"
#include "util/text/Language.h"

using StageRows::kElite;
using StageRows::kNormal;

namespace {

constexpr int kLastGuidedStage = 5;
constexpr int kMapMusic = 4;
constexpr int kNoQuickBattle = 450373, kNeedsThreeStars = 530300; // language texts

void Tell(int text) { FloatWord::text(Util::GetLanguageStr(text)); }

}

// --- life

void UI_StageNew::Initialize()
{
    FindWidgets();
    BindStageView();
    BindMap();
    BindDetail();
    BindPopUps();
    From("");
    const int chapter = StageRows::Chapter(PlayerData::Instance().GetMaxPassStage(kNormal));
    QoDataAnalyticsManager::Instance().OnEventNew(1, Format("{0},{1}", 1, chapter));
}

void UI_StageNew::FindWidgets()
{
    Bind(tFrSwitch, "an_left/FR_Switch");
    From("an_center");
    Bind(FR_Map, "FR_Map");
    Bind(FR_Stage, "FR_Stage");
    Bind(FR_Detail, "FR_Detail");
    Bind(FR_Confirm, "FR_Confirm");
    Bind(tGiftDetail, "FR_GiftDetail");
    Bind(limitClick, "LimitDragClick");
    Bind(tMapChapterParent, "FR_Map/Scollview/grid");
    Bind(tSelectMap, "FR_Map/FR_SelectLevel");
    From("an_center/FR_Stage");
    Bind(FR_Chest, "FR_Chest");
    Bind(BottomGrid, "FR_Select/Scollview/grid");
    Bind(BottomStageTemplate, "FR_Select/Scollview/FR_Stage_1");
    Bind(hangupMask, "FR_Select/Scollview/FR_Progress");
    Bind(hangUpMaskNew, "FR_Select/Scollview/Sprite");
    Bind(tEliteParent, "FR_Select/Scrollview_Hard/grid");
    Bind(BT_Map, "FR_Main/FR_Bottom/BT_Map");
    Bind(tBtQuickBattle, "FR_Main/FR_Bottom/BT_QuickBattle");
    Bind(_tAniLeft, "FR_Main/Scollview/grid/FR_Offset/FR_Animal_1");
    Bind(_tAniRight, "FR_Main/Scollview/grid/FR_Offset/FR_EnemyGroup_1");
}

void UI_StageNew::BindStageView()
{
    From("");
    Click("an_tl/BT_Back/SP_BackIcon", [this] { ClickBack(); });
    Click("an_left/FR_Switch/BT_Normal", [this] { OnSwitchNormalClick(); });
    Click("an_left/FR_Switch/BT_Hard", [this] { OnSwitchHardClick(); });
    Click("an_center/FR_Stage/FR_Right/SP_Te", [this] {
        Node& tip = Child("an_center/FR_Stage/FR_Right/FR_RightTips");
        tip.SetActive(true);
        RestartTweensBelow(tip);
    });
    From("an_center/FR_Stage/FR_Main");
    Click("BT_Info", [] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::stage); });
    Click("BT_Detail", [this] { OpenStageInfo(_curSelectStageID, false); });
    Click("Scollview/grid/BT_StageWeeklyReward", [] { OpenScreen(UIID_StageWeeklyReward); });
    Click("FR_Bottom/BT_Team", [] { OpenScreen(UIID_MyRoomNew); });
    Click("FR_Bottom/BT_Bag", [] { OpenScreen(PackView); });
    Click("FR_Bottom/BT_Map", [this] { OpenMap(); });
    Click("FR_Bottom/BT_Battle", [this] { OpenSelected(true); });
    Click("FR_Bottom/BT_QuickBattleCant", [] { Tell(kNoQuickBattle); });
    Click("FR_Bottom/BT_QuickBattle", [this] {
        if (StageRows::Stars(HangUpStage()) < StageRows::kStars) {
            Tell(kNeedsThreeStars);
        } else {
            OpenSelected(false);
        }
    });
    Node& chests = Child("Scollview/FR_ChestGet");
    _idleChests = chests;
    _tPrograss = Child("FR_Bottom/FR_Progress");
    for (size_t i = 0; i < chests.ChildCount(); ++i) {
        UIHelp::RegEvent(chests.Child(i), "", Callback<Node&>(this, [this] {
            Child("an_center/FR_Return").SetActive(true);
            UpdateHangUpGet();
        }));
    }
}

void UI_StageNew::BindMap()
{
    From("an_center/FR_Map");
    Click("FR_SelectLevel/BT_Left", [this] { OnClickLastMap(); });
    Click("FR_SelectLevel/BT_Right", [this] { OnClickNextMap(); });
    Click("FR_SelectLevel/LB_Title", [this] { OnMapSwitchClick(); });
    for (int place = 1; place <= StageRows::kChaptersOnPage; ++place) {
        Click(Format("Scollview/grid/FR_Chapter_{0}", place), [this, place] { ClickChapter(place); });
    }
}

void UI_StageNew::BindDetail()
{
    From("an_center/FR_Detail");
    Click("FR_Bg/SP_BgMask", [this] { CloseDetail(); });
    Click("FR_Bg/SP_Close", [this] { CloseDetail(); });
    Click("BT_Team", [] { OpenScreen(UIID_MyRoomNew); });
    Click("BT_Start", [this] { EnterGame(); });
    Click("BT_QuickBattle", [this] { ShowBattleSweep(false); });
    Click("BT_QuickBattleAll", [this] { ShowBattleSweep(true); });
    Click("FR_Arrow/SP_Arrow_Left", [this] { OnClickLeftDetail(); });
    Click("FR_Arrow/SP_Arrow_Right", [this] { OnClickRightDetail(); });
}

void UI_StageNew::BindPopUps()
{
    constexpr std::string_view kClosers[]
        = { "FR_Confirm/SP_BgMask", "FR_QuickBattle/SP_BgMask", "FR_QuickBattle/SP_Close", "FR_Return/SP_Close",
              "FR_Return/FR_Bg/SP_BgMask", "FR_GiftDetail/FR_Bg/SP_Close", "FR_GiftDetail/FR_Bg/SP_BgMask" };
    From("an_center");
    for (const std::string_view path : kClosers) {
        Click(path, [popUp = Ref<Node>(Child(path.substr(0, path.find('/'))))] { popUp->SetActive(false); });
    }
    Click("FR_Confirm/SP_Close", [this] {
        FR_Confirm->SetActive(false);
        CheckFingerNotGuiding(0, 0);
    });
    Click("FR_Confirm/BT_Select", [this] { ClickExp_BT_Explore(); });
    Click("FR_Return/BT_Quick", [this] { OpenQuickBattle(); });
    Click("FR_Return/BT_OK", [this] { OnHangupAwardClick(); });
}

void UI_StageNew::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    UIBasicPanel::OnPanelOpen(param);
    const PlayerData& player = PlayerData::Instance();
    if (!player.isNewbeeFinished(Lessons::kElite) && StageRows::HasStar(GameDefines::OpenEliteStageId, 0)) {
        NewbeeGuide::Instance().SendStepToServer(Lessons::kElite);
    }
    const Maybe<UIStageNewOpenParam> open = param.As<UIStageNewOpenParam>();
    _stageType = open && open->showEliteType ? kElite : kNormal;
    UpdateWeekedReward();
    Listen<&UI_StageNew::EventStageUpdate>(EID_Stages_Update);
    Listen<&UI_StageNew::RecieveUIGetFinished>(EID_NewbeeGuidance_GetEnd);
    Listen<&UI_StageNew::RefreshStageSkip>(EID_StageSkip);
    Listen<&UI_StageNew::RefreshStageFightSweep>(EID_UpdateStageFightSweep);
    Listen<&UI_StageNew::RefreshVit>(EID_UpdateVit);
    Listen<&UI_StageNew::RefreshEliteSweepBuy>(EID_EliteSweepBuy);
    Listen<&UI_StageNew::RefreshQuickBattleSweep>(EID_QuickBattleSweep);
    Listen<&UI_StageNew::SetExp>(EID_ExpChanged); // sweeps bring experience
    Listen<&UI_StageNew::SetExp>(EID_LevelUp);
    Preferences::SetString(Format("LastOpenStageTime{0}", player.ID), ToText(Util::GetCurrentDateTime().Ticks()));
    BottomStageTemplate->SetActive(false);
    CheckOpenHangUp();
    SetExp();
    // Only the reply tells of a first win; the player then walks on to the stage that it has opened.
    const auto walkOn = [this, known = NextStage(), back = open && open->battleToOld] {
        if (const int next = Util::StageAllowed(NextStage()); back && next > known) {
            NetManager::Instance().RequestChangeHangUp(next);
        }
    };
    NetManager::Instance().RequestChangeHangUp(ChooseStage(open), { this, walkOn });
    tFrSwitch->SetActive(ModesAreOpen());
    SetFrSwitchShow(!IsElite());
    RefreshSwitchRedPoint();
    MainFastShowManager::Instance().SetCurrentLoginIn(MainFastType::Adventure);
    MainFastShowManager::Instance().SetCurrentDayIn(MainFastType::Adventure);
    StartRoutine(PopGiftShow(1));
    RefreshGradeIcon();
    if (const Maybe<PlayerWealthBar> bar = Get<PlayerWealthBarWidget>("an_tr/WealthParent").Bar()) {
        bar->SetShowState({ "5SP_Banana", "6SP_Diamond", "12SP_Power" });
    }
    if (FR_Map->Active()) {
        RefreshMap(); // it was drawn before the mode was known
    }
}

void UI_StageNew::CheckOpenHangUp()
{
    if (PlayerData::Instance().hangUpInfos.empty()) {
        NetManager::Instance().RequestChangeHangUp(1);
    }
}

int UI_StageNew::ChooseStage(Maybe<UIStageNewOpenParam> param)
{
    constexpr float kFingerTime = 2;
    if (Util::IsGuiding() && Util::BGuidingType(Lessons::kSweep)) {
        return RecentlyThreeStarStage(NextStage(), _stageType, false);
    }
    if (param && param->showSweepFinger) {
        const int stage = RecentlyThreeStarStage(NextStage(), _stageType, true);
        if (stage > 0) {
            Node& finger = *tBtQuickBattle->Find("Finger");
            NewbeeGuide::Instance().SetGuideFingerAnimation(finger);
            finger.SetActive(true);
            StartRoutine(DelayHideSweepFinger(kFingerTime));
        }
        return stage;
    }
    if (param && param->skipToSweep) {
        return RecentlyCanSweepStage(NextStage(), _stageType);
    }
    return param && param->battleToOld ? HangUpStage() : Util::StageAllowed(NextStage());
}

void UI_StageNew::OnShow()
{
    const PlayerData& player = PlayerData::Instance();
    if (!player.hangUpInfos.empty()) {
        ResetAnimation();
    }
    limitClick->SetActive(!StageRows::HasStar(kLastGuidedStage, 0));
    if (StageRows::HasStar(1, 0) || player.isNewbeeFinished(Lessons::kFirstStage)) {
        StartRoutine(DelayCheckStageNewGuide(0.5f));
        CheckFingerNotGuiding(0.7f, 0);
    } else {
        PlayComic(1, Callback<>::Of<&UI_StageNew::OpenClouds>(this));
    }
}

void UI_StageNew::OnHide()
{
    StopAllRoutines();
    UIHelp::SetActive(*tBtQuickBattle, "Finger", false); // its routine would have
}

void UI_StageNew::OnPanelClose()
{
    UIBasicPanel::OnPanelClose();
    PopGiftManager::Instance().SetEnabled(false);
}

void UI_StageNew::OnFrame()
{
    StageWidgets::SpanDisplay(FR_Map->Active() ? *tMapChapterParent->GetAbove<ScrollView>() : Road());
    UpdateHangUpTime();
    if (checkNewbeeTimerAfterAnimation > 0) {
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
    RefreshStageSkip();
    RefreshSwitchRedPoint();
    CheckFingerNotGuiding(0.7f, 0);
}

/// Only stamina that has grown comes with a parameter.
void UI_StageNew::RefreshVit(Maybe<EventParam> param)
{
    if (param) {
        CheckShowThreeStar(_curSelectStageID);
    }
}

// --- a newcomer's first look

/// The comic lies just above the currencies while it plays. Where there is none, it has ended at once.
void UI_StageNew::PlayComic(int id, Callback<> ended)
{
    const Maybe<UI_Tips> tips = UI_Tips::Instance();
    const Maybe<ComicAnimation> comic = tips ? tips->GetComicAnimation() : nullptr;
    if (!comic) {
        ended();
        return;
    }
    const Ref<DepthGroup> frame = comic->GetNode().GetOrAdd<DepthGroup>();
    const int depth = frame->Depth();
    frame->SetDepth(Get<DepthGroup>("an_tr").Depth() + 1);
    tips->PlayComicAnimation(id, Callback<>(this, [frame, depth, ended] {
        frame->SetDepth(depth);
        AudioManager::Instance().PlayerBGMClip(kMapMusic);
        ended();
    }));
}

void UI_StageNew::OpenClouds()
{
    ShowView(true);
    RefreshMap();
    Node& clouds = *tMapChapterParent->Find("FR_OpenCloud");
    clouds.SetActive(true);
    UIHelp::RegEvent(*limitClick, "", Callback<Node&>(this, [this] { OnClickNewbeeCloudAnimation(); }));
    checkNewbeeTimerAfterAnimation = 0;
    for (const Animator::Clip& clip : clouds.Get<Animator>()->Clips()) {
        checkNewbeeTimerAfterAnimation += clip.length;
    }
}

void UI_StageNew::CheckStageNewGuide()
{
    NewbeeGuide::Instance().NewbeeGuideStageNew();
    limitClick->SetActive(false);
    UIHelp::SetActive(*tMapChapterParent, "FR_OpenCloud", false);
}

Routine UI_StageNew::DelayCheckStageNewGuide(float time)
{
    co_await Seconds(time);
    CheckStageNewGuide();
}

Routine UI_StageNew::DelayHideSweepFinger(float time)
{
    co_await Seconds(time);
    UIHelp::SetActive(*tBtQuickBattle, "Finger", false);
}

// --- the two views

void UI_StageNew::ShowView(bool map)
{
    FR_Map->SetActive(map);
    FR_Stage->SetActive(!map);
}

void UI_StageNew::ClickBack()
{
    if (FR_Map->Active()) {
        ShowView(false);
        ChangeStageTo(HangUpStage());
        return;
    }
    Close();
    if (std::exchange(GameConfige::Need_Load_ChooseMode, false)) {
        OpenScreen(UIID_NewMode);
    }
}

// --- normal and elite stages

bool UI_StageNew::IsElite() const { return _stageType == kElite; }

bool UI_StageNew::ModesAreOpen() const
{
    return NextStage() > GameDefines::OpenEliteStageId || StageRows::HasStar(GameDefines::OpenEliteStageId, 0);
}

int UI_StageNew::NextStage() const { return PlayerData::Instance().GetMaxPassStage(IsElite() ? kElite : kNormal); }

int UI_StageNew::HangUpStage() { return PlayerData::Instance().stageInfo->curHangUpStageID; }

void UI_StageNew::OnSwitchNormalClick()
{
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
    if (NextStage() != HangUpStage()) {
        PlayerData::Instance().stageInfo->curHangUpStageID = stage;
        NetManager::Instance().RequestChangeHangUp(stage);
    }
    if (FR_Map->Active()) {
        curDifficultyID = std::min(curDifficultyID, (StageRows::Chapter(stage) - 1) / StageRows::kChaptersOnPage);
        RefreshMap();
    }
}

void UI_StageNew::SetFrSwitchShow(bool isShowCommon)
{
    UIHelp::SetActive(*tFrSwitch, "BT_Normal/SP_Selected", isShowCommon);
    UIHelp::SetActive(*tFrSwitch, "BT_Normal/SP_UnSelected", !isShowCommon);
    UIHelp::SetActive(*tFrSwitch, "BT_Hard/SP_Selected", !isShowCommon);
    UIHelp::SetActive(*tFrSwitch, "BT_Hard/SP_UnSelected", isShowCommon);
    ClearMarks();
}

void UI_StageNew::RefreshSwitchRedPoint()
{
    UIHelp::SetActive(*tFrSwitch, "BT_Normal/SP_Notice", Util::BHaveNoGetChapterIdList(kNormal));
    UIHelp::SetActive(*tFrSwitch, "BT_Hard/SP_Notice", Util::BHaveNoGetChapterIdList(kElite));
}

// --- the player

void UI_StageNew::SetExp()
{
    constexpr float kLongest = 178, kEnds = 60; // of the bar
    const auto progress = StageRows::LevelProgress::OfPlayer();
    Node& level = Child("an_tl/FR_Level");
    UIHelp::UpdateSpriteWidth(level, "SP_EXPValue", ToInt(progress.Share() * kLongest + kEnds));
    UIHelp::UpdateLabelText(level, "LB_LV", ToText(PlayerData::Instance().Level));
    UIHelp::UpdateLabelText(
        level, "LB_EXP", Format("{0} / {1}", std::min(progress.gained, progress.span), progress.span));
}

/// The further elite fights that the player's grade allows.
void UI_StageNew::RefreshGradeIcon()
{
    constexpr int kRight = static_cast<int>(GradeType::AdventureChange);
    const float more = PlayerData::Instance().GetGradeParamByType(kRight);
    UIHelp::SetActive(*FR_Stage, "FR_Right", more > 0);
    if (const Maybe<const std::string> text = TableGradeRight::Instance().GetText(kRight)) {
        UIHelp::UpdateLabelText(*FR_Stage, "FR_Right/FR_RightTips/LB_Right", Format(*text, more));
    }
}
