#include "features/social/FriendVisitManager.h"

#include "core/Pending.h"

std::optional<FriendVisitManager::Visited> FriendVisitManager::GetVisited()
{
    PENDING();
    return std::nullopt;
}
std::string FriendVisitManager::TakeReturnMainPanelName() { return PENDING(); }
void FriendVisitManager::LeaveFriend() { PENDING(); }
void FriendVisitManager::AddPetHealthLog(const std::vector<ActionResult>&) { PENDING(); }
