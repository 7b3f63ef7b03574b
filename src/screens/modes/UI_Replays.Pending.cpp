/*
 * Defines ResetReplayRequests with a body that only invokes PENDING().
 */
#include "screens/modes/UI_Replays.h"

#include "core/Pending.h"

void UI_Replays::ResetReplayRequests() { PENDING(); }
