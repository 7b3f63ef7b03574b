/*
 * Shows how a battle ended and leads the player out of it. The result arrives as an event at
 * StageAccount, which sorts out practice, a missing answer, the modes with pages of their own and
 * the tutorial before it fills the normal page through ShowResult. After that OnFrame drives
 * everything that takes time: the countdown to the back button, the queued sounds, and the timer
 * that refreshes the experience bar and may prompt about the next level. GameConfige::stageID
 * names the stage throughout, so it must keep its value until the player goes on.
 */
#include "screens/stages/UI_StageAccount.h"

#include "app/BattleScene.h"
#include "app/MainScene.h"
#include "battle/flow/Event_StageAccount.h"
#include "battle/flow/GameManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerTutorial.h"
#include "engine/input/TouchArea.h"
#include "engine/layout/Layout.h"
#include "engine/object/Clock.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "engine/widget/Widget.h"
#include "features/UnLockType.h"
#include "features/home/MainFastShowManager.h"
#include "features/items/GoodRules.h"
#include "net/requests/FightReport.h"
#include "net/requests/StageRequests.h"
#include "screens/room/WaysToGrow.h"
#include "screens/stages/StageRows.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "services/ResourceManager.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/LanguageTables.h"
#include "tables/social/TalkTables.h"
#include "tutorial/Guiding.h"
#include "tutorial/Lessons.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/RewardPopUps.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Items.h"
#include "ui/kit/Lists.h"
#include "ui/kit/Page.h"
#include "util/Device.h"
#include "util/Progress.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Costs.h"
#include "util/goods/ItemLook.h"
#include "util/goods/Items.h"
#include "util/text/Language.h"

namespace {

constexpr int kNextStage = 3004, kNextChapter = 3105, kLevelTooLow = 530462; // language texts
constexpr float kFanfare = 0.3f; // seconds until it sounds

/// Where such battles are begun.
EUIResID Origin()
{
    // Both the labels of the back buttons and the way back use this, so text and destination
    // agree. Game types without a case of their own belong to the stage map.
    switch (GameConfige::_gameType) {
    case GameType::Stage_Trial_Tower:
        return UIID_TrialTower;
    case GameType::Stage_Rescue:
        return UIID_RescueMode;
    case GameType::Stage_Daily:
        return UIID_DailyChallenge;
    default:
        return UIID_StageNew;
    }
}

void LeavePractice()
{
    if (GameConfige::stageID == GameDefines::NPC_Stage_ID) { // against a visitor
        ReturnFromBattle();
    } else {
        GameConfige::TIME_SCALE_ALWAYS_1 = true;
        MakePtr<MainScene>(UIID_MyRoomNew)->Load();
    }
}

void AdjustFormation()
{
    // Brings CurrentLevel up to Level before leaving, the value that HasUntoldLevel compares with
    // the reached level.
    PlayerLevel& player = PlayerLevel::Instance();
    player.CurrentLevel = player.Level;
    ReturnFromBattle(UIID_MyRoomNew);
}

// While this holds, the automatic steps wait: a tap on the background does nothing and UpdateTimer
// doesn't finish.
bool HasUntoldLevel() { return PlayerLevel::Instance().CurrentLevel < Util::GetReachedLevel(); }

/// It lies over the result.
bool ShowsReward()
{
    const Maybe<RewardPopUp> rewards = RewardPopUp::Instance();
    return rewards && rewards->Shows();
}

bool GaveUpWaiting()
{
    // A marker, not a duration. The exact comparison works because a float holds -2 without
    // rounding.
    constexpr float kNoAnswer = -2;
    const Maybe<GameManager> game = GameManager::Instance();
    return game && game->_forcePushAccountTimer == kNoAnswer;
}

Maybe<const DataStage> FollowingStage()
{
    const Maybe<const DataStage> stage = StageRows::Row(GameConfige::stageID);
    // A nextid below 1 ends the chain of stages. The result is null as well if the current or the
    // next row is missing, so callers need just one check.
    return stage && stage->nextid >= 1 ? StageRows::Row(stage->nextid) : nullptr;
}

}

// --- life

