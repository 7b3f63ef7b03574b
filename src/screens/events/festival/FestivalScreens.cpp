/*
 * Registers the festival's shop and card screens in the component table by their names.
 */
#include "families/FestivalScreens.h"
#include "engine/object/Component.h"
#include "screens/events/festival/UI_FestivalShop.h"
#include "screens/events/festival/UI_ThreeCard.h"

void AddFestivalScreens(ComponentTable& all)
{
    all.Add<UI_FestivalShop>("UI_FestivalShop");
    all.Add<UI_ThreeCard>("UI_ThreeCard");
}
