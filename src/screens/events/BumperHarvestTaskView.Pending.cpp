/*
 * HasRed passes on what PENDING() yields and reads no state.
 */
#include "screens/events/BumperHarvestTaskView.h"

#include "core/Pending.h"

bool BumperHarvestTaskView::HasRed() { return PENDING(); }
