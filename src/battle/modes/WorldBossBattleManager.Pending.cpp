/*
 * Each body calls PENDING; Instance returns a static object, so its reference outlives the call.
 */
#include "battle/modes/WorldBossBattleManager.h"

#include "core/Pending.h"

WorldBossBattleManager& WorldBossBattleManager::Instance()
{
    PENDING();
    static WorldBossBattleManager none;
    return none;
}
void WorldBossBattleManager::Release() { PENDING(); }
Maybe<ATKAndDamage> WorldBossBattleManager::BossATK() { return PENDING(); }
