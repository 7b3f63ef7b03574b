/*
 * IsCanGetAward returns what PENDING() yields, whatever the type.
 */
#include "features/events/EventTokenManager.h"

#include "core/Pending.h"

bool EventTokenManager::IsCanGetAward(int) { return PENDING(); }
