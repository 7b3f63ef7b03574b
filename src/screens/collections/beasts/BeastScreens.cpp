/*
 * Registers UI_Beast under the name by which it is looked up.
 */
#include "families/BeastScreens.h"
#include "engine/object/Component.h"
#include "screens/collections/beasts/UI_Beast.h"

void AddBeastScreens(ComponentTable& all) { all.Add<UI_Beast>("UI_Beast"); }
