/*
 * Registers the dice game's board and its shop with the component table.
 */
#include "families/DiceScreens.h"

#include "screens/events/UI_Zillionaire.h"
#include "screens/events/dice/UI_ZillionaireShop.h"

void AddDiceScreens(ComponentTable& all)
{
    all.Add<UI_Zillionaire>("UI_Zillionaire");
    all.Add<UI_ZillionaireShop>("UI_ZillionaireShop");
}
