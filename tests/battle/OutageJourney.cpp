#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "battle/Shorthand.h"
#include "battle/flow/GameManager.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerWallet.h"
#include "core/player/RecordData.h"
#include "engine/object/Clock.h"
#include "features/missions/AchievementManager.h"
#include "features/modes/TrialTowerManager.h"
#include "net/requests/FightReport.h"
#include "net/requests/MatchingRequests.h"
#include "screens/tips/UI_Tips.h"
#include "standin/Player.h"
#include "standin/StandIn.h"
#include "tables/missions/MissionTables.h"
#include "tests/journey/JourneyRig.h"
#include "tests/versus/duel/DuelJourney.h"
#include "ui/framework/UIFactory.h"

/// The server is away for a while, in a fight or at its end.
class OutageJourney : public DuelJourney {
protected:
    // The short outage leaves the player in his fight, the long one throws him out of it. Several
    // tests run both and expect different screens but the same reward.
    static constexpr float kShort = 4, kLong = 20; // seconds
    static constexpr int kGoldOfAWin = 500; // for the piggy bank, beside what the duel itself has brought

    void Begin()
    {
        StartAsVeteran();
        Wait(31); // a line lost right after the start is taken for the return from the background
    }
    void EnterTower()
    {
        Begin();
        Open(UIID_TrialTower);
        Tap("BT_Challenge");
        AwaitTurn();
    }
    void MeetRobot()
    {
        Begin();
        OnServer([](Player& him) { him.Did(Deeds::kDuelWon, 1, static_cast<int>(GameType::Rank)); }); // opens the piggy
        // Noted before the search starts, as `ScoreChange` measures from here.
        _score = PlayerScores::Instance().Score_normal;
        Search();
        AwaitTurn();
    }
    void LoseServer(float seconds, bool win = false)
    {
        Rig().ExpectBadLine();
        Rig().SetServerAway(true);
        // The end is fixed before the fight is won, so winning takes place within the outage: if
        // it needs 1.5 of 4 seconds, 2.5 are left to wait. Unscaled time keeps slow motion from
        // stretching this.
        const double end = Clock::UnscaledNow() + seconds;
        if (win) {
            WinBattle();
        }
        Wait(static_cast<float>(end - Clock::UnscaledNow()));
        Rig().SetServerAway(false);
    }
    static bool Fights()
    {
        const SceneLoadManager& scenes = SceneLoadManager::Instance();
        // While a scene is loading, the battle may still be the current one though the player is
        // already on his way out.
        return scenes.GetCurrentScene<BattleScene>() && !scenes.IsLoading();
    }
    static int Fought()
    {
        const auto rows = TableAchievement::Instance().Values();
        const auto row
            = std::ranges::find(rows, static_cast<int>(AchievementType::进行对战), &DataAchievement::analysis_type);
        return AchievementManager::Instance().GetAchievementProgress(static_cast<int>(row->id));
    }
    int ScoreChange() const { return PlayerScores::Instance().Score_normal - _score; }

private:
    int _score = 0;
};

TEST_F(OutageJourney, AFloorOfTheTowerGoesOn)
{
    EnterTower();
    const int floor = TrialTowerManager::Instance().currentPass;
    // Both outages hit the same fight, so the second also shows that the first was fully recovered
    // from.
    for (const float seconds : { 1.f, kShort }) {
        LoseServer(seconds);
        Wait(10);
        ASSERT_TRUE(Fights()) << seconds;
    }
    WinBattle();
    WaitFor("LB_Contine", 60);
    EXPECT_EQ(TrialTowerManager::Instance().currentPass, floor + 1);
}

TEST_F(OutageJourney, AFloorThatIsWonMeanwhileCounts)
{
    for (const float seconds : { kShort, kLong }) {
        EnterTower();
        // Read anew in each round, because the floor to be won depends on where this round's
        // player stands.
        const int floor = TrialTowerManager::Instance().currentPass;
        LoseServer(seconds, true);
        Wait(25);
        EXPECT_EQ(Fights(), seconds == kShort);
        Shot(Format("tower-won-{0}", seconds));
        Restart();
        Wait(5);
        EXPECT_EQ(TrialTowerManager::Instance().currentPass, floor + 1) << seconds;
        EXPECT_FALSE(FightReport::HasLost());
    }
}

TEST_F(OutageJourney, ADuelAgainstARobotBeginsOnceTheServerIsBack)
{
    Begin();
    Search();
    // Loses the server during the opening animation, before anybody has had a turn.
    WaitUntil("the opening", [] { return Fights() && Battle().GameState() == GameState::PlayingStartAnimation; }, 30);
    LoseServer(kShort);
    AwaitTurn();
    EXPECT_FALSE(UIFactory::Instance().NetMask->Active());
}

TEST_F(OutageJourney, ADuelAgainstARobotGoesOn)
{
    MeetRobot();
    LoseServer(kShort);
    Wait(5);
    ASSERT_TRUE(Fights() && !Battle().IsOver());
    int line = 0;
    // The number is filled in on the server's side and must be there before `Drop` is told which
    // line to cut.
    OnServer([&](Player& own) { line = own.battleClient; });
    StandIn::Current()->Drop(line); // that of the battle alone
    Wait(2);
    WinBattle();
    AwaitSettlement();
    EXPECT_EQ(ScoreChange(), 30);
}

