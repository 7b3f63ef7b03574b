/*
 * Gives four market members bodies that do no more than call PENDING() and, for three, return its
 * result.
 */
#include "features/shops/BonemarketManager.h"

#include "core/Pending.h"

bool BonemarketManager::IsFirstLoginToday() { return PENDING(); }
bool BonemarketManager::IsCanBuildMarket() { return PENDING(); }
void BonemarketManager::UpdateMyInfo() { PENDING(); }
Ptr<PlayerFields::FriendData> BonemarketManager::GetFriendInfo(int) { return PENDING(); }
