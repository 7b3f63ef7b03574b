/*
 * Holds the guild calculations that go beyond a plain row: the member limit with skills, the
 * donation limit by quality and the task target by guild level.
 */
#include "tables/guild/GuildTables.h"
#include "core/Manager.h"
#include "util/GuildSkill.h"

TableGuildLevel& TableGuildLevel::Instance() { return Singleton<TableGuildLevel>::Instance(); }

TableGuildBuild& TableGuildBuild::Instance() { return Singleton<TableGuildBuild>::Instance(); }

TableDonate& TableDonate::Instance() { return Singleton<TableDonate>::Instance(); }

TableGuildMedal& TableGuildMedal::Instance() { return Singleton<TableGuildMedal>::Instance(); }

TableGuildPosionPower& TableGuildPosionPower::Instance() { return Singleton<TableGuildPosionPower>::Instance(); }

TableGuildTask& TableGuildTask::Instance() { return Singleton<TableGuildTask>::Instance(); }

int DataGuildLevel::maxMemberTotal() const
{
    // The skill bonus is asked for at each call, so the result can change while the row stays the
    // same.
    return maxMember + ToInt(Util::GetGuildSkillAttribute(Util::GuildMemberAdd));
}

std::vector<const DataGuildBuild*> TableGuildBuild::getList() const
{
    // A condition that is always true yields all rows.
    return Where([](const DataGuildBuild&) { return true; });
}

int TableDonate::GetDanateLimit(int grade, int quality) const
{
    // The grade serves as the key; the row's own grade field is not compared.
    const auto row = GetData(static_cast<uint32_t>(grade));
    if (!row) {
        return 0;
    }
    switch (quality) {
    case 3:
        return row->r_limit;
    case 4:
        return row->sr_limit;
    case 5:
        return row->ssr_limit;
    default:
        return 0;
    }
}

int DataGuildTask::GetTarget(int guildLevel) const
{
    // Only the growth is converted to int. With a base of 10 and 0.5 per level, level 5 adds 2.5
    // before conversion, and level 4 gives exactly 12.
    return base_target + ToInt(target_increase_per * static_cast<float>(guildLevel));
}

std::vector<const DataGuildTask*> TableGuildTask::getList() const
{
    return Where([](const DataGuildTask&) { return true; });
}
