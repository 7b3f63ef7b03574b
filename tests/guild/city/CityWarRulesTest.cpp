/*
 * Checks the arithmetic and the timetable of the city war without a screen or a server. The
 * expected figures stand in small tables, and each row is passed to a static rule or to a
 * GVGManager built on the spot. The rules read shared state: the list of guild steps, the city and
 * mine tables, the two odds factors and the UTC clock. A test that depends on these sets them
 * itself and doesn't put them back, so a new test must load what it needs too.
 */
#include "features/guild/GVGManager.h"
#include "features/guild/city/CityWarOdds.h"
#include "settings/ModeSettings.h"
#include "tables/guild/CityWarTables.h"

#include <gtest/gtest.h>

namespace {

/// Day 4 is a Monday.
DateTime January(int day, int hour, int minute = 0) { return { 2027, 1, day, hour, minute }; }

TEST(CityWarRules, TheWeekHasItsPhasesAndRounds)
{
    // The rows come in pairs around a change, such as 9:59 and 10:00. Sunday the 10th differs: no
    // round is open from midnight to 10:00, then all three are, and the preparation begins at
    // 22:30.
    const struct {
        DateTime time;
        GVGState state;
        int rounds;
    } cases[] = { { January(4, 9, 59), GVGState::prepare, 0 }, { January(4, 10), GVGState::open, 0 },
        { January(5, 9, 59), GVGState::protect, 0 }, { January(5, 10), GVGState::open, 1 },
        { January(6, 21), GVGState::fire, 1 }, { January(8, 22), GVGState::protect, 2 },
        { January(9, 10), GVGState::open, 3 }, { January(9, 23, 59), GVGState::protect, 3 },
        { January(10, 0), GVGState::protect, 0 }, { January(10, 9, 59), GVGState::protect, 0 },
        { January(10, 10), GVGState::open, 3 }, { January(10, 22, 29), GVGState::protect, 3 },
        { January(10, 22, 30), GVGState::prepare, 3 } };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.time.ToString());
        EXPECT_EQ(CityWarClock::StateAt(c.time), c.state);
        // Asking for the round and for the one after it pins the number exactly. Round 0 has to
        // pass even while nothing is fought.
        EXPECT_TRUE(CityWarClock::IsRoundOpen(c.rounds, c.time));
        EXPECT_FALSE(CityWarClock::IsRoundOpen(c.rounds + 1, c.time));
    }
}

TEST(CityWarRules, TheDecisiveHourCountsTenTimesAndADayIsTheMost)
{
    // The hour from 21:00 weighs ten. From 20:30 to 22:30 that makes 0.5 + 10 + 0.5 = 11, and from
    // 21:30 to 23:00 it makes 5 + 1 = 6. A full day gives 23 + 10 = 33, which is also the most
    // after five days. The fourth row crosses midnight and gets its plain 23 hours.
    const struct {
        DateTime start, change, now;
        double hours;
    } cases[] = { { January(4, 8), January(4, 8), January(4, 12), 4 },
        { January(4, 8), January(4, 20, 30), January(4, 22, 30), 11 },
        { January(4, 8), January(4, 21, 30), January(4, 23), 6 },
        { January(4, 22, 30), January(4, 22, 30), January(5, 21, 30), 23 },
        { January(4, 8), January(4, 8), January(9, 8), 33 }, { January(6, 8), January(4, 8), January(6, 9), 33 },
        { January(4, 8), January(6, 8), January(7, 8), 0 } };
    for (const auto& c : cases) {
        EXPECT_NEAR(CityWarClock::EarningHours(c.start, c.change, c.now), c.hours, 1e-6) << c.change.ToString();
    }
}

TEST(CityWarRules, GuildMatesRaiseTheYieldInSteps)
{
    // Steps begin at 2 and 5 members: 3 members still have the bonus of the first step and see 5
    // as their next aim. Beyond the last step, that one is returned again.
    GameDefines::GVGGuildConfigList = { { 2, 0.1f }, { 5, 0.2f } };
    for (const auto& [count, bonus, next] : { std::tuple(1, 0.f, 2), std::tuple(3, 0.1f, 5), std::tuple(7, 0.2f, 5) }) {
        EXPECT_EQ(GVGManager::GuildBonus(count), bonus);
        EXPECT_EQ(GVGManager::GetGuildConfig(count, true).members, next);
    }
}

TEST(CityWarRules, AllTerritoriesOfAGuildRaiseItsScoreAndTheDecisiveHourAddsTenTimesAsMuch)
{
    GameDefines::GVGGuildConfigList = { { 2, 0.1f }, { 5, 0.2f } };
    LoadText(TableGVGCity::Instance(), "1\t1\t\t\t0\t100"); // its score an hour
    const std::string rates = "\t\t1\t0" + std::string(19, '\t') + "1";
    LoadText(TableGVGMine::Instance(), "1" + rates + "\n2" + rates + "\n9" + rates);
    GVGManager war;
    GVGListInfo list;
    for (const auto& [pos, guild] : { std::pair(1, 7), std::pair(2, 8), std::pair(9, 7) }) {
        list.mineList.push_back(MakePtr<GVGMineInfo>(GVGMineInfo { .cityId = 1, .posId = pos, .guildId = guild }));
    }
    war.mineInfoDic.Set(1, list);
    // Guild 7 holds two territories: 2 x 100 with the bonus of 0.1 makes 220. At 21:00 another 10
    // x 200 comes on top without the bonus, hence 2220 and not 2420.
    for (const auto& [hour, two, one] : { std::tuple(12, 220, 100), std::tuple(21, 2220, 1100) }) {
        SetUtcClock([now = January(5, hour)] { return now; });
        const auto guilds = war.GetCityRankList(1);
        EXPECT_EQ(guilds.at(0).curHourScore, two);
        EXPECT_EQ(guilds.at(1).curHourScore, one);
    }
}

TEST(CityWarRules, ATerritoryOpensWithTheRecordThatItAsksFor)
{
    LoadText(TableGVGCity::Instance(), "1\t1\n2\t2");
    LoadText(TableGVGMine::Instance(), "1\t\t2\t0\t\t2\t1,8\n2\t\t2\t\t\t2\t1,4"); // ratio and limit by city level
    GVGManager war;
    // The record of city 1 is 5. It meets the limit 8 of the first territory but not the limit 4
    // of the second, so a lower record is the better one.
    war.myCityPassDic.Set(1, 5);
    EXPECT_TRUE(war.IsCanChallengeMine(1, 1)); // asks for nothing
    EXPECT_FALSE(war.IsCanChallengeMine(1, 2)); // isn't there
    EXPECT_TRUE(war.IsCanChallengeMine(2, 1));
    EXPECT_FALSE(war.IsCanChallengeMine(2, 2));
}

TEST(CityWarRules, TheOddsFollowThePowersAndAreNeverCertain)
{
    GameDefines::GVG_Y = GameDefines::GVG_P = 1;
    const auto percent = [](int own, int enemy) {
        const auto team
            = [](int power) { return GVGMineInfo { .power = power, .formation = MakePtr<FormationData>() }; };
        return CityWarOdds::Of(team(own), team(enemy)).WinPercent();
    };
    // Two teams without power must come out even rather than divide by zero.
    EXPECT_EQ(percent(0, 0), 50);
    EXPECT_EQ(percent(6, 4), 70);
    EXPECT_EQ(percent(4, 6), 30);
    // The odds stop at 99 and 1, however far the powers are apart.
    EXPECT_EQ(percent(100, 1), 99);
    EXPECT_EQ(percent(1, 100), 1);
}

}
