/*
 * Checks that a stage row listing props 2 and 1 throws up prop 2 in the left side's turn and prop
 * 1 in the right side's next one, each alone in the list and still rising.
 */
#include "battle/PropItem.h"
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

}
