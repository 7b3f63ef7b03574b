#include "tests/battle/BattleFixture.h"

#include "util/Random.h"

namespace {

using BattleFlowTest = BattleFixture;

TEST_F(BattleFlowTest, AnIdlePlayersTurnPassesAndTheBattleGoesOn)
{
    Begin(Formation());
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    EXPECT_EQ(Battle().Turns(), 0);
    Step(14);
    EXPECT_EQ(Battle().Turns(), 0) << "the stage gives 15 seconds";
    ASSERT_TRUE(StepUntil(GameState::WaitingForRightInput));
    EXPECT_EQ(Battle().Turns(), 1);
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    EXPECT_EQ(Battle().Turns(), 2);
    EXPECT_NEAR(Battle()._inputTimer, 15, 0.1f);
}

TEST_F(BattleFlowTest, AnEndedBattleStaysEnded)
{
    Begin(Formation());
    GameManager& battle = Battle();
    battle.SetGameState(GameState::Victory);
    battle.SetGameState(GameState::StoneFlying);
    EXPECT_EQ(battle.GameState(), GameState::Victory);
    battle.SetGameState(GameState::FormationDestory);
    battle.SetGameState(GameState::Null);
    EXPECT_EQ(battle.GameState(), GameState::FormationDestory);
    battle.SetGameState(GameState::GameOver);
    EXPECT_EQ(battle.GameState(), GameState::GameOver);
}

TEST_F(BattleFlowTest, ASideWithoutAnimalsLoses)
{
    for (const bool won : { true, false }) {
        Begin(Formation());
        ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
        for (const Ref<Node>& animal : Battle().Animals(!won)) {
            ATKAndDamage& atk = *animal->Get<ATKAndDamage>();
            atk.TakeDamage(DamageInfo::Direct(atk.Hp), DamageType::石头, true, false);
        }
        EXPECT_TRUE(StepUntil(won ? GameState::Victory : GameState::GameOver));
        EXPECT_EQ(Battle().isLeftWinGame, won);
        EXPECT_EQ(std::count(sent.begin(), sent.end(), 2035), won ? 1 : 0) << "a won stage is reported";
        SetUp();
    }
}

TEST_F(BattleFlowTest, TheStrongerOpponentOfAStageBegins)
{
    Begin(Formation());
    Battle()._enemyPower = 1 << 30;
    EXPECT_TRUE(StepUntil(GameState::WaitingForRightInput));
    EXPECT_EQ(Battle().Turns(), 1);
}

TEST_F(BattleFlowTest, AnExceptionDuringTheSetUpLeadsBackToTheLogin)
{
    FormationData broken = Formation();
    broken.boardsDic.Remove(16);
    Begin(Formation(), broken);
    EXPECT_FALSE(Battle().READY);
    Step(1);
    EXPECT_EQ(Battle().GameState(), GameState::Null);
}

}
