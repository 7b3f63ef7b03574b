/*
 * Checks what becomes of a duel still running when its server goes away. Both tests build a
 * Counter anew over the same save folder, so that folder is all that passes from one pass to the
 * next. With insideClient set, a duel left open counts once, as a win or a loss; without it, no
 * loss is counted.
 */
#include "standin/versus/duel/DuelRecord.h"
#include "standin/versus/duel/Duels.h"
#include "tests/TempFolder.h"
#include "tests/standin/Counter.h"

/// The server inside the program ends with it.
TEST(UnfinishedDuel, CountsOnceAsItStoodWhenTheGameWasClosed)
{
    constexpr int kUntilRobot = 5, kUntilSettled = 61; // seconds
    const auto wait = [](Counter& counter, int seconds) {
        ServerTime::Set(ServerTime::Now().AddSeconds(seconds));
        counter.server.Step();
    };
    for (const bool won : { false, true }) {
        const TempFolder folder;
        // The first pass finds 0 and leaves a duel open, the second finds it counted as 1, and the
        // third must still find 1, not 2.
        for (const int counted : { 0, 1, 1 }) {
            Counter counter({ .cipherKey = "", .saveFolder = folder.Path(), .insideClient = true });
            const Player& player = counter.Guest(1);
            counter.Ask(1, 10014);
            wait(counter, kUntilSettled);
            EXPECT_EQ(player.State<DuelRecord>().relaxedWins, won ? counted : 0);
            EXPECT_EQ(player.State<DuelRecord>().relaxedLosses, won ? 0 : counted);
            if (counted == 0) {
                counter.Ask(1, 2001, { { "battle_type", ToText(static_cast<int>(GameType::Relex)) } });
                wait(counter, kUntilRobot);
                const std::string key = Duels::Of(player)->terms.key;
                counter.Ask(1, 1017, { { "battle_key", key } });
                counter.Ask(1, 10014); // the line broke in between
                // With won false the left side is already true, so 1012 is never sent and the duel
                // stays as a loss.
                EXPECT_TRUE(!won || counter.Ask(1, 1012, { { "battle_key", key } }));
            }
        }
    }
}

/// Whoever plays there hasn't closed anything.
TEST(UnfinishedDuel, CostsNobodyAnythingWhenAServerOfItsOwnIsBegunAnew)
{
    constexpr int kUntilRobot = 16; // seconds
    const TempFolder folder;
    const Call::Fields account { { "passport_id", "momo" }, { "password", "secret" } };
    for (const bool isBegunAnew : { false, true }) {
        Counter counter({ .cipherKey = "", .saveFolder = folder.Path() });
        counter.Ask(1, 10011, account);
        counter.Ask(1, 10012, account);
        ASSERT_TRUE(counter.Ask(1, 10014));
        const Player& player = *counter.server.GetRealm().FindByPassport("momo");
        // This matters in the second pass, after the first Counter went away with a duel running.
        EXPECT_EQ(player.State<DuelRecord>().relaxedLosses, 0);
        if (!isBegunAnew) {
            counter.Ask(1, 2001, { { "battle_type", ToText(static_cast<int>(GameType::Relex)) } });
            ServerTime::Set(ServerTime::Now().AddSeconds(kUntilRobot));
            counter.server.Step();
            EXPECT_TRUE(Duels::Of(player));
        }
    }
}
