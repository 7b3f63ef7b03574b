#include "app/GameConfige.h"
#include "battle/Event_StageAccount.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"

namespace {

constexpr int kStages = 2034; // request

class StageTest : public TestClient {
protected:
    /// Stages 1 to `passed` are won with two stars; the player stands on `current`.
    void AnswerStages(int passed, int current)
    {
        ActionParam::List stages;
        for (int id = 1; id <= passed; ++id) {
            stages.push_back({ { "stage_id", id }, { "stars", "1,1,0" } });
        }
        const ActionParam hangUp { { "StageID", current }, { "StartTime", Util::GetCurrentDateTime().Ticks() } };
        Reply(kStages, { { "Children_1", stages }, { "Children_2", ActionParam::List { hangUp } } });
    }
    static std::string Island(int stage) { return Format("an_center/FR_Stage/FR_Select/Scollview/grid/{0}", stage); }
};

}

TEST_F(StageTest, TheRoadLeadsIntoTheNextBattle)
{
    MeetPlayer();
    PlayerData::Instance().InitStageInfo();
    Open(UIID_StageNew);
    EXPECT_EQ(Fields(kStages).Get<int>("hangUpStageID"), 1);
    AnswerStages(2, 3);
    Step(0.5f);
    Shot("stage-road.png");
    EXPECT_TRUE(Visible(Island(2) + "/FR_Stars/SP_Star_2"));
    EXPECT_FALSE(Visible(Island(2) + "/FR_Stars/SP_Star_3"));
    EXPECT_TRUE(Visible(Island(4) + "/FR_Lock"));

    Sent();
    Click(Island(4) + "/SP_Button");
    EXPECT_TRUE(Sent().empty()); // it comes after stage 3
    Click(Island(2) + "/SP_Button");
    EXPECT_EQ(Fields(kStages).Get<int>("hangUpStageID"), 2);
    AnswerStages(2, 2);

    Click("an_center/FR_Stage/FR_Main/FR_Bottom/BT_Battle");
    Shot("stage-detail.png");
    EXPECT_TRUE(Visible("an_center/FR_Detail/FR_Target_2/FR_Finished"));
    EXPECT_TRUE(Visible("an_center/FR_Detail/FR_Target_3/FR_Unfinished"));
    Click("an_center/FR_Detail/FR_Bg/SP_Close");
    Click("an_center/FR_Stage/FR_Main/FR_Bottom/BT_Map");
    Shot("stage-map.png");
    EXPECT_EQ(Text("an_center/FR_Map/Scollview/grid/FR_Chapter_1/FR_Unlock/FR_ChapterTips/LB_Stars"), "4/18");
    EXPECT_TRUE(Visible("an_center/FR_Map/Scollview/grid/FR_Chapter_2/FR_Locked"));
}

TEST_F(StageTest, TheResultLeadsOnOnlyAfterAVictory)
{
    MeetPlayer();
    PlayerData::Instance().InitStageInfo();
    GameConfige::stageID = 1;
    Open(UIID_StageAccount);
    const auto result = MakePtr<Event_StageAccount>();
    result->stageScore = { 0, 0, 0 };
    EventManager::Instance().SendEvent(EID_StageAccount, result);
    Step(1);
    Shot("result-lost.png");
    EXPECT_TRUE(Visible("Losep"));
    EXPECT_FALSE(Visible("WinP"));

    result->win = result->isFirstPass = true;
    result->stageScore = { 1, 0, 1 };
    EventManager::Instance().SendEvent(EID_StageAccount, result);
    Step(3);
    Shot("result-won.png");
    EXPECT_FALSE(Visible("Losep"));
    EXPECT_TRUE(Visible("WinP/3_WIN_LOSE_STAGE/FR_Stars/1"));
    EXPECT_FALSE(Visible("WinP/3_WIN_LOSE_STAGE/FR_Stars/2"));
    EXPECT_EQ(Text("WinP/2_GAIN_FRAME/FR_ItemList/Scrollview/grid/0/LB_Num"), "x150");
    Click("WinP/BUTTONS/3");
    EXPECT_EQ(Fields(kStages).Get<int>("hangUpStageID"), 2);
}

TEST_F(StageTest, TheBattleButtonLeadsThroughTheHallToTheRoad)
{
    MeetPlayer();
    PlayerData::Instance().InitStageInfo();
    Open(UIID_NewMode);
    Shot("hall.png");
    Click("AN_CENTER/ScrollView/Builds/BT_Adventure");
    Step(0.5f);
    EXPECT_EQ(Top(), UIID_StageNew);
}

/// Whoever is weaker than the stage is asked first.
TEST_F(StageTest, TheFightButtonLoadsTheBattleOfTheStage)
{
    MeetPlayer();
    PlayerData::Instance().InitStageInfo();
    GameConfige::stageID = 0;
    Open(UIID_StageNew);
    AnswerStages(1, 2);
    Click("an_center/FR_Stage/FR_Main/FR_Bottom/BT_Battle");
    Shot("stage-detail.png");
    Click("an_center/FR_Detail/BT_Start");
    EXPECT_EQ(GameConfige::stageID, 0);
    Click("UI_Tips/AN_CENTER/Fr_OkayCancel/BT_Okay");
    EXPECT_EQ(GameConfige::stageID, 2);
}
