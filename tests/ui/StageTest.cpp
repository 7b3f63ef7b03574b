/*
 * Plays through the stage screens with the server's answers written by hand: the road of stages,
 * the map of chapters, details, sweeps, chests, the result and the hall. The fixture sets up a
 * player whose lessons and comics are done, and each test adds passed stages before it opens a
 * screen. Going to a stage sends kStages, which Walk answers with the stage that was asked for.
 * Walk also empties the list of sent requests, so a later look at Sent shows only what came after
 * it.
 */
#include "battle/flow/Event_StageAccount.h"
#include "core/events/Battle.h"
#include "engine/controls/ScrollView.h"
#include "engine/widget/Sprite.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/shops/VipTables.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/View.h"

namespace {

constexpr int kStages = 2034, kChapterChest = 2193, kSweep = 2196, kCounts = 2610, kBuyFight = 2623; // actions
const std::string kBottom = "an_center/FR_Stage/FR_Main/FR_Bottom/";
const std::string kDetail = "an_center/FR_Detail/";
const std::string kOkay = "UI_Tips/AN_CENTER/Fr_OkayCancel/BT_Okay";

class StageTest : public TestClient {
protected:
    StageTest()
    {
        MeetPlayer();
        player.InitStageInfo();
        for (const int guide : { 3100, 3250, 3450, 3600, 4400 }) { // of the map
            player.SetNewbeeFinish(guide);
        }
        for (const int comic : { 10, 11, 12 }) {
            player.SetNewbeeFlagBitDone(comic);
        }
        player.lastVitTime = Util::GetCurrentDateTime();
        // Both are static and outlive a test. A stageID of 0 lets a test see whether a battle was
        // begun.
        GameConfige::_gameType = GameType::Stage_tree;
        GameConfige::stageID = 0;
    }

    // Both ends are included, and each stage gets the same stars. Without stars given, all three
    // are won.
    void Pass(int first, int last, const Ints& stars = { 1, 1, 1 })
    {
        for (int id = first; id <= last; ++id) {
            player.UpdateStage(id, stars, 0, 0, 0);
        }
    }
    /// The server puts the player where the screen has asked to; returns that stage.
    int Walk()
    {
        const int stage = Fields(kStages).Get<int>("hangUpStageID");
        Reply(kStages, { { "Children_2", ActionParam::List { { { "StageID", stage } } } } });
        Step(0.1f);
        Sent();
        return stage;
    }
    void Fought(int stage, int fights, int bought = 0)
    {
        // These are totals for the day, not additions, so a later call may also lower them.
        Push(kCounts, { { "stageId", stage }, { "fightSweepCount", fights }, { "eliteBuyCount", bought } });
        Step();
    }
    static void Tell(const Event_StageAccount& result)
    {
        // Sends a copy, so a test can change its own result and tell it again. The screen that
        // listens has to be open by then.
        EventManager::Instance().SendEvent(EID_StageAccount, MakePtr<Event_StageAccount>(result));
        Step(0.1f);
    }
    static std::string Island(int stage) { return Format("an_center/FR_Stage/FR_Select/Scollview/grid/{0}/", stage); }
    static std::string Chapter(int place) { return Format("an_center/FR_Map/Scollview/grid/FR_Chapter_{0}/", place); }
    static std::string Picture(const std::string& path) { return At(path).Get<Sprite>()->SpriteName(); }

    PlayerData& player = PlayerData::Instance();
};

}

