/*
 * Registers UI_Major in the component table under its class name.
 */
#include "families/HeroSoulScreens.h"
#include "engine/object/Component.h"
#include "screens/collections/souls/UI_Major.h"

void AddHeroSoulScreens(ComponentTable& all) { all.Add<UI_Major>("UI_Major"); }
