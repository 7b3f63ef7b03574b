/*
 * Plays battles without a screen and checks the rules of their flow: the order of states, turns,
 * pauses, endings and what is sent to the server. A test calls Begin to set up two formations,
 * then advances the clock with Step or StepUntil and reads the GameManager through Battle().
 * Requests gather in "sent", where a test can examine them or answer the stage's end by hand. Much
 * of the set-up is global, such as the game type and the tables, so tests set what they depend on
 * before they begin.
 */
#include "core/player/PropRecords.h"
#include "tests/battle/BattleFixture.h"

#include "battle/flow/PVEMissionManager.h"
#include "core/events/Battle.h"
#include "core/player/StageRecords.h"
#include "engine/object/Clock.h"
#include "features/modes/TrialTowerManager.h"
#include "tables/collections/MajorPowerTables.h"
#include "tables/modes/TrialTables.h"
#include "tests/net/MessageFixture.h"
#include "util/Random.h"
#include "util/battle/BattleStart.h"

#include "settings/ModeSettings.h"
#include <map>
#include <set>

namespace {

class BattleFlowTest : public BattleFixture {
protected:
    void Win(bool won = true)
    {
        // Loops over a copy, so the loop stays valid even if a death changes the battle's list.
        // Damage equal to the remaining Hp is just enough to kill.
        for (const Ref<Node>& animal : NodeList(Battle().Animals(!won))) {
            ATKAndDamage& atk = *animal->Get<ATKAndDamage>();
            atk.TakeDamage(DamageInfo::Direct(atk.Hp), DamageType::石头, true, false);
        }
        EXPECT_TRUE(StepUntil(won ? GameState::Victory : GameState::GameOver));
    }
    /// A short battle: the other side's parts break after a few hits.
    void BeginEasily()
    {
        Begin(Formation());
        for (const Ref<ATKAndDamage>& part : Battle().RightATKList()) {
            part->Hp *= 0.3f;
        }
    }
    /// The requests that tell of a stage's result.
    std::vector<int> Reports() const
    {
        std::vector<int> actions = Sent();
        // The order of sending is kept, so that the tests can compare whole sequences.
        std::erase_if(
            actions, [](int action) { return action != kStageSkill && action != kPay && action != kStageWon; });
        return actions;
    }

    // Needs a won battle, since it looks for the request that reports one. The assertions only
    // leave this helper; after a failure the calling test goes on.
    void AnswerTheStagesEnd()
    {
        const auto report = std::ranges::find(sent, kStageWon, [](const auto& request) { return request->ActionId; });
        ASSERT_NE(report, sent.end());

        SocketPackage& request = **report;
        request.Reader = MakePtr<NetReader>(MakePtr<DefaultHeadFormater>());
        // Carries the MsgId of the request, so that the reply belongs to this one.
        const WireBytes reply = WireBytes().Long(10).Long(500).Int(0).Int(0).Reply(kStageWon, request.MsgId);
        ASSERT_TRUE(request.Reader->pushNetStream(reply.bytes, NetworkType::Socket, ResponseContentType::Stream));
        Net::Instance().OnSocketRespond(request);
    }

