/*
 * Defines the accessors of two skill tables, each forwarding to Singleton by reference.
 */
#include "tables/GuildSkillTables.h"
#include "core/Manager.h"

TableUnionTable_Skill& TableUnionTable_Skill::Instance() { return Singleton<TableUnionTable_Skill>::Instance(); }

TableGuildSkill& TableGuildSkill::Instance() { return Singleton<TableGuildSkill>::Instance(); }