void UI_StageAccount::Initialize()
{
    _tWin = Ui("WinP");
    _tLose = Ui("Losep");
    _tBeStrongParent = Ui("Losep/2_GAIN_FRAME/FR_FailedTips");
    BindButtons();
    // OnFrame enables it again when the countdown in _goesOnIn runs out.
    Ui("WinP/BUTTONS/1").Get<TouchArea>()->SetEnabled(false); // until it can be seen
}

void UI_StageAccount::BindButtons()
{
    Ui("WinP/BUTTONS/1").Click([this] { BackToStage(); });
    Ui("WinP/BUTTONS/2").Click([this] { ClickedReFight(); });
    Ui("WinP/BUTTONS/2.5").Click([this] { BackToMain(); });
    Ui("WinP/BUTTONS/3").Click([this] { GoToNext(); });
    Ui("WinP/5_ToBattle/talk/BT_tobattle").Click([this] { BackToMain(); });
    Ui("WinP/10_bg/SP_BgMask").Click([this] {
        // The background goes on only after a victory and with no level left to tell; the button
        // above does so without these conditions.
        if (_bBattleWin && !HasUntoldLevel()) {
            GoToNext();
        }
    });
    Ui("Losep/BUTTONS/back").Click([this] { BackToStage(); });
    Ui("Losep/BUTTONS/2.5").Click([this] { BackToMain(); });
    Ui("Losep/BUTTONS/rePlay").Click([this] { ClickedReFight(); });
    Ui("Losep/BUTTONS/BT_Adjust").Click(&AdjustFormation);
    Ui("AN_BOTTOM_RIGHT/11_Photo").Click([] { OpenScreen(UIID_ChoosePhoto); });
    Ui("7_Retry/1").Click([] { LeavePractice(); });
    Ui("7_Retry/5").Click([] { Util::LoadPVEBattleScene(GameConfige::stageID); });
    Ui("8_Replay/1").Click([] { MakePtr<MainScene>(UIID_NewMode)->Load(); });
}

void UI_StageAccount::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    if (const Maybe<OpenStageAccountPrama> lesson = param.As<OpenStageAccountPrama>()) {
        // The lesson brings its own stage, which has to be in place before the lesson's result is
        // asked for.
        GameConfige::stageID = lesson->TutatialStageID;
        ClickResumeTuratial();
    }
    // These start hidden at each opening, whatever an earlier result has left visible.
    for (const char* path : { "WinP/BUTTONS/2", "WinP/BUTTONS/2.5", "Losep/BUTTONS/2.5", "WinP/5_ToBattle" }) {
        Ui(path).Hide();
    }
    PlayerProfile::Instance().CurScreenShotIndex = 1;
    // Results are heard only from here on.
    Listen<&UI_StageAccount::StageAccount>(EID_StageAccount);
}

void UI_StageAccount::OnPanelClose()
{
    Screen::OnPanelClose();
    // The pictures taken in the battle are dropped with the screen, so nothing may use them after
    // it closes.
    ResourceManager::Instance().ClearScreenShots();
}

void UI_StageAccount::OnFrame()
{
    constexpr float kNextFrame = 0.01f;
    // While a reward shows, the countdown can't drop below 0.01 and so doesn't end. With 0.02 left
    // and a frame of 0.016, it would reach 0.004 but is held at 0.01; the first such frame after
    // the reward has closed brings it to 0.
    const float least = ShowsReward() ? kNextFrame : 0; // a new level would cover it
    // The max stops the countdown at exactly 0, so the block runs once for each countdown. It uses
    // unscaled time and therefore also runs while the game's time is slowed or halted.
    if (_goesOnIn > 0 && (_goesOnIn = std::max(_goesOnIn - Clock::UnscaledDelta(), least)) <= 0) {
        Ui("WinP/BUTTONS/1").Get<TouchArea>()->SetEnabled(true);
        Util::CheckLevelup();
    }
    UpdateTimer();
    for (DelayedSound& next : _sounds) {
        // A sound plays in the frame in which its wait drops below 0.
        if ((next.wait -= Clock::Delta()) < 0) {
            AudioManager::Instance().play(next.sound);
        }
    }
    // Removes exactly the sounds that were just played, or they would play again in the next
    // frame. It is done after the loop because erasing inside it would upset the iteration.
    std::erase_if(_sounds, [](const DelayedSound& next) { return next.wait < 0; });
}

