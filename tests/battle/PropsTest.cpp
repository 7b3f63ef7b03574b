#include "battle/PropItem.h"
#include "tables/WeaponTables.h"
#include "tests/battle/BattleFixture.h"

namespace {

using BattlePropsTest = BattleFixture;

TEST_F(BattlePropsTest, AStageThrowsItsPropsUpInTheirTurns)
{
    Begin(Formation());
    LoadRows(TableStage_tree::Instance(), { { { 0, "1" }, { 4, "2,1" } } });
    for (const int prop : { 2, 1 }) {
        ASSERT_TRUE(StepUntil(prop == 2 ? GameState::WaitingForLeftInput : GameState::WaitingForRightInput));
        Step(1.2f);
        ASSERT_EQ(Battle().CurrentPropList.size(), 1u) << prop;
        const Node& node = *Battle().CurrentPropList[0];
        EXPECT_EQ(node.Get<PropItem>()->type, static_cast<PropType>(prop));
        const float height = node.WorldPosition().y;
        Step(0.2f);
        EXPECT_GT(node.WorldPosition().y, height);
    }
}

TEST_F(BattlePropsTest, WhatWasTakenWorksAtTheTurnsEnd)
{
    Begin(Formation());
    LoadRows(
        TableProps::Instance(), { { { 0, "10" }, { 4, "40" }, { 5, "2" } }, { { 0, "32" }, { 4, "7" }, { 5, "0" } } });
    GameManager& battle = Battle();
    ATKAndDamage& rope = Part(106000);
    ATKAndDamage& attacker = Part(101000);
    rope.Hp = 20;
    battle._lastAttacker = attacker.GetNode();
    battle.RecoverCOE = 2;
    for (int turn = 0; turn < 2; ++turn) {
        battle._getShengZhangThisRound = 0;
        battle._getReboundThisRound = 0;
        battle.CheckProp();
    }
    EXPECT_EQ(rope.Hp, 20 + 2 * 14);
    const std::vector<ContinueDamageInfo>& buffs = attacker.GetContinueDamageInfoList();
    ASSERT_EQ(buffs.size(), 1u) << "a second one only renews it";
    EXPECT_EQ(buffs[0]._buffType, BuffType::反弹);
    EXPECT_NEAR(buffs[0]._damage, 0.4, 1e-6);
    battle.CheckProp();
    EXPECT_EQ(rope.Hp, 20 + 2 * 14) << "it works once";
}

}
