/*
 * Gives GetActorBadgePower a body that just returns PENDING().
 */
#include "screens/room/UI_MyroomNew.h"

#include "core/Pending.h"

int UI_MyroomNew::GetActorBadgePower(int) { return PENDING(); }
