/*
 * Enters the replay screen in the component table by name.
 */
#include "families/ReplayScreens.h"
#include "engine/object/Component.h"
#include "screens/versus/replays/UI_Replays.h"

void AddReplayScreens(ComponentTable& all) { all.Add<UI_Replays>("UI_Replays"); }
