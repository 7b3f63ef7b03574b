#include "core/player/PlayerLevel.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/StageRecords.h"
#include "engine/widget/Sprite.h"
#include "screens/room/RoomUnit.h"
#include "screens/stages/StageRows.h"
#include "settings/Animals.h"
#include "standin/Rewards.h"
#include "tests/journey/Journey.h"
#include "tutorial/Lessons.h"
#include "tutorial/NewBeeFingerManager.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Items.h"
#include "util/Shortcuts.h"
#include "util/battle/BattleStart.h"

class NextStageJourney : public Journey {
protected:
    // The stage as the client holds it, which may differ from the stage that was last fought.
    static int Standing() { return PlayerStages::Instance().stageInfo->curHangUpStageID; }

    // Leaves the newcomer at the result of stage 1 with its buttons in place. Whatever has to
    // happen before those buttons arrive goes into atTheResult, which runs straight after the win.
    void WinTheFirstStage(int experience = 0, const std::function<void()>& atTheResult = [] { })
    {
        StartAsNewcomer();
        Open(UIID_StageNew);
        Wait(4); // the clouds part
        // The chapters don't show on each opening, so the tap on the first one depends on whether
        // they are there.
        if (Shows("FR_Map")) {
            Tap("FR_Chapter_1");
        }
        Tap("FR_Bottom/BT_Battle");
        Tap("FR_Detail/BT_Start");
        AwaitTurn();
        // Given while the fight still runs, so that a level gained by it is there to be told with
        // the result.
        OnServer([=](Player& him) { Rewards::Give(him, { { Rewards::kExperience, experience } }); });
        WinBattle();
        EXPECT_EQ(PlayerStages::Instance().GetMaxPassStage(1), 2) << "known before the map has asked";
        atTheResult();
        Wait(3); // the buttons fly in
    }

    // Starts from home with the adventure's door open: entering there must move the player from
    // the won stage 1 to stage 2, and the battle page must name that stage.
    void ExpectHomeToLeadOn()
    {
        GoHome();
        PlayerLevel::Instance().Level = 3; // which opens the adventure's door
        Open(UIID_NewMode);
        EXPECT_EQ(Read("BT_Adventure/LB_Stage"), "1-1");
        Tap("BT_Adventure");
        EXPECT_EQ(Standing(), 2);
        Tap("FR_Bottom/BT_Battle");
        EXPECT_EQ(Read("FR_Detail/LB_StageName"), StageRows::Name(*StageRows::Row(2)));
    }
};

TEST_F(NextStageJourney, AfterAFirstWinTheMapStaysAndHomeLeadsOn)
{
    WinTheFirstStage();
    Tap("WinP/BUTTONS/1");
    WaitUntil("the map", [this] { return CanTap("FR_Bottom/BT_Battle"); });
    Settle();
    EXPECT_EQ(Standing(), 1);
    // A default Color means that the button isn't tinted. Stage 2 has just opened and has it,
    // stage 3 must still differ.
    EXPECT_EQ(At("2/SP_Button").Get<Sprite>()->GetColor(), Color());
    EXPECT_NE(At("3/SP_Button").Get<Sprite>()->GetColor(), Color()) << "it isn't open yet";
    ExpectHomeToLeadOn();
}

TEST_F(NextStageJourney, WhoFoundTheAdventureByHimselfGoesOnToTheNextStage)
{
    WinTheFirstStage();
    PlayerLevel::Instance().Level = 3; // which opens the adventure
    // The lesson counts as not yet taken, although the level already opens the adventure. In this
    // state the result's button leads to stage 2.
    std::erase(PlayerTutorial::Instance().ended_newbee_list, Lessons::kAdventure);
    Tap("WinP/BUTTONS/3");
    WaitUntil("the map", [this] { return CanTap("FR_Bottom/BT_Battle"); });
    EXPECT_EQ(Standing(), 2);
}

