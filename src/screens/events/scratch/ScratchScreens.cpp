/*
 * Adds the scratch card's tab and foil to the component table by name.
 */
#include "families/ScratchScreens.h"
#include "screens/events/scratch/ScratchCardTab.h"
#include "screens/events/scratch/ScratchFoil.h"

void AddScratchScreens(ComponentTable& all)
{
    all.Add<ScratchCardTab>("FR_Detail_16_GuaGuaLe");
    all.Add<ScratchFoil>("ScratchFoil");
}