    static constexpr int kStageSkill = 2108, kPay = 2607, kStageWon = 2035;
};

TEST_F(BattleFlowTest, AWholeBattleGoesThroughItsStatesInOrderAndReportsOnce)
{
    using enum GameState;
    // Lists what may follow each state. Victory has no entry, so a battle that left it would make
    // at() throw and the test fail.
    const std::map<GameState, std::set<GameState>> legal = {
        { PlayingStartAnimation, { WaitingForEmReady } },
        { WaitingForEmReady, { WaitingForLeftInput } },
        { WaitingForLeftInput, { LeftPullingStone, FormationDestory } },
        { WaitingForRightInput, { RightPullingStone, FormationDestory } },
        { LeftPullingStone, { StoneFlying, FormationDestory } },
        { RightPullingStone, { StoneFlying, FormationDestory } },
        // An account with nothing to look at takes no frame.
        { StoneFlying, { AnimalsLaugh, DamageAccount, WaitingForLeftInput, WaitingForRightInput, FormationDestory } },
        { AnimalsLaugh, { StoneFlying, FormationDestory } },
        { DamageAccount, { WaitingForLeftInput, WaitingForRightInput, FormationDestory } },
        { FormationDestory, { Victory } },
    };
    // Has a name so that it lasts to the end of the test; a temporary would be gone before the
    // first shot.
    const Util::RepeatableRandom chance(1);
    BeginEasily();
    Listener finished(EID_BattleFinished);
    GameState state = Battle().GameState();
    int shots = 0;
    ASSERT_TRUE(PlayToEnd([&] {
        // Compares the state now with that of the last call, so a state that comes and goes
        // between two calls isn't seen.
        const GameState last = std::exchange(state, Battle().GameState());
        if (last == state) {
            return;
        }
        EXPECT_TRUE(legal.at(last).contains(state)) << static_cast<int>(last) << " to " << static_cast<int>(state);
        if (state == LeftPullingStone || state == RightPullingStone) {
            // The count is compared before it is raised: the first pull belongs to turn 0, the
            // second to turn 1.
            EXPECT_EQ(Battle().Turns(), shots++) << "one shot in each turn";
            EXPECT_EQ(state == LeftPullingStone, Battle().IsLeftToMove());
        }
    }));
    Step(3);
    EXPECT_EQ(Battle().GameState(), Victory);
    EXPECT_GT(shots, 2);
    EXPECT_EQ(Reports(), std::vector({ kStageSkill, kPay, kStageWon }));
    EXPECT_EQ(finished.Count(), 1);
}

TEST_F(BattleFlowTest, TheSameSeedGivesTheSameBattleWhateverWasPlayedBefore)
{
    // Starts from a fresh clock, a fresh battle and the given seed, then records a number for
    // every frame until the battle ends or the limit is reached.
    const auto play = [this](int seed, size_t mostFrames) {
        Clock::Reset();
        Util::NewBattle(GameType::Stage_tree);
        const Util::RepeatableRandom chance(seed);
        BeginEasily();
        // Lets the battle make the player's shots too, so that it reaches an end without input.
        Battle().isTuoGuan = true;
        std::vector<double> frames; // one number for all that each holds
        while (!Battle().IsOver() && frames.size() < mostFrames) {
            Step(kFrame);
            double sum = static_cast<int>(Battle().GameState());
            for (const bool left : { true, false }) {
                for (const Ref<ATKAndDamage>& part : Battle().Parts(left)) {
                    // A part that is gone adds nothing, so its loss shows in the sum as well.
                    const Vec2 place = part ? part->GetBodyTrans().WorldPosition() : Vec2();
                    sum += part ? double { part->Hp } + place.x + place.y : 0;
                }
            }
            frames.push_back(sum);
        }
        return frames;
    };
    const std::vector<double> first = play(1, 20'000);
    ASSERT_TRUE(Battle().IsOver());
    constexpr size_t kTwoShots = 600;
    // Makes sure that the number depends on the seed at all; otherwise the comparison at the end
    // would prove nothing.
    EXPECT_NE(play(2, kTwoShots).back(), first.at(kTwoShots - 1));

    // From here to the last run, two other kinds of battle leave their settings and tables behind.
    // None of it is undone here, so whatever leaks into the next battle shows up as a difference.
    GameConfige::_gameType = GameType::Rank;
    GameConfige::_isPlayWithAI = true;
    GameConfige::AI_ATTACK_COE = 0.2f; // a weak robot
    Begin(Formation());
    Step(5);
    GameConfige::_gameType = GameType::Stage_Trial_Tower;
    GameConfige::_isPlayWithAI = false;
    GameConfige::battleSpecialType = BattleSpecialType::双方伤害受伤增加;
    GameConfige::battleSpecialParam = 4;
    LoadRows(TableTrial::Instance(), { { { 0, "1" }, { 12, "1" } } });
    TrialTowerManager::Instance().CurrentBatttleID = 1;
    Begin(Formation());
    Step(5);
    const std::vector<double> again = play(1, first.size());
    // The position of the first difference equals the length only if there is none; on failure it
    // tells the frame where the battles part.
    EXPECT_EQ(std::ranges::mismatch(first, again).in1 - first.begin(), std::ssize(first)) << "frames that are alike";
}

TEST_F(BattleFlowTest, AnIdlePlayersTurnPassesAndTheBattleGoesOn)
{
    Begin(Formation());
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    EXPECT_EQ(Battle().Turns(), 0);
    Step(14);
    EXPECT_EQ(Battle().Turns(), 0) << "the stage gives 15 seconds";
    ASSERT_TRUE(StepUntil(GameState::WaitingForRightInput));
    EXPECT_EQ(Battle().Turns(), 1);
    // The right side's turn adds one as well, and the timer starts again from the full 15 seconds.
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    EXPECT_EQ(Battle().Turns(), 2);
    EXPECT_NEAR(Battle()._inputTimer, 15, 0.1f);
}

/// What was sent back hurts the thrower's side while the others laugh at him.
TEST_F(BattleFlowTest, WhoLaughsTwiceInATurnLetsItGoOn)
{
    Begin(Formation());
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    // Ends the turn without a shot, which makes the animals laugh.
    Battle().ClientTurnOver();
    ASSERT_EQ(Battle().GameState(), GameState::AnimalsLaugh);
    Step(1);
    // Changes the damage in the middle of the laugh; the turn must still pass to the other side.
    Battle().SetCurrentTurnSumDamage(-1);
    EXPECT_TRUE(StepUntil(GameState::WaitingForRightInput));
}

TEST_F(BattleFlowTest, AnEndedBattleStaysEnded)
{
    Begin(Formation());
    GameManager& battle = Battle();
    battle.SetGameState(GameState::Victory);
    // Ignored, because a decided battle can't return to play. Only the steps of the ending are
    // accepted, as the following lines show.
    battle.SetGameState(GameState::StoneFlying);
    EXPECT_EQ(battle.GameState(), GameState::Victory);
    battle.SetGameState(GameState::FormationDestory);
    battle.SetGameState(GameState::Null);
    EXPECT_EQ(battle.GameState(), GameState::FormationDestory);
    battle.SetGameState(GameState::GameOver);
    EXPECT_EQ(battle.GameState(), GameState::GameOver);
}

TEST_F(BattleFlowTest, ADefeatCostsNothingButAWaitThatGrows)
{
    PlayerData::Instance().UpdateStage(1, { 0, 0, 0 }, 0, 0, 0);
    // Seconds to wait after the first, second, third and fourth defeat; from the third on it grows
    // no more.
    for (const int wait : { 5, 10, 15, 15 }) {
        // The requests of the round before would otherwise be counted again.
        sent.clear();
        Begin(Formation());
        Listener results(EID_StageAccount);
        Win(false);
        Step(9); // beyond the time at which a missing result would show by itself
        // No payment and no report of a win, only the request that goes out in both cases.
        EXPECT_EQ(Reports(), std::vector({ kStageSkill }));
        EXPECT_EQ(results.Count(), 1);
        const PlayerData::StageData& stage = *PlayerData::Instance().GetStage(1);
        EXPECT_EQ(stage.replayLocalEndTime, stage.replayLocalStartTime.AddSeconds(wait));
    }
}

TEST_F(BattleFlowTest, AResultShowsAfterEightSecondsWithoutAnAnswer)
{
    Begin(Formation());
    Listener results(EID_StageAccount);
    Win();
    // Nothing answers the report in this test, so the result can come only from the battle's own
    // timer.
    Step(6);
    EXPECT_EQ(results.Count(), 0);
    Step(12);
    EXPECT_EQ(results.Count(), 1);
    EXPECT_EQ(Battle()._forcePushAccountTimer, -2);
}

TEST_F(BattleFlowTest, ASideThatIsFrozenIsPassedOver)
{
    Begin(Formation());
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    for (const Ref<Node>& animal : Battle()._rightAnimalList) {
        // Freezes the whole right side for longer than the one turn that is to be skipped.
        animal->Get<ATKAndDamage>()->AddContinueDamage({ ._buffType = BuffType::冰块, ._damageCounts = 3 });
    }
    // Ends the left side's turn at once instead of waiting for it to run out.
    Battle()._inputTimer = 0;
    // The limit on the clock keeps a battle that is stuck from looping for ever; the checks below
    // then fail.
    while (Battle().Turns() < 2 && Clock::Now() < 30) {
        Step(kFrame);
        ASSERT_FALSE(Battle()._isRightTurn());
    }
    EXPECT_EQ(Battle().GameState(), GameState::WaitingForLeftInput);
    // The turn that was passed over still counts: 0 for the left, 1 for the frozen side, 2 for the
    // left again.
    EXPECT_EQ(Battle().Turns(), 2);
}

TEST_F(BattleFlowTest, APauseStopsTheTurnAndEndsWhereItBegan)
{
    Begin(Formation());
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    const float left = Battle()._inputTimer;
    Battle().PauseGame();
    // A second pause must not replace the remembered state with the pause itself; one resume is
    // enough.
    Battle().PauseGame();
    Step(2);
    Battle().ResumeGame();
    EXPECT_EQ(Battle().GameState(), GameState::WaitingForLeftInput);
    Step(1);
    // Three seconds went by, but only the one after the pause may be taken from the timer.
    EXPECT_NEAR(Battle()._inputTimer, left - 1, 0.05f);

    Battle().SetGameState(GameState::Null); // between two floors of the tower
    Battle().PauseGame();
    Battle().ResumeGame();
    EXPECT_EQ(Battle().GameState(), GameState::Null);
}

TEST_F(BattleFlowTest, BothSidesOfAMatchDrawFromItsKey)
{
    GameConfige::_gameType = GameType::Rank;
    // The first three digits of a long key give the seed, 987 here; the one-digit key gives 111.
    for (const auto& [key, seed] : { std::pair("4", 111), { "98765", 987 } }) {
        GameConfige::SetBattleKey(key);
        Begin(Formation());
        // Each list draws from a generator of its own, seeded a fixed distance from the key's
        // seed, so both players get the same numbers whatever else is drawn.
        EXPECT_EQ(Battle()._laoShuStr[0], SeededRandom(seed + 3).Next(0, 100)) << key;
        EXPECT_EQ(Battle()._shanYangStr[0], SeededRandom(seed + 4).Next(0, 20)) << key;
    }
}

TEST_F(BattleFlowTest, OfAFullSideTheLastTwoAreAnnounced)
{
    FormationData five = Formation();
    five.actorsDic.Remove(12);
    // How many are left on the right, and how many banners are expected. Three left is too early,
    // and a side that began incomplete gets none even with two left.
    const struct {
        const FormationData& side;
        int rest, told;
    } cases[] = { { Formation(), 3, 0 }, { Formation(), 2, 1 }, { Formation(), 1, 1 }, { five, 2, 0 } };
    GameConfige::_gameType = GameType::GuildBattle;
    for (const auto& [side, rest, told] : cases) {
        Begin(Formation(), side);
        Battle().turns = 2;
        // Sets the count directly instead of killing animals, as the end of the attack is what
        // looks at it.
        Battle().RightAliveAnimalCount = rest;
        Listener banners(EID_PlayBattleEvent);
        Battle().OnAttackOver();
        Step(0.1f);
        EXPECT_EQ(banners.Count(), told) << rest;
    }
}

TEST_F(BattleFlowTest, AFoundSoulShowsBeforeTheResultWhichComesWithoutItInTheEnd)
{
    Begin(Formation());
    LoadRows(TableMajorPowerMain::Instance(), { { { 0, "1" }, { 4, "1" }, { 6, "" } } });
    Listener results(EID_StageAccount);
    Win();
    AnswerTheStagesEnd();
    Step(3);
    // The answer has arrived, but the result is still held back for the soul.
    EXPECT_EQ(results.Count(), 0);
    EXPECT_TRUE(PlayerData::Instance().majorData->isWin);
    EXPECT_EQ(PlayerData::Instance().majorData->stageScore, std::vector({ 1, 0, 0 }));
    // Nobody closes the display of the soul, so the result has to come by itself within these
    // seconds.
    Step(7);
    EXPECT_EQ(results.Count(), 1);
}

TEST_F(BattleFlowTest, ACompleteSoulKeepsNoResultWaiting)
{
    Begin(Formation());
    LoadRows(TableMajorPowerMain::Instance(), { { { 0, "1" }, { 4, "1" }, { 6, "" } } });
    auto pieces = MakePtr<PlayerBag::ChipItem>();
    // One piece of number 1 is already owned, which completes the soul; the same win then has
    // nothing to show first.
    pieces->Id = pieces->Count = 1;
    PlayerData::Instance().majorData->ClipItems.push_back(pieces);
    Listener results(EID_StageAccount);
    Win();
    AnswerTheStagesEnd();
    Step(1);
    EXPECT_EQ(results.Count(), 1);
}

TEST_F(BattleFlowTest, TheStrongerOpponentOfAStageBegins)
{
    Begin(Formation());
    // About a billion, far more than the power of the left side.
    Battle()._enemyPower = 1 << 30;
    EXPECT_TRUE(StepUntil(GameState::WaitingForRightInput));
    // The count starts at 1, as if the left side had already had its turn.
    EXPECT_EQ(Battle().Turns(), 1);
}

TEST_F(BattleFlowTest, AnExceptionDuringTheSetUpLeadsBackToTheLogin)
{
    FormationData broken = Formation();
    // The set-up relies on this board and throws without it. The exception must not get out of
    // Begin, and the battle must not count as ready.
    broken.boardsDic.Remove(16);
    Begin(Formation(), broken);
    EXPECT_FALSE(Battle().READY);
    Step(1);
    EXPECT_EQ(Battle().GameState(), GameState::Null);
}

}