// --- which result it is

void UI_StageAccount::StageAccount(Maybe<EventParam> record)
{
    constexpr int kToTheMap = 812954;
    Ui("8_Replay").Hide();
    // The trial tower offers no way to the formation from its defeat view.
    Ui("Losep/BUTTONS/BT_Adjust").Show(GameConfige::_gameType != GameType::Stage_Trial_Tower);
    for (const char* path : { "WinP/BUTTONS/1/Label", "Losep/BUTTONS/back/Label" }) {
        Ui(path).Text(Origin() == UIID_StageNew ? Kit::Words(kToTheMap) : Kit::Words("返回"));
    }
    // Practice has no result to show, so this comes before the record is looked at.
    if (GameConfige::stageID == GameDefines::PracticeStageID) {
        Ui("7_Retry").Show();
        PlayAnimations();
        return;
    }
    // No record and a timer at its marker mean that the answer didn't come. The view for this case
    // has its own way out, to the hall, and a note that depends on whether a fight report was
    // lost.
    if (!record && GaveUpWaiting()) {
        Ui("8_Replay").Show()["LB_Kept"].Show(FightReport::HasLost());
        return;
    }
    const Maybe<Event_StageAccount> result = record.As<Event_StageAccount>();
    // ShowModeResult has to be called first, as it does the showing for its modes. What passes
    // this line is a result of an ordinary stage or of the tutorial.
    if (ShowModeResult(record) || !result) {
        return;
    }
    // Read later by the tap on the background and by UpdateTimer. The modes with their own pages
    // have returned above and don't touch it.
    _bBattleWin = result->win;
    if (!result->win) {
        MainFastShowManager::Instance().SetEliteStageLose(true);
    }
    if (GameConfige::_stageType() == StageType::Tutorial) {
        ShowTutorialResult(*result);
        return;
    }
    ShowResult(*result);
    // Starts the tweens only after the page is filled and the right parts are visible.
    PlayAnimations();
}

/// True for the modes that have views and records of their own.
bool UI_StageAccount::ShowModeResult(Maybe<EventParam> record)
{
    // Tower and daily challenge share one record type, so the record alone can't tell them apart;
    // the mode has to agree.
    const GameType mode = GameConfige::_gameType;
    const Maybe<Event_TrialTower> floor = record.As<Event_TrialTower>();
    const Maybe<Event_Rescue> rescue = record.As<Event_Rescue>();
    if (mode == GameType::Stage_Trial_Tower && floor) {
        // Tower and rescue appear after one second, the daily challenge at once.
        StartRoutine(DelayShwoTrial(1, *floor));
    } else if (mode == GameType::Stage_Rescue && rescue) {
        StartRoutine(DelayShowRescue(1, *rescue));
    } else if (mode == GameType::Stage_Daily && floor) {
        ShowDailyChallenge(*floor);
    }
    // Judged by the mode alone. A record of another type shows nothing, but still doesn't fall
    // through to the page for stages.
    return mode == GameType::Stage_Trial_Tower || mode == GameType::Stage_Rescue || mode == GameType::Stage_Daily;
}

// The common end for the three modes. The stage's victory view is hidden even after a win, because
// each mode has its own page for that; the defeat view is shared.
void UI_StageAccount::ShowOutcome(bool win)
{
    // Assigning replaces whatever was still queued from an earlier result.
    _sounds = { { kFanfare, win ? AudioFile::Tomato_Ready : AudioFile::Tomato_Jump } };
    _tWin.Hide();
    _tLose.Show(!win);
    ShowDefeat();
    Ui("Losep/BUTTONS").Get<Layout>()->Reposition();
    CheckToBeStrong(win);
    PlayAnimations();
}

// --- the result of a stage

