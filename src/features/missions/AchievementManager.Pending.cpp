/*
 * Gives eight achievement methods a body that hands straight over to PENDING(). Those with a
 * result return whatever it yields; none reads its parameters or touches the manager's state.
 */
#include "features/missions/AchievementManager.h"

#include "core/Pending.h"

bool AchievementManager::GetIsAchievementFinish(int) { return PENDING(); }
bool AchievementManager::GetCanAchievementGetAward(int) { return PENDING(); }
void AchievementManager::CheckSendMassage(AchievementType, int, int) { PENDING(); }
void AchievementManager::UpdateToCheckDisplayFinishDic(int) { PENDING(); }
int AchievementManager::GetFinishedAchieveCount() { return PENDING(); }
int AchievementManager::GetCanGetRewardAchievementCount() { return PENDING(); }
int AchievementManager::GetAchievementProgress(int) { return PENDING(); }
int AchievementManager::GetCurrentProgressingAchievement(int) { return PENDING(); }
