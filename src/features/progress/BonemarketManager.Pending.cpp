/*
 * Both methods pass straight to PENDING() and return what it yields.
 */
#include "features/progress/BonemarketManager.h"

#include "core/Pending.h"

float BonemarketManager::boneMaxTotal() { return PENDING(); }
bool BonemarketManager::BoneMarketNotice() { return PENDING(); }
