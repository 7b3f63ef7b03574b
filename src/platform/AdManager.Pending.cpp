/*
 * Gives three of the advert methods a body that is just `PENDING()`.
 */
#include "platform/AdManager.h"

#include "core/Pending.h"

bool AdManager::IsChestAdReady() { return PENDING(); }
void AdManager::PlayChestAd(Callback<>) { PENDING(); }
bool AdManager::IsReady(int) { return PENDING(); }
