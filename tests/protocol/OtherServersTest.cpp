#include "core/player/GuildRecords.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerGuild.h"
#include "tests/net/MessageFixture.h"
#include "util/room/FormationJson.h"

class OtherServersTest : public MessageFixture { };

TEST_F(OtherServersTest, EndlessBracketsAreRefused)
{
    constexpr int kBuildings = 2207, kGuildShop = 2210, kTasks = 2212;
    const std::string deep = std::string(100'000, '[') + std::string(100'000, ']');
    const auto list = [](const std::string& entries) { return WireBytes().Text("{\"list\":" + entries + "}").Int(0); };
    Player().myGuildData = MakePtr<PlayerGuild::GuildData>();
    const PlayerGuild::GuildData& guild = *Player().myGuildData;
    const struct {
        int action;
        const Dict<int, int>& counts;
    } cases[] = { { kBuildings, guild.dic_buildTimes_daily }, { kGuildShop, guild.dic_shopBuyTimes_weekly },
        { kTasks, guild.dic_taskprogress_daily } };
    for (const auto& each : cases) {
        Push(each.action, list(R"([{"id":3,"time":1}])"));
        Push(each.action, list(deep));
        EXPECT_TRUE(each.counts.Contains(3)) << each.action;
    }
    EXPECT_ANY_THROW(Util::GetJosnToFormationData(R"({"actorList":[],"boardList":[],"other":)" + deep + "}"));
}

TEST_F(OtherServersTest, AReplyWithoutTheDaysQuickBattlesKeepsTheirCount)
{
    constexpr int kFinds = 2419;
    Push(kFinds, WireBytes().Int(3));
    Push(kFinds, {});
    EXPECT_EQ(PlayerDaily::Instance().TodayPVEQuickBattleCounts, 3);
}
