/*
 * Checks the arithmetic of equipment against tiny tables written as text: attributes from
 * strength, rarity, gems and suits, the power made from them, what a formation adds, and the costs
 * of strengthening, breaking and larger bags. The fixture loads base rows, and a test loads a
 * table again when it needs other numbers, which replaces the earlier rows. Equip builds a piece
 * for one of the three items, and the DataUtil functions add up its attributes by id. Tables and
 * player data are shared, so the destructor resets all managers.
 */
#include "util/room/DataUtil.h"

#include "core/Manager.h"
#include "core/player/FormationData.h"
#include "core/player/GoodData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerWallet.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "tables/room/ItemTables.h"
#include "tests/core/TableRows.h"

#include <gtest/gtest.h>

namespace {

/// Two animal pieces of one suit (items 1 and 2) and a board piece (item 3).
class EquipmentArithmetic : public testing::Test {
protected:
    EquipmentArithmetic()
    {
        // Items refer to the equipment rows below by their last number: item 1 is piece 101, item
        // 2 is 102 and item 3 is 103.
        LoadText(TableItem::Instance(), "1\t27\t101\n2\t27\t102\n3\t27\t103\n80001\t4\t1");
        // level, quality, part, main attribute, suit
        LoadText(TableEquipment::Instance(),
            "101\t3\t4\ta\t\t0\t1\t7,3\t2\t\t9\n102\t3\t4\tb\t\t0\t2\t7,6\t2\t\t9\n"
            "103\t3\t4\tc\t\t0\t5\t9,3\t2");
        // Quality 4 at break level 0 multiplies by 1.2; no other break level has a row.
        LoadText(TableEquipBreak::Instance(), "1\t4\t0\t1.2\t2\t1");
        LoadText(TableEquipmentUpgrade::Instance(), "0\t5\t\t0\n14\t95\t\t0");
        // the id of the flat attribute that a percentage raises; base, growth by strengthening and by level
        LoadText(TableAttribute::Instance(),
            "7\tattack\t0\t1\t0.1\t0.5\n9\tendurance\t0\t1\t0\t0\n14\tx\t0\t0.35\t0\t0\n107\tattack %\t7\t0\t0\t0");
    }
    ~EquipmentArithmetic() override { ResetAllManagers(); }

