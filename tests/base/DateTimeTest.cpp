/*
 * Checks DateTime against known calendar values, its limits, parsing, patterns and the conversion
 * between UTC and local time. Most tests compare plain values and need no set-up. The last one
 * replaces the process-wide clock and zone offset, and so puts other settings in place before it
 * ends.
 */
#include "base/DateTime.h"

#include <climits>
#include <gtest/gtest.h>

namespace {

TEST(DateTime, CountsByTheGregorianCalendar)
{
    struct Case {
        DateTime date;
        int64_t unixSeconds;
        DayOfWeek weekday;
        int dayOfYear;
    };
    // The leap rule shows in day 60: it is 29 February in 2000 (31 + 29), but 1 March in 1900 (31
    // + 28 + 1), which was no leap year.
    const Case cases[] = {
        { DateTime(1970, 1, 1), 0, DayOfWeek::Thursday, 1 },
        { DateTime(2000, 2, 29, 23, 59, 59), 951868799, DayOfWeek::Tuesday, 60 },
        { DateTime(2024, 12, 31), 1735603200, DayOfWeek::Tuesday, 366 },
        { DateTime(1900, 3, 1), -2203891200, DayOfWeek::Thursday, 60 },
        { DateTime::Min(), -62135596800, DayOfWeek::Monday, 1 },
        { DateTime::Max(), 253402300799, DayOfWeek::Friday, 365 },
    };
    for (const Case& row : cases) {
        const std::string name = row.date.ToString();
        EXPECT_EQ(row.date.UnixSeconds(), row.unixSeconds) << name;
        EXPECT_EQ(row.date.DayOfWeek(), row.weekday) << name;
        EXPECT_EQ(row.date.DayOfYear(), row.dayOfYear) << name;
        EXPECT_EQ(DateTime::FromUnixSeconds(row.unixSeconds).ToString(), name);
    }
}

TEST(DateTime, StopsAtTheBounds)
{
    EXPECT_EQ(DateTime::Max().AddDays(1), DateTime::Max());
    EXPECT_EQ(DateTime::Min() - TimeSpan(INT64_MAX), DateTime::Min());
    EXPECT_EQ(DateTime::FromUnixSeconds(INT64_MAX), DateTime::Max());
    EXPECT_EQ(DateTime(2021, 1, 1).AddMonths(INT_MAX), DateTime::Max());
    EXPECT_EQ(DateTime(2021, 1, 1).AddMonths(INT_MIN), DateTime::Min());
    // Parts out of range are clamped, not carried over: month 13 becomes 12, day 40 becomes 31,
    // hour 25 becomes 23 and minute -1 becomes 0.
    EXPECT_EQ(DateTime(2021, 13, 40, 25, -1, 0), DateTime(2021, 12, 31, 23, 0, 0));
    EXPECT_EQ(DateTime(2021, 1, 31, 8).AddMonths(1), DateTime(2021, 2, 28, 8));
    // Eleven months back is February 2020, a leap year, so day 31 shrinks to 29.
    EXPECT_EQ(DateTime(2021, 1, 31).AddMonths(-11), DateTime(2020, 2, 29));
}

TEST(DateTime, ReadsTheUsualSpellings)
{
    struct Case {
        const char* text;
        DateTime expected;
    };
    const Case cases[] = {
        { "2020-01-02 03:04:05", DateTime(2020, 1, 2, 3, 4, 5) },
        { " 2020/1/2 3:04 ", DateTime(2020, 1, 2, 3, 4) },
        { "2020-1-2T3:04:05", DateTime(2020, 1, 2, 3, 4, 5) },
        { "2020/12/31", DateTime(2020, 12, 31) },
    };
    DateTime date;
    for (const Case& row : cases) {
        EXPECT_TRUE(DateTime::TryParse(row.text, date)) << row.text;
        EXPECT_EQ(date, row.expected) << row.text;
    }
    for (const char* text : { "", "2020", "2021-02-29", "2020-01-02 03", "2020-01-02 24:00", "2020-01-02 03:04:05x",
             "2020--1-02", "2020-01-02 03:04:", "x" }) {
        EXPECT_FALSE(DateTime::TryParse(text, date)) << text;
    }
    // The failed attempts above must leave the output alone, so it still holds the last date that
    // was read.
    EXPECT_EQ(date, DateTime(2020, 12, 31));
}

TEST(DateTime, WritesPatterns)
{
    // 89 milliseconds, written in ticks; "fff" must pad them to 089.
    const DateTime date = DateTime(2021, 3, 4, 15, 6, 7) + TimeSpan(89 * TimeSpan::kTicksPerSecond / 1000);
    EXPECT_EQ(date.ToString(), "2021/03/04 15:06:07");
    EXPECT_EQ(date.ToString("yy-M-d H:m:s.fff"), "21-3-4 15:6:7.089");
    EXPECT_EQ(date.ToString("yyyy年MM月dd日 hh'h'"), "2021年03月04日 03h");
    // Midnight is 12 on the twelve-hour clock that "h" stands for.
    EXPECT_EQ(DateTime(2021, 3, 4).ToString("h"), "12");
}

TEST(DateTime, FollowsTheGivenClockAndZone)
{
    SetUtcClock([] { return DateTime(2021, 1, 1, 20); });
    SetLocalOffsetMinutes(8 * 60);
    // 20:00 plus eight hours is 04:00 on the next day.
    EXPECT_EQ(DateTime::LocalNow(), DateTime(2021, 1, 2, 4));
    EXPECT_EQ(DateTime::LocalNow().ToUtc(), DateTime::UtcNow());
    // An empty clock brings back the real time, as the check against 2024 shows.
    SetUtcClock({});
    SetLocalOffsetMinutes(INT_MIN);
    EXPECT_GT(DateTime::UtcNow(), DateTime(2024, 1, 1));
    EXPECT_EQ(DateTime(2021, 7, 1).ToLocal().ToUtc(), DateTime(2021, 7, 1));
}

}
