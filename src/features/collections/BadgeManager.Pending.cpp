/*
 * Gives seven of the badge manager's methods a body that consists of PENDING() alone; their
 * arguments are unnamed and unused, and no badge table is read here.
 */
#include "features/collections/BadgeManager.h"

#include "core/Pending.h"

bool BadgeManager::IsOpened() { return PENDING(); }
bool BadgeManager::MainRoomNotice() { return PENDING(); }
AttributeDic BadgeManager::GetBadgeAttrDic(const std::vector<Ptr<NewActorData>>&) { return PENDING(); }
void BadgeManager::TreasureUpdated() { PENDING(); }
bool BadgeManager::HasNoticeFor(const std::vector<Ptr<NewActorData>>&) { return PENDING(); }
int BadgeManager::GetWornPower(const NewActorData&, const FormationData&) { return PENDING(); }
Dict<int, int> BadgeManager::GetWornQualities(int) { return PENDING(); }
