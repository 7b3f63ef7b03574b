#pragma once

#include "base/DateTime.h"

#include <string>

/// When the boss that all players fight is there, and how often the player may fight him today.
class WorldBossSchedule {
public:
    static bool IsShow();
    static bool UnlockOtherWorldBoss(); // several servers share a boss on some days
    static bool BeingOtherWorldBoss(); // this is such a day
    static bool OtherWorldBossIsHere() { return UnlockOtherWorldBoss() && BeingOtherWorldBoss(); }
    static bool IsStart();
    static TimeSpan GetStartTime(); // until he comes
    static TimeSpan GetEndTime(); // until he goes
    static int WeekId(); // his row; outside his hours yesterday's
    static int FreeFights();
    static int FightsLeft();
    static bool IsMax(); // today's fights are used up
    static bool HasAchievementRedPoint();
    static bool HasRedPointLimitCount();

protected:
    static std::string Setting(int id);
};
