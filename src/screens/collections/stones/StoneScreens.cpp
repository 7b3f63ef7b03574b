/*
 * Registers UI_Prop in the component table under its own name.
 */
#include "families/StoneScreens.h"
#include "engine/object/Component.h"
#include "screens/collections/stones/UI_Prop.h"

void AddStoneScreens(ComponentTable& all) { all.Add<UI_Prop>("UI_Prop"); }