    static Ptr<GoodData> Equip(int item, std::vector<PropertyData> extra = {}, std::vector<int> gems = {})
    {
        auto equip = MakePtr<GoodData>();
        equip->itemId = item;
        equip->baseProperty = std::move(extra);
        equip->gemList = std::move(gems);
        return equip;
    }
    static float Main(const Ptr<GoodData>& equip, int id)
    {
        // An attribute that the piece does not give reads as 0, which is what the failing cases
        // below expect.
        AttributeDic attributes;
        DataUtil::GetEquipMainAttrDic(*equip, attributes);
        return attributes.Get(id);
    }
};

TEST_F(EquipmentArithmetic, MainAttributesGrowWithRarityAndStrength)
{
    EXPECT_FLOAT_EQ(Main(Equip(1), 7), 9.6f); // 1.2 × (5 + 3)
    EXPECT_FLOAT_EQ(Main(Equip(2), 7), 14); // 1.2 × (5 + 6) = 13.2, rounded up
    const Ptr<GoodData> broken = Equip(1);
    broken->breakLevel = 3;
    EXPECT_EQ(Main(broken, 7), 0) << "no such break level";
    broken->strongLevel = 99;
    EXPECT_EQ(Main(broken, 7), 0) << "no such strength";
}

TEST_F(EquipmentArithmetic, ExtraAttributesRoundInTwoWays)
{
    const Ptr<GoodData> equip = Equip(1, { { .id = 7, .value = 1 } });
    equip->strongLevel = 14; // counts as 10
    AttributeDic attributes;
    DataUtil::GetEquipExtraAttrDic(*equip, attributes);
    EXPECT_FLOAT_EQ(attributes.Get(7), 3.6f); // (1 + 0.1 × 10 + 0.5 × 2) × 1.2

    // The factor is set to 1, so that 0.35 reaches the rounding unscaled.
    LoadText(TableEquipBreak::Instance(), "1\t4\t0\t1\t2\t1");
    const Ptr<GoodData> half = Equip(1, { { .id = 14, .value = 1 } });
    // The washed attributes are a separate list; a copy makes the two results comparable.
    half->proWashProperty = half->baseProperty;
    attributes = {};
    DataUtil::GetEquipExtraAttrDic(*half, attributes);
    // The same 0.35 is rounded up to 0.4 in the sum, but down to 0.3 for the last wash and for a
    // single attribute.
    EXPECT_FLOAT_EQ(attributes.Get(14), 0.4f);
    EXPECT_FLOAT_EQ(DataUtil::GetEquipLastWashAttrDic(*half).Get(14), 0.3f);
    EXPECT_FLOAT_EQ(DataUtil::GetExtraAttrValue(*half, half->baseProperty[0]), 0.3f);
}

TEST_F(EquipmentArithmetic, GemsCombineByTheirLowestGrade)
{
    // The second column is the grade, followed after the 0 by attribute and value: gem 1 is grade
    // 3 with 30 of attribute 8, gem 2 is grade 5 with 50 of attribute 11.
    LoadText(TableGemProperty::Instance(), "1\t3\t0\t8\t30\t2\n2\t5\t0\t11\t50\t2\n3\t4\t0\t9\t40\t1");
    LoadText(TableGemCombination::Instance(), "1\tnuts\t9\t13\t1,2,3,4,5\n2\tsweets\t8,11\t14\t1,2,3,4,5");
    AttributeDic attributes;
    DataUtil::GetEquipGemAttrDic(*Equip(1, {}, { 1, 2 }), attributes);
    EXPECT_EQ(attributes.Get(8), 30);
    // Attributes 8 and 11 together make the second combination. The lower grade, 3, picks the
    // third of its five values.
    EXPECT_EQ(attributes.Get(14), 3);
    attributes = {};
    DataUtil::GetEquipGemAttrDic(*Equip(1, {}, { 1, 2, 0 }), attributes);
    // The gems still count one by one; only the combination is lost.
    EXPECT_EQ(attributes.Get(11), 50);
    EXPECT_FALSE(attributes.Contains(14)) << "an empty slot";
}

TEST_F(EquipmentArithmetic, SuitsScaleWhatTheirPiecesGive)
{
    // Two pieces give 50 of attribute 9, four give 80 more, and a third tier gives 10% attack,
    // again from two pieces.
    LoadText(TableEquipSuit::Instance(), "9\twinter\t101,102;7\t2,9,50\t4,9,80\t2,107,0.1");
    const AttributeDic one = DataUtil::GetAllAttributeDic({ Equip(1) });
    // A single piece reaches no tier.
    EXPECT_FALSE(one.Contains(9));
    const AttributeDic two = DataUtil::GetAllAttributeDic({ Equip(1), Equip(2) });
    EXPECT_EQ(two.Get(9), 50);
    // The two pieces give 9.6 + 14 = 23.6 attack, which the suit raises by a tenth.
    EXPECT_FLOAT_EQ(two.Get(7), 23.6f * 1.1f);
    EXPECT_FALSE(two.Contains(107)) << "a percentage goes into what it raises";
    const AttributeDic same = DataUtil::GetAllAttributeDic({ Equip(1), Equip(1), Equip(2), Equip(2) });
    // Four pieces reach both tiers, 50 + 80, although there are only two different ones.
    EXPECT_EQ(same.Get(9), 130) << "each piece counts";

    // The second tier is left empty here, so the 80 behind it must not be added.
    LoadText(TableEquipSuit::Instance(), "9\twinter\t101,102\t2,9,50\t\t2,9,80");
    EXPECT_EQ(DataUtil::GetAllAttributeDic({ Equip(1), Equip(2) }).Get(9), 50) << "no third tier without a second";
}

TEST_F(EquipmentArithmetic, PowerCountsTheStatsOfItsKind)
{
    EXPECT_FLOAT_EQ(DataUtil::GetEquipPower(*Equip(1), true), 9.6f / 50 * 100);
    // 9.6 / 50 × 100 = 19.2, and the whole number shown is 20.
    EXPECT_EQ(DataUtil::GetIntEquipPower(*Equip(1), true), 20);
    // The board piece has the same 9.6, but as endurance, and reaches the same power.
    EXPECT_FLOAT_EQ(DataUtil::GetEquipPower(*Equip(3), false), 9.6f / 50 * 100);
    EXPECT_FLOAT_EQ(DataUtil::GetEquipPower(*Equip(3, { { .id = 7, .value = 9 } }), true), 9.6f / 50 * 100)
        << "attack is nothing to a board";
}

TEST_F(EquipmentArithmetic, AUnitSumsWhatItsFormationBrings)
{
    const Ptr<FormationData> formation = PlayerBattle::Instance()._leftFormation;
    // In turn: 50 attack for all, 10% attack for all, 30 attack from the beast, and 40.4 for unit
    // 501 alone.
    formation->starAttributeDic = { { 7, 50 } };
    formation->treasureDic = { { 107, 0.1f } };
    formation->beastDic = { { 7, 30.f } };
    formation->friendAttributeDic = { { 501, { { 7, 40.4f } } } };
    const auto total
        = [](int unit, bool left) { return DataUtil::GetAttrValueByAttrId({ Equip(1) }, 7, true, unit, left); };
    // The percentage applies to piece, star and friend values, and the beast's 30 is added after
    // it: 100 × 1.1 + 30 = 140.
    EXPECT_FLOAT_EQ(total(501, true), (9.6f + 50 + 40.4f) * 1.1f + 30);
    EXPECT_FLOAT_EQ(total(502, true), (9.6f + 50) * 1.1f + 30);
    // The right side has none of these, so only the piece counts.
    EXPECT_FLOAT_EQ(total(501, false), 9.6f);
}

TEST_F(EquipmentArithmetic, StrengtheningIsPlannedWithinMeansAndTwiceTheLevel)
{
    // steps to 1 … 9: one stone and 10 coins each, once the money rate is counted
    std::string steps = "0\t5\t\t0\n";
    for (int level = 1; level < 10; ++level) {
        steps += Format("{0}\t5\t81112,1;80001,1\t0\n", level);
    }
    TableEquipmentUpgrade& upgrade = TableEquipmentUpgrade::Instance();
    LoadText(upgrade, steps);
    const auto plan = [&](int64_t money, int stones, const Ptr<GoodData>& equip) {
        PlayerWallet::Instance().Money = money;
        PlayerBag::Instance().goodsCountDic.Set(81112, stones);
        // The level goes in as the current one and comes back as the one that can be reached;
        // coins and stones are results too.
        int coins = 0, used = 0, level = equip->strongLevel;
        upgrade.GetStrongMaxCost(equip, coins, used, level);
        EXPECT_EQ(coins, used * 10);
        return level;
    };
    // Level 3 allows 2 × 3 = 6 steps, though money and stones would last longer.
    EXPECT_EQ(plan(1000, 100, Equip(1)), 6) << "twice the equipment's level";
    // 30 coins would pay for three steps, but there are only two stones.
    EXPECT_EQ(plan(30, 2, Equip(1)), 2);
    // A step costs 10 coins, so 9 buy nothing and the level stays.
    EXPECT_EQ(plan(9, 2, Equip(1)), 0);

    PlayerWallet::Instance().Money = 80;
    PlayerBag::Instance().goodsCountDic.Set(81112, 100);
    int coins = 0, stones = 0;
    upgrade.GetStrongMaxCost({ Equip(1), Equip(2) }, coins, stones);
    // The pieces share one purse and are served in order: 6 × 10 + 2 × 10 = 80.
    EXPECT_EQ(coins, 80) << "six steps of the first piece, two of the second";
}

TEST_F(EquipmentArithmetic, BreakLevelsRunOnIntoTheNextQuality)
{
    TableEquipBreak& states = TableEquipBreak::Instance();
    // Each row has its id, quality and break level first: 4/0, 4/1, 5/0, 5/1.
    LoadText(states, "1\t4\t0\t1\t0\n2\t4\t1\t1\t2\n3\t5\t0\t1\t3\n4\t5\t1\t1\t4");
    // After the last break of quality 4 comes the first row of quality 5; after the last row there
    // is nothing.
    EXPECT_EQ(states.GetGetNextBreakData(4, 1)->id, 3u);
    EXPECT_FALSE(states.GetGetNextBreakData(5, 1));
    // The search backwards mirrors this: 5/0 is reached from row 2, and 4/0 has no row before it.
    EXPECT_EQ(states.GetBreakNeedData(5, 0)->id, 2u);
    EXPECT_FALSE(states.GetBreakNeedData(4, 0));
    EXPECT_EQ(states.GetFirstCostQuality(), 5);
    // A missing row costs the largest int, so it cannot pass for a free one.
    EXPECT_EQ(states.GetCostByQualityAndBreakLevel(6, 0), std::numeric_limits<int>::max());
}

TEST_F(EquipmentArithmetic, BagsGrowStepByStep)
{
    // Pairs of size and price: from 60 slots the next step is 80 for 100, and after 80 there is
    // none. Bag 2 has no row at all.
    LoadText(TableEquipmentTable_Bag::Instance(), "1\t60\t60,50;80,100");
    int slots = 0, price = 0;
    EXPECT_TRUE(TableEquipmentTable_Bag::Instance().GetTargetNum(1, 60, slots, price));
    EXPECT_EQ(slots, 80);
    EXPECT_EQ(price, 100);
    EXPECT_FALSE(TableEquipmentTable_Bag::Instance().GetTargetNum(1, 80, slots, price));
    EXPECT_FALSE(TableEquipmentTable_Bag::Instance().GetTargetNum(2, 0, slots, price));
}

TEST_F(EquipmentArithmetic, RewardsKeepKnownItemsOnce)
{
    const TableItem& items = TableItem::Instance();
    // Only 80001 and 2 remain: the repeated 80001, the unknown 9 and the 5 without an amount drop
    // out.
    EXPECT_EQ(items.GetItems("80001,100;80001,50;9,1;2,3;5;").size(), 2u);
    // Of two entries for the same item the first one wins.
    EXPECT_EQ(items.GetItems("80001,100;80001,50").at(0).num, 100);
    EXPECT_TRUE(items.GetItems("80001,x").empty());
    EXPECT_TRUE(items.GetItems(Ints { 5 }).empty());
    // The flag decides whether an item may appear more than once.
    EXPECT_EQ(items.GetItemDiscounts(IntLists { { 1, 1, 10 }, { 1, 2, 20 } }, false).size(), 1u);
    EXPECT_EQ(items.GetItemDiscounts(IntLists { { 1, 1, 10 }, { 1, 2, 20 } }, true).size(), 2u);
    // An unreadable percentage counts as 0, but the entry itself stays.
    EXPECT_EQ(items.GetItemDiscounts("1,1,x").at(0).percent, 0);
    LoadText(TableItem::Instance(), "1\t27\t5\n2\t27\t5\n3\t4\t1\t0\t1\t80001,5;7,2");
    // Two rows share type 27 and item id 5; the lookup returns the later one, while the list by
    // type has both.
    EXPECT_EQ(items.GetDataByItemTypeAndItemId(27, 5)->id, 2u);
    EXPECT_EQ(items.GetItemListByType(27).size(), 2u);
    // Coins are multiplied by the money rate on loading, 5 to 50; other items keep their number.
    EXPECT_EQ(items[3]->packageIDs, (IntLists { { 80001, 50 }, { 7, 2 } }));
}

}
