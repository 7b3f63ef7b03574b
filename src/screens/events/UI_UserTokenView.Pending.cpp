/*
 * Display goes straight to PENDING() and ignores which page was named.
 */
#include "screens/events/UI_UserTokenView.h"

#include "core/Pending.h"

void UI_UserTokenView::Display(BaseUITypes) { PENDING(); }
