/*
 * Opens the frame that sells city war battles.
 */
#include "screens/tips/UI_Tips.h"

#include "screens/guild/CityWarBuyFrame.h"

void UI_Tips::RefreshBattleBuy() { TipFrame::Get<CityWarBuyFrame>().Open(); }
