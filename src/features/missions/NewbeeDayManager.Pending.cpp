/*
 * Sends the newcomer goals' queries and updates to PENDING(). GetDesInfo calls it as a statement
 * and then returns nullptr, since its result is a Maybe and not a number or bool.
 */
#include "features/missions/NewbeeDayManager.h"

#include "core/Pending.h"

int NewbeeDayManager::GetDayFromCreateTime() { return PENDING(); }
int NewbeeDayManager::NewbeeDayStep(int) { return PENDING(); }
void NewbeeDayManager::RequestNewbeeDayMissionUpdate(int, int, int, int) { PENDING(); }
Maybe<const NewbeeDayMissionInfo> NewbeeDayManager::GetDesInfo()
{
    PENDING();
    return nullptr;
}
bool NewbeeDayManager::GetMissionCanGetAward() { return PENDING(); }
bool NewbeeDayManager::GetExtraCanGetAward() { return PENDING(); }
void NewbeeDayManager::UpdateExtraData(std::string_view) { PENDING(); }
