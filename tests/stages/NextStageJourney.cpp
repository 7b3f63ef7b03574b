#include "core/player/PlayerStages.h"
#include "core/player/StageRecords.h"
#include "tests/journey/Journey.h"

TEST_F(Journey, AfterAFirstWinTheMapStaysAndHomeLeadsOn)
{
    const auto standing = [] { return PlayerStages::Instance().stageInfo->curHangUpStageID; };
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
    Tap("WinP/BUTTONS/1");
    WaitUntil("the map", [this] { return CanTap("FR_Bottom/BT_Battle"); });
    Settle();
    EXPECT_EQ(standing(), 1);

    GoHome();
    Open(UIID_NewMode);
    EXPECT_EQ(Read("BT_Adventure/LB_Stage"), "1-2");
    Tap("BT_Adventure");
    EXPECT_EQ(standing(), 2);
    Tap("FR_Bottom/BT_Battle");
    EXPECT_TRUE(Says("1-2"));
}
