/*
 * Registers the coop boss list and the coop room in the component table, each under its class
 * name.
 */
#include "families/CoopScreens.h"

#include "engine/object/Component.h"
#include "screens/modes/coop/UI_CoopeationBoss.h"
#include "screens/modes/coop/UI_CoopeationRoom.h"

void AddCoopScreens(ComponentTable& all)
{
    all.Add<UI_CoopeationBoss>("UI_CoopeationBoss");
    all.Add<UI_CoopeationRoom>("UI_CoopeationRoom");
}
