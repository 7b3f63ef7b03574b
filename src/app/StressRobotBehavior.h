#pragma once

#include "engine/object/Node.h"

#include <vector>

/// Turns a client that is logged in into a robot for load tests.
class StressRobotBehavior : public Component {
public:
    /// Grants itself diamonds and experience, and acts a second later. Only in the developers' build.
    void InitStressRobot();
    /// The next action of the list, round and round.
    void InvokeRepeat();

    static void ChangeIcon();
    static void SendWorldTalk();
    static void exchangeMoney();
    static void lottery();
    static void UpdateRankChampion();
    static void UpdateRankTopPlayers();
    static void UpdateRankOthers();
    static void UpdateRankOthers_1();
    static void UpdateRankOthers_2();
    static void UpdateRankOthers_3();
    static void UpdateReplays();
    static void UpdateReplays_1();

private:
    Routine RepeatInvokeRepeat(int count);

    std::vector<void (*)()> actions { &ChangeIcon, &SendWorldTalk };
    size_t index = 0;
};
