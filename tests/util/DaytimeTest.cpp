/*
 * Reads answers of a time server in the NIST daytime format and checks which of them become a
 * DateTime.
 */
#include "util/Daytime.h"

#include <gtest/gtest.h>

TEST(DaytimeTest, TakesOnlyAnswersOfHealthyServers)
{
    // A year of 99 means 1999 and 00 means 2000. A health digit of 2, a month 13, a text that
    // breaks off and an empty one give DateTime::Min().
    const std::pair<std::string_view, DateTime> cases[] = {
        { "\n60374 24-03-05 17:08:09 00 0 0 123.4 UTC(NIST) * \n", DateTime(2024, 3, 5, 17, 8, 9) },
        { "\n51543 99-12-31 23:59:59 00 0 0  50.0 UTC(NIST) * \n", DateTime(1999, 12, 31, 23, 59, 59) },
        { "\n51544 00-01-01 00:00:01 00 0 0  50.0 UTC(NIST) * \n", DateTime(2000, 1, 1, 0, 0, 1) },
        { "\n60374 24-03-05 17:08:09 00 0 2 123.4 UTC(NIST) * \n", DateTime::Min() },
        { "\n60374 24-13-05 17:08:09 00 0 0 123.4 UTC(NIST) * \n", DateTime::Min() },
        { "\n60374 24-03-05 17:08:09 00 0 0 123.4 UTC", DateTime::Min() },
        { "", DateTime::Min() },
    };
    for (const auto& [answer, time] : cases) {
        EXPECT_EQ(Daytime::ReadAnswer(answer).Ticks(), time.Ticks()) << answer;
    }
}
