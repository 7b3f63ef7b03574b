#include "tests/journey/Journey.h"

#include "core/player/PlayerData.h"
#include "tests/journey/OtherPlayer.h"
#include "util/Time.h"

#include <gtest/gtest-spi.h>

TEST_F(Journey, ANewcomerWinsTheFirstStageAndFindsItWonAfterARestart)
{
    StartAsNewcomer();
    Shot("newcomer-home");
    Tap("UI_Main/BT_New");
    Tap("BT_Adventure");
    Tap("BT_Battle");
    Tap("FR_Detail/BT_Start");
    WinBattle();
    WaitFor("UI_StageAccount/WinP");
    Wait(3); // the buttons are still flying in
    Tap("WinP/BUTTONS/1");
    WaitFor("UI_StageNew");
    const int64_t money = PlayerData::Instance().Money;

    Restart();
    EXPECT_EQ(PlayerData::Instance().GetCurrentMaxPass(1), 1);
    EXPECT_EQ(PlayerData::Instance().Money, money);
}

TEST_F(Journey, ALostBattleLeadsBackToTheMap)
{
    StartAsNewcomer();
    Open(UIID_StageNew);
    Tap("BT_Battle");
    Tap("FR_Detail/BT_Start");
    LoseBattle();
    Tap("Losep/back");
    WaitFor("UI_StageNew");
    EXPECT_EQ(PlayerData::Instance().GetCurrentMaxPass(1), 0);
}

TEST_F(Journey, TheClientFollowsTheClock)
{
    StartAsNewcomer({ .clock = "2027-03-01 23:50", .english = true });
    EXPECT_EQ(Util::GetCurrentDateTime().ToString("MM-dd HH"), "03-01 23");
    MoveClock(TimeSpan::FromSeconds(3600));
    EXPECT_EQ(Util::GetCurrentDateTime().ToString("MM-dd HH"), "03-02 00");
}

TEST_F(Journey, ASecondPlayerIsRefusedAndAnswered)
{
    constexpr int kRename = 2009;
    StartAsNewcomer();
    const std::string name = PlayerData::Instance().Name;
    OtherPlayer bob(*this, "bob");
    EXPECT_NE(bob.Id(), PlayerData::Instance().ID);
    Refuse(kRename);
    EXPECT_FALSE(bob.Ask(kRename, { { "role_name", "Bob" } }));
    AnswerAgain();
    EXPECT_TRUE(bob.Ask(kRename, { { "role_name", "Bob" } }));
    EXPECT_EQ(Asked(kRename), 2);
    EXPECT_EQ(PlayerData::Instance().Name, name);
}

TEST_F(Journey, ATapThatCantBeMadeTellsWhatIsInTheWay)
{
    StartAsNewcomer();
    Tap("BT_Setting");
    EXPECT_EQ(Top(), UIID_Setting);
    EXPECT_NONFATAL_FAILURE(
        try { Tap("BT_Nowhere"); } catch (const std::runtime_error&) {}, "UI_Setting/");
}
