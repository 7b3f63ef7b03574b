#include "screens/modes/UI_WorldPvBoss.h"

#include "core/Pending.h"

bool UI_WorldPvBoss::IsShow() { return PENDING(); }
bool UI_WorldPvBoss::OtherWorldBossIsHere() { return PENDING(); }