void UI_StageAccount::ShowResult(const Event_StageAccount& result)
{
    // Has to come before ShowStars, which appends its sounds to this list; set later, it would
    // throw them away.
    _sounds = { { kFanfare, result.win ? AudioFile::Tomato_Ready : AudioFile::Tomato_Jump } };
    _tWin.Show(result.win);
    _tLose.Show(!result.win);
    ShowAwards(result);
    ShowStars(result.stageScore);
    ShowDefeat();
    ShowDefeatTip();
    ShowExp();
    // GetFinallyLevel also writes the label of this button, so after a defeat the && leaves the
    // label alone.
    const bool goesOn = Ui("WinP/BUTTONS/3").Show(result.win && GetFinallyLevel()).Shown();
    // The back button changes its picture when the button for the next stage stands beside it.
    Ui("WinP/BUTTONS/1").Picture(goesOn ? "ui-btn-teal" : "ui-btn");
    // The rows are laid out after the buttons have been shown or hidden, so that they are arranged
    // by what is visible now.
    Ui("WinP/BUTTONS").Get<Layout>()->Reposition();
    Ui("Losep/BUTTONS").Get<Layout>()->Reposition();
    ShowPhotos();
    CheckToBeStrong(result.win);
    if (Util::BGuidingType(Lessons::kFirstStage)) {
        TellTutorial(result.win);
    }
}

/// The first victory brings what the stage promises, a later one what the server drew.
void UI_StageAccount::ShowAwards(const Event_StageAccount& result)
{
    IntLists awards;
    // A later victory lists the drawn items as they came, without the festival bonus that
    // FirstPassAwards adds. A first victory on an unknown stage leaves the list empty.
    if (!result.isFirstPass) {
        for (const auto& [item, count] : result.sweepAwardList) {
            awards.push_back({ item, count });
        }
    } else if (const Maybe<const DataStage> stage = StageRows::Row(GameConfige::stageID)) {
        awards = StageRows::FirstPassAwards(*stage);
    }
    Ui("WinP/2_GAIN_FRAME/FR_ItemNull").Hide();
    Ints won;
    // Both branches above build entries of two numbers, so at(0) finds an item id in each.
    std::ranges::transform(awards, std::back_inserter(won), [](const Ints& award) { return award.at(0); });
    GoodRules::TellOfFullCells(won);
    FillAwards(Ui("WinP/2_GAIN_FRAME/FR_ItemList"), awards);
}

// Shared by the stage page and the daily challenge, which pass in their own list of cells.
void UI_StageAccount::FillAwards(View cells, const IntLists& awards)
{
    Kit::Fill(cells, Util::GetRewards(awards), [](View cell, const TableItem::Reward& reward) {
        Kit::ShowItem(cell, static_cast<int>(reward.item->id));
        cell["LB_Num"].Show().Text("X" + Util::PetMoneyConvert(reward.num));
    });
}

void UI_StageAccount::ShowStars(const Ints& score)
{
    // Each sound belongs to the place of a star, not to the count of stars won.
    constexpr DelayedSound kSounds[]
        = { { 1.1f, AudioFile::Tomato_Move }, { 1.4f, AudioFile::Pick_Weapon }, { 1.7f, AudioFile::Pick_Buff } };
    size_t won = 0;
    // Stops at the shorter of the two lists, so neither a short score nor one with more than three
    // entries reads past an end.
    for (size_t i = 0; i < std::min(score.size(), std::size(kSounds)); ++i) {
        if (score[i] > 0) {
            ++won;
            _sounds.push_back(kSounds[i]);
        }
    }
    const View stars = Ui("WinP/3_WIN_LOSE_STAGE/FR_Stars");
    for (size_t i = 0; i < stars.GetNode().ChildCount(); ++i) {
        // The pictures light up from the left by count. A score of 1, 0, 1 plays the sounds at 1.1
        // and 1.7 seconds and lights the first two stars.
        stars.GetNode().Child(i)->SetActive(i < won);
    }
}

// The picture comes from the language table, so the word fits the player's language.
void UI_StageAccount::ShowDefeat() { _tLose.Picture(TableMutiLanguage::SpriteOf("Word_RETRY")); }

void UI_StageAccount::ShowDefeatTip()
{
    // An unknown stage leaves the tip as it was.
    if (const Maybe<const DataStage> stage = StageRows::Row(GameConfige::stageID)) {
        _tLose["Label_Tip"].Text(Kit::Words(stage->defeat_string_id));
    }
}

