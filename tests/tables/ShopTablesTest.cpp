/*
 * Loads a few made-up rows into the shop tables and checks which rows and amounts come back.
 * LoadText takes tab-separated text, LoadRows pairs of column and value where few columns matter.
 * Tables and player are shared, so what a test sets, such as VipRest, shapes its later answers
 * until the fixture resets the managers.
 */
#include "tables/shops/ShopTables.h"
#include "core/Manager.h"
#include "core/player/PlayerData.h"
#include "core/player/UnitData.h"
#include "tables/LanguageTables.h"
#include "tables/events/FundTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "tables/shops/AdvertTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/VipTables.h"
#include "tests/core/TableRows.h"
#include "tests/tables/RowIds.h"

#include <gtest/gtest.h>
#include <limits>

namespace {

class ShopTables : public testing::Test {
protected:
    ~ShopTables() override { ResetAllManagers(); }
};

TEST_F(ShopTables, UnitsAreOnSaleByLevelOrForOwnersAndVips)
{
    TableShopItem& shop = TableShopItem::Instance();
    // id, type, unit, level
    LoadRows(shop,
        { { { 0, "1" }, { 1, "2" }, { 2, "10001" }, { 12, "5" } },
            { { 0, "2" }, { 1, "2" }, { 2, "10002" }, { 12, "8" } },
            { { 0, "3" }, { 1, "3" }, { 2, "10010" }, { 12, "12" } },
            { { 0, "4" }, { 1, "3" }, { 2, "10011" }, { 12, "-1" } }, { { 0, "5" }, { 1, "4" }, { 12, "6" } },
            { { 0, "6" }, { 1, "5" }, { 12, "1" } } });
    PlayerData& player = PlayerData::Instance();
    // Rows 5 and 6 are in neither list, as only types 2 and 3 count here. Row 4 has level -1 and
    // is neither on sale nor waiting until the player owns it.
    EXPECT_EQ(Ids(shop.GetShopItemsByGrade(5, 0)), (Ints { 1 }));
    EXPECT_EQ(Ids(shop.GetShopItemsUnable(5, 0)), (Ints { 2, 3 }));
    // Strictly above the given level: 8 after 5, passing over the 6 of row 5, whose type is 4.
    // Nothing lies above 12.
    EXPECT_EQ(shop.GetClosestUnlockLevel(5), 8);
    EXPECT_EQ(shop.GetClosestUnlockLevel(12), std::numeric_limits<int>::max());
    EXPECT_EQ(Ids(shop.GetShopItemsByType(4)), (Ints { 5, 6 }));

    LoadRows(TableAnimals::Instance(), { { { 0, "10002" } } });
    LoadRows(TableBoards::Instance(), { { { 0, "10011" } } });
    player.UpdateActor(10002, 1, 0, 0, "", "", 0, 0, "", 0, 0);
    player.UpdateBoard(10011, 1, 0, 0, "", "");
    EXPECT_EQ(Ids(shop.GetShopItemsByGrade(5, 0)), (Ints { 1, 2, 4 })) << "with what the player owns";
    EXPECT_EQ(Ids(shop.GetShopItemsUnable(5, 3)), (Ints { 3 }));
    // With VipRest set, levels stop mattering: row 3 asks for 12 and is on sale at 5. A second
    // argument of 3 keeps that type, 0 takes both.
    player.VipRest = { 3, 0 };
    EXPECT_EQ(Ids(shop.GetShopItemsByGrade(5, 3)), (Ints { 3, 4 }));
    EXPECT_TRUE(shop.GetShopItemsUnable(1, 0).empty());
}

TEST_F(ShopTables, SkillTextsShowTheStrengthOfTheUnit)
{
    LoadText(TableMutiLanguageTable_CN::Instance(), "7\t[{0}|{1}]\n8\t[{0}]");
    LoadRows(TableBoards::Instance(), { { { 0, "10061" }, { 10, "100" } } });
    // A hero at level 10 reads the row of 12, so 5 + 4 = 9 is shown as 18 and 9. Star 2 adds 0.5 *
    // 4 = 2, giving 22 and 11.
    LoadText(TableAccordPower::Instance(), "10\t1\n12\t4");
    LoadText(TableStarPower::Instance(), "2\t0\t0.5");
    struct Case {
        int type, unit, level, star, words;
        std::string_view text;
    };
    // The last two have no rule for their unit or type, so the placeholders stay unfilled.
    const Case cases[] = {
        { 2, 10017, 10, 0, 7, "[12|6]" }, // 5 from attack and 1 from the level, twice and once
        { 2, 20017, 10, 0, 7, "[18|9]" }, // a hero counts as two levels higher
        { 2, 20017, 10, 2, 7, "[22|11]" }, // and a star adds half of that
        { 2, 10015, 1, 0, 7, "[25.0%|0]" },
        { 2, 10012, 1, 0, 8, "[360]" },
        { 3, 10061, 1, 0, 8, "[112]" }, // half of body and attack together, a quarter of the board's strength
        { 2, 10001, 1, 0, 7, "[{0}|{1}]" },
        { 4, 17, 1, 0, 7, "[{0}|{1}]" },
    };
    for (const Case& c : cases) {
        DataShopItem item;
        item.type_id = c.type;
        item.item_id = c.unit;
        item.details2_id = c.words;
        EXPECT_EQ(TableShopItem::Getdetails2Str(item, c.level, c.star, 5000, 4000), c.text) << c.unit;
    }
}

TEST_F(ShopTables, VipLevelsAreFoundByWhatTheyGrant)
{
    TableVIP& old = TableVIP::Instance();
    LoadText(old, "100\t0\t0\n101\t1\t60\n102\t2\t300");
    const std::pair<int, int> levels[] = { { 0, 0 }, { 59, 0 }, { 60, 1 }, { 299, 1 }, { 300, 2 }, { 9999, 2 } };
    for (const auto& [exp, level] : levels) {
        EXPECT_EQ(old.GetVIPDataByExp(exp)->level, level) << exp;
    }
    TableVIPNew& vip = TableVIPNew::Instance();
    // energy purchases and hero calls
    LoadRows(vip,
        { { { 0, "100" }, { 1, "0" }, { 27, "2" }, { 37, "1" } },
            { { 0, "101" }, { 1, "1" }, { 27, "4" }, { 37, "5" } } });
    // Looks for strictly more than the given number: 2 leads to the level with 4, while 4 finds
    // nothing and gives 0.
    EXPECT_EQ(vip.GetMoreVitVipLevel(2), 1);
    EXPECT_EQ(vip.GetMoreVitVipLevel(4), 0) << "nobody grants more";
    EXPECT_EQ(vip.GetMoreHeroCallBuyCountVipLevel(5), 1) << "as much is enough";
    EXPECT_EQ(vip.MaxLevel(), 1);
    EXPECT_FALSE(vip.GetVIPData(2));
}

TEST_F(ShopTables, FundsPayByTurnAndEdition)
{
    TableRankFund& rank = TableRankFund::Instance();
    LoadText(rank, "1\t3\t80001,5\t80001,100\tA\t2\t71\n2\t4\t9,5\t80001,100;5,1\tB\t2\t72\n3\t4\t\t\tC\t1\t73");
    EXPECT_EQ(rank.GetMaxGroup(), 2);
    EXPECT_EQ(rank.GetRechargeIdByType(2), 71);
    EXPECT_EQ(rank.GetRechargeIdByType(9), 0);
    // The 5 of item 80001 becomes 50. Among the SuperAwards, row 2 has its 100 turned into 1000,
    // while row 1 keeps its 100.
    EXPECT_EQ(rank[1]->Awards, (Ints { 80001, 50 }));
    EXPECT_EQ(rank[1]->SuperAwards, (IntLists { { 80001, 100 } }));
    EXPECT_EQ(rank[2]->SuperAwards, (IntLists { { 80001, 1000 }, { 5, 1 } }));

    TableBeastFund& beast = TableBeastFund::Instance();
    LoadText(beast,
        "1\t1\t\t\t\t4\t71\t81\tParamCondition,1\n2\t1\t\t\t\t4\t71\t81\tParamCondition,2\n3\t1\t\t\t\t5\t71\t81\tx");
    EXPECT_EQ(beast.GetListByType("2", 4).at(0)->ID, 2u);
    EXPECT_TRUE(beast.GetListByType("2", 5).empty());

    TableEvent15_MouthFund& month = TableEvent15_MouthFund::Instance();
    LoadText(month,
        "1\t0\t1\t7,2\t0\tg,A\n2\t0\t1\t8,1\t0\tg,A\n3\t0\t2\t8,9\t0\tg,A\n4\t0\t1\t7,3\t0\tg,A\n5\t0\t1\t7,9\t0\tg,B");
    // Amounts of an item are added up within type and group: rows 1 and 4 give 2 + 3 = 5. Row 3
    // has another type, row 5 another group.
    EXPECT_EQ(month.GetListByType("A", 1), (IntLists { { 7, 5 }, { 8, 1 } }));
    EXPECT_TRUE(month.GetListByGroup("C").empty());
}

TEST_F(ShopTables, GiftsFollowThePlayersLevel)
{
    TableSaleGiftBag& bags = TableSaleGiftBag::Instance();
    LoadText(bags, "205\t20,40\t201\n206\t31,40\n105\t1,99\n207\t1");
    // The hundreds of the id are the type, and the upper level still counts: 206 with 31,40 is out
    // at 30 and in at 40. Row 207 has only half a range and stays out.
    EXPECT_EQ(Ids(bags.GetListByType(2, 30)), (Ints { 205 }));
    EXPECT_EQ(Ids(bags.GetListByType(2, 40)), (Ints { 205, 206 }));
    EXPECT_TRUE(bags.IsHaveRequestData(2, 201));
    EXPECT_FALSE(bags.IsHaveRequestData(1, 201));

    TableOpenServerGift& opening = TableOpenServerGift::Instance();
    LoadRows(opening, { { { 0, "1" }, { 6, "g,7" }, { 9, "9" } }, { { 0, "2" }, { 6, "g,7" }, { 9, "5" } } });
    PlayerData::Instance().Level = 5;
    // The list drops row 1, which asks for level 9; the single lookup ignores the level and takes
    // the first row.
    EXPECT_EQ(Ids(opening.GetDataListByGroup(7)), (Ints { 2 }));
    EXPECT_EQ(opening.GetDataByGroup(7)->id, 1u);
    EXPECT_FALSE(opening.GetDataByGroup(8));
}

TEST_F(ShopTables, GiftsCountMoneyByTheRate)
{
    TableSelectableGift& boxes = TableSelectableGift::Instance();
    LoadText(boxes, "1\t1\t80001,100;5,1\n3\t3\t80001,5,100,200\n4\t4\t80001,100");
    EXPECT_EQ(boxes[1]->Items, (IntLists { { 80001, 1000 }, { 5, 1 } }));
    EXPECT_EQ(boxes[3]->Items, (IntLists { { 80001, 5, 1000, 2000 } }));
    EXPECT_EQ(boxes[4]->Items, (IntLists { { 80001, 100 } }));

    TablePopGiftItem& offers = TablePopGiftItem::Instance();
    LoadText(offers, "1\t5\t2,3\n2\t5\t1,3\n3\t5\t4\n4\t6\t2,3");
    // Row 1 becomes 5 * 1000 + 2 * 100 + 3 = 5203, and row 3 gives 5400 as its second number is
    // missing. Rows 2 and 4 keep the group they were given.
    const std::pair<int, int> groups[] = { { 1, 5203 }, { 2, 5 }, { 3, 5400 }, { 4, 6 } };
    for (const auto& [offer, group] : groups) {
        EXPECT_EQ(offers[offer]->Group, group) << offer;
    }
}

TEST_F(ShopTables, AdvertsDrawByWeight)
{
    TableAdsGift& gifts = TableAdsGift::Instance();
    LoadText(gifts, "1\t7\t5,1\t0\n2\t7\t5,1\t3\n3\t7\t5,1\t0\n200101\t8\t5,1\t0\n5\t8\t5,1\t1");
    int index = -1;
    // Weights 0, 3 and 0 leave one row to draw, so the random draw has a fixed result.
    for (int i = 0; i < 20; ++i) {
        ASSERT_EQ(gifts.GetRandomGift(7, false, index)->ID, 2u);
    }
    // The index counts from 0 within the group and is left alone when the group is unknown.
    EXPECT_EQ(index, 1);
    EXPECT_FALSE(gifts.GetRandomGift(9, true, index));
    EXPECT_EQ(index, 1);

    EXPECT_EQ(gifts.GetRandomGift(8, true)->ID, 200101u) << "the first advert's award is certain";
    EXPECT_EQ(gifts.GetRandomGift(8, false)->ID, 5u);
    PlayerData::Instance().MainUIWatchAdsCounts = 1;
    EXPECT_EQ(gifts.GetRandomGift(8, true)->ID, 5u);
}

TEST_F(ShopTables, ADayHasAnOfferForAllAndOneForVips)
{
    TableDailyDiscount& offers = TableDailyDiscount::Instance();
    LoadText(offers, "1\t3\t80001,5\t0\t0\t0\t0\n2\t3\t5,1\t0\t0\t0\t0\n3\t4\t5,1\t0\t0\t0\t2");
    // Place 0 is the offer for all and place 1 the one for VIPs; either may be empty.
    EXPECT_EQ(offers.GetByDay(3)[0]->id, 2u) << "the later row counts";
    EXPECT_FALSE(offers.GetByDay(3)[1]);
    EXPECT_EQ(offers.GetByDay(4)[1]->id, 3u);
    EXPECT_FALSE(offers.GetByDay(5)[0]);
}

}
