#include "platform/AdManager.h"

#include "core/Pending.h"

bool AdManager::IsAdReady() { return PENDING(); }
bool AdManager::IsChestAdReady() { return PENDING(); }
void AdManager::PlayChestAd(Callback<>) { PENDING(); }
