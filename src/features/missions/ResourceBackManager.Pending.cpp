#include "features/missions/ResourceBackManager.h"

#include "core/Pending.h"

bool ResourceBackManager::HasAllDiamondBuyAndNoDatas()
{
    PENDING();
    return true;
}
