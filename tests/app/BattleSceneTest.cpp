/*
 * Checks how two players' regions are shortened for display before a battle.
 */
#include "app/BattleScene.h"
#include "core/player/PlayerProfile.h"

#include <gtest/gtest.h>

TEST(BattleScene, ShowsAsMuchOfBothRegionsAsTellsThemApart)
{
    struct Case {
        const char *mine, *others, *shownMine, *shownOthers;
    };
    // A shared first part is dropped: "P,A" against "P,B" gives A and B. Against "Q,B", he still
    // shows A, while the opponent shows both parts as "Q-B".
    const Case cases[] = {
        { "P,A", "P,B", "A", "B" },
        { "P,A", "Q,B", "A", "Q-B" },
        { "P", "Q,B", "P", "B" },
        { "P,A", "", "P", "" },
        { "", "", "", "" },
    };
    for (const Case& each : cases) {
        // Set before the scene is built from it.
        PlayerProfile::Instance().Province = each.mine;
        BattleOpponent opponent;
        opponent.province = each.others;
        const BattleScene scene(opponent);
        EXPECT_EQ(scene.MyProvince(), each.shownMine) << each.mine << " against " << each.others;
        EXPECT_EQ(scene.EnemyProvince(), each.shownOthers) << each.mine << " against " << each.others;
    }
}
