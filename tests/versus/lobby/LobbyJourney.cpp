/*
 * Drives ranked and relaxed duels, the windows after them, the mode hub and the hall through the
 * client's screens, and checks both what is shown and what the server was asked. Tests reach a
 * state by tapping, by changing the player inside OnServer, or by sending the client an event by
 * hand. Windows after a battle come one after another, so a test waits for one by name before
 * tapping it away. Several tests move the clock, across 05:00 for a new day or to noon for opening
 * hours. The idle box check at the end needs no fixture.
 */
#include "battle/flow/Event_Account.h"
#include "battle/flow/GameManager.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/events/Guild.h"
#include "core/events/Modes.h"
#include "core/events/Versus.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "engine/input/Input.h"
#include "engine/object/Node.h"
#include "engine/widget/Bounds.h"
#include "features/NewModePlayerInfo.h"
#include "features/events/EventData.h"
#include "features/missions/MissionManager.h"
#include "features/versus/SettlementRecords.h"
#include "screens/tips/UI_Tips.h"
#include "screens/versus/hub/UI_ChooseMode.h"
#include "settings/GameType.h"
#include "standin/Deeds.h"
#include "standin/Player.h"
#include "standin/Rewards.h"
#include "standin/versus/duel/DuelRecord.h"
#include "tests/versus/duel/DuelJourney.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/View.h"

class LobbyJourney : public DuelJourney {
protected:
    // Score and grade are set before the push, and the screen opens last, so that both work with
    // the new values.
    void StartWithScore(int score, int grade)
    {
        StartAsVeteran();
        OnServer([=](Player& him) {
            him.SetAll({ { "score_normal", score }, { "grade_id", grade } });
            DuelRecord::Push(him);
        });
        Open(UIID_RankFight);
    }
    // Credits wins without a battle. The day's counter and the deed are raised together, since a
    // won duel is told by both.
    void WinOnServer(int times)
    {
        OnServer([=](Player& him) {
            him.Add("today_relax_rank_win_count", times);
            him.Did(Deeds::kDuelWon, times, static_cast<int>(GameType::Rank));
        });
    }
    // Opens the score window directly, with no duel behind it. The score is the one after the
    // change: 220 with 70 means the player came from 150.
    void ShowScore(int score, int change)
    {
        const auto show = MakePtr<LevelUpOpenParam>();
        show->showType = 8;
        show->score_cur = score;
        show->score_add = change;
        Open(UIID_LevelUp, show);
        Wait(6);
    }
    void TapBeside() { TapAt({ 600, -330 }); }
    // How many windows precede the settlement differs from test to test, so it taps until that one
    // is on top, five times at most. The assertion ends only this helper; the calling test runs on
    // after a failure.
    void TapUntilSettlement()
    {
        for (int taps = 0; taps < 5 && Top() != UIID_Account; ++taps) {
            Wait(2);
            TapBeside();
        }
        Wait(1);
        ASSERT_EQ(Top(), UIID_Account);
    }
};

