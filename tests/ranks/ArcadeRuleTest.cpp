#include "standin/ServerTime.h"
#include "standin/versus/duel/Duels.h"
#include "tests/standin/Counter.h"

#include <gtest/gtest.h>

/// A server that runs alone has no client that has loaded its settings.
TEST(ArcadeRuleTest, AServerWithoutAClientKnowsTheDaysRule)
{
    Counter counter;
    DateTime day(2027, 1, 11, 10, 0, 0); // a Monday
    for (const char* rule : { "1", "2", "5", "8", "9", "2", "14" }) {
        ServerTime::Set(day);
        day = day.AddDays(1);
        Player& ann = counter.Guest(1);
        counter.Guest(2);
        for (const int client : { 1, 2 }) {
            ASSERT_TRUE(counter.Ask(client, 2001, { { "battle_type", ToText(static_cast<int>(GameType::Arcade)) } }));
        }
        ASSERT_TRUE(Duels::Of(ann));
        EXPECT_EQ(Duels::Of(ann)->terms.arcadeMode, rule);
    }
}