TEST_F(NextStageJourney, ANewLevelIsToldOverTheResultAndAGuideToWhatItOpensLeadsHome)
{
    constexpr int kLevelSix = 710, kMissions = 2900; // a lesson that the new level brings
    // The first round has no lesson due and goes on to stage 2; the second one has a lesson
    // waiting behind the message of the new level.
    for (const bool guided : { false, true }) {
        WinTheFirstStage(kLevelSix);
        if (guided) {
            // Must come before BT_OK is tapped, since closing the message is what lets the lesson
            // begin.
            std::erase(PlayerTutorial::Instance().ended_newbee_list, kMissions);
        }
        EXPECT_FALSE(CanTap("WinP/BUTTONS/3"));
        Tap("LevelUp/BT_OK");
        if (guided) {
            WaitUntil("the lesson", [] { return NewbeeGuide::Instance().IsGuiding(kMissions); });
            // The lesson has led away from the result, so its finds and buttons can't be checked
            // in this round.
            continue;
        }
        Wait(1);
        Shot("level-told-result");
        // Two places that lie evenly about the middle add up to zero, for example -60 and 60; a
        // row that is shifted by 10 would give 20.
        const Vec2 finds = At("FR_ItemList/[0]/[0]/[0]").Position() + At("FR_ItemList/[0]/[0]/[1]").Position();
        EXPECT_NEAR(finds.x, 0, 1) << "both lie in the middle";
        Tap("WinP/BUTTONS/3");
        WaitUntil("the map", [this] { return CanTap("FR_Bottom/BT_Battle"); });
        EXPECT_EQ(Standing(), 2);
    }
}

// Without a lesson the order is level, then the note on the next stage. With one it is level, then
// the pushed reward, then the lesson, and the note stays away.
TEST_F(NextStageJourney, TheNewLevelIsToldBeforeWhatTheNextStageNeedsAndBeforeALessonLeadsHome)
{
    constexpr int kBeforeLevelTwenty = 24, kLevelSixteen = 6000, kNextLevel = 1500, kRanked = 4000, kGiven = 2031;
    for (const bool guided : { false, true }) {
        StartAsNewcomer();
        OnServer([=](Player& him) {
            Rewards::Give(him, { { Rewards::kExperience, kLevelSixteen } });
            // Stages 1 to 23 are recorded as won with all their stars, which leaves 24 as the
            // first win to come.
            for (int stage = 1; stage < kBeforeLevelTwenty; ++stage) {
                him.Records("stages").push_back({ { "stage_id", stage }, { "stars", "1,1,1" } });
            }
        });
        // The records were written behind the client's back; it has to start again to read them.
        Restart();
        Util::LoadPVEBattleScene(kBeforeLevelTwenty);
        AwaitTurn();
        OnServer([=](Player& him) { Rewards::Give(him, { { Rewards::kExperience, kNextLevel } }); });
        WinBattle();
        Tap("LB_Continue"); // a piece of a soul
        Wait(5);
        EXPECT_FALSE(Says("下一关需要更高的等级"));
        if (guided) {
            std::erase(PlayerTutorial::Instance().ended_newbee_list, kRanked);
            // Pushed while the level's message is still open, so the reward has to wait its turn
            // behind it.
            OnServer([](Player& him) { him.Push(kGiven, Rewards::InPopUp({ { Rewards::kGold, 7 } })); });
        }
        Tap("LevelUp/BT_OK");
        Wait(1);
        // Expected true in the first round and false in the second, where the reward and the
        // lesson take the place of the note.
        EXPECT_EQ(Says("下一关需要更高的等级"), !guided);
    }
    // The guided round came last, so its screens are the ones that stand here.
    EXPECT_TRUE(Shows("UI_Get/x7")) << "he sees what he got before he is led away";
    Tap("UI_Get/SP_BgMask");
    WaitUntil("the lesson", [] { return NewbeeGuide::Instance().IsGuiding(kRanked); });
}

TEST_F(NextStageJourney, ANewLevelDoesntCoverARewardThatShowsAlready)
{
    constexpr int kLevelSix = 710, kGiven = 2031;
    WinTheFirstStage(kLevelSix,
        [this] { OnServer([](Player& him) { him.Push(kGiven, Rewards::InPopUp({ { Rewards::kGold, 7 } })); }); });
    EXPECT_TRUE(Shows("UI_Get/x7") && !Shows("LevelUp"));
    Tap("UI_Get/SP_BgMask");
    // There is no wait between the tap and this check: the level must follow the reward without a
    // pause.
    EXPECT_TRUE(Shows("LevelUp")) << "at once";
}