TEST_F(LobbyJourney, ALonePlayerBeatsARobotSeesStarsChestAndGiftAndSearchesAgain)
{
    StartWithScore(3380, 10);
    // Head frame 1025 must be new to him, or its window would have nothing to announce.
    OnServer([](Player& him) { him.Records("headFrames").clear(); });
    Wait(1);
    Shot("ranked");
    Tap("BT_Battle");
    WinBattle();
    WaitFor("RankScoreShow", 30);
    Wait(2);
    // 3380 stands at 80 of 100, so a bar at 10 means the win has carried him past a full hundred.
    EXPECT_EQ(Read("FR_Bar"), "10/100");
    EXPECT_EQ(Read("FR_Now/LB_GroupName"), "翡翠段位四");
    Shot("ranked-score");
    TapBeside();
    Wait(1);
    Shot("ranked-grade");
    TapBeside();
    WaitFor("HeadFrameShow");
    OnServer([](Player& him) { EXPECT_TRUE(him.Record("headFrames", "id", 1025)) << "and it is his from now on"; });
    Wait(1);
    TapBeside();
    WaitUntil("the first gift", [] { return PlayerDaily::Instance().EverydayBattleMissionGetAwardState.at(0) == 1; });
    Shot("daily-wins");
    TapUntilSettlement();
    Wait(1);
    EXPECT_TRUE(Shows("FR_ChestPrefab"));
    EXPECT_TRUE(Shows("FR_ItemPrefab"));
    Shot("settlement-won");

    Tap("下一场");
    // The first search was the first 2001, so a count of two proves that the button searched again
    // by itself.
    WaitUntil("the next search", [&] { return Asked(2001) == 2; });
    LoseBattle();
    WaitFor("RankScoreShow", 30);
    Wait(2);
    EXPECT_EQ(Read("LB_ScoreSub"), "-20");
    TapBeside();
    Tap("GradeShow/BT_OK");
    Wait(1);
    EXPECT_EQ(Top(), UIID_DailyWins) << "gifts are left";
    TapUntilSettlement();
    EXPECT_FALSE(Shows("FR_ChestPrefab"));
    Shot("settlement-lost");
    Tap("返回");
    WaitFor("BT_Battle");
    // Still two: going back must not start a third search.
    EXPECT_EQ(Asked(2001), 2);
}

TEST_F(LobbyJourney, ANewLevelIsToldAfterScoreGradeAndGift)
{
    StartWithScore(3380, 10);
    Tap("BT_Battle");
    AwaitTurn();
    // Given only once the battle is under way, so the new level is already waiting when the result
    // windows begin.
    OnServer([](Player& him) { Rewards::Give(him, { { Rewards::kExperience, 10000 } }); });
    WinBattle();
    for (const char* told : { "RankScoreShow", "GradeShow", "UI_Get" }) { // the gift opens by itself
        WaitFor(told, 30);
        Wait(1.5f);
        EXPECT_TRUE(Shows(told) && !Shows("LevelUp")) << told;
        TapBeside();
    }
    WaitFor("LevelUp/BT_OK");
    EXPECT_EQ(Top(), UIID_Account);
}

TEST_F(LobbyJourney, TheFirstRankedWinShowsThePiggyBank)
{
    StartWithScore(3300, 10);
    OnServer([](Player& him) { him.Set("knowsPiggy", 0); });
    Tap("BT_Battle");
    WinBattle();
    WaitFor("RankScoreShow", 30);
    // Other windows come before the piggy bank. The limit of five taps keeps a missing one from
    // hanging the test.
    for (int taps = 0; taps < 5 && Top() != UIID_Piggy; ++taps) {
        Wait(2);
        TapBeside();
    }
    Wait(1);
    Tap("FR_Unlock/BT_OK");
    Wait(1);
    EXPECT_EQ(Top(), UIID_Account);
}

TEST_F(LobbyJourney, WhatFallsIntoThePiggyBankStaysThere)
{
    constexpr int kWins = 2, kGoldOfAWin = 500;
    StartWithScore(3380, 10);
    // One win is credited here and one is played below, which makes kWins. The bank must then show
    // more than 2 * 500 = 1000.
    OnServer([](Player& him) { him.Did(Deeds::kDuelWon, kWins - 1, static_cast<int>(GameType::Rank)); });
    Wait(1);
    Tap("BT_Battle");
    WinBattle();
    WaitFor("RankScoreShow", 30);
    Wait(2);
    // A copy, not a reference, so that the value from before the restart is there to compare with.
    const int shown = PlayerWallet::Instance().EverydayBattleBuffAwardMoney;
    EXPECT_GT(shown, kWins * kGoldOfAWin);
    Restart();
    EXPECT_EQ(PlayerWallet::Instance().EverydayBattleBuffAwardMoney, shown);
}

TEST_F(LobbyJourney, ANewDayTakesAFullPiggyBankAway)
{
    StartAsVeteran();
    OnServer([](Player& him) { him.Did(Deeds::kDuelWon, 10, static_cast<int>(GameType::Rank)); });
    Restart();
    Open(UIID_Piggy);
    EXPECT_TRUE(Shows("FR_End"));
    MoveClock(TimeSpan::FromSeconds(24 * 3600));
    Wait(8);
    EXPECT_NE(Top(), UIID_Piggy);
}

