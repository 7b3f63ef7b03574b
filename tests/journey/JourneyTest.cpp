/*
 * Plays the client as a player would and checks the outcome on the screen, in the client's
 * singletons and in what the server was asked. Each test first starts as a newcomer or a veteran,
 * then moves on by addresses of nodes or words, which Sight resolves. Restart separates what the
 * server keeps from what the client only remembers. Time is that of the rig and moves with its
 * frames, so waits and clock checks don't depend on the speed of the machine.
 */
#include "tests/journey/Journey.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerWallet.h"
#include "engine/controls/InputField.h"
#include "engine/input/ClickListener.h"
#include "engine/object/Clock.h"
#include "engine/widget/Interface.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/LoginRequests.h"
#include "net/requests/StageRequests.h"
#include "standin/Player.h"
#include "tests/journey/JourneyRig.h"
#include "tests/journey/OtherPlayer.h"
#include "tests/journey/Sight.h"
#include "util/Time.h"

#include <gtest/gtest-spi.h>

TEST_F(Journey, ANewcomerWinsTheFirstStageAndFindsItWonAfterARestart)
{
    StartAsNewcomer();
    Shot("newcomer-home");
    PlayerLevel::Instance().Level = PlayerLevel::Instance().CurrentLevel = 3; // which opens the adventure's door
    Tap("UI_Main/BT_New");
    Tap("BT_Adventure");
    Tap("BT_Battle");
    Tap("FR_Detail/BT_Start");
    WinBattle();
    WaitFor("UI_StageAccount/WinP");
    EXPECT_FALSE(CanTap("WinP/BUTTONS/1")) << "it can't be seen yet";
    Tap("WinP/BUTTONS/1");
    WaitFor("UI_StageNew");
    // Taken after the win and compared after the restart, so money that only the client had
    // counted would show up as a difference.
    const int64_t money = PlayerWallet::Instance().Money;

    Restart();
    EXPECT_EQ(PlayerStages::Instance().GetCurrentMaxPass(1), 1);
    EXPECT_EQ(PlayerWallet::Instance().Money, money);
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
    EXPECT_EQ(PlayerStages::Instance().GetCurrentMaxPass(1), 0);
}

TEST_F(Journey, TheClientFollowsTheClock)
{
    StartAsNewcomer({ .clock = "2027-03-01 23:50", .english = true });
    EXPECT_EQ(Util::GetCurrentDateTime().ToString("MM-dd HH"), "03-01 23");
    // 23:50 and 3600 seconds make 00:50 of the next day, so the day and the hour must both change.
    MoveClock(TimeSpan::FromSeconds(3600));
    EXPECT_EQ(Util::GetCurrentDateTime().ToString("MM-dd HH"), "03-02 00");
}

TEST_F(Journey, ASecondPlayerIsRefusedAndAnswered)
{
    constexpr int kRename = 2009;
    StartAsNewcomer();
    const std::string name = PlayerProfile::Instance().Name;
    OtherPlayer bob(*this, "bob");
    EXPECT_NE(bob.Id(), PlayerProfile::Instance().ID);
    Refuse(kRename);
    EXPECT_FALSE(bob.Ask(kRename, { { "role_name", "Bob" } }));
    AnswerAgain();
    EXPECT_TRUE(bob.Ask(kRename, { { "role_name", "Bob" } }));
    // The refused attempt counts as well as the answered one.
    EXPECT_EQ(Asked(kRename), 2);
    EXPECT_EQ(PlayerProfile::Instance().Name, name);
}

TEST_F(Journey, ATapThatCantBeMadeTellsWhatIsInTheWay)
{
    StartAsNewcomer();
    Tap("BT_Setting");
    EXPECT_EQ(Top(), UIID_Setting);
    // The macro wants exactly one failure, with "UI_Setting/" in its message, and keeps it from
    // failing this test. The catch lets the test go on to the next line.
    EXPECT_NONFATAL_FAILURE(try { Tap("BT_Nowhere"); } catch (const std::runtime_error&) {}, "UI_Setting/");
    EXPECT_THROW(Shows("UI_Setting/BT_Nowhere"), std::invalid_argument);
}

TEST_F(Journey, TheVeteranIsChangedOnTheServer)
{
    StartAsVeteran();
    Shot("veteran-home");
    OnServer([](Player& him) { him.Set("money_info", 4321); });
    Restart();
    EXPECT_EQ(PlayerWallet::Instance().Money, 4321);
}

