/*
 * Both static questions are answered by PENDING(), independently of each other.
 */
#include "screens/events/UI_EventPurchaseRebate.h"

#include "core/Pending.h"

bool UI_EventPurchaseRebate::delayFirstPurchase648() { return PENDING(); }
bool UI_EventPurchaseRebate::Notice() { return PENDING(); }
