/*
 * Sends the server a formation with exaggerated units and checks what it keeps of them.
 */
#include "standin/room/Units.h"
#include "tests/standin/Counter.h"

#include <gtest/gtest.h>

TEST(FormationAnswers, NobodyHangsBetterUnitsThanHeOwns)
{
    Counter server;
    Player& player = server.Guest(1);
    constexpr int kOwned = 10001, kForeign = 10099;
    Units::Add(player, Units::Animal, kOwned).Set("level", 12);
    const auto told = [](int type, int level, int star) {
        return R"({"PosID":)" + ToText(type) + R"(,"TypeID":)" + ToText(type) + R"(,"Level":)" + ToText(level)
            + R"(,"Star":)" + ToText(star) + "}";
    };
    // Both animals claim level 60 and five stars, though only the first is owned, at level 12.
    const std::string team
        = R"({"formationID":1,"boardList":[],"actorList":[)" + told(kOwned, 60, 5) + "," + told(kForeign, 60, 5) + "]}";
    ASSERT_TRUE(server.Ask(1, 2003, { { "formation_info_str1", team }, { "formation_id", "1" }, { "power", "1" } }));
    const std::vector<Units::Hung> hung = Units::InFormation(player, Units::Animal);
    ASSERT_EQ(hung.size(), 2u);
    EXPECT_EQ(hung[0].level, 12);
    // The foreign animal stays in the team, but falls to level 1 without stars.
    EXPECT_EQ(hung[1].level, 1);
    EXPECT_EQ(hung[0].stars + hung[1].stars, 0);
}
