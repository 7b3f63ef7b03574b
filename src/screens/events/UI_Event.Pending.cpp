/*
 * RandBoxGiftNotice is static and returns PENDING(), using no open screen.
 */
#include "screens/events/UI_Event.h"

#include "core/Pending.h"

bool UI_Event::RandBoxGiftNotice() { return PENDING(); }
