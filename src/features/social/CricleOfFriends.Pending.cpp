/*
 * The red point's answer comes straight from the `PENDING` macro.
 */
#include "features/social/CricleOfFriends.h"

#include "core/Pending.h"

bool CricleOfFriends::HasRedPoint() { return PENDING(); }
