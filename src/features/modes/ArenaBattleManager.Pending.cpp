/*
 * Answers whether the arena is unlocked, its times, its notice and its ranks with what `PENDING`
 * yields, whatever the arguments.
 */
#include "features/modes/ArenaBattleManager.h"

#include "core/Pending.h"

bool ArenaBattleManager::IsUnlockArena() { return PENDING(); }
DateTime ArenaBattleManager::GetTimeByType(ArenaStepType, bool) { return PENDING(); }
bool ArenaBattleManager::BNotice() { return PENDING(); }
Maybe<const ArenaRankInfo> ArenaBattleManager::GetRankInfo(const std::vector<ArenaRankInfo>&, int) { return PENDING(); }
