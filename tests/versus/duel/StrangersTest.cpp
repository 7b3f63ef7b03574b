#include "standin/versus/duel/Strangers.h"

#include "standin/versus/duel/DuelRecord.h"
#include "standin/versus/duel/Duels.h"
#include "tests/standin/Counter.h"

namespace {

constexpr int kMeetings = 100; // more than there are new people for
constexpr int kHighestLevel = 100; // of players and units

}

TEST(Strangers, AreSomebodyEach)
{
    constexpr int kDay = 24;
    // The range runs from a near beginner to the highest level, where the cap on a stranger's
    // level is put to the test.
    for (const int level : { 2, 10, 60, kHighestLevel }) {
        Counter counter;
        Player& player = counter.Guest(1);
        player.SetAll({ { "level", level }, { "maxPower", 20'000 } });
        std::map<int, Stranger> known;
        int returned = 0;
        for (int meeting = 0; meeting < kMeetings; ++meeting) {
            const Stranger met = Strangers::Meet(player);
            if (const auto before = known.find(met.id); before != known.end()) {
                ++returned;
                // Somebody met before may return only after a gap, and within this loop he must be
                // unchanged.
                EXPECT_GT(met.lastMet - before->second.lastMet, 10);
                EXPECT_EQ(met.level, before->second.level);
                EXPECT_EQ(met.score, before->second.score);
                EXPECT_EQ(met.power, before->second.power);
            }
            EXPECT_LE(met.level, kHighestLevel);
            known[met.id] = met;
        }
        // Makes sure that the comparisons above have run at least once.
        EXPECT_GT(returned, 0);

        ServerTime::Set(ServerTime::Now().AddHours(3 * kDay));
        player.SetAll({ { "level", level + 1 }, { "maxPower", 21'000 } });
        for (int i = 0; i < 20; ++i) {
            const Stranger met = Strangers::Meet(player);
            if (const auto before = known.find(met.id); before != known.end()) {
                // Three days on, an acquaintance may have gained up to three levels but never lost
                // one: from 10 he may be anywhere from 10 to 13.
                EXPECT_GE(met.level, before->second.level);
                EXPECT_LE(met.level, before->second.level + 3);
            }
        }
    }
}

TEST(Strangers, LeaveTimeForAnotherPersonOnASharedServer)
{
    constexpr int kOpponentFound = 1001;
    // Inside the client no opponent may come after 3 seconds, but one must by 5; on a shared
    // server the bounds are 14 and 16.
    for (const auto& [alone, least] : { std::pair(true, 4), std::pair(false, 15) }) {
        Counter counter({ .cipherKey = "", .insideClient = alone });
        counter.Guest(1);
        ASSERT_TRUE(counter.Ask(1, 2001, { { "battle_type", ToText(static_cast<int>(GameType::Relex)) } }));
        const DateTime start = ServerTime::Now();
        const auto meetsAfter = [&](int seconds) {
            // Seconds count from the start of the search, not from the previous call, so the calls
            // must go forward in time.
            ServerTime::Set(start.AddSeconds(seconds));
            return std::ranges::any_of(counter.server.Step(),
                [](const Responder::Outgoing& message) { return message.head.ActionId == kOpponentFound; });
        };
        EXPECT_FALSE(meetsAfter(least - 1));
        EXPECT_TRUE(meetsAfter(least + 1));
    }
}

TEST(Strangers, GrowStrongerForWhoBeatsThemAndWeakerForWhoDoesNot)
{
    constexpr int kPower = 20'000, kUntilRobot = 5;
    Counter counter({ .cipherKey = "", .insideClient = true });
    Player& player = counter.Guest(1);
    player.SetAll({ { "level", 20 }, { "maxPower", kPower } });
    const auto fight = [&](bool win) {
        counter.Ask(1, 2001, { { "battle_type", ToText(static_cast<int>(GameType::Relex)) } });
        ServerTime::Set(ServerTime::Now().AddSeconds(kUntilRobot));
        // The step after the wait creates the duel, so its key can't be read any earlier.
        counter.server.Step();
        const std::string key = Duels::Of(player)->terms.key;
        counter.Ask(1, 1017, { { "battle_key", key } });
        EXPECT_TRUE(counter.Ask(1, 1005, { { "battle_key", key }, { "battle_result", win ? "1" : "0" } }));
    };
    for (int duel = 0; duel < 20; ++duel) {
        fight(true);
    }
    EXPECT_GT(Strangers::Meet(player).power, kPower);
    for (int duel = 0; duel < 20; ++duel) {
        // Duels 0, 3, 6 and so on to 18 are lost: 7 defeats against 13 wins. The results of the
        // earlier rounds still count, as the player stays the same.
        fight(duel % 3 != 0); // two of three
    }
    EXPECT_GT(Strangers::Meet(player).power, kPower);
    for (int duel = 0; duel < 20; ++duel) {
        // Now every other duel is lost, 10 of 20, which must bring the strangers below the
        // player's own power.
        fight(duel % 2 != 0);
    }
    EXPECT_LT(Strangers::Meet(player).power, kPower);
}

TEST(Strangers, HaveNoUnitsBeyondTheHighestLevel)
{
    constexpr int kUnits = 11;
    Counter counter;
    Player& player = counter.Guest(1);
    // The comma belongs to the pattern: without it, "Level":1 would also match the beginning of
    // "Level":10.
    const std::string grown = Format(R"("Level":{0},)", kHighestLevel);
    player.Set("formation_info_str1", Text::Replace(player.Text("formation_info_str1"), R"("Level":1,)", grown));
    player.State<DuelRecord>().edge = 10;
    // Each of the 11 units can rise from level 1 to 100 at most, so the sum stops at 11 * 99 =
    // 1089 despite the edge.
    EXPECT_EQ(Strangers::Meet(player).levelsGained, kUnits * (kHighestLevel - 1));
}

TEST(Strangers, TakeTheDuelsOfABeginnerAndAVeteranWhoSearchAtOnce)
{
    for (const auto& [power, meet] : { std::pair(5'000, false), std::pair(15'000, true) }) {
        Counter counter;
        counter.Guest(1).Set("maxPower", power);
        counter.Guest(2).Set("maxPower", 20'000);
        for (const int client : { 1, 2 }) {
            counter.Ask(client, 2001, { { "battle_type", ToText(static_cast<int>(GameType::Relex)) } });
        }
        // The expected flag counts as 0 or 1, so a match must be announced exactly once. The clock
        // isn't moved here, which leaves no waiting time for an invented opponent to step in.
        EXPECT_EQ(std::ranges::count(counter.SentTo(1), 1001), meet) << power;
    }
}