/// As in a tunnel: before the server has answered who takes his session up.
TEST_F(OutageJourney, ALineThatBreaksTwiceCostsNoDuel)
{
    constexpr int kTakeUp = 9998;
    MeetRobot();
    for (int time = 0; time < 2; ++time) { // the second second falls where the first one would have lasted too long
        LoseServer(1);
        Wait(3.6f);
    }
    Wait(5);
    ASSERT_TRUE(Fights());
    // With this request left unanswered, the second cut surely falls between the question and its
    // answer. Answers are allowed again before that cut, so the next attempt can succeed.
    Ignore(kTakeUp);
    CutLine();
    WaitUntil("a new line", [this] { return Asked(kTakeUp) > 0; });
    AnswerAgain();
    CutLine();
    Wait(10);
    EXPECT_FALSE(Shows("Fr_Okay/BT_Okay")) << "he would have to leave for the login";
    ASSERT_TRUE(Fights() && !Battle().IsOver());
    WinBattle();
    AwaitSettlement();
    EXPECT_EQ(ScoreChange(), 30);
}

TEST_F(OutageJourney, ASearchGoesOn)
{
    // From 1 second the outage is over at 2.5, before the opponent is found; from 3.3 it lasts
    // until 4.8 and covers that moment.
    for (const float begins : { 1.f, 3.3f }) { // an opponent is found after four seconds
        Begin();
        Search();
        Wait(begins);
        LoseServer(1.5f);
        AwaitTurn();
    }
}

TEST_F(OutageJourney, ASearchThatIsCancelledMeanwhileEndsInNoDuel)
{
    Begin();
    Search();
    // The search is given up at 3.5 seconds, while the server is away, and the server returns at
    // 5. An opponent would be due at 4, so a server that missed the cancelling could still start a
    // duel.
    Wait(3);
    Rig().ExpectBadLine();
    Rig().SetServerAway(true);
    Wait(0.5f);
    UI_Tips::Instance()->EndPlayBattleMatch();
    NetManager::CancelMaching();
    Wait(1.5f);
    Rig().SetServerAway(false);
    Wait(20);
    EXPECT_FALSE(Fights());
    EXPECT_FALSE(UI_Tips::Instance()->Matching());
}

TEST_F(OutageJourney, AnOpponentOfWhomTheNewsIsLostIsToldAgain)
{
    Begin();
    Search();
    Rig().ExpectBadLine();
    Deliver(Delivery::Late);
    // Long enough for the opponent to be found while deliveries are late. The line is cut
    // afterwards, so the turn can begin only if the news is sent once more.
    Wait(6);
    Deliver(Delivery::Sound);
    CutLine();
    AwaitTurn();
}

TEST_F(OutageJourney, AResultWhoseAnswerIsLostIsShownAllTheSame)
{
    MeetRobot();
    WinBattle();
    Rig().ExpectBadLine();
    Deliver(Delivery::Late);
    // Waits until the report has gone out, so that what gets lost is the answer and not the report
    // itself.
    WaitUntil("the report", [this] { return Asked(1005) == 1; }, 30);
    Deliver(Delivery::Sound);
    CutLine();
    WaitFor("+30", 40);
}

TEST_F(OutageJourney, ADuelThatIsWonMeanwhileCounts)
{
    for (const float seconds : { kShort, kLong }) {
        MeetRobot();
        const int fought = Fought();
        const int64_t experience = PlayerLevel::Instance().Exp;
        const int piggy = PlayerWallet::Instance().EverydayBattleBuffAwardMoney;
        LoseServer(seconds, true);
        Wait(25);
        Shot(Format("duel-won-{0}", seconds));
        EXPECT_EQ(Says("+30"), seconds == kShort) << "the result's pages";
        if (seconds == kShort) {
            // The condition taps as it asks, so each look also closes one of the pages that lie
            // over the result.
            WaitUntil("the result below its follow-ups", [this] {
                TapAt({ 0, -330 });
                return CanTap("5_BUTTONS/1");
            });
            EXPECT_EQ(Read("Exp_Num"), Format("+{0}", PlayerLevel::Instance().Exp - experience));
        }
        Restart();
        Wait(5);
        EXPECT_EQ(ScoreChange(), 30) << seconds;
        EXPECT_TRUE(seconds == kLong || Fought() == fought + 1) << "for the achievements";
        // The last term adds 1 after the short outage: at least 501 must have come in then, so the
        // duel itself has to bring something beside the 500. After the long one, 500 will do.
        EXPECT_GE(PlayerWallet::Instance().EverydayBattleBuffAwardMoney, piggy + kGoldOfAWin + (seconds == kShort))
            << seconds;
        const auto& replays = PlayerBattle::Instance().GetPlayerRecords();
        // Exactly one, so a result that is reported again after the outage must not leave a second
        // replay.
        ASSERT_EQ(replays.size(), 1u) << seconds;
        EXPECT_EQ(replays[0]->bLeftWin, GameManager::IsLocalLeft());
        EXPECT_NE(replays[0]->str_replayData, "");
        EXPECT_FALSE(FightReport::HasLost());
    }
}

TEST_F(OutageJourney, WhatADuelHasCountedOnASilentLineIsToldAgain)
{
    MeetRobot();
    const int fought = Fought();
    WinBattle();
    // The result is already on the screen before the line falls silent, so what is at stake here
    // is the counting alone.
    WaitFor("+30", 40);
    Rig().ExpectBadLine();
    Rig().SetLineSilent(true);
    Wait(25);
    Rig().SetLineSilent(false);
    Wait(10);
    // Exactly one more: telling it again must neither lose the duel nor count it twice.
    EXPECT_EQ(Fought(), fought + 1);
}
