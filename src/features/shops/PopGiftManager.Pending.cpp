/*
 * Bodies for four gift members that only evaluate PENDING(); the two with a result return it.
 */
#include "features/shops/PopGiftManager.h"

#include "core/Pending.h"

std::vector<Ptr<PopGiftInfo>> PopGiftManager::GetFrontFifthItems() { return PENDING(); }
void PopGiftManager::SetEnabled(bool) { PENDING(); }
void PopGiftInfo::Pop() { PENDING(); }
bool PopGiftManager::IsReadyShow() { return PENDING(); }