TEST_F(Journey, FingersTypeAndDrag)
{
    StartAsVeteran();
    Open(UIID_Setting);
    Tap("BT_CDkey");
    const Node& field = Interface::Root().GetBelow<InputField>(false)->GetNode();
    Type(Sight::PathOf(field), "first");
    Type(Sight::PathOf(field), "second");
    EXPECT_EQ(Read("second"), "second");
    // No node has the name "second", so the step is found by the words in the field. The search
    // then climbs from that label until something around it has the cancel button.
    Tap("second/取消");
    EXPECT_FALSE(Says("second"));
    GoHome();

    Open(UIID_NewMode);
    Wait(1);
    const float before = Sight::Middle(At("BT_Adventure")).x;
    DragBy("BT_Adventure", { -100, 0 });
    EXPECT_LT(Sight::Middle(At("BT_Adventure")).x, before - 50);
    EXPECT_EQ(Top(), UIID_NewMode) << "a drag is no tap";
}

TEST_F(Journey, AnIgnoredRequestRunsOutAndACutLineIsTakenUp)
{
    constexpr int kStages = 2034, kTakeUp = 9998;
    StartAsVeteran();
    Ignore(kStages);
    NetManager::RequestStages({});
    NetManager::RequestMailList(); // answered at once, under the same mask
    // The mail list's answer alone must not lift the mask. After 19 seconds it still stands, after
    // 21 it is gone, so the ignored request has to run out in between.
    Wait(19);
    EXPECT_FALSE(CanTap("BT_Setting"));
    Wait(2);
    EXPECT_TRUE(CanTap("BT_Setting"));

    Wait(30); // so soon after the start a lost line is left to the heartbeat
    CutLine();
    Wait(1);
    EXPECT_EQ(Asked(kTakeUp), 1);
    EXPECT_TRUE(CanTap("BT_Setting"));
}

TEST_F(Journey, LongFramesTakeAllThatTheServerHasSaidAndLeaveTheScreenFree)
{
    StartAsVeteran();
    // Frames of 0.5 and of 2 seconds.
    for (const float framesPerSecond : { 2.f, 0.5f }) {
        Rig().SetFrameRate(framesPerSecond);
        // These stand in line before the masked request. A client that took one reply a frame
        // would need about 81 frames, where 3 are allowed.
        for (int i = 0; i < 80; ++i) {
            NetManager::RequestOnlineCount();
        }
        NetManager::RequestMailList(); // the one under the mask
        EXPECT_FALSE(CanTap("BT_Setting"));
        int frames = 0;
        // The limit of 100 ends the loop if the button never comes free, and the check below then
        // fails.
        for (; frames < 100 && !CanTap("BT_Setting"); ++frames) {
            Rig().RunFrame();
        }
        EXPECT_LE(frames, 3) << "at " << framesPerSecond << " frames a second";
    }
}

TEST_F(Journey, ABattleThatIsPlayedOutIsTheSameEachTime)
{
    const auto play = [&] {
        StartAsNewcomer();
        Open(UIID_StageNew);
        Tap("BT_Battle");
        Tap("FR_Detail/BT_Start");
        const bool won = PlayBattle();
        // The clock goes into the comparison too, so a battle with the same winner but another
        // length counts as different.
        return std::pair(won, DateTime::UtcNow().Ticks());
    };
    const auto first = play();
    EXPECT_EQ(play(), first);
}

TEST_F(Journey, WhatIsOutOfViewIsScrolledToAndHeld)
{
    StartAsVeteran();
    Node& far = At("FR_HonorRank"); // at the other end of the yard
    ASSERT_FALSE(Sight::TouchPoint(far));
    std::vector<double> changes;
    // The button's own action is cleared, so that the hold does nothing but record the times of
    // press and release.
    ClickListener::On(far).onClick.Clear();
    ClickListener::On(far).onPress.Set([&] { changes.push_back(Clock::UnscaledNow()); });
    Hold(Sight::PathOf(far), 2);
    ASSERT_EQ(changes.size(), 2u);
    // The tolerance is a little more than one frame of 0.04 seconds.
    EXPECT_NEAR(changes[1] - changes[0], 2, 0.05);
}
