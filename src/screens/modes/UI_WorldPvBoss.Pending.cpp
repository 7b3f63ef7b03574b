/*
 * Defines the boss screen's yes-or-no and time queries. Each body returns what PENDING() yields,
 * as a bool or a TimeSpan, and reads no member of the class.
 */
#include "screens/modes/UI_WorldPvBoss.h"

#include "core/Pending.h"

bool UI_WorldPvBoss::IsShow() { return PENDING(); }
bool UI_WorldPvBoss::OtherWorldBossIsHere() { return PENDING(); }
bool UI_WorldPvBoss::IsStart() { return PENDING(); }
bool UI_WorldPvBoss::IsMax() { return PENDING(); }
bool UI_WorldPvBoss::HasAchievementRedPoint() { return PENDING(); }
bool UI_WorldPvBoss::HasRedPointLimitCount() { return PENDING(); }
TimeSpan UI_WorldPvBoss::GetStartTime() { return PENDING(); }
TimeSpan UI_WorldPvBoss::GetEndTime() { return PENDING(); }
