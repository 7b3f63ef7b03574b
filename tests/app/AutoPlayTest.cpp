#include "app/Options.h"
#include "app/Program.h"
#include "engine/storage/Variables.h"
#include "protocol/FieldCodec.h"
#include "standin/Players.h"
#include "standin/account/NewPlayer.h"
#include "tests/TempFolder.h"
#include "util/Random.h"

#include <gmock/gmock.h>

/// The whole program against the stand-in, over real sockets: login, map, duel, result, map.
TEST(AutoPlay, WinsTheFirstStageAndTheServerHasItsStarsAndReward)
{
    const TempFolder device;
    const Util::RepeatableRandom chance(1);
    Options options;
    options.headless = options.autoPlay = true;
    options.variables = { { "save", device / "server" } };
    testing::internal::CaptureStdout();
    EXPECT_NO_THROW(RunProgram(options));
    EXPECT_THAT(testing::internal::GetCapturedStdout(), testing::HasSubstr("The player won stage 1 in "));
    Variables::Reload();

    Players players(device / "server");
    const Player* player = players.ByClient(-1);
    ASSERT_TRUE(player);
    ASSERT_EQ(player->List("stages").size(), 1u);
    EXPECT_EQ(FieldCodec::ToNumber<int>(player->List("stages")[0].Find("stage_id")), 1);
    EXPECT_THAT(player->List("stages")[0].Get<std::string>("stars"), testing::StartsWith("1,"));
    for (const char* reward : { "exp", "money_info" }) {
        EXPECT_GT(player->Number(reward), FieldCodec::ToNumber<int64_t>(NewPlayer(player->id).Find(reward))) << reward;
    }
}
