/*
 * Enters the level-up screen in the component table under its class name.
 */
#include "families/LevelUpScreens.h"
#include "screens/tips/levelup/UI_LevelUp.h"

void AddLevelUpScreens(ComponentTable& all) { all.Add<UI_LevelUp>("UI_LevelUp"); }
