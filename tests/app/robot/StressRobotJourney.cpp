/*
 * Drives StressRobotBehavior in a started veteran game and judges it by how often each numbered
 * request was asked of the server. The first test lets time pass; the second calls the robot's
 * actions by hand.
 */
#include "app/GameRoot.h"
#include "app/StressRobotBehavior.h"
#include "tests/journey/Journey.h"
#include "tests/journey/JourneyRig.h"

class StressRobotJourney : public Journey { };

TEST_F(StressRobotJourney, OnlyADevelopersRobotGrantsItselfGoodsAndThenActsOnce)
{
    StartAsVeteran();
    Node::Make("Robot").Add<StressRobotBehavior>().InitStressRobot();
    // Used as 0 or 1: a developer build expects one request of each kind, other builds none.
    const int times = GameRoot::IsDeveloperBuild();
    Wait(0.5f);
    EXPECT_EQ((std::array { Asked(2000), Asked(2045), Asked(2025) }), (std::array { times, times, 0 }));
    Wait(4);
    EXPECT_EQ(Asked(2025), times);
}

TEST_F(StressRobotJourney, ItsActionsGoRoundAndEachReachesTheServer)
{
    using Robot = StressRobotBehavior;
    StartAsVeteran();
    Robot& robot = Node::Make("Robot").Add<Robot>();
    // Running totals of request 2025: the second call adds none, the third asks again.
    for (const int icons : { 1, 1, 2 }) {
        robot.InvokeRepeat();
        Settle();
        EXPECT_EQ(Asked(2025), icons);
    }
    for (int index = 0; const auto action : { Robot::lottery, Robot::UpdateRankChampion, Robot::UpdateRankTopPlayers,
                            Robot::UpdateRankOthers, Robot::UpdateRankOthers_1, Robot::UpdateRankOthers_2,
                            Robot::UpdateRankOthers_3, Robot::UpdateReplays, Robot::UpdateReplays_1 }) {
        const auto before = Rig().Asked();
        action();
        Settle();
        // Compares the whole record of requests, so it doesn't matter which one an action sends.
        EXPECT_NE(Rig().Asked(), before) << index;
        ++index;
    }
}
