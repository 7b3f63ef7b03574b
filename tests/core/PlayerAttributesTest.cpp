/*
 * Checks how table rows and the things a player owns add up to attribute values and hints. A test
 * loads small tables through LoadRows, as pairs of column and text, gives the fixture's player
 * some units, stones, treasures or souls, and compares the computed sums. Friend and ability sums
 * come from Refresh methods, called after a change and before the reading. The lists in
 * GameDefines are global, so the tests that fill them also clear them.
 */
#include "core/player/FormationData.h"
#include "core/player/PropRecords.h"
#include "core/player/TreasureData.h"
#include "settings/ItemSettings.h"
#include "settings/UnitSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/MagicStoneTables.h"
#include "tables/collections/MajorPowerTables.h"
#include "tables/role/TreasureTables.h"
#include "tables/room/UnitGroupTables.h"
#include "tests/core/PlayerFixture.h"

using PlayerAttributesTest = PlayerFixture;

TEST_F(PlayerAttributesTest, FriendsHelpWhenAllAreOwned)
{
    // group, item of the helped unit, needed items, attribute, value
    LoadRows(TableUnitGroup::Instance(),
        { { { 0, "1" }, { 1, "501" }, { 2, "501,505" }, { 4, "7" }, { 5, "0.5" } },
            { { 0, "2" }, { 1, "501" }, { 2, "501" }, { 4, "7" }, { 5, "0.25" } } });
    // Animal 20001 belongs to item 501, which is enough for the second row alone: 0.25.
    OwnAnimal(20001);
    Player().RefreshPlayerFriendAttributeDic();
    EXPECT_EQ(Player().GetAttrValueByAttrID(501, 7), 0.25f);
    // Item 505 completes the first row too: 0.5 + 0.25. A refresh that added to the former sum
    // would give 1.
    OwnAnimal(10005);
    Player().RefreshPlayerFriendAttributeDic();
    EXPECT_EQ(Player().GetAttrValueByAttrID(501, 7), 0.75f);
    EXPECT_EQ(Player().GetAttrValueByAttrID(505, 7), 0);
}

TEST_F(PlayerAttributesTest, AbilitiesGiveTheirLevelsAndTheLinkThatAllReached)
{
    // id, level, attribute, value
    LoadRows(TableUnitExtraAbility_Level::Instance(),
        { { { 0, "1" }, { 1, "3" }, { 7, "7" }, { 8, "1.5" } }, { { 0, "2" }, { 1, "5" }, { 7, "7" }, { 8, "2" } } });
    // id, kind, attributes, values for SR, SSR and XR, needed level
    LoadRows(TableUnitExtraAbility_Link::Instance(),
        { { { 0, "1" }, { 3, "1" }, { 4, "8,9" }, { 5, "1" }, { 6, "2" }, { 7, "3" }, { 8, "2" } },
            { { 0, "2" }, { 3, "1" }, { 4, "8" }, { 5, "10" }, { 6, "20" }, { 7, "30" }, { 8, "4" } } });
    // Ability rows 1 and 2 add 1.5 + 2. Their lowest level is 3, so the link that needs 2 holds
    // and the one that needs 4 does not. The unit's quality 5 picks the middle value, 2.
    Player().UpdateAbility(true, 10005, { 1, 2 });
    // The animals table has no such unit, so it must leave no entry behind.
    Player().UpdateAbility(true, 99999, { 1 });
    Player().RefreshAbilityTotalAttr();
    EXPECT_EQ(Player().GetAbilityLevelAttribute().Size(), 1u);
    EXPECT_EQ(Player().GetAbilityLevelAttribute().Get(505).Get(7), 3.5f);
    const AttributeDic links = Player().GetAbilityLinkAttributes();
    EXPECT_EQ(links.Get(8), 2);
    EXPECT_EQ(links.Get(9), 2);
}

TEST_F(PlayerAttributesTest, MagicStonesCountLevelAndStars)
{
    // The star's part is added to the level's factor, not multiplied: one star at level 3 gives
    // 1.5 + 0.5 = 2. Three stars lie past the end of this list and add nothing. Level 99 has no
    // row and counts as 1, which makes 1 + 0.5.
    GameDefines::PropStarFactor = { 0.5f, 1 };
    LoadRows(TableProps::Instance(), { { { 0, "1" }, { 6, "4" }, { 15, "7,2;8,10" } } }); // an SR stone
    LoadRows(TableMagicStoneLevel::Instance(), { { { 0, "3" }, { 10, "9" }, { 11, "1.5" } } });
    const struct {
        int stars, level;
        float factor;
    } cases[] = { { 0, 3, 1.5f }, { 1, 3, 2 }, { 2, 3, 2.5f }, { 3, 3, 1.5f }, { 1, 99, 1.5f } };
    for (const auto& [stars, level, factor] : cases) {
        // Stone 77 has no row in the props table; owning it must not change the sums.
        Player().myPropData->ownPropList = { MakePtr<PropInfo>(1, stars, level), MakePtr<PropInfo>(77, 1, 3) };
        EXPECT_EQ(Player().GetPropAttribute().Get(7), factor * 2) << stars << " " << level;
        EXPECT_EQ(Player().GetPropAttribute().Get(8), factor * 10) << stars << " " << level;
    }
    GameDefines::PropStarFactor.clear();
}

