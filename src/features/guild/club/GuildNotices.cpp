/*
 * Checks the guild's daily tasks against the targets for its level and is false without a guild.
 */
#include "features/guild/club/GuildNotices.h"

#include "features/guild/club/MyGuild.h"
#include "tables/guild/GuildTables.h"
#include "util/Witness.h"

namespace Util {

bool IsGuildTaskRed()
{
    if (!MyGuild::Exists()) {
        return false;
    }
    const auto guild = MyGuild::Get();
    const auto& tasks = TableGuildTask::Instance().Values();
    return Witness::Any(tasks, [&](const DataGuildTask& task) {
        const auto progress = guild->dic_taskprogress_daily.Find(static_cast<int>(task.id));
        // A task without an entry doesn't count, nor does an opened chest's -1 against a positive
        // target.
        return progress && *progress >= task.GetTarget(guild->level);
    });
}

}
