/*
 * Registers the four festival screens in the component table. Each key equals its class name, and
 * a new screen needs its own line here.
 */
#include "families/SpringScreens.h"
#include "engine/object/Component.h"
#include "screens/events/spring/UI_SpringFestival.h"
#include "screens/events/spring/UI_SpringMonster.h"
#include "screens/events/spring/UI_SpringPlays.h"
#include "screens/events/spring/UI_SpringToken.h"

void AddSpringScreens(ComponentTable& all)
{
    all.Add<UI_SpringFestival>("UI_SpringFestival");
    all.Add<UI_SpringPlays>("UI_SpringPlays");
    all.Add<UI_SpringMonster>("UI_SpringMonster");
    all.Add<UI_SpringToken>("UI_SpringToken");
}
