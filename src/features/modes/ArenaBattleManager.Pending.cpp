#include "features/modes/ArenaBattleManager.h"

#include "core/Pending.h"

bool ArenaBattleManager::IsUnlockArena() { return PENDING(); }
void ArenaBattleManager::RefreshArena() { PENDING(); }
bool ArenaBattleManager::BNotice() { return PENDING(); }
Maybe<const ArenaRankInfo> ArenaBattleManager::GetRankInfo(const std::vector<ArenaRankInfo>&, int) { return PENDING(); }
