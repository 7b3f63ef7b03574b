/*
 * Checks when calendar events run, for whom, and how many seconds they have left. Each test writes
 * its own rows as tab-separated text, loads them into the shared calendar table and asks it by
 * event type. The answers also depend on global state: the clock, the server's opening time and
 * block, and the player's registration, level and progress. The fixture sets a common starting
 * point for these, and tests change single values to see that the answers follow.
 */
#include "tables/events/CalendarTables.h"
#include "core/Manager.h"
#include "core/player/PlayerData.h"
#include "core/player/StageRecords.h"
#include "features/modes/TrialTowerManager.h"
#include "settings/GameDefines.h"
#include "tables/ClientConfigTables.h"

#include <gtest/gtest.h>
#include <limits>

namespace {

DateTime At(std::string_view text)
{
    // Text that can't be parsed fails the test, but the default time is still returned and the
    // test goes on.
    DateTime time;
    EXPECT_TRUE(DateTime::TryParse(text, time)) << text;
    return time;
}

/// A calendar row: type, how its start is fixed, level, parameter, start, days, server blocks.
std::string Row(int id, int type, int timeType, int level, int param, std::string_view start, int days,
    std::string_view blocks = "")
{
    // The line break at the end lets a test join several rows with a plus. The remaining columns
    // are filled with zeros or left empty.
    return Format("{0}\t0\t{1}\t0\t0\t{2}\t{3}\t{4}\t{5}\t{6}\t0\t\t{7}\t\tParamCondition,{0}\n", id, type, timeType,
        level, param, start, days, blocks);
}

class CalendarTables : public testing::Test {
protected:
    CalendarTables()
    {
        // Server and player both begin on 10 March, and the clock stands at noon on the 12th, so
        // the calendar is in its third day.
        GameDefines::serverOpenTime = DateTime(2021, 3, 10, 14, 30);
        PlayerData::Instance().RegisteTimeData = DateTime(2021, 3, 10, 14).Ticks();
        PlayerData::Instance().Level = 10;
        SetNow("2021-03-12 12:00:00");
    }
    ~CalendarTables() override
    {
        // These globals outlive the fixture and would otherwise colour the tests that run after
        // it.
        GameDefines::serverOpenTime = {};
        GameDefines::BlockId = 1;
        GameDefines::APPLE_AUDIT = false;
        ResetAllManagers();
    }
    void SetNow(std::string_view text)
    {
        SetUtcClock([now = At(text)] { return now; });
    }

