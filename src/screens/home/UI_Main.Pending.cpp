/*
 * Gives RefreshPassivity a body that holds just the PENDING macro.
 */
#include "screens/home/UI_Main.h"
#include "core/Pending.h"

void UI_Main::RefreshPassivity() { PENDING(); }
