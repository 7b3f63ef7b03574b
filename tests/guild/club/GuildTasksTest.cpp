/*
 * Checks guild tasks, boss awards and the handing over of a guild on the server's own objects,
 * with no screen in between. Each test makes a Counter first; two of them then work on guilds of
 * its realm, changing fields or calling Guilds and reading the result.
 */
#include "features/guild/club/GuildBossAward.h"
#include "standin/Rules.h"
#include "standin/guild/club/Guilds.h"
#include "tables/guild/GuildBossTables.h"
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
        // A new day has to begin before Step, so that each level is checked on a day of its own
        // and not on what the level before has left.
        ServerTime::Set(ServerTime::Now().AddDays(1));
        counter.server.Step();
        for (const DataGuildTask& task : Rules::Rows<TableGuildTask>()) {
            const int left = task.GetTarget(guild.Level()) - guild.tasks[task.type];
            EXPECT_GT(left, 0) << task.id;
            EXPECT_LE(left, kMostLeft) << task.id << " at level " << guild.Level();
        }
    }
}

TEST(GuildBossAward, IsWholeWhereItsSharesAre)
{
    Counter counter;
    for (const auto& [boss, diamonds] : { std::pair(1, 4), { 2, 8 }, { 3, 12 }, { 4, 16 }, { 5, 20 } }) {
        EXPECT_EQ(GuildBossAward(Need(Rules::Find<TableGuildBoss>(boss)), 2, 0).diamonds, diamonds);
    }
}

TEST(Guilds, AreHandedToAPersonBeforeTheInvented)
{
    Counter counter;
    Player &founder = counter.Guest(1), &friendly = counter.Guest(2);
    Guild& guild = Guilds::Found(founder, { .name = "Mittens" });
    Guilds::Join(friendly, guild);
    for (Player& each : counter.server.GetRealm().Players()) {
        if (each.IsInvented() && each.GuildId() == 0) {
            Guilds::Join(each, guild, Guild::kOfficer);
        }
    }
    // The friendly guest joined without a rank while the invented came in as officers, so he can
    // inherit only if being a person counts for more than position.
    Guilds::Leave(founder);
    EXPECT_EQ(guild.OwnerId(), friendly.id);
}