    TableMainActivity& calendar = TableMainActivity::Instance();
};

TEST_F(CalendarTables, EventsRunFromTheirStartToTheSecondBeforeTheirEnd)
{
    struct Case {
        // The start cell is a day number, with 1 as the first day, for server and player rows; for
        // fixed rows it is a date with an optional hour. Days change at 05:00, so a player
        // registered at 04:59 on the 10th has the 9th as first day. Day 3 for 2 days, counted from
        // the 10th, runs from the 12th to the 14th at 05:00. Type 24 ends at midnight instead,
        // unless its date is fixed.
        int type, timeType;
        std::string_view startCell;
        int days;
        std::string_view registered, start, end;
    };
    constexpr int kServer = 2;
    constexpr int kFixed = 1;
    constexpr int kPlayer = 0;
    const std::string_view day = "2021-03-10 14:00";
    const Case cases[] = {
        { 40, kServer, "1", 7, day, "2021-03-10 05:00", "2021-03-17 05:00" },
        { 40, kServer, "3", 2, day, "2021-03-12 05:00", "2021-03-14 05:00" },
        { 40, kPlayer, "1", 7, "2021-03-10 04:59", "2021-03-09 05:00", "2021-03-16 05:00" },
        { 40, kPlayer, "1", 7, "2021-03-10 05:00", "2021-03-10 05:00", "2021-03-17 05:00" },
        { 40, kPlayer, "2", 1, day, "2021-03-11 05:00", "2021-03-12 05:00" },
        { 40, kFixed, "2021,2,11", 3, day, "2021-02-11 00:00", "2021-02-14 00:00" },
        { 40, kFixed, "2021,2,11,12", 3, day, "2021-02-11 12:00", "2021-02-14 12:00" },
        { 24, kServer, "1", 7, day, "2021-03-10 05:00", "2021-03-17 00:00" },
        { 24, kPlayer, "1", 7, day, "2021-03-10 05:00", "2021-03-17 00:00" },
        { 24, kFixed, "2021,2,11,12", 3, day, "2021-02-11 12:00", "2021-02-14 12:00" },
    };
    for (const Case& c : cases) {
        LoadText(calendar, Row(1, c.type, c.timeType, 0, 0, c.startCell, c.days));
        PlayerData::Instance().RegisteTimeData = At(c.registered).Ticks();
        const DateTime start = At(c.start);
        const DateTime end = At(c.end);
        EXPECT_EQ(calendar.GetEventStartTime(calendar.Values()[0]), start) << c.start;
        // in this order, so that what was worked out for one moment has to give way to the next
        EXPECT_TRUE(calendar.GetCurData(c.type, start)) << c.start;
        EXPECT_FALSE(calendar.GetCurData(c.type, start.AddSeconds(-1))) << c.start;
        EXPECT_TRUE(calendar.GetCurData(c.type, end.AddSeconds(-1))) << c.start;
        EXPECT_FALSE(calendar.GetCurData(c.type, end)) << c.start;
    }
}

TEST_F(CalendarTables, RowsWithoutAUsableDateNeverRun)
{
    // In turn: a date without a day, an empty cell, a day number at the limit of int, and a month
    // and day that don't exist. The long 4000 days would keep the first two running if their cells
    // were taken for some nearby date.
    LoadText(calendar,
        Row(1, 40, 1, 0, 0, "2021,3", 4000) + Row(2, 41, 2, 0, 0, "", 4000) + Row(3, 42, 0, 0, 0, "2147483647", 1)
            + Row(4, 43, 1, 0, 0, "2021,99,99", 1));
    for (int type = 40; type <= 43; ++type) {
        EXPECT_FALSE(calendar.GetCurData(type)) << type;
        EXPECT_EQ(calendar.GetRestTime_Sec(type), -1) << type;
    }
}

TEST_F(CalendarTables, CountsTheSecondsLeft)
{
    LoadText(calendar,
        Row(1, 40, 2, 0, 0, "1", 3) + Row(2, 41, 2, 0, 0, "8", 1) + Row(3, 24, 2, 0, 0, "1", 2)
            + Row(4, 42, 2, 0, 0, "1", 100000));
    // Row 1 ends on the 13th at 05:00, which is 17 hours after noon on the 12th.
    EXPECT_EQ(calendar.GetRestTime_Sec(40), 17 * 3600);
    SetNow("2021-03-13 04:59:58");
    EXPECT_EQ(calendar.GetRestTime_Sec(40), 2);
    EXPECT_EQ(calendar.GetRestTime_Sec(calendar.Values()[0]), 2);
    EXPECT_EQ(TableEventActive::Instance().GetCurData(40)->id, 1u);
    SetNow("2021-03-13 05:00:00");
    EXPECT_EQ(calendar.GetRestTime_Sec(40), -1);
    EXPECT_EQ(calendar.GetRestTime_Sec(calendar.Values()[0]), -1);
    // 100,000 days are 8.64 billion seconds, more than an int holds, so the result stops at the
    // maximum.
    EXPECT_EQ(calendar.GetRestTime_Sec(42), std::numeric_limits<int>::max());

    EXPECT_FALSE(calendar.GetCurData(41));
    EXPECT_EQ(calendar.GetCurEventStartTime(41), At("2021-03-17 05:00")) << "what a countdown shows";

    // results are shown for a day, and those of power rankings as long as the settings say
    EXPECT_EQ(calendar.GetRankRestTime_Sec(40), 24 * 3600);
    SetNow("2021-03-12 12:00:00");
    EXPECT_EQ(calendar.GetRestTime_Sec(24), -1);
    // Type 24 ended at midnight, so 12 of its 24 hours are gone.
    EXPECT_EQ(calendar.GetRankRestTime_Sec(24), 12 * 3600);
    for (const auto& [hours, left] : { std::pair("13", 3600), { "none", -1 } }) {
        LoadText(TableClientConfig::Instance(), Format("30169\t{0}", hours));
        // The setting has to be taken in again after the table changed. With 13 hours one is left,
        // since 12 have passed; a text that is no number gives -1.
        calendar.OnInitialized();
        EXPECT_EQ(calendar.GetRankRestTime_Sec(24), left) << hours;
    }
}

TEST_F(CalendarTables, FollowsTheServerAndThePlayer)
{
    LoadText(calendar, Row(1, 40, 2, 0, 0, "1", 1) + Row(2, 41, 0, 0, 0, "1", 1));
    EXPECT_FALSE(calendar.GetCurData(40));
    // Changed without loading the rows again, so the calendar mustn't hold on to a start worked
    // out from the old opening time. Row 2 counts from the registration and stays as it was.
    GameDefines::serverOpenTime = DateTime(2021, 3, 12, 6);
    EXPECT_TRUE(calendar.GetCurData(40)) << "another server, which opened today";
    EXPECT_FALSE(calendar.GetCurData(41));
    PlayerData::Instance().RegisteTimeData = DateTime(2021, 3, 12, 6).Ticks();
    EXPECT_TRUE(calendar.GetCurData(41));

    // Under this flag even a running event is reported as absent, and its end as a date far in the
    // future.
    GameDefines::APPLE_AUDIT = true;
    EXPECT_FALSE(calendar.GetCurData(40));
    EXPECT_EQ(calendar.GetRestTime_Sec(40), -1);
    EXPECT_EQ(calendar.GetCurEventEndTime(40), DateTime(2111, 10, 12));
}

TEST_F(CalendarTables, RunsOnTheServerBlocksThatARowNames)
{
    GameDefines::BlockId = 7;
    // Positive numbers name the blocks that take part, negative ones those left out. Block 7 is
    // thus in with "-3,-9", which excludes others only, and out with "0,-7".
    const std::pair<std::string_view, bool> cases[]
        = { { "", true }, { "3,7,9", true }, { "3,9", false }, { "-7", false }, { "-3,-9", true }, { "0,-7", false } };
    for (const auto& [blocks, runs] : cases) {
        LoadText(calendar, Row(1, 40, 2, 0, 0, "1", 7, blocks));
        EXPECT_EQ(calendar.GetRestTime_Sec(40) > 0, runs) << blocks;
    }
}

TEST_F(CalendarTables, TheFirstEntryThatThePlayerHasUnlockedCounts)
{
    constexpr int kGrowFund = 15;
    // Rows of one type are tried in order. At level 10, row 1 is locked by its level 11 and row 2
    // by its parameter 26, which asks for a purchase, so row 3 counts, ahead of its twin row 4.
    LoadText(calendar,
        Row(1, 40, 2, 11, 0, "1", 7) + Row(2, 40, 2, 10, 26, "1", 7) + Row(3, 40, 2, 1, 0, "1", 7)
            + Row(4, 40, 2, 1, 0, "1", 7) + Row(5, kGrowFund, 2, 1, 7, "1", 7) + Row(6, 82, 2, 1, 0, "1", 7)
            + Row(7, EEventType::TowerFund, 2, 1, 20, "1", 7));
    PlayerData& player = PlayerData::Instance();
    // Zero stands for no running event, which works because the row ids start at 1.
    const auto running = [&](int type) { return calendar.GetCurData(type) ? calendar.GetCurData(type)->Id : 0; };
    EXPECT_EQ(running(40), 3u);
    player.TotalPurchaseRMB = 6;
    EXPECT_EQ(running(40), 2u) << "one for those who have paid";
    player.Level = 11;
    EXPECT_EQ(running(40), 1u);

    EXPECT_EQ(running(kGrowFund), 0u);
    player.InitStageInfo();
    player.UpdateStage(7, { 1, 0, 0 }, 0, 0, 0);
    EXPECT_EQ(running(kGrowFund), 5u) << "stage 7 is passed";
    EXPECT_EQ(running(82), 0u) << "the guild war is for members";

    EXPECT_EQ(running(EEventType::TowerFund), 0u);
    // Reaching the row's parameter of 20 exactly is enough.
    TrialTowerManager::Instance().currentPass = 20;
    EXPECT_EQ(running(EEventType::TowerFund), 7u);
}

}