TEST_F(LobbyJourney, AScratchCardsClaimDoesNotSilenceTheNextResult)
{
    StartAsVeteran();
    // Set by hand as a claim would leave it. The result must still appear, and clear the flag on
    // the way.
    EventData::Instance().sendManage = true;
    Search(GameType::Relex);
    WinBattle();
    WaitFor("FR_Result", 30);
    EXPECT_FALSE(EventData::Instance().sendManage);
}

TEST_F(LobbyJourney, AResultThatNeverComesLeavesAWayOut)
{
    StartAsVeteran();
    Search(GameType::Relex);
    // With 1005 left unanswered no result arrives, and the client has to offer its own way home.
    Ignore(1005);
    WinBattle();
    WaitFor("8_Replay", 30);
    EXPECT_FALSE(Shows("再看一遍"));
    AnswerAgain();
    Wait(21);
    Tap("8_Replay/1");
    AwaitHome();
}

TEST_F(LobbyJourney, ACoopResultCountsOnceAndIsNotCoveredByTheFallback)
{
    StartAsVeteran();
    Search(GameType::Relex);
    Ignore(1005);
    WinBattle();
    WaitFor("FR_Waiting");
    // The same result arrives twice with different awards. The first one's 12345 is shown as x12k;
    // had the second replaced it, a count of 1 would stand there instead.
    for (const char* award : { "80001,12345;80004,5", "80001,1" }) {
        const auto result = MakePtr<Event_Account>();
        result->win = true;
        result->turns = 7;
        result->award = award;
        EventManager::Instance().SendEvent(EID_2VEAccount, result);
    }
    // Long enough for the fallback to turn up if the result had not called it off.
    Wait(10);
    EXPECT_FALSE(Shows("8_Replay"));
    EXPECT_TRUE(Says("x12k"));
    EXPECT_EQ(Read("LB_Round/LB_SingleDamageNum"), "7");
    Shot("settlement-coop");
}

TEST_F(LobbyJourney, FriendsCityWarAndArenaShowTheirOwnFrames)
{
    const auto result = MakePtr<Event_Account>();
    result->game_type = static_cast<int>(GameType::FriendBattle);
    result->win_friends = 3;
    result->extraAddMoney = 40;
    const auto arena = MakePtr<Event_ArenaAccount>();
    arena->resultStr = "止步八强";
    // The first two cases share one record, so only the event's ID decides which frame is shown.
    const std::tuple<EventID, Ptr<EventParam>, const char*> cases[] = { { EID_Account, result, "复仇" },
        { EID_GVGAccount, result, "守卫" }, { EID_ArenaBattleResult, arena, "止步八强" } };
    StartAsVeteran();
    // Keeps the ordinary result away, so the event sent by hand is the one that fills the screen.
    Ignore(1005);
    for (const auto& [event, record, words] : cases) {
        Search(GameType::Relex);
        WinBattle();
        WaitFor("FR_Waiting");
        EventManager::Instance().SendEvent(event, record);
        Wait(2);
        EXPECT_TRUE(Says(words));
        Shot(Format("settlement-{0}", static_cast<int>(event)));
        Wait(21);
        Tap("5_BUTTONS/1");
        AwaitHome();
    }
}

TEST_F(LobbyJourney, StarsFollowTheScoreAcrossGrades)
{
    StartAsVeteran();
    // A star is 100 points and a grade here 300: 420 is one star and 20 points into the next
    // grade, and 290 after -15 has dropped from 305 back below 300.
    const struct {
        int score, change, stars;
        const char* grade;
        bool fallen = false;
    } cases[] = { { 220, 70, 2, "木头段位三" }, { 420, 230, 1, "木头段位二" }, { 290, -15, 2, "木头段位三", true },
        { 200, -20, 1, "木头段位三" } };
    for (const auto& each : cases) {
        ShowScore(each.score, each.change);
        EXPECT_EQ(Count("FR_Stars/SP_Star"), each.stars) << each.score;
        // Compares two truths, so the full bar must appear at 200 and be absent in the other
        // cases. There the loss from 220 shows one star and a full bar, not two stars and an empty
        // one.
        EXPECT_EQ(Read("FR_Bar") == "100/100", each.score == 200) << "a loss that ends on a star";
        EXPECT_EQ(Read("FR_Now/LB_GroupName"), each.grade);
        EXPECT_EQ(Shows("当前段位"), each.fallen);
        Shot(Format("ranked-{0}", each.score));
        TapBeside();
        Wait(1);
    }
    ShowScore(15010, 250);
    EXPECT_EQ(Read("FR_KingStar"), "x2");
}

