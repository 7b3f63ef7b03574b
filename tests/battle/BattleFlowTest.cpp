#include "tests/battle/BattleFixture.h"

#include "battle/PVEMissionManager.h"
#include "tables/MajorPowerTables.h"
#include "tests/net/MessageFixture.h"

namespace {

class BattleFlowTest : public BattleFixture {
protected:
    void Win(bool won = true)
    {
        for (const Ref<Node>& animal : NodeList(Battle().Animals(!won))) {
            ATKAndDamage& atk = *animal->Get<ATKAndDamage>();
            atk.TakeDamage(DamageInfo::Direct(atk.Hp), DamageType::石头, true, false);
        }
        EXPECT_TRUE(StepUntil(won ? GameState::Victory : GameState::GameOver));
    }
    std::vector<Ptr<SocketPackage>> Sent(int action) const
    {
        std::vector<Ptr<SocketPackage>> found;
        std::copy_if(sent.begin(), sent.end(), std::back_inserter(found),
            [=](const Ptr<SocketPackage>& request) { return request->ActionId == action; });
        return found;
    }

    static constexpr int kStageWon = 2035;
};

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
        Win(won);
        EXPECT_EQ(Battle().isLeftWinGame, won);
        EXPECT_EQ(Sent(kStageWon).size(), won ? 1u : 0u);
        sent.clear();
        Reset();
    }
}

/// The result waits for the player to close what shows the soul, however long that takes.
TEST_F(BattleFlowTest, AFoundSoulShowsBeforeTheResult)
{
    Begin(Formation());
    LoadRows(TableMajorPowerMain::Instance(), { { { 0, "1" }, { 4, "1" }, { 6, "" } } });
    Listener results(EID_StageAccount);
    Win();
    ASSERT_EQ(Sent(kStageWon).size(), 1u);

    SocketPackage& request = *Sent(kStageWon)[0];
    request.Reader = MakePtr<NetReader>(MakePtr<DefaultHeadFormater>());
    const WireBytes reply = WireBytes().Long(10).Long(500).Int(0).Int(0).Reply(kStageWon, request.MsgId);
    ASSERT_TRUE(request.Reader->pushNetStream(reply.bytes, NetworkType::Socket, ResponseContentType::Stream));
    Net::Instance().OnSocketRespond(request);

    Step(10);
    EXPECT_EQ(results.Count(), 0);
    EXPECT_TRUE(PlayerData::Instance().majorData->isWin);
    EXPECT_EQ(PlayerData::Instance().majorData->stageScore, std::vector({ 1, 0, 0 }));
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
