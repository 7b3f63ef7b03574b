/*
 * HasRed hands back PENDING() directly, without looking at any task.
 */
#include "screens/events/LimitHeroTaskView.h"

#include "core/Pending.h"

bool LimitHeroTaskView::HasRed() { return PENDING(); }
