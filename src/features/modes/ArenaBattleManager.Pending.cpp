#include "features/modes/ArenaBattleManager.h"

#include "core/Pending.h"

bool ArenaBattleManager::IsUnlockArena() { return PENDING(); }
void ArenaBattleManager::RefreshArena() { PENDING(); }
