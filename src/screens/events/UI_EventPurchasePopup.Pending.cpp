/*
 * Close consists of the call to PENDING() and nothing more.
 */
#include "screens/events/UI_EventPurchasePopup.h"

#include "core/Pending.h"

void UI_EventPurchasePopup::Close() { PENDING(); }
