/*
 * Plays battles on a prepared formation and checks whom the computer aims at, when it throws and
 * how a match passes the turn on. The tests of choice write tactic rows into the table, let the
 * manager pick afresh and read the target's part id back. The tests of matches step the game until
 * a state is reached and play the server themselves, by handing packages to the local AI manager.
 * Both kinds need a battle that has begun, because parts, lists and turns are read from it. Turns
 * count from 0, and the odd ones belong to the right side.
 */
#include "battle/ai/AITacticManager.h"
#include "battle/ai/LocalAIManager.h"
#include "battle/props/TakenProps.h"
#include "engine/object/Clock.h"
#include "engine/physics/Body.h"
#include "settings/Animals.h"
#include "tables/room/UnitTables.h"
#include "tests/battle/BattleFixture.h"
#include "util/Random.h"

#include <set>

namespace {

constexpr int kSheep = Animals::Type(Species::Sheep);

class ComputerTest : public BattleFixture {
protected:
    static AITacticManager& Tactics() { return AITacticManager::Instance(); }

    /// A tactic for the sheep on the lowest boards, against any number of animals.
    struct Tactic {
        // The id is what tells one tactic from another when a test loads several or loads them
        // again.
        int id = 11;
        int analysis = 0;
        std::string parameters {};
        std::string place {};
        float rate = 10;
        int combo = 1;
    };
    // Replaces the whole table by one tab-separated row for each tactic. The layer is read from
    // part 1000, so the formation must stand before this is called. Clearing the dictionary
    // afterwards keeps a later choice from using what was gathered from earlier rows.
    static void Know(std::initializer_list<Tactic> tactics)
    {
        std::string rows;
        for (const Tactic& tactic : tactics) {
            rows += Format("{0}\t\t{1}\t{2}\t{3}\t{4}\t1,2,3,4,5,6\t{5}\t{6}\t{7}\t0\t0\n", tactic.id, tactic.combo,
                tactic.rate, kSheep, Part(1000)._atkLayer, tactic.analysis, tactic.parameters, tactic.place);
        }
        LoadText(TableAITactic::Instance(), rows);
        Tactics().AllDataDic().Clear();
    }
    /// The id of the part that the computer chooses to aim at; 0 when nobody shoots.
    static int Choose()
    {
        // Without the reset the attacker of an earlier choice could still stand. The target is
        // read only when there is an attacker.
        Tactics().ResetAttacker();
        return Tactics().Attacker() ? Tactics().AimTarget()->Get<ATKAndDamage>()->ATKID : 0;
    }
    void BeginItsTurn()
    {
        Begin(Formation());
        Step(0.1f);
        // Turn 0 is the left side's, so the computer on the right gets to choose only from turn 1
        // on.
        Battle().SetTurns(1);
    }
    /// A match with the computer, which the server has just let begin.
    void BeginMatch()
    {
        GameConfige::_gameType = GameType::Rank;
        GameConfige::_isPlayWithAI = true;
        Begin(Formation());
        ASSERT_TRUE(StepUntil(GameState::WaitingForEmReady));
        // This flag stands in for the server's word; the wait before it makes sure that the match
        // has come to the point of asking.
        Battle()._canStartGame = true;
    }
    static void Give(int part, BuffType buff)
    {
        // Nine counts outlast the few turns that a test plays, so the buff doesn't end in the
        // middle of one.
        Part(part).AddContinueDamage({ ._buffType = buff, ._damageCounts = 9 });
    }
    static void Freeze(const std::vector<Ref<Node>>& animals)
    {
        for (const Ref<Node>& animal : animals) {
            Give(animal->Get<ATKAndDamage>()->ATKID, BuffType::冰块);
        }
    }
};

TEST_F(ComputerTest, EachKindOfTacticFindsItsTarget)
{
    BeginItsTurn();
    for (const Ref<Node>& animal : Battle()._leftAnimalList) {
        animal->Get<ATKAndDamage>()->Hp = 100;
    }
    // The lowest of all, so analysis 3 would take it if the buff did not rule it out; 102000 with
    // 20 is the next lowest.
    Part(101000).Hp = 1;
    Give(101000, BuffType::反弹); // nobody shoots at it
    Part(102000).Hp = 20;
    Part(105000).Hp = 140; // the most, but 108 hangs in front
    Tactics().SetPlayerLastAttacker(Part(109000).GetNode());
    Battle()._lastLastAttacker = Part(112000).GetNode();
    // Each kind reads another of the preparations above: 2 the player's last attacker, 3 the
    // fewest hit points, 4 the most, 6 the attacker before the last. For 4 the answer is 108000
    // and not 105000 with its 140, since the one in front is hit first.
    const std::pair<Tactic, int> cases[] = {
        { { .analysis = 1, .parameters = "0,0,1,0,0" }, 115000 }, // the top rope
        { { .analysis = 1, .parameters = "0,0,1,0,0", .place = "0,4" }, 116002 }, // but the top knot instead
        { { .analysis = 1, .parameters = "2,0,1,0,0" }, 0 }, // meant for another formation
        { { .analysis = 1, .parameters = "0,0,1,10099,0" }, 0 }, // or another kind of rope
        { { .analysis = 2 }, 109000 },
        { { .analysis = 3, .parameters = "0,0,0,0,0" }, 102000 },
        { { .analysis = 3, .parameters = "0,0,0,0,-1" }, 0 },
        { { .analysis = 4 }, 108000 },
        { { .analysis = 6 }, 112000 },
        { { .analysis = 7 }, 0 },
    };
    for (const auto& [tactic, target] : cases) {
        Know({ tactic });
        EXPECT_EQ(Choose(), target) << tactic.analysis << ": " << tactic.parameters;
    }
}

TEST_F(ComputerTest, TheHeaviestTacticWinsAndOneThatWasBegunWeighsMore)
{
    BeginItsTurn();
    Tactics().SetPlayerLastAttacker(Part(109000).GetNode());
    Battle()._lastLastAttacker = Part(112000).GetNode();
    // By rate alone 1000 beats 100, so the first choice is 112000. Once begun, the combo of 100
    // has to lift this tactic more than tenfold to win.
    const Tactic revenge { .id = 21, .analysis = 2, .rate = 100, .combo = 100 };
    const Tactic beforeLast { .id = 31, .analysis = 6, .rate = 1000 };
    Know({ revenge, beforeLast });
    EXPECT_EQ(Choose(), 112000);
    Know({ revenge });
    // Called for its effect: it begins the revenge tactic. That memory has to survive the next
    // loading of the table, though the rows are replaced.
    Choose();
    Know({ revenge, beforeLast });
    EXPECT_EQ(Choose(), 109000);
}

TEST_F(ComputerTest, AnAnimalIsWorthMoreTheBetterItHitsWhatIsWeakest)
{
    BeginItsTurn();
    DataAnimals animal;
    animal.ai_tactic_coe_to_rope = 0.1f;
    animal.ai_tactic_coe_to_knot = 0.2f;
    // Computes anew at each call, so the second reading sees the changed hit points.
    const auto worth = [&] { return Tactics().GetCurTurnAttackAnimalRate(Battle()._rightList, 6, animal); };
    EXPECT_NEAR(worth(), 0.06, 1e-5) << "of a whole formation the top rope counts";
    // With a quarter of its hit points the knot becomes the weakest spot, and the knot's
    // coefficient counts instead of the rope's. The worth rises from 0.06 to 0.624, far more than
    // the doubled coefficient alone would give.
    Part(16002).Hp /= 4;
    EXPECT_NEAR(worth(), 0.624, 1e-5);
}

TEST_F(ComputerTest, AFlatThrowerLeavesOutWhoHangsBehindAnother)
{
    BeginItsTurn();
    Part(1000).GetNode().Get<ObjIndex>()->typeID = 10020;
    const auto may = [](int target) {
        return Tactics().CheckMaskedTacticTypes2To4(
            Part(1000).GetNode(), Part(target).GetNode(), Battle()._leftList, 1);
    };
    EXPECT_FALSE(may(102000));
    EXPECT_TRUE(may(109000));
    // 112000 is the one that hides 102000; without hit points it no longer stands in the way, and
    // the same question gets the other answer.
    Part(112000).Hp = 0;
    EXPECT_TRUE(may(102000));
}

TEST_F(ComputerTest, InMatchesItDrawsAlsoFromWeightsWhoseSumNoIntHolds)
{
    // A fixed seed makes the hundred draws the same in each run.
    const Util::RepeatableRandom chance(1);
    GameConfige::_gameType = GameType::Rank;
    GameConfige::_isPlayWithAI = true;
    BeginItsTurn();
    // One rate of 1e30 is already beyond the 2147483647 of a 32-bit int, while 24 of them, 2.4e31,
    // still fit a float. A sum kept in an int would spoil the draw.
    Know({ { .analysis = 1, .parameters = "0,-1,3,0,0", .rate = 1e30f } }); // four throwers and six targets
    std::set<int> targets;
    // If the six were drawn evenly, a given one would be missed a hundred times with a chance of
    // (5/6)^100, about one in 80 million.
    for (int i = 0; i < 100; ++i) {
        targets.insert(Choose());
    }
    EXPECT_EQ(targets, std::set({ 101000, 102000, 105000, 108000, 109000, 112000 }));
}

TEST_F(ComputerTest, InAMatchATurnWithoutAThrowerPassesBeforeItCountsAsALostConnection)
{
    GameConfige::_isPlayWithAIAtLeft = false;
    BeginMatch();
    Freeze(Battle()._leftAnimalList);
    ASSERT_TRUE(StepUntil(GameState::CheckGotoNextTurn));
    EXPECT_LT(LocalAIManager::getInstance().GetTime(), 16);
    LocalAIManager::getInstance().onReceivePackage(ILocalAI::SwitchTurn);
    ASSERT_TRUE(StepUntil(GameState::WaitingForRightInput));
    EXPECT_EQ(Battle().Turns(), 1);
}

TEST_F(ComputerTest, InAMatchASideThatCantThrowHandsItsTurnOnHoweverLateTheAnswer)
{
    BeginMatch();
    Freeze(Battle()._rightAnimalList);
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    LocalAIManager& clock = LocalAIManager::getInstance();
    clock.SkipTurn();
    Step(0.1f);
    clock.onReceivePackage(ILocalAI::SwitchTurnByCountdown);
    ASSERT_TRUE(StepUntil(GameState::CheckGotoNextTurn));
    clock.onReceivePackage(ILocalAI::SwitchTurn);
    // Steps by single frames so as to stop right where turn 1 begins, before the thinking time is
    // set.
    while (Battle().Turns() == 0) {
        Step(kFrame);
    }
    clock.StartTurn(LocalAIManager::TurnType::AI, 4.9f); // it thinks for longer than its frozen turn lasts
    ASSERT_TRUE(StepUntil(GameState::CheckGotoNextTurn));
    // The turn has to be over before the thinking is, or the end of the thinking would not fall
    // into the wait for the answer.
    ASSERT_LT(clock.GetTime(), 4.9);
    Step(2.5f);
    clock.onReceivePackage(ILocalAI::SwitchTurn);
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    EXPECT_EQ(Battle().Turns(), 2);
}

TEST_F(ComputerTest, InAMatchAThrowMadeInTheLastMomentCountsToItsEnd)
{
    constexpr int kQuestion = 3001, kCalledOff = 1015;
    BeginMatch();
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    Step(11.1f);
    EXPECT_EQ(std::ranges::count(Sent(), kQuestion), 1) << "his time is up";
    Battle().isTuoGuan = true;
    ASSERT_TRUE(StepUntil(GameState::StoneFlying));
    // The countdown's answer comes while the stone is in the air; it must neither end the flight
    // nor forget who threw.
    LocalAIManager::getInstance().onReceivePackage(ILocalAI::SwitchTurnByCountdown);
    EXPECT_EQ(Battle().GameState(), GameState::StoneFlying);
    EXPECT_TRUE(Battle()._lastAttacker);
    while (LocalAIManager::getInstance().GetTime() < 30) {
        Step(1);
    }
    EXPECT_EQ(std::ranges::count(Sent(), kCalledOff), 0);
    EXPECT_EQ(Battle().GameState(), GameState::CheckGotoNextTurn);
    const auto asked = std::ranges::count(Sent(), kQuestion);
    Step(2.5f);
    EXPECT_GT(std::ranges::count(Sent(), kQuestion), asked) << "until it is answered";
    LocalAIManager::getInstance().onReceivePackage(ILocalAI::SwitchTurn);
    ASSERT_TRUE(StepUntil(GameState::WaitingForRightInput));
    // The first answer was used up by the change to turn 1, so this one must find nothing to
    // switch.
    LocalAIManager::getInstance().onReceivePackage(ILocalAI::SwitchTurn);
    Step(0.5f);
    EXPECT_EQ(Battle().Turns(), 1) << "a second answer takes nobody's turn";
}

TEST_F(ComputerTest, InAMatchAServerThatIsAwayWhenTheTimeRunsOutCostsNothing)
{
    constexpr int kCalledOff = 1015;
    for (const float away : { 4.f, 20.f }) {
        Reset();
        BeginMatch();
        ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
        // The server is silent until 15.1 or 31.1 seconds into the turn.
        Step(11.1f + away);
        LocalAIManager::getInstance().onReceivePackage(ILocalAI::SwitchTurnByCountdown);
        ASSERT_TRUE(StepUntil(GameState::CheckGotoNextTurn));
        Step(away);
        EXPECT_EQ(std::ranges::count(Sent(), kCalledOff), 0) << away;
        LocalAIManager::getInstance().onReceivePackage(ILocalAI::SwitchTurn);
        EXPECT_TRUE(StepUntil(GameState::WaitingForRightInput)) << away;
    }
}

TEST_F(ComputerTest, ItThinksPullsAndHoldsBeforeItLetsGo)
{
    Begin(Formation());
    Battle()._enemyPower = 1 << 30;
    ASSERT_TRUE(StepUntil(GameState::WaitingForRightInput));
    const double start = Clock::Now();
    ASSERT_TRUE(StepUntil(GameState::RightPullingStone));
    EXPECT_NEAR(Clock::Now() - start, 1, 0.05);
    ASSERT_TRUE(StepUntil(GameState::StoneFlying));
    // Measured from the same start, so pulling and holding take 1.6 seconds after the first second
    // of thinking.
    EXPECT_NEAR(Clock::Now() - start, 2.6, 0.05);
    EXPECT_LT(Battle().CurrentWeapon()->Get<Body>()->Velocity().x, 0);
}

TEST_F(ComputerTest, AutomaticallyTheFirstWhoCanThrowsAtOneOfAFewAngles)
{
    // With no sniping the angle lies between 25 and 39 degrees, with one between 5 and 14. The
    // ranges don't meet, even with the degree of slack below.
    for (const auto& [sniping, least, most] : { std::tuple(0, 25, 39), { 1, 5, 14 } }) {
        Reset();
        Begin(Formation());
        Battle().Taken().JuJiTimes(true) = sniping;
        const Ref<Node> first = Battle()._leftAnimalList[0], second = Battle()._leftAnimalList[1];
        // The first in the list is frozen, so the throw must fall to the second.
        Give(first->Get<ATKAndDamage>()->ATKID, BuffType::冰块);
        Battle().isTuoGuan = true;
        ASSERT_TRUE(StepUntil(GameState::StoneFlying));
        EXPECT_EQ(Battle()._lastAttacker, second);
        const Vec2 velocity = Battle().CurrentWeapon()->Get<Body>()->Velocity();
        const float angle = std::atan2(velocity.y, velocity.x) * kDegrees;
        EXPECT_GT(angle, static_cast<float>(least) - 1);
        EXPECT_LT(angle, static_cast<float>(most) + 1);
    }
}

TEST_F(ComputerTest, AnAutomaticShotThatHasBegunIsFinished)
{
    Begin(Formation());
    const auto drawnAt = [] {
        Ints orders;
        for (const Ref<Node>& animal : Battle()._leftAnimalList) {
            orders.push_back(animal->GetBelow<Drawable>()->Order());
        }
        return orders;
    };
    const Ints before = drawnAt();
    Battle().isTuoGuan = true;
    ASSERT_TRUE(StepUntil(GameState::LeftPullingStone));
    // Switched off in the middle of the pull: the stone must still fly, and the drawing order must
    // be put back.
    Battle().isTuoGuan = false;
    ASSERT_TRUE(StepUntil(GameState::StoneFlying));
    EXPECT_GT(Battle().CurrentWeapon()->Get<Body>()->Velocity().x, 0);
    EXPECT_EQ(drawnAt(), before) << "the thrower is drawn where it was";
}

}
