/*
 * Defines six tower calls through PENDING(): five return its result, while SetLastRequestRankTime
 * returns nothing and leaves its argument unused.
 */
#include "features/modes/TrialTowerManager.h"

#include "core/Pending.h"

int TrialTowerManager::GetEmemyPower(int) { return PENDING(); }
IntLists TrialTowerManager::GetSweepAwardByTime(int, int) { return PENDING(); }
void TrialTowerManager::SetLastRequestRankTime(double) { PENDING(); }
bool TrialTowerManager::CanShowGiftRedPoint() { return PENDING(); }
bool TrialTowerManager::IsCanGetHangUp() { return PENDING(); }
int TrialTowerManager::SweepTime() { return PENDING(); }
