/*
 * Plays stages that come late for a newcomer, from the map through the stage's page into the
 * battle and its result. The server's record is prepared first and loaded by a restart, then the
 * screens are used as a player would. Other cases check the skill of the opponents, the weekend's
 * rewards and the page at a stage's start.
 */
#include "battle/flow/GameManager.h"
#include "core/player/PlayerScores.h"
#include "engine/widget/Widget.h"
#include "net/requests/StageRequests.h"
#include "standin/Rewards.h"
#include "standin/items/bag/Gear.h"
#include "standin/room/Units.h"
#include "tables/stages/StageTables.h"
#include "tests/journey/Journey.h"
#include "util/text/Colors.h"

class HardStageJourney : public Journey {
protected:
    // Leaves the player at the details of the given stage with all earlier ones passed: for 19
    // these are 1 to 18, each with three stars. Starts a new player itself, so it comes first in a
    // case.
    void StandBefore(int stage)
    {
        StartAsNewcomer();
        OnServer([=](Player& him) {
            Rewards::Give(him, { { Rewards::kExperience, 2800 } });
            for (int passed = 1; passed < stage; ++passed) {
                him.Records("stages").push_back({ { "stage_id", passed }, { "stars", "1,1,1" } });
            }
            him.Set("hangUpStage", stage);
        });
        Restart();
        Open(UIID_StageNew);
        Wait(4); // the clouds part
        Tap("FR_Bottom/BT_Battle");
    }
};

TEST_F(HardStageJourney, ALostStageLeadsToTheTeamAndAWonOneBringsEquipment)
{
    static constexpr int kStage = 19, kCap = 16204;
    StandBefore(kStage);
    Shot("hard-stage");
    Tap("FR_Detail/BT_Start");
    Tap("确定"); // though he is warned
    WaitFor("stage_19/BT_OK");
    Wait(1); // it unfolds
    Shot("hard-stage-page");
    Tap("stage_19/BT_OK/Sprite");
    OnServer([](Player& him) {
        Rewards::Give(him, { { Rewards::kGold, 10000 } });
        for (ActionParam& animal : him.Records(Units::kAnimals)) {
            animal.Set("pieceCount", 100);
            // The client is running, so each changed animal is sent to it; no restart follows here
            // that would load the pieces.
            Units::Push(him, Units::Animal, animal);
        }
    });
    LoseBattle();
    EXPECT_EQ(Read("Losep/Label_Tip"), "一根绳子挂着两个，剪断它就掉两个。");
    Shot("hard-stage-lost");
    EXPECT_TRUE(Shows("FR_1_LevelUp/LB_Recommend"));
    EXPECT_TRUE(Shows("FR_4_EquipmentAddUp")) << "though he has nothing to strengthen";
    Tap("FR_1_LevelUp");
    Tap("FR_DetailInfo/SP_Close");
    Tap("BT_Back");
    Wait(1);
    Tap("Losep/rePlay");
    WinBattle();
    Tap("LB_Continue"); // it brought a piece of a soul, too
    Wait(3); // the buttons fly in
    EXPECT_TRUE(Shows("WinP"));
    EXPECT_FALSE(Shows("8_Replay")) << "the result has come";
    Shot("hard-stage-won");
    OnServer([](Player& him) {
        // ASSERT leaves only this lambda, which is enough to keep the next line from reading an
        // empty list.
        ASSERT_EQ(Gear::All(him).size(), 1u);
        EXPECT_EQ(Gear::All(him)[0].itemId, kCap);
    });
}

/// Each stage says how well its opponents aim at least. Who wins more often than he loses meets no better ones.
TEST_F(HardStageJourney, OpponentsLearnNoMoreThanTheFarthestWonStageAsksFor)
{
    const auto skill = [] { return PlayerScores::Instance().Stage_AI_IQ; };
    StandBefore(13);
    OnServer([](Player& him) { him.Set("stage_AI_IQ", 300); });
    Restart();
    // Before stage 13 the last one won is 12, and its value caps the 300 set above.
    const int ofTheLastWon = TableStage::Instance()[12]->min_AI_IQ;
    EXPECT_EQ(skill(), ofTheLastWon);
    // A win at the cap raises nothing, while the loss after it lowers the skill by 2.
    NetManager::RequestChangeStageIQ(true);
    Settle();
    EXPECT_EQ(skill(), ofTheLastWon);
    NetManager::RequestChangeStageIQ(false);
    Settle();
    EXPECT_EQ(skill(), ofTheLastWon - 2);
}

TEST_F(HardStageJourney, TheWeekendsBarEndsWithTheLastStage)
{
    constexpr int kLast = 42;
    StandBefore(kLast);
    Open(UIID_StageWeeklyReward);
    Shot("weekend-last-chapter");
    EXPECT_EQ(Read("FR_Target_12/LB_Num"), ToText(TableStage::Instance()[kLast]->weeklyAward));
    // Stage 42 is the sixth of chapter 7, as 7 times 6 is 42.
    EXPECT_EQ(Read("FR_Target_12/LB_Stage"), "7-6");
}

TEST_F(HardStageJourney, WithAllCellsFullTheResultSaysWhereTheEquipmentWaits)
{
    StandBefore(19);
    OnServer([](Player& him) { him.Set("OwnEquipmentGrid", 0); });
    // The restart closes the screen that StandBefore had opened, so the way to the stage is gone
    // once more.
    Restart();
    Open(UIID_StageNew);
    Wait(4); // the clouds part
    Tap("FR_Bottom/BT_Battle");
    Tap("FR_Detail/BT_Start");
    Tap("确定");
    Tap("stage_19/BT_OK/Sprite");
    WinBattle();
    Tap("LB_Continue");
    WaitFor("装备栏满了，放不下的在邮件里");
    OnServer([](Player& him) { EXPECT_TRUE(Gear::All(him).empty()); });
}

TEST_F(HardStageJourney, ThePageAtAStagesStartTurnsOnlyToThoseOfPassedStages)
{
    constexpr int kFirstBalloons = 9;
    StandBefore(kFirstBalloons);
    Tap("FR_Detail/BT_Start");
    WaitFor("stage_09/BT_OK");
    Wait(1); // it unfolds
    Shot("balloon-page");
    EXPECT_TRUE(Shows("StageTips/BT_last"));
    EXPECT_EQ(At("StageTips/BT_next").Get<Widget>()->GetColor(), Util::ColorGray);
    Tap("StageTips/BT_next");
    // The button for the next page is grey, and tapping it must leave the page of stage 9 open.
    EXPECT_TRUE(Shows("stage_09/BT_OK"));
}
