/*
 * Defines a guild request whose body is just the `PENDING()` marker.
 */
#include "net/NetManager.h"
#include "core/Pending.h"

void GuildRequests::RequestBossBattleAccount(int) { PENDING(); }
