#include "tutorial/NewBeeFingerManager.h"

#include "core/Pending.h"

void NewBeeFingerManager::CloseFingerTrigger(int) { PENDING(); }
void NewBeeFingerManager::SetNewBeeKeyList(const std::vector<int>&) { PENDING(); }
