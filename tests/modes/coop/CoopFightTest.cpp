/*
 * Starts the server three times over one folder, to check that a fight won before a restart is
 * still counted, and only once.
 */
#include "standin/Deeds.h"
#include "standin/versus/duel/Duels.h"
#include "tests/TempFolder.h"
#include "tests/standin/Counter.h"

/// The server inside the program ends with it, also between a victory and its report.
TEST(CoopFight, CountsOnceThoughTheServerIsStartedAnewBeforeItsEndIsTold)
{
    const TempFolder folder;
    // The first pass begins the fight and ends with its server, count 0. The second tells the
    // victory, count 1; the third tells it again and it stays 1.
    for (const int counted : { 0, 1, 1 }) {
        Counter counter({ .cipherKey = "", .saveFolder = folder.Path(), .veteranDays = 40, .insideClient = true });
        const Player& player = counter.Guest(1);
        ASSERT_TRUE(counter.Ask(1, 10014));
        if (counted == 0) {
            ASSERT_TRUE(counter.Ask(1, 2791, { { "type", "1" }, { "extraParam", "1001,1,1" } }));
            ASSERT_TRUE(counter.Ask(1, 2787));
            ASSERT_TRUE(counter.Ask(1, 1017, { { "battle_key", Duels::Of(player)->terms.key } }));
        } else {
            EXPECT_TRUE(counter.Ask(1, 2786, { { "roomID", "101" }, { "turns", "9" }, { "bwin", "1" } }));
        }
        EXPECT_EQ(player.Total(Deeds::kCoopFought), counted);
    }
}
