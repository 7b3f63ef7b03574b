#include "standin/Rules.h"
#include "standin/guild/club/Guilds.h"
#include "tables/guild/GuildTables.h"
#include "tests/standin/Counter.h"

#include <gtest/gtest.h>

TEST(GuildTasks, LeaveALittleToPeopleHoweverHighTheGuild)
{
    constexpr int kAnInventedGuild = 3, kMostLeft = 3;
    ServerTime::Set(DateTime(2027, 1, 4, 12, 0));
    Counter counter;
    Guild& guild = *Guilds::Find(counter.server.GetRealm(), kAnInventedGuild);
    for (const int exp : { 0, 20'000, 1'000'000 }) {
        guild.exp = exp;
        ServerTime::Set(ServerTime::Now().AddDays(1));
        counter.server.Step();
        for (const DataGuildTask& task : Rules::Rows<TableGuildTask>()) {
            const int left = task.GetTarget(guild.Level()) - guild.tasks[task.type];
            EXPECT_GT(left, 0) << task.id;
            EXPECT_LE(left, kMostLeft) << task.id << " at level " << guild.Level();
        }
    }
}
