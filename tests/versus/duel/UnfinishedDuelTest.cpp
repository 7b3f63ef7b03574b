#include "standin/versus/duel/DuelRecord.h"
#include "tests/TempFolder.h"
#include "tests/standin/Counter.h"

/// The server inside the program ends with it.
TEST(UnfinishedDuel, CountsOnceWhenTheGameIsClosedInItsMiddle)
{
    constexpr int kUntilRobot = 5, kUntilSettled = 61; // seconds
    const TempFolder folder;
    const auto wait = [](Counter& counter, int seconds) {
        ServerTime::Set(ServerTime::Now().AddSeconds(seconds));
        counter.server.Step();
    };
    for (const int lost : { 0, 1, 1 }) {
        Counter counter({ .cipherKey = "", .saveFolder = folder.Path(), .insideClient = true });
        const Player& player = counter.Guest(1);
        counter.Ask(1, 10014);
        wait(counter, kUntilSettled);
        EXPECT_EQ(player.State<DuelRecord>().relaxedLosses, lost);
        if (lost == 0) {
            counter.Ask(1, 2001, { { "battle_type", ToText(static_cast<int>(GameType::Relex)) } });
            wait(counter, kUntilRobot);
            counter.Ask(1, 10014); // the line broke in between
        }
    }
}
