#include "core/player/PlayerStages.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/StageRecords.h"
#include "standin/Rewards.h"
#include "tests/journey/Journey.h"
#include "tutorial/NewbeeGuide.h"

class NextStageJourney : public Journey {
protected:
    static int Standing() { return PlayerStages::Instance().stageInfo->curHangUpStageID; }

    void WinTheFirstStage()
    {
        StartAsNewcomer();
        Open(UIID_StageNew);
        Wait(4); // the clouds part
        if (Shows("FR_Map")) {
            Tap("FR_Chapter_1");
        }
        Tap("FR_Bottom/BT_Battle");
        Tap("FR_Detail/BT_Start");
        WinBattle();
        EXPECT_EQ(PlayerStages::Instance().GetMaxPassStage(1), 2) << "known before the map has asked";
        Wait(3); // the buttons fly in
    }

    void ExpectHomeToLeadOn()
    {
        GoHome();
        Open(UIID_NewMode);
        EXPECT_EQ(Read("BT_Adventure/LB_Stage"), "1-2");
        Tap("BT_Adventure");
        EXPECT_EQ(Standing(), 2);
        Tap("FR_Bottom/BT_Battle");
        EXPECT_TRUE(Says("1-2"));
    }
};

TEST_F(NextStageJourney, AfterAFirstWinTheMapStaysAndHomeLeadsOn)
{
    WinTheFirstStage();
    Tap("WinP/BUTTONS/1");
    WaitUntil("the map", [this] { return CanTap("FR_Bottom/BT_Battle"); });
    Settle();
    EXPECT_EQ(Standing(), 1);
    ExpectHomeToLeadOn();
}

TEST_F(NextStageJourney, ALevelUpLeadsHomeToTheSameStage)
{
    WinTheFirstStage();
    OnServer([](Player& him) { Rewards::Give(him, { { Rewards::kExperience, 3000 } }); });
    Wait(1);
    constexpr int kMissions = 2900; // a lesson that the new level brings
    std::erase(PlayerTutorial::Instance().ended_newbee_list, kMissions);
    Tap("WinP/BUTTONS/1");
    WaitUntil("home", [this] { return Top() == UIID_Main; });
    Wait(2);
    NewbeeGuide::Instance().SkipForcedGuides();
    ExpectHomeToLeadOn();
}