TEST_F(NextStageJourney, BeforeTheFirstWinTheMapOpensWithItsComicEachTime)
{
    StartAsNewcomer();
    std::erase(PlayerTutorial::Instance().ended_newbee_list, Lessons::kFirstStage);
    NewBeeFingerManager::Instance().curNewBeeID = 1; // a hint holds the lesson back
    Open(UIID_StageNew);
    // Run for the first opening and again after a visit to the team's room, as the comic must play
    // both times while stage 1 isn't won.
    const auto watch = [this] {
        WaitFor("FR_ComicAnimation(Clone)");
        Wait(10); // the clouds part as well
        Tap("FR_Chapter_1");
        EXPECT_TRUE(CanTap("FR_Bottom/BT_Battle"));
    };
    watch();
    Tap("FR_Bottom/BT_Team");
    Tap("UI_MyRoomNew/BT_Back");
    watch();
}

TEST_F(NextStageJourney, AFightBegunAfterTheArrowLeavesThePlayerWhereHeStood)
{
    StartAsNewcomer();
    OnServer([](Player& him) { him.Records("stages").push_back({ { "stage_id", 1 }, { "stars", "1,1,1" } }); });
    Restart();
    Open(UIID_StageNew);
    Wait(4); // the clouds part
    Tap("FR_Select/Scollview/grid/1");
    // Stage 1 is won already, but he has chosen to stand there. The same number is expected after
    // the fight that the arrow led to.
    EXPECT_EQ(Standing(), 1);
    Tap("FR_Bottom/BT_Battle");
    Tap("FR_Arrow/SP_Arrow_Right");
    Tap("FR_Detail/BT_Start");
    if (Shows("确定")) { // the opponent is stronger
        Tap("确定");
    }
    LoseBattle();
    Tap("Losep/BUTTONS/back");
    WaitUntil("the map", [this] { return CanTap("FR_Bottom/BT_Battle"); });
    EXPECT_EQ(Standing(), 1);
}

TEST_F(NextStageJourney, TheResultFollowsThePieceOfASoulThatAFirstWinBrings)
{
    constexpr int kStageWithSoul = 11, kExperience = 1800;
    StartAsNewcomer();
    OnServer([](Player& him) {
        Rewards::Give(him, { { Rewards::kExperience, kExperience } });
        // Stages 1 to 10 are won, so the battle begun from the map is that of stage 11, won for
        // the first time.
        for (int stage = 1; stage < kStageWithSoul; ++stage) {
            him.Records("stages").push_back({ { "stage_id", stage }, { "stars", "1,1,1" } });
        }
    });
    Restart();
    Open(UIID_StageNew);
    Wait(4); // the clouds part
    Tap("FR_Bottom/BT_Battle");
    Tap("FR_Detail/BT_Start");
    AwaitTurn();
    WinBattle();
    Tap("LB_Continue");
    WaitFor("WinP/BUTTONS/3");
    Wait(9); // longer than it waits for an answer
    // This button would show if the result had been given up as missing; the soul's screen must
    // not use up the time allowed for it.
    EXPECT_FALSE(Shows("8_Replay")) << "no result has come";
}

TEST_F(NextStageJourney, WhoHasAllHisPiecesByAStageIsAnnouncedOverItsResult)
{
    const RoomUnit cat { Animals::Type(Species::Cat) };
    StartAsNewcomer();
    Util::LoadPVEBattleScene(1);
    AwaitTurn();
    WinBattle();
    // The number of pieces is worked out here and copied into the call, which gives exactly as
    // many as the cat needs.
    OnServer([=, pieces = cat.PiecesToGrow()](Player& him) { Rewards::Give(him, { { cat.PieceItem(), pieces } }); });
    Wait(4);
    Shot("stage-joined");
    EXPECT_EQ(Read("UI_Get/Grid/[0]/LB_Name"), Kit::ItemName(Animals::Item(Species::Cat)));
    Tap("UI_Get/SP_BgMask");
    WaitFor("WinP/BUTTONS/3");
    EXPECT_FALSE(Shows("8_Replay")) << "no result has come";
}
