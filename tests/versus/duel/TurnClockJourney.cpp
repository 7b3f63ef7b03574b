/*
 * Disturbs ranked duels with skipped turns, short losses of the server and long absences, and
 * checks that neither the turn order nor the score suffers beyond what is expected. MeetRobot
 * notes the score before the search, and ScoreChange measures against it. AwaitOwnTurn and Nourish
 * then prepare the separate trials within one duel.
 */
#include "app/LoginScene.h"
#include "app/SceneLoadManager.h"
#include "battle/Shorthand.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "core/player/PlayerScores.h"
#include "tests/journey/JourneyRig.h"
#include "tests/versus/duel/DuelJourney.h"
#include "ui/framework/Overlays.h"

/// A ranked duel against the program is decided by its throws.
class TurnClockJourney : public DuelJourney {
protected:
    void MeetRobot()
    {
        StartAsVeteran();
        Wait(31); // a line lost right after the start is taken for the return from the background
        _score = PlayerScores::Instance().Score_normal;
        Search();
        AwaitTurn();
    }
    /// So that the duel lasts.
    static void Nourish()
    {
        for (const bool left : { false, true }) {
            for (const Ref<ATKAndDamage>& part : Battle().Parts(left)) {
                // Fallen units keep their zero, so that nobody is brought back to life in the
                // middle of a battle.
                if (part && part->Hp > 0) {
                    part->InitialHp = part->Hp = 1e6f;
                }
            }
        }
    }
    static bool IsOwnTurn() { return Battle().IsLocalTurn() && (Battle()._isLeftTurn() || Battle()._isRightTurn()); }
    void AwaitOwnTurn(int from)
    {
        // The turn must be later than the given one; -1 accepts the current turn as well, since
        // turns count from zero.
        WaitUntil("the next own turn", [=] { return Battle().Turns() > from && IsOwnTurn(); }, 60);
    }
    int ScoreChange() const { return PlayerScores::Instance().Score_normal - _score; }

private:
    int _score = 0;
};

TEST_F(TurnClockJourney, SkippingPassesTheTurnAlsoAtItsEnd)
{
    MeetRobot();
    for (const float left : { 10.f, 6.f, 4.f, 0.3f }) {
        AwaitOwnTurn(-1);
        Nourish();
        const int turn = Battle().Turns();
        // The timer runs down, so the skip comes with at most this many seconds left, the last
        // time with only 0.3.
        WaitUntil("its time", [=] { return Battle()._inputTimer <= left; }, 12);
        Tap("BT_SkipRound");
        WaitUntil("the other's turn", [=] { return Battle().Turns() == turn + 1; }, 12);
    }
    EXPECT_EQ(Asked(1015), 0);
}

TEST_F(TurnClockJourney, ASecondWithoutTheServerDecidesNothing)
{
    // of a round in which the player lets his time run out; in the later ones the computer thinks, throws and ends
    constexpr float kMoments[] = { 2, 10.2f, 10.6f, 11, 14, 15.5f, 17, 18.5f, 20, 21.5f, 23 };
    MeetRobot();
    Rig().ExpectBadLine();
    int turn = -1;
    for (const float moment : kMoments) {
        AwaitOwnTurn(turn);
        // Remembered so that the next moment is tried in a later turn and not in the rest of this
        // one.
        turn = Battle().Turns();
        Nourish();
        Wait(moment);
        Rig().SetServerAway(true);
        Wait(1);
        Rig().SetServerAway(false);
        Wait(1);
        // Stops at the first failure and names the moment, as the later trials would run in the
        // same duel.
        ASSERT_EQ(Asked(1015), 0) << moment;
    }
    EXPECT_EQ(ScoreChange(), 0);
}

TEST_F(TurnClockJourney, WhoWasAwayForLongIsToldThatHisDuelIsOffAndPlaysOn)
{
    // The two absences lie on either side of an hour; only after the longer one does the player
    // have to enter the game again. Each round calls MeetRobot, so the loss of 20 is measured from
    // a fresh score.
    for (const double seconds : { 600., 3700. }) {
        MeetRobot();
        StayAway(seconds);
        Wait(0.3f);
        EXPECT_TRUE(Says("这场对战中断了")) << seconds;
        Shot(Format("back-after-{0}", seconds));
        if (seconds > 3600) {
            EnterGame();
        }
        AwaitHome();
        Wait(10);
        EXPECT_FALSE(Shows("8_Replay/1")) << "the page without a result";
        EXPECT_EQ(ScoreChange(), -20) << seconds;
        const int searches = Asked(2001);
        Search();
        // Exactly one more search request shows that the broken duel doesn't stand in the way of a
        // new one.
        EXPECT_EQ(Asked(2001), searches + 1) << seconds;
        AwaitTurn();
        Errors();
    }
}

TEST_F(TurnClockJourney, WhoLeavesWhileHisOpponentsCardRollsInFightsHimAllTheSame)
{
    StartAsVeteran();
    Search();
    // Leaves once the opponent is known but before the first turn, the short stretch that this
    // test is about.
    WaitUntil("the opponent", [] { return MatchStrip::Instance()->HasFoundOpponent(); });
    StayAway(5);
    AwaitTurn();
    Errors(); // the pause writes some
}
