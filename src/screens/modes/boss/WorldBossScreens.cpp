/*
 * Registers the world boss screen in the component table under its class name.
 */
#include "families/WorldBossScreens.h"

#include "engine/object/Component.h"
#include "screens/modes/UI_WorldPvBoss.h"

void AddWorldBossScreens(ComponentTable& all) { all.Add<UI_WorldPvBoss>("UI_WorldPvBoss"); }
