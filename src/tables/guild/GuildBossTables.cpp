/*
 * Gives access to the shared reader of each guild boss table through Singleton, so callers need
 * not create one.
 */
#include "tables/guild/GuildBossTables.h"
#include "core/Manager.h"

TableGuildBoss& TableGuildBoss::Instance() { return Singleton<TableGuildBoss>::Instance(); }

TableMonsterPos& TableMonsterPos::Instance() { return Singleton<TableMonsterPos>::Instance(); }

TableUnionTable_MonsterRank& TableUnionTable_MonsterRank::Instance()
{
    return Singleton<TableUnionTable_MonsterRank>::Instance();
}
