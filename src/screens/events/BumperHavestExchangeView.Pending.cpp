/*
 * HasRed returns the result of PENDING() and checks nothing else.
 */
#include "screens/events/BumperHavestExchangeView.h"

#include "core/Pending.h"

bool BumperHavestExchangeView::HasRed() { return PENDING(); }