TEST_F(StageTest, TheRoadEndsAtTheNextStageAndTheMapLeadsBack)
{
    // Two stars each, with the second target missed. Star 2 still shows on the island, since stars
    // are counted there and not tied to a target.
    Pass(1, 8, { 1, 0, 1 });
    Open(UIID_StageNew);
    // Eight stages are passed, so the screen asks to go to the ninth.
    EXPECT_EQ(Walk(), 9);
    EXPECT_FALSE(Visible("an_left/FR_Switch"));
    // A chapter has six stages, so stage 8 is the second of chapter 2, and stage 12 is its last,
    // with the boss.
    EXPECT_EQ(Text(Island(8) + "LB_Stage"), "2-2");
    EXPECT_TRUE(Visible(Island(8) + "FR_Stars/SP_Star_2"));
    EXPECT_FALSE(Visible(Island(8) + "FR_Stars/SP_Star_3"));
    EXPECT_TRUE(Visible(Island(12) + "FR_Boss"));
    EXPECT_EQ(Picture(Island(9) + "SP_Button"), "UI_NewStyle_Stage_Now");

    Click(Island(10) + "SP_Button"); // locked
    Click(Island(9) + "SP_Button"); // selected already
    EXPECT_TRUE(Sent().empty());
    Click(Island(7) + "SP_Button");
    EXPECT_EQ(Walk(), 7);
    EXPECT_EQ(Picture(Island(9) + "SP_Button"), "UI_NewStyle_Stage_Finished");

    Click(kBottom + "BT_Map");
    // Six passed stages with two stars each give 12 of 18.
    EXPECT_EQ(Text(Chapter(1) + "FR_Unlock/LB_Title/FR_ChapterTips/FR_Stars/LB_Stars"), "12/18");
    EXPECT_TRUE(Visible(Chapter(1) + "FR_Unlock/LB_Title/FR_ChapterTips/red_notice_obj"));
    EXPECT_TRUE(Visible(Chapter(2) + "FR_Now"));
    // A locked chapter leaves the map open, so the next click can still choose chapter 1.
    Click("an_center/FR_Map/Scollview/grid/FR_Chapter_3");
    EXPECT_TRUE(Visible(Chapter(3) + "FR_Locked"));
    Click("an_center/FR_Map/Scollview/grid/FR_Chapter_1");
    // A chapter that is passed in full leads to its last stage.
    EXPECT_EQ(Walk(), 6); // all are passed
    EXPECT_EQ(At(Island(2) + "SP_Button").Parent()->Position().x, 161);
}

/// Without the comic the clouds open at once, and the screen must not stay blocked.
TEST_F(StageTest, ANewcomerBeginsOnTheMapOfChapters)
{
    // The fixture's player has the lessons behind him and would not see the newcomer's way, so he
    // is given up for a new one. From here on the test asks for the instance again.
    PlayerData::Release();
    MeetPlayer(1, false);
    PlayerData::Instance().InitStageInfo();
    Open(UIID_StageNew);
    EXPECT_EQ(std::ranges::count(Sent(), kStages), 2); // onto stage 1, then to the next one to play
    EXPECT_TRUE(Visible("an_center/LimitDragClick"));
    Step(6); // the comic
    Walk();
    Step(0.3f);
    Click("an_center/FR_Map/Scollview/grid/FR_Chapter_1");
    EXPECT_TRUE(Visible(Island(1) + "FR_Progress"));
}

TEST_F(StageTest, TheDetailsStepThroughTheStagesAndGuardTheBattle)
{
    Pass(1, 3, { 1, 1, 0 });
    Open(UIID_StageNew);
    Walk();
    Click(kBottom + "BT_Battle");
    Shot("stage-detail.png");
    const std::string rewards = kDetail + "FR_Bg/SP_Area_2";
    const auto amount = [&](const char* cell) { return View(At(rewards))[cell]["LB_Num"].Get<Label>()->Text(); };
    EXPECT_EQ(Text(kDetail + "FR_Target_3/FR_Unfinished/LB_Target"), "打坏1块木板");
    EXPECT_EQ(amount("2"), "x300"); // gold comes last
    // Stage 4 is the next to play, so there is nothing further to step to.
    EXPECT_FALSE(Visible(kDetail + "FR_Arrow/SP_Arrow_Right"));
    Click(kDetail + "FR_Arrow/SP_Arrow_Left");
    EXPECT_TRUE(Visible(kDetail + "FR_Target_2/FR_Finished"));
    EXPECT_TRUE(Visible(kDetail + "FR_Bg/LB_TitlerRate"));
    EXPECT_EQ(amount("0"), "");
    Click(kDetail + "FR_Bg/SP_Close");
    // The details were left at stage 3, and closing them sends the player there.
    EXPECT_EQ(Walk(), 3);

    Click(kBottom + "BT_Battle");
    // All 99 fights of the day are used, so the start button must do nothing. At 98 one is left.
    Fought(3, 99);
    EXPECT_EQ(Text(kDetail + "FR_Bg/LB_TitlerCount"), "今日剩余 0/99");
    Click(kDetail + "BT_Start");
    Fought(3, 98);
    player.vitCount = 6;
    Click(kDetail + "BT_Start"); // the player is too weak, and is asked
    // Still 0 because the battle waits for the answer; only the okay sets the stage.
    EXPECT_EQ(GameConfige::stageID, 0);
    Click(kOkay);
    EXPECT_EQ(GameConfige::stageID, 3);
}