TEST_F(LobbyJourney, WhatTheNextGradeBringsStandsBelowItsCup)
{
    StartAsVeteran();
    ShowScore(3380, 10);
    const View next = At("FR_Above");
    EXPECT_NEAR(Bounds::Below(next["grid"].GetNode(), next.GetNode())->Center().x, 0, 2);
}

TEST_F(LobbyJourney, GiftsAreTakenOnceSurviveARefusalAndComeBackTheNextDay)
{
    StartWithScore(3000, 10);
    WinOnServer(3);
    // A reference, so the later checks read the live state and not a copy from before the gifts.
    const std::vector<int>& taken = PlayerDaily::Instance().EverydayBattleMissionGetAwardState;
    // The refused claim must leave the gift open: the second tap on grid/1 asks again and
    // succeeds, which makes two requests for one gift taken.
    Refuse(2184);
    Tap("FR_DailyWins/grid/1");
    AnswerAgain();
    Tap("FR_DailyWins/grid/2");
    Tap("FR_DailyWins/grid/1");
    Tap("UI_Get/SP_BgMask");
    Shot("daily-gifts");
    EXPECT_TRUE(Shows("FR_DailyWins/grid/1/FR_Info") && !Shows("FR_DailyWins/grid/2/FR_Info")) << "one at a time";
    EXPECT_EQ(taken, (std::vector { 0, 1, 0, 0 }));
    EXPECT_EQ(Asked(2184), 2);
    // The day turns at 05:00, so one second later both the taken gifts and the wins must be back
    // at zero.
    SetClock("2027-01-05 05:00:01");
    Wait(2);
    EXPECT_EQ(taken, (std::vector { 0, 0, 0, 0 }));
    EXPECT_EQ(PlayerDaily::Instance().EverydayBattleMissionWinTimes, 0);
}

TEST_F(LobbyJourney, OneTouchFinishesTheDayAfterAWin)
{
    StartAsVeteran();
    WinOnServer(1);
    Restart();
    Open(UIID_RankFight);
    Tap("BT_OneKey");
    Tap("确定");
    // One win was real; the button brings the day up to all five.
    EXPECT_EQ(PlayerDaily::Instance().EverydayBattleMissionWinTimes, 5);
    const auto mission = MissionManager::Instance().GetMissionInfo(1);
    EXPECT_TRUE(mission && mission->Finished()) << "they count as won";
    // With the day finished, a second tap must not reach the server, so the count stays at one.
    Tap("BT_OneKey");
    EXPECT_EQ(Asked(2901), 1);
}

TEST_F(LobbyJourney, AWinOfYesterdayFinishesNoNewDay)
{
    // Ten minutes before the day turns, so the win belongs to the day that is about to end.
    StartAsVeteran({ .clock = "2027-01-05 04:50" });
    WinOnServer(1);
    Restart();
    Open(UIID_RankFight);
    EXPECT_TRUE(Shows("BT_OneKey/SP_RedNotice"));
    Deliver(Delivery::RepliesOnly); // the server's news of the day may come before our own clock gets there
    SetClock("2027-01-05 05:00:01");
    EXPECT_FALSE(Shows("BT_OneKey/SP_RedNotice"));
    Tap("BT_OneKey");
    WaitFor("今天先赢一场对战吧");
}

TEST_F(LobbyJourney, RankedNamesThePlanAndNotItsShape)
{
    StartAsVeteran();
    PlayerUnits& units = PlayerUnits::Instance();
    // Plan and formation get different numbers on purpose: a label taken from the wrong field
    // would read 3.
    units.playerSelectMapID = 2;
    units.GetCurrentPlayerFormation()->formationID = 3;
    Open(UIID_RankFight);
    EXPECT_EQ(Read("BT_ChangeTeam/LB_TeamNum"), "阵容2");
}

