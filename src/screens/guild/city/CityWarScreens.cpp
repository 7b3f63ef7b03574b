/*
 * Registers the two city war screens in the component table under their class names.
 */
#include "families/CityWarScreens.h"
#include "engine/object/Component.h"
#include "screens/guild/city/UI_GVGCity.h"
#include "screens/guild/city/UI_GVGMode.h"

void AddCityWarScreens(ComponentTable& all)
{
    all.Add<UI_GVGMode>("UI_GVGMode");
    all.Add<UI_GVGCity>("UI_GVGCity");
}