TEST_F(StageTest, SweepsNeedThreeStarsFightsAndStamina)
{
    Pass(1, 1);
    Pass(2, 2, { 1, 1, 0 });
    player.SetNewbeeFinish(5600); // the lesson of sweeps
    const auto param = MakePtr<UIStageNewOpenParam>();
    // Leads to stage 1, the only one with three stars, instead of stage 3, which would be next.
    param->skipToSweep = true;
    Open(UIID_StageNew, param);
    EXPECT_EQ(Walk(), 1);
    EXPECT_TRUE(Visible(kBottom + "BT_QuickBattle/red_notice_obj"));
    Click(kBottom + "BT_QuickBattle");

    // 90 of 99 fights leave nine, too few for the large sweep. At 89 ten are left and the button
    // works.
    Fought(1, 90);
    EXPECT_TRUE(Visible(kDetail + "BT_QuickBattleAll/SP_ButtonNull"));
    Click(kDetail + "BT_QuickBattleAll");
    EXPECT_TRUE(Sent().empty());
    Click(kDetail + "BT_QuickBattle");
    EXPECT_EQ(Fields(kSweep).Get<int>("sweepAll"), 0);
    Fought(1, 89);
    Click(kDetail + "BT_QuickBattleAll"); // the first is still under way
    Reply(kSweep, {});
    Click(kDetail + "BT_QuickBattleAll");
    // Three clicks but two requests: the one made before the reply is swallowed.
    EXPECT_EQ(Sent(), (std::vector { kSweep, kSweep }));
    EXPECT_EQ(Fields(kSweep).Get<int>("sweepAll"), 1);

    Click(kDetail + "FR_Arrow/SP_Arrow_Right");
    EXPECT_TRUE(Visible(kDetail + "BT_Start")); // a star is missing there
    Click(kDetail + "FR_Arrow/SP_Arrow_Left");
    // Ten fights are left. At 6 stamina each, which was just enough for one battle in the test
    // above, they take 60, so 59 falls one short.
    player.vitCount = 59;
    Click(kDetail + "BT_QuickBattleAll");
    EXPECT_TRUE(Sent().empty());
}

TEST_F(StageTest, EliteStagesOpenAfterTheLastNormalOneAndSellFurtherFights)
{
    Pass(1, GameDefines::OpenEliteStageId);
    // Elite stages have numbers of their own from 9001 on, so passing one leads to 9002.
    Pass(9001, 9001);
    player.VIPLevelNew = 1; // may buy one fight
    PlayerWallet::Instance().RmbDiamond = 1000;
    Open(UIID_StageNew);
    Walk();
    Click("an_left/FR_Switch/BT_Hard");
    EXPECT_EQ(Walk(), 9002);
    Click("an_center/FR_Stage/FR_Select/Scrollview_Hard/grid/9001/SP_Button");
    Walk();
    Click(kBottom + "BT_QuickBattle");
    // Three fights at 12 each.
    EXPECT_EQ(Text(kDetail + "BT_QuickBattleAll/FR_Cost/LB_Cost"), "x36");

    Fought(9001, 3);
    // The three free fights are used; the price now stands for the single one that can be bought.
    EXPECT_EQ(Text(kDetail + "BT_QuickBattleAll/FR_Cost/LB_Cost"), "x12");
    EXPECT_TRUE(Visible(kDetail + "BT_QuickBattle/SP_Button"));
    Click(kDetail + "BT_QuickBattle");
    Click(kOkay);
    EXPECT_EQ(Sent(), std::vector { kBuyFight });
    Reply(kBuyFight, { { "stageId", 9001 }, { "fightSweepCount", 3 }, { "eliteBuyCount", 1 } });
    Step();
    // With three fights and one bought, one more is left. The number behind the stroke stays at 3.
    EXPECT_EQ(Text(kDetail + "FR_Bg/LB_TitlerCount"), "今日剩余 1/3");

    // The bought fight is used as well, and VIP level 1 allows no second. The okay therefore opens
    // the VIP screen and sends no purchase.
    Fought(9001, 4, 1);
    Click(kDetail + "BT_QuickBattle");
    Click(kOkay); // to the next VIP level
    EXPECT_TRUE(Sent().empty());
    Close(UIID_VipNew);
    // As many as any VIP level allows. With all of these bought and used there is nothing more to
    // offer, so the button turns grey.
    const int most = TableVIPNew::Instance().GetMaxStageCountVipLevel();
    Fought(9001, 3 + most, most);
    EXPECT_TRUE(Visible(kDetail + "BT_QuickBattle/SP_ButtonNull"));
}

