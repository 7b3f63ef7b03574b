#include "features/modes/ArenaBattleManager.h"

#include "core/Pending.h"

bool ArenaBattleManager::IsUnlockArena() { return PENDING(); }
ArenaBattleManager::ArenaMatch ArenaBattleManager::CurrentArenaMatch() { return PENDING(); }
void ArenaBattleManager::RefreshArena() { PENDING(); }
