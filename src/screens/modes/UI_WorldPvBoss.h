#pragma once

#include "base/DateTime.h"

/// The boss that all players fight.
class UI_WorldPvBoss {
public:
    static bool IsShow();
    static bool OtherWorldBossIsHere();
    static bool IsStart();
    static TimeSpan GetStartTime(); // until he comes
    static TimeSpan GetEndTime(); // until he goes
    static bool IsMax(); // today's fights are used up
    static bool HasAchievementRedPoint();
    static bool HasRedPointLimitCount();
};
