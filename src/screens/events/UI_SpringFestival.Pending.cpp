/*
 * HasRedPoint relies on PENDING() alone and takes no input.
 */
#include "screens/events/UI_SpringFestival.h"

#include "core/Pending.h"

bool UI_SpringFestival::HasRedPoint() { return PENDING(); }
