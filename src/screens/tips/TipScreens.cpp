/*
 * Registers UI_Tips in the component table under its own name.
 */
#include "families/TipScreens.h"
#include "engine/object/Component.h"
#include "screens/tips/UI_Tips.h"

void AddTipScreens(ComponentTable& all) { all.Add<UI_Tips>("UI_Tips"); }
