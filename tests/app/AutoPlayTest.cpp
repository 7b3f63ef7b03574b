#include "app/Options.h"
#include "app/Program.h"
#include "engine/storage/Variables.h"
#include "protocol/FieldCodec.h"
#include "standin/Responder.h"
#include "tests/TempFolder.h"
#include "util/Random.h"

#include <gmock/gmock.h>

/// The whole program against the stand-in, over real sockets: login, map, duel, result, map. The frames that the
/// replies take differ from run to run, and with them the shots: either side may win.
TEST(AutoPlay, PlaysTheFirstStageAndTheServerKnowsHowItEnded)
{
    const TempFolder device;
    const Util::RepeatableRandom chance(1);
    Options options;
    options.headless = options.autoPlay = true;
    options.variables = { { "save", device / "server" } };
    testing::internal::CaptureStdout();
    EXPECT_NO_THROW(RunProgram(options));
    const std::string told = testing::internal::GetCapturedStdout();
    EXPECT_THAT(told, testing::HasSubstr(" won stage 1 in "));
    Variables::Reload();

    Responder server({ .cipherKey = "", .saveFolder = device / "server" });
    const Maybe<Player> player = server.GetRealm().Find(1001);
    const Player& newcomer = server.GetRealm().MakeAccount("another");
    ASSERT_TRUE(player);
    if (told.find("The player won") == std::string::npos) {
        EXPECT_TRUE(player->List("stages").empty());
        return;
    }
    ASSERT_EQ(player->List("stages").size(), 1u);
    EXPECT_EQ(FieldCodec::ToNumber<int>(player->List("stages")[0].Find("stage_id")), 1);
    EXPECT_THAT(player->List("stages")[0].Get<std::string>("stars"), testing::StartsWith("1,"));
    for (const char* reward : { "exp", "money_info" }) {
        EXPECT_GT(player->Number(reward), newcomer.Number(reward)) << reward;
    }
}
