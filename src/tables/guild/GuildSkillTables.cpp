/*
 * Turns the progress stored per level of a guild skill into running totals, and finds the row of
 * one level.
 */
#include "tables/guild/GuildSkillTables.h"
#include "core/Manager.h"

TableUnionTable_Skill& TableUnionTable_Skill::Instance() { return Singleton<TableUnionTable_Skill>::Instance(); }

TableGuildSkill& TableGuildSkill::Instance() { return Singleton<TableGuildSkill>::Instance(); }

int TableGuildSkill::GetProgressByLevel(int type, int level) const
{
    int progress = 0;
    for (const DataGuildSkill& row : Values()) {
        if (row.type != type) {
            continue;
        }
        progress += row.progress;
        // The row that reaches the level is still counted, and stopping here relies on rising
        // levels. With 10, 20 and 30 for levels 1 to 3, level 2 gives 30.
        if (row.level >= level) {
            break;
        }
    }
    return progress;
}

int TableGuildSkill::GetProgressNotNoeByLevel(int type, int level) const
{
    int progress = 0;
    for (const DataGuildSkill& row : Values()) {
        // The level itself is left out, so the same rows give 10 for level 2.
        if (row.type == type && row.level < level) {
            progress += row.progress;
        }
    }
    return progress;
}

Maybe<const DataGuildSkill> TableGuildSkill::GetDataGuildSkillByLevel(int type, int level) const
{
    return First([=](const DataGuildSkill& row) { return row.type == type && row.level == level; });
}