TEST_F(PlayerAttributesTest, TreasuresGiveLevelStarAndHalfTheWayToTheNext)
{
    // attribute 30 raises attribute 7 by percent
    LoadRows(TableAttribute::Instance(), { { { 0, "7" } }, { { 0, "8" } }, { { 0, "30" }, { 2, "7" } } });
    // Level 2 gives 10 for attribute 7 and 50 for 30. Star 0 multiplies them by 1 + 0.5, which
    // makes 15 and, as a percentage, 0.75. Progress 5000 is half the way from 100 to 200, hence
    // 150. The 3 from the last column is added unscaled, and only when the second argument is
    // true.
    LoadRows(
        TableTreasureLevel::Instance(), { { { 0, "1" }, { 1, "5" }, { 3, "2" }, { 7, "7,10;30,50" }, { 8, "8,3" } } });
    LoadRows(TableTreasureStar::Instance(),
        { { { 0, "1" }, { 1, "5" }, { 2, "0" }, { 4, "8,100" }, { 6, "0.5" } },
            { { 0, "2" }, { 1, "5" }, { 2, "1" }, { 4, "8,200" }, { 6, "1" } } });
    const TreasureData& treasures = TreasureData::Instance();
    Treasure treasure { .typeID = 5, .count = 1, .level = 2, .star = 0, .starProgress = 5000 };
    AttributeDic attributes = treasures.GetTreasureAttributeDic(treasure, true);
    EXPECT_EQ(attributes.Get(7), 15);
    EXPECT_EQ(attributes.Get(30), 0.75f);
    EXPECT_EQ(attributes.Get(8), 150 * 1.5f + 3);
    treasure.star = 1; // the highest: progress no longer counts
    EXPECT_EQ(treasures.GetTreasureAttributeDic(treasure, false).Get(8), 400);
    // Without a level nothing counts, not even the star's own attribute.
    treasure.level = 0;
    EXPECT_TRUE(treasures.GetTreasureAttributeDic(treasure, true).Empty());

    // Badges are raised along 1 + 2/π·atan(share·p0)·p1; half of the 75 % above reaches them.
    GameDefines::TreasureBadgeParams = { 1 / 0.375f, 0.5f };
    // The treasure's 0.75 times the 0.5 for its quality is a share of 0.375, so p0 brings the
    // argument of atan to 1.
    GameDefines::TreasureQualityParams = { 0, 0.5f };
    LoadRows(TableItem::Instance(), { { { 0, "5" }, { 3, "3" } } });
    const auto owned = MakePtr<Treasure>(5, 1, 2, 0, 0);
    const AttributeDic raised = treasures.GetBadgeAttrDicByTreasure({ { 7, 100 }, { 9, 4 } }, { owned });
    EXPECT_NEAR(raised.Get(7), 125, 1e-3); // atan(1) is half of the whole way
    // Nothing here raises attribute 9, so it passes unchanged.
    EXPECT_EQ(raised.Get(9), 4);
    EXPECT_TRUE(treasures.GetBadgeAttrDicByTreasure({}, { owned }).Empty());
    GameDefines::TreasureBadgeParams.clear();
    GameDefines::TreasureQualityParams.clear();
}

TEST_F(PlayerAttributesTest, HeroSoulsCallForAttention)
{
    // id, the stages that drop its chips, awards: level, item, count
    LoadRows(TableMajorPowerMain::Instance(), { { { 0, "1" }, { 4, "11,12,13" }, { 6, "5,900,1;8,900,1" } } });
    // The ids join the soul and its level: 1005 is soul 1 at level 5.
    LoadRows(TableMajorPower::Instance(),
        { { { 0, "1001" }, { 3, "7,2;8,3" }, { 4, "1" } }, { { 0, "1005" }, { 3, "7,20" }, { 4, "1" } },
            { { 0, "1006" }, { 4, "50" } }, { { 0, "1008" }, { 4, "1" } }, { { 0, "1009" }, { 4, "50" } } });
    Player().Level = 30;
    // Ten soul items pay a price of 1 but not of 50, so at levels 5 and 8 the awards alone decide.
    Player().goodsCountDic.Set(GameDefines::SoulItemId, 10);
    // Both awards give item 900, yet the claim 900,1 settles only the first; the second stays open
    // until 900,2 is there too.
    const struct {
        int count, level, state;
        const char* claims;
        bool calls;
    } cases[] = {
        { 2, 0, 0, "", false }, { 3, 0, 0, "", true }, // can be combined
        { 0, 5, 1, "", true }, // the first award
        { 0, 5, 1, "900,1", false }, // taken, and the next level costs too much
        { 0, 8, 1, "900,1", true }, // the second award
        { 0, 8, 1, "900,1;900,2", false }, { 0, 9, 1, "", false }, // the top level
    };
    for (const auto& [count, level, state, claims, calls] : cases) {
        Player().majorData->ClipItems = { MakePtr<PlayerData::ChipItem>(1, count, level, state) };
        Player().majorData->AwardActors = claims;
        EXPECT_EQ(Player().majorData->HasMajorUplevelOrComplex(), calls) << level << " " << claims;
    }
    // Two entries of the same soul: the one with state 1 brings its level's 20, the one with state
    // 0 adds nothing, or the sum would be 22.
    Player().majorData->ClipItems
        = { MakePtr<PlayerData::ChipItem>(1, 0, 5, 1), MakePtr<PlayerData::ChipItem>(1, 0, 1, 0) };
    EXPECT_EQ(Player().majorData->GetAttribute().Get(7), 20);
    EXPECT_EQ(Player().majorData->LevelById(2), -1);
}
