#include "tutorial/NewBeeManager.h"

#include "core/Pending.h"

void NewBeeManager::ShowNewBee(int) { PENDING(); }
