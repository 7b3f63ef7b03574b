/*
 * Feeds the client replies and formations that are far too deep, too long or empty, and checks
 * that it refuses them or keeps what it had. The guild's lists arrive as JSON text inside a
 * message, while formations are read directly by a function that throws. One test measures time,
 * so that the guard on reading JSON doesn't itself become slow.
 */
#include "base/Json.h"
#include "core/player/FormationData.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerGuild.h"
#include "engine/host/Machine.h"
#include "tests/net/MessageFixture.h"
#include "util/room/FormationJson.h"

#include <nlohmann/json.hpp>

class OtherServersTest : public MessageFixture { };

TEST_F(OtherServersTest, EndlessBracketsAreRefused)
{
    constexpr int kBuildings = 2207, kGuildShop = 2210, kTasks = 2212;
    // A hundred thousand nested arrays could exhaust the stack of a parser that calls itself for
    // each level.
    const std::string deep = std::string(100'000, '[') + std::string(100'000, ']');
    const auto list = [](const std::string& entries) { return WireBytes().Text("{\"list\":" + entries + "}").Int(0); };
    Player().myGuildData = MakePtr<PlayerGuild::GuildData>();
    const PlayerGuild::GuildData& guild = *Player().myGuildData;
    const struct {
        int action;
        const Dict<int, int>& counts;
    } cases[] = { { kBuildings, guild.dic_buildTimes_daily }, { kGuildShop, guild.dic_shopBuyTimes_weekly },
        { kTasks, guild.dic_taskprogress_daily } };
    // A good list goes first and puts in key 3. The key must still be there after the deep list,
    // so a refusal may not clear the earlier counts.
    for (const auto& each : cases) {
        Push(each.action, list(R"([{"id":3,"time":1}])"));
        Push(each.action, list(deep));
        EXPECT_TRUE(each.counts.Contains(3)) << each.action;
    }
    EXPECT_ANY_THROW(Util::GetJosnToFormationData(R"({"actorList":[],"boardList":[],"other":)" + deep + "}"));
}

TEST_F(OtherServersTest, AListOfEmptyObjectsTakesNoLongerThanItsReading)
{
    constexpr int kObjects = 20'000, kMuchLonger = 20; // times
    std::string list;
    for (int i = 0; i < kObjects; ++i) {
        list += i == 0 ? "[{}" : ",{}";
    }
    list += ']';
    const auto secondsFor = [&](nlohmann::json (*read)(std::string_view)) {
        // Both readers get the same text on the same thread, so the limit is a ratio and not a
        // number of seconds that would depend on the machine.
        const double began = Machine::ThreadSeconds();
        EXPECT_EQ(read(list).size(), kObjects);
        return Machine::ThreadSeconds() - began;
    };
    const double plain = secondsFor([](std::string_view text) { return nlohmann::json::parse(text); });
    // The factor of 20 leaves room for checks that grow with the text. Work that grew with the
    // square of 20,000 objects would go far beyond it.
    EXPECT_LT(secondsFor(ReadJson<nlohmann::json>), plain * kMuchLonger);
}

TEST_F(OtherServersTest, AFormationWithEndlessAttributesIsRefused)
{
    // Builds pairs such as 0,1;1,1;2,1; with a different id in each, so 200 pairs must give 200
    // entries.
    const auto read = [](int attributes) {
        std::string pairs;
        for (int id = 0; id < attributes; ++id) {
            pairs += Format("{0},1;", id);
        }
        return Util::GetJosnToFormationData(
            R"({"actorList":[],"boardList":[],"badgeAttributeDicStr":")" + pairs + "\"}");
    };
    EXPECT_EQ(read(200)->badgeDic.Size(), 200u);
    EXPECT_ANY_THROW(read(1000)); // the power of each unit goes through all of them
}

TEST_F(OtherServersTest, AReplyWithoutTheDaysQuickBattlesKeepsTheirCount)
{
    constexpr int kFinds = 2419;
    Push(kFinds, WireBytes().Int(3));
    // An empty body has no count to read, and the 3 must not turn into 0.
    Push(kFinds, {});
    EXPECT_EQ(PlayerDaily::Instance().TodayPVEQuickBattleCounts, 3);
}
