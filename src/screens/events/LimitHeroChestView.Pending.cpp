/*
 * HasRed gets its answer from PENDING(), whichever hero is meant.
 */
#include "screens/events/LimitHeroChestView.h"

#include "core/Pending.h"

bool LimitHeroChestView::HasRed() { return PENDING(); }