TEST_F(StageTest, ARefusedWalkLeavesTheRoadWhereThePlayerStands)
{
    // Answers the walk with an error and no stage, then drops what has been sent.
    const auto refuse = [this] {
        Reply(kStages, {}, PackageHead::kUnreadable);
        Step(0.1f);
        Sent();
    };
    Pass(1, GameDefines::OpenEliteStageId);
    Open(UIID_StageNew);
    const int stage = Walk();
    Click("an_left/FR_Switch/BT_Hard");
    refuse();
    // The player's own record must not run ahead of the server: the stage, the chosen road and the
    // mark all stay as they were.
    EXPECT_EQ(player.stageInfo->curHangUpStageID, stage);
    EXPECT_TRUE(Visible("an_left/FR_Switch/BT_Normal/SP_Selected"));
    EXPECT_EQ(Picture(Island(stage) + "SP_Button"), "UI_NewStyle_Stage_Now");

    Click(kBottom + "BT_Map");
    Click("an_center/FR_Map/Scollview/grid/FR_Chapter_3");
    // The road of chapter 3 shows before the answer, beginning with stage 13. The refusal has to
    // bring back the old one.
    EXPECT_TRUE(Visible(Island(13) + "SP_Button"));
    refuse();
    EXPECT_EQ(Picture(Island(stage) + "SP_Button"), "UI_NewStyle_Stage_Now");
}

TEST_F(StageTest, AChestIsClaimedOnceItsStarsAreWon)
{
    Pass(1, 3);
    Open(UIID_StageNew);
    Walk();
    const std::string bar = "an_center/FR_Stage/FR_Chest/", chest = "an_center/FR_GiftDetail/";
    // Three stages with three stars each give 9 of 18. The second chest asks for 12 and stays
    // shut.
    EXPECT_EQ(Text(bar + "LB_StarNum"), "9/18");
    EXPECT_EQ(At(bar + "SP_Value").Get<Sprite>()->Width(), 335);
    EXPECT_EQ(Text(bar + "FR_Gift_3/SP_Display/FR_Item/LB_Num"), "X20"); // the pieces rank above gold and diamonds

    Click(bar + "FR_Gift_2/SP_Gift");
    EXPECT_EQ(Text(chest + "SP_Star/Label"), "9/12");
    EXPECT_FALSE(Visible(chest + "Claim/BT_Get"));
    Click(chest + "FR_Bg/SP_Close");
    Click(bar + "FR_Gift_1/SP_Gift");
    Click(chest + "Claim/BT_Get");
    // The server counts chests from 0, the screen from 1.
    EXPECT_EQ(Fields(kChapterChest).Get<int>("index"), 0);
    // The first number in "1,0,0" marks the first chest as claimed.
    Reply(kChapterChest,
        { { "Children_1", ActionParam::List { { { "id", 1 }, { "star", "1,0,0" }, { "stageType", 1 } } } } });
    Step();
    EXPECT_EQ(Picture(bar + "FR_Gift_1/SP_Gift"), "UI_NewStyle_Gift_1_open");
    Click(bar + "FR_Gift_1/SP_Gift");
    EXPECT_TRUE(Visible(chest + "Claim/BT_Finish"));
    EXPECT_FALSE(Visible(chest + "Claim/BT_Get"));
}

