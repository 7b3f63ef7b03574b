/*
 * Answers the bag's break red point with what `PENDING()` returns.
 */
#include "screens/items/UI_PackView.h"

#include "core/Pending.h"

bool UI_PackView::CanShowBagBreakRedPoint() { return PENDING(); }
