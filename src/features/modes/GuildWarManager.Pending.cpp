/*
 * Defines three guild war calls, each of which runs PENDING().
 */
#include "features/modes/GuildWarManager.h"

#include "core/Pending.h"

bool GuildWarManager::TakesPartInGuildWar() { return PENDING(); }
bool GuildWarManager::RefreshGuildWarNotice() { return PENDING(); }
void GuildWarManager::CheckAndSendNewFormation() { PENDING(); }