TEST_F(StageTest, TheResultLeadsOnOnlyAfterAVictory)
{
    // The last stage of chapter 1, so the button for going on names the second chapter.
    GameConfige::stageID = 6;
    player.Level = player.CurrentLevel = 13;
    UIFactory::Instance().PushGamePanel(UIID_StageAccount);
    Event_StageAccount result;
    result.stageScore = { 0, 0, 0 };
    Tell(result);
    Step(0.3f);
    EXPECT_TRUE(Visible("Losep"));
    EXPECT_TRUE(Visible("Losep/2_GAIN_FRAME/FR_FailedTips"));
    EXPECT_FALSE(Visible("WinP"));

    result.win = result.isFirstPass = true;
    result.stageScore = { 1, 0, 1 };
    Tell(result);
    Step(0.3f);
    // The buttons wait for the result to play out: at 0.3 seconds a click does nothing, at 1.6 it
    // has to work.
    Click("WinP/BUTTONS/3"); // too soon
    EXPECT_TRUE(Sent().empty());
    Step(1.3f);
    Shot("result-won.png");
    const std::string gold = "WinP/2_GAIN_FRAME/FR_ItemList/Scrollview/grid/0/LB_Num";
    EXPECT_FALSE(Visible("Losep"));
    EXPECT_TRUE(Visible("WinP/3_WIN_LOSE_STAGE/FR_Stars/1"));
    EXPECT_FALSE(Visible("WinP/3_WIN_LOSE_STAGE/FR_Stars/2"));
    EXPECT_EQ(Text(gold), "X400");
    EXPECT_EQ(Text("WinP/1_EXP_FRAME/SP_EXP/EXP_Label"), "490 / 670");
    EXPECT_EQ(Text("WinP/BUTTONS/3/Label"), "第2章");

    // A repeated victory pays what the award list says, 20, in place of the 400 for the first
    // pass.
    result.isFirstPass = false;
    result.sweepAwardList = { { 80001, 20 } };
    player.Level = 3; // stage 7 asks for 4
    Tell(result);
    EXPECT_EQ(Text(gold), "X20");
    // The level is too low for stage 7, so the same button sends nothing until the level is
    // raised.
    Click("WinP/BUTTONS/3");
    EXPECT_TRUE(Sent().empty());
    player.Level = 13;
    Click("WinP/BUTTONS/3");
    EXPECT_EQ(Fields(kStages).Get<int>("hangUpStageID"), 7);
}

TEST_F(StageTest, TheHallPointsToNewsOutOfViewAndLeadsToTheRoad)
{
    const std::string street = "AN_CENTER/ScrollView/Builds/";
    player.Level = 12;
    // The season is already over, so opening the hall has to set a new end, more than 13 days
    // ahead.
    player.SeasonEndTime = Util::GetCurrentDateTime().AddHours(-1);
    Pass(1, 8);
    Open(UIID_NewMode);
    EXPECT_GT(player.SeasonEndTime, Util::GetCurrentDateTime().AddDays(13));
    EXPECT_EQ(Text(street + "BT_Adventure/FR_Flag/LB_Stage"), "2-2"); // the last one passed
    EXPECT_TRUE(Visible(street + "BT_Adventure/RedPoint"));
    // At level 12 the building is still locked and names level 14.
    EXPECT_EQ(Text(street + "trialMode/FR_BuildLocked/LB_LockedNew"), "14级解锁");
    EXPECT_FALSE(Visible(street + "BT_WorldBoss"));
    EXPECT_FALSE(Visible("AN_LEFT/FR_LeftArrow"));
    const Node& shortcuts = At("AN_TOP_RIGHT/FR_NoticeList/gird");
    // A set keeps equal values once, so the sizes agree only if no two shortcuts share a place.
    std::set<float> places;
    for (size_t i = 0; i < shortcuts.ChildCount(); ++i) {
        places.insert(shortcuts.Child(i)->Position().x);
    }
    EXPECT_EQ(places.size(), shortcuts.ChildCount()) << "none moves when another one goes";

    // Scrolls to the far end, which leaves the news at BT_Adventure out of view on the left.
    At("AN_CENTER/ScrollView").Get<ScrollView>()->SetDragAmount(1, 0);
    Step();
    // The arrow is expected after the tick of a second, so the test sends one instead of waiting.
    EventManager::Instance().SendEvent(EID_SecondTicking);
    Step(0.1f);
    Click("AN_LEFT/FR_LeftArrow/RedPoint");
    // The click has scrolled back, the news is in view again, and the arrow has nothing left to
    // point to.
    EXPECT_FALSE(Visible("AN_LEFT/FR_LeftArrow"));
    Click(street + "BT_Adventure");
    EXPECT_EQ(Top(), UIID_StageNew);
}
