/*
 * Enters the room screen in the component table under its name.
 */
#include "families/RoomScreens.h"
#include "engine/object/Component.h"
#include "screens/room/UI_MyroomNew.h"

void AddRoomScreens(ComponentTable& all) { all.Add<UI_MyroomNew>("UI_MyroomNew"); }
