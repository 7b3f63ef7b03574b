/*
 * Asks twice for the same thing and checks that the first request sends one mail and the second,
 * still answered, none.
 */
#include "engine/storage/Variables.h"
#include "tests/standin/Counter.h"

TEST(SkippedOpening, SendsItsGiftsOnce)
{
    constexpr int kSkip = 2459, kMails = 2018;
    Variables::Set("account", "beginner");
    Counter counter;
    counter.Guest(1);
    for (const int letters : { 1, 0 }) {
        EXPECT_TRUE(counter.Ask(1, kSkip));
        EXPECT_EQ(std::ranges::count(counter.SentTo(1), kMails), letters);
    }
}
