/*
 * Checks the start of the game day and the texts for durations. The text tests load their own
 * words into the language tables and end with ResetAllManagers(), so that later tests don't read
 * them. The language itself is a static, switched and put back by hand.
 */
#include "util/Time.h"
#include "core/Manager.h"
#include "settings/GameConfige.h"
#include "tables/LanguageTables.h"
#include "util/text/TimeText.h"

#include <gtest/gtest.h>

namespace {

TEST(GameDayTest, BeginsAtFive)
{
    const DateTime day = DateTime(2024, 3, 5);
    const DateTime five = day.AddSeconds(5 * 3600);
    // One tick before five belongs to the day before, and so does midnight: the 6th at 0:00 gives
    // five o'clock on the 5th. Zero stays zero.
    const std::pair<DateTime, DateTime> cases[] = {
        { five, five }, { DateTime(five.Ticks() - 1), five.AddSeconds(-86400) }, { day.AddSeconds(86400), five },
        { DateTime(0), DateTime(0) }, // was never set
    };
    for (const auto& [time, begin] : cases) {
        EXPECT_EQ(Util::GetLogicRefreshTime(time).Ticks(), begin.Ticks()) << ToText(time);
    }
}

TEST(TimeTextTest, WritesDurationsAsScreensShowThem)
{
    LoadText(TableMutiLanguageTable_CN::Instance(),
        "10213\th\n10214\tm\n10215\ts\n10219\t{0} days ago\n20161\td\n20466\t{0}min\n20467\t{0}sec\n20535\t{0} whole "
        "days\n20547\tlong ago");
    struct Case {
        std::string (*write)(int);
        int seconds;
        const char* text;
    };
    // Several cases stand on both sides of a limit: 86400 seconds are still 24:00:00 and one more
    // is 1d; a second short of eight days is 7 days ago, eight days are long ago.
    const Case cases[] = {
        { Util::GetTime, -5, "00:00:00" },
        { Util::GetTime, 360000, "100:00:00" },
        { Util::GetTime02, 6000, "100:00" },
        { Util::GetTime05, 3600, "1h0m" },
        { Util::GetTime05, 3599, "59m59s" },
        { Util::GetTime07Simple, 86400, "24:00:00" },
        { Util::GetTime07Simple, 86401, "1d" },
        { Util::GetTime03Plus03, 172799, "47h59m59s" },
        { Util::GetTime03Plus03, 172800, " 2d00h" },
        { Util::GetTime04_Simple, 691199, "7 days ago" },
        { Util::GetTime04_Simple, 691200, "long ago" },
        { Util::GetTime07Simple02, 59, "0m" },
        { Util::GetTime07Simple03, 172800, "2 whole days" },
        { Util::GetTime07Simple03, 60, "60sec" },
        { Util::GetTime07Simple03, 61, "1min" },
        { Util::GetTime08, 60, "2m" },
    };
    for (const Case& each : cases) {
        EXPECT_EQ(each.write(each.seconds), each.text) << each.seconds;
    }
    ResetAllManagers();
}

TEST(TimeTextTest, OnlyTheWordsDependOnTheLanguage)
{
    LoadText(TableMutiLanguageTable_CN::Instance(), "10212\t还剩\n10213\t小时\n20161\t天");
    LoadText(TableMutiLanguageTable_EN::Instance(), "10212\tLeft: \n10213\th\n20161\td");
    // 97200 seconds are one day of 86400 and three hours of 3600. Chinese writes 时 here, although
    // 10213 holds 小时.
    EXPECT_EQ(Util::GetTime07(97200), "还剩1天3时");
    GameConfige::languageType = LanguageType::ENGLISH;
    EXPECT_EQ(Util::GetTime07(97200), "Left: 1d3h");
    EXPECT_EQ(Util::GetTime(97200), "27:00:00");
    GameConfige::languageType = LanguageType::中文简体;
    ResetAllManagers();
}

}
