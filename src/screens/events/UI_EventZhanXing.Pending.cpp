/*
 * Both answers come from PENDING(); neither question consults the other one.
 */
#include "screens/events/UI_EventZhanXing.h"

#include "core/Pending.h"

bool UI_EventZhanXing::IsOpened() { return PENDING(); }
bool UI_EventZhanXing::CanGetTickets() { return PENDING(); }