TEST_F(LobbyJourney, ARefusedSearchLeavesNoStrip)
{
    StartWithScore(3000, 10);
    Refuse(2001);
    Tap("BT_Battle");
    Wait(1);
    EXPECT_FALSE(UI_Tips::Instance()->Matching());
}

TEST_F(LobbyJourney, PlayersWalkThroughTheHallAndAreReplaced)
{
    StartAsVeteran();
    Open(UIID_NewMode);
    EXPECT_EQ(Count("OtherPlayerMove/FR_Figure"), 5);
    // A walker may stand on that spot and would take the tap, so it waits until the ground itself
    // is hit.
    WaitUntil("a free place", [] { return Input::HitAt({ 225, -290 })->Name() == "MoveParent"; });
    TapAt({ 225, -290 });
    Wait(0.4f);
    Shot("hall-walkers");
    Wait(2);
    const View own = At("MoveParent/" + ToText(PlayerProfile::Instance().ID));
    EXPECT_NEAR(own.GetNode().Position().x, 300, 5);
    EXPECT_EQ(own["FR_Figure"].GetNode().Angle(), 0) << "he stands straight";

    NewModePlayerInfo& walker = *PlayerSocial::Instance().newModePlayerList.at(0);
    // Puts his path beside the button, then asks what a tap at his place would hit. It must be the
    // ground, not him.
    walker.startLocalPos = { 560, -20 };
    walker.endLocalPos = { 625, -20 }; // by a round button
    Wait(0.7f);
    EXPECT_EQ(Input::HitAt(walker.moveTs->WorldPosition())->Name(), "MoveParent") << "nobody sees him there";
    MoveClock(TimeSpan::FromSeconds(400));
    Wait(2);
    // The second request brings new players, and still five figures means they took the old ones'
    // places and were not added to them.
    EXPECT_EQ(Asked(6009), 2);
    EXPECT_EQ(Count("OtherPlayerMove/FR_Figure"), 5);
}

TEST_F(LobbyJourney, TheWorldBattleIsAChallengeToTheChannelFromNoonOn)
{
    StartAsVeteran({ .clock = "2027-01-04 11:58" });
    Open(UIID_ChooseMode);
    Tap("忽略");
    Tap("WorldPKMode");
    EXPECT_TRUE(Says("12:00至21:00"));
    EXPECT_EQ(Top(), UIID_ChooseMode);
    // Noon itself already counts as open, while two minutes earlier the tap only told the hours
    // and left the hub on top.
    SetClock("2027-01-04 12:00");
    Tap("WorldPKMode");
    Wait(1);
    EXPECT_EQ(Top(), UIID_FriendBattle);
    Tap("BT_ESports");
    EXPECT_EQ(Asked(2013), 1);
}

TEST_F(LobbyJourney, TheDrumStopsOnTheArcadeOpponent)
{
    StartAsVeteran();
    Open(UIID_ChooseMode);
    Tap("忽略");
    Wait(1.2f);
    Shot("mode-hub");
    // Sent by hand, so the drum has a known opponent to stop on.
    const auto match = MakePtr<Event_ArcadeMatched>();
    match->id = 1;
    EventManager::Instance().SendEvent(EID_ArcadeMatched, match);
    Wait(2);
    EXPECT_EQ(Read("target"), "香蕉大王");
    Shot("arcade-drum");
}

TEST(IdleBoxTest, GrowsInFiveSteps)
{
    // Pairs such as 599 and 600, or 7199 and 7200, pin a step from both sides: the box grows on
    // the exact second, not after it.
    for (const auto& [seconds, stage] :
        { std::pair { 599, 0 }, { 600, 1 }, { 1800, 2 }, { 7199, 2 }, { 7200, 3 }, { 21600, 4 } }) {
        EXPECT_EQ(UI_ChooseMode::BoxStage(seconds), stage);
    }
}