/// A level that is earned but not told yet shows already, with a full bar.
void UI_StageAccount::ShowExp()
{
    constexpr float kLongest = 240, kEnds = 60; // of the bar
    const PlayerLevel& player = PlayerLevel::Instance();
    const LevelProgress progress = TableExp::Instance().ProgressAt(player.Level, player.Exp);
    // The test on span keeps a level without a span from counting as earned, since 0 >= 0 would
    // hold there.
    const bool earned = progress.span > 0 && progress.gained >= progress.span;
    const bool daily = GameConfige::_gameType == GameType::Stage_Daily;
    // The daily challenge has its own frame for the bar, built with the same names below it.
    const View frame = (daily ? Kit::PageNode(GetNode(), "WinDailyChallenge") : _tWin)["1_EXP_FRAME"];
    // The ends are always drawn: a share of 0 gives a width of 60, one half gives 180 and a full
    // bar 300.
    frame["SP_EXP"].Get<Sprite>()->SetWidth(progress.Share() * kLongest + kEnds);
    frame["SP_EXP/EXP_Label"].Text(progress.Text());
    // The bool adds 0 or 1, so level 7 with a full bar reads as 8.
    frame["SP_EXP/SP_LV_bg1/Label"].Number(player.Level + earned);
}

void UI_StageAccount::ShowPhotos()
{
    const size_t photos = Util::temp_chaptured_texs.size();
    // Offered only if there are pictures, and not after stage 1.
    const View button = Ui("AN_BOTTOM_RIGHT/11_Photo").Show(photos > 0 && GameConfige::stageID != 1);
    button["Label_num"].Text(Format("x{0}", photos));
}

// Tells whether a stage follows, and on the way writes the label of the button that leads there.
// Call it before that button is seen.
bool UI_StageAccount::GetFinallyLevel()
{
    const Maybe<const DataStage> stage = StageRows::Row(GameConfige::stageID);
    if (const Maybe<const DataStage> next = FollowingStage()) {
        // A following stage implies a current one, so stage needs no check here. The wording
        // differs when the next stage opens a new chapter.
        const int text = next->chapter == stage->chapter ? kNextStage : kNextChapter;
        _tWin["BUTTONS/3/Label"].Text(Kit::Words(text, next->chapter));
    }
    return stage && stage->nextid >= 1;
}

/// The first lesson leads on to the next stage only, and ends with a defeat.
void UI_StageAccount::TellTutorial(bool win)
{
    if (win) {
        Ui("WinP/BUTTONS").Get<Widget>()->SetAlpha(1);
        Ui("WinP/BUTTONS/1").Get<TouchArea>()->SetListening(false);
        // Sent when the buttons are already visible and set, so the lesson that hears of it finds
        // them ready.
        EventManager::Instance().SendEvent(EID_NewbeeBattleAccount);
    } else {
        Preferences::SetInt("NEWBEE_IS_DONE", 1);
        NewbeeGuide::Instance().ClearTriggers();
        NewbeeGuide::Instance().EndGuideBigStep();
    }
}

void UI_StageAccount::CheckToBeStrong(bool win)
{
    // Decides whether the tips are visible; the check below reads what it has set.
    WaysToGrow::AfterStage(_tBeStrongParent, win);
    if (_tBeStrongParent.Shown()) {
        StartRoutine(DelayShowBg());
    }
}

Routine UI_StageAccount::DelayShowBg()
{
    co_await Seconds(0.1f);
    _tLose["10_bg"].Hide();
    _tLose["10_bg"].Show();
}

Routine UI_StageAccount::ShowDialogTips(float seconds)
{
    constexpr int kAfterBattle = 2;
    // The stage is read after the wait, so the lines belong to whatever stageID holds by then.
    co_await Seconds(seconds);
    const auto lines = TableDialog::Instance().GetDialogListByStageId(GameConfige::stageID, kAfterBattle);
    if (GameConfige::isStageFirst && !lines.empty()) {
        UI_Tips::Instance()->StartDialog(std::vector<Maybe<const DataDialog>>(lines.begin(), lines.end()), {});
    }
}

// --- motion

