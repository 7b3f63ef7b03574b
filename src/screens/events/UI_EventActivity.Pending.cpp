/*
 * Both questions and the tab selection end in PENDING(); the tab's number is ignored.
 */
#include "screens/events/UI_EventActivity.h"

#include "core/Pending.h"

bool UI_EventActivity::IsShow() { return PENDING(); }
bool UI_EventActivity::HasRedPoint() { return PENDING(); }
void UI_EventActivity::SelectActivityTab(int) { PENDING(); }
