/*
 * Both checks return what PENDING() yields and use no screen state.
 */
#include "screens/missions/UI_UnlockFunction.h"

#include "core/Pending.h"

bool UI_UnlockFunction::HasNewUnlock() { return PENDING(); }
bool UI_UnlockFunction::HasRedPoint() { return PENDING(); }