/// The first lesson points at the buttons, which therefore stay where they are.
void UI_StageAccount::PlayAnimations()
{
    // Starts the timer that UpdateTimer advances, so each call also begins a new round of
    // refreshing the bar.
    animationTimer = 0;
    const bool pointedAt = Util::BGuidingType(Lessons::kFirstStage);
    for (const Ref<Tween>& tween : GetNode().AllBelow<Tween>(false)) {
        // During the first lesson two kinds of tween are left out: those on nodes named BUTTONS
        // and those on the screen's own node, which would move everything below it.
        if (!pointedAt || (tween->GetNode().Name() != "BUTTONS" && &tween->GetNode() != &GetNode())) {
            tween->Restart();
        }
    }
}

/// The server's word on experience and level may come a moment after the result.
void UI_StageAccount::UpdateTimer()
{
    // Below 0 means that the work is done; PlayAnimations sets it going again.
    if (animationTimer < 0) {
        return;
    }
    // Refreshed every frame until the timer ends, so a late change to level or experience still
    // reaches the bar.
    ShowExp();
    animationTimer += Clock::Delta();
    // The time is a minimum. With a level untold or a reward on view, the timer goes on past it
    // and this is tried again in the next frame.
    if (animationTimer >= Def_AnimationTime && !HasUntoldLevel() && !ShowsReward()) { // they may lead home
        // Set before the prompt, so that the prompt comes once and not in every frame.
        animationTimer = -1;
        if (_bBattleWin && !Util::IsSceneLoading()) {
            PromptForLevel();
        }
    }
}

/// Sends a player whose level is too low for the next stage to the ranked fights, where they are open and no lesson is
/// about to begin.
void UI_StageAccount::PromptForLevel()
{
    constexpr int kStageBeforeSweepLesson = 22;
    const Maybe<const DataStage> next = FollowingStage();
    // The sweep lesson is due if it isn't finished, stage 22 has been won and the stamina covers
    // one normal fight. Then the prompt holds back, as it would lead the player away from it.
    const bool lessonWaits = !PlayerTutorial::Instance().isNewbeeFinished(Lessons::kSweep)
        && StageRows::HasStar(kStageBeforeSweepLesson, 0)
        && PlayerHome::Instance().vitCount >= StageRows::StaminaCost(StageRows::kNormal);
    // Without a following stage there is no level to fall short of, so the last stage brings no
    // prompt.
    if (next && !lessonWaits && PlayerLevel::Instance().Level < next->unlockLevel
        && Util::IsUnlockFunction(UnLockType::Rank)) {
        Util::ShowNewBeeYesNo(Kit::Words(kLevelTooLow), [] { ReturnFromBattle(UIID_RankFight); });
    }
}

// --- the ways out

void UI_StageAccount::GoToNext()
{
    // Clicks during the countdown are ignored, so the player can't leave before the check for a
    // new level has run.
    if (_goesOnIn > 0) {
        return;
    }
    const Maybe<const DataStage> next = FollowingStage();
    if (!next) {
        BackToStage();
    } else if (PlayerLevel::Instance().Level < next->unlockLevel) {
        // The player stays on the result and is told the level needed; nothing has been changed at
        // this point.
        StageRows::TellLockedLevel(*next);
    } else {
        // From here on stageID means the next stage. The server is told of the move before the
        // stage map opens.
        GameConfige::stageID = static_cast<int>(next->id);
        NetManager::RequestChangeHangUp(GameConfige::stageID);
        ReturnFromBattle(UIID_StageNew);
    }
}

void UI_StageAccount::BackToStage()
{
    // Only ever switches the flag on: a return to another mode leaves a flag that is already set.
    GameConfige::StageBattleToOld |= Origin() == UIID_StageNew;
    ReturnFromBattle(Origin());
}

void UI_StageAccount::BackToMain() { ReturnFromBattle(); }
// Loads the battle again with stageID as it stands, so the same stage is fought.
void UI_StageAccount::ClickedReFight() { MakePtr<BattleScene>()->Load(); }

Routine UI_StageAccount::backToMain()
{
    constexpr float kWait = 6;
    co_await Seconds(kWait);
    // Goes where the back button goes after six seconds, unlike BackToMain with its capital
    // letter, which leaves at once and names no screen.
    BackToStage();
}
