/*
 * Defines CloseFingerTrigger with nothing but a PENDING marker as its body.
 */
#include "tutorial/NewBeeFingerManager.h"

#include "core/Pending.h"

void NewBeeFingerManager::CloseFingerTrigger(int) { PENDING(); }
