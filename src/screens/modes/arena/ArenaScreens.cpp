/*
 * Registers the arena's screens, from entry and detail to room and announcement, in the component
 * table, each under a string equal to its class name.
 */
#include "families/ArenaScreens.h"

#include "engine/object/Component.h"
#include "screens/modes/arena/ArenaStages.h"
#include "screens/modes/arena/UI_ArenaDetail.h"

void AddArenaScreens(ComponentTable& all)
{
    all.Add<UI_ArenaEntry>("UI_ArenaEntry");
    all.Add<UI_ArenaDetail>("UI_ArenaDetail");
    all.Add<UI_ArenaAudition>("UI_ArenaAudition");
    all.Add<UI_ArenaGroup>("UI_ArenaGroup");
    all.Add<UI_ArenaBattle>("UI_ArenaBattle");
    all.Add<UI_ArenaRoom>("UI_ArenaRoom");
    all.Add<UI_ArenaShow>("UI_ArenaShow");
}
