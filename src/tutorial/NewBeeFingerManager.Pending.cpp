#include "tutorial/NewBeeFingerManager.h"

#include "core/Pending.h"

void NewBeeFingerManager::TriggerGuideOfMainScene() { PENDING(); }
void NewBeeFingerManager::CloseFingerTrigger(int) { PENDING(); }
void NewBeeFingerManager::SetNewBeeKeyList(const std::vector<int>&) { PENDING(); }
