/*
 * The methods all end in PENDING(); their parameters are unnamed because nothing reads them, and
 * the request method returns nothing.
 */
#include "features/progress/NewbeeDayManager.h"

#include "core/Pending.h"

int NewbeeDayManager::GetDayFromCreateTime() { return PENDING(); }
int NewbeeDayManager::NewbeeDayStep(int) { return PENDING(); }
void NewbeeDayManager::RequestNewbeeDayMissionUpdate(int, int, int, int) { PENDING(); }
std::string NewbeeDayManager::GetNearestNewbeeGoal() { return PENDING(); }
bool NewbeeDayManager::NewbeeDayNotice() { return PENDING(); }
