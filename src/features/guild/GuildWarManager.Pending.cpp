/*
 * Defines the notice, the resending of the formation and two lookups by user id as single calls to
 * PENDING().
 */
#include "features/guild/GuildWarManager.h"

#include "core/Pending.h"

bool GuildWarManager::RefreshGuildWarNotice() { return PENDING(); }
void GuildWarManager::CheckAndSendNewFormation() { PENDING(); }
Maybe<const GuildWarMemberInfo> GuildWarManager::GetMemberInfo(int) { return PENDING(); }
Maybe<const GuildWarInfo> GuildWarManager::GetGuildWarInfoByUserId(int) { return PENDING(); }
