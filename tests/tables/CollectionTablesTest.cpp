/*
 * Small hand-made tables are loaded into the table singletons, and the lookups on them are
 * compared with results worked out by hand. Rows come either as column numbers with their text,
 * which lets a test fill just the columns it needs, or as tab-separated lines. Some checks run
 * before loading and pin down what an empty table answers.
 */
#include "core/Manager.h"
#include "tables/collections/BeastTables.h"
#include "tables/collections/ElfTables.h"
#include "tables/collections/PetTables.h"
#include "tests/core/TableRows.h"

#include <gtest/gtest.h>
#include <limits>

namespace {

class CollectionTables : public testing::Test {
protected:
    ~CollectionTables() override { ResetAllManagers(); }
};

TEST_F(CollectionTables, BeastsRiseByTheirQuality)
{
    // quality, pieces
    LoadRows(TableBeastDetail::Instance(),
        { { { 0, "1" }, { 2, "3" }, { 24, "10" } }, { { 0, "2" }, { 2, "4" }, { 24, "10" } },
            { { 0, "3" }, { 2, "9" }, { 24, "20" } } });
    const TableBeastStar& stars = TableBeastStar::Instance();
    EXPECT_EQ(stars.GetMaxStar(), 0);
    LoadText(TableBeastStar::Instance(), "2\t3\t0.4\t0.5\t0.6\t0.7\t0.8\t0.9\n1\t2");
    EXPECT_EQ(stars.GetMaxStar(), 2);
    struct Case {
        int type, star, pieces;
        float ratio;
    };
    // Type 1 at star 1 pays by the row of star 2: 10 pieces times 3 is 30; type 3 at star 0 pays
    // 20 times 2. Star 2 is the last, so nothing is left to pay. The six ratios belong to
    // qualities 4 to 9, hence 0.4 for type 2 and 0.9 for type 3.
    const Case cases[] = { { 1, 1, 30, 0 }, { 2, 2, 0, 0.4f }, { 3, 0, 40, 0 }, { 3, 2, 0, 0.9f }, { 4, 1, 0, 0 } };
    for (const Case& c : cases) {
        EXPECT_EQ(stars.GetUpStarPieceCount(c.type, c.star), c.pieces) << c.type << ", star " << c.star;
        EXPECT_EQ(stars.GetStarRatio(c.type, c.star), c.ratio) << c.type << ", star " << c.star;
    }
    EXPECT_EQ(stars.GetStarRatio(1, 2), 0) << "this quality doesn't grow";
}

TEST_F(CollectionTables, BeastsLearnAndLend)
{
    TableBeastTalent& talents = TableBeastTalent::Instance();
    EXPECT_FALSE(talents.GetNextTalent(0));
    LoadText(talents, "1\t5\t7\t10\n2\t10\t7\t5\n3\t20\t8\t1\n4\t20\t9\t1");
    EXPECT_TRUE(talents.GetAttrDicByBeastLevel(4).Empty());
    EXPECT_EQ(talents.GetAttrDicByBeastLevel(10).Get(7), 15);
    EXPECT_EQ(talents.GetNextTalent(5)->id, 2u);
    EXPECT_EQ(talents.GetNextTalent(20)->id, 3u) << "the first of the last ones";

    TableBeastWards& wards = TableBeastWards::Instance();
    EXPECT_EQ(wards.GetUnlockMinLevel(), std::numeric_limits<int>::max());
    EXPECT_EQ(wards.GetMaxGroup(), 1);
    LoadText(wards, "1\t1\t7\t0.5\t30\n2\t3\t8\t0.5\t20");
    EXPECT_EQ(wards.GetUnlockMinLevel(), 20);
    EXPECT_EQ(wards.GetMaxGroup(), 3);
    EXPECT_EQ(wards.GetListByGroup(3).size(), 1u);

    LoadText(TableBeastLottery::Instance(), "1\t1\t0\t80001,5\t30\n2\t2\t0\t\t10\n3\t1\t0\t\t20");
    // Starting at 7 shows that the sum replaces the old value: rows 1 and 3 give 30 + 20.
    int weight = 7;
    const auto chest = TableBeastLottery::Instance().GetListByGroup(1, weight);
    EXPECT_EQ(chest.size(), 2u);
    EXPECT_EQ(weight, 50);
    EXPECT_EQ(chest[0]->award, (Ints { 80001, 50 }));
}

TEST_F(CollectionTables, PetsAreFoundByTheirAnimal)
{
    TablePetInfo& pets = TablePetInfo::Instance();
    LoadText(pets, "1\t4\t10001\n2\t5\t10001\n3\t6\t10011");
    EXPECT_EQ(pets.GetDataByTypeId(10001)->id, 2u) << "the last row counts";
    EXPECT_EQ(pets.GetTypeById(10011), 6);
    EXPECT_EQ(pets.GetTypeById(10012), 0);

    LoadText(TablePetFood::Instance(), "1\t2\t30\t0\t8\t10");
    EXPECT_EQ(TablePetFood::Instance()[1]->upgradeCost, 300);
    EXPECT_EQ(TablePetFood::Instance()[1]->GetTrueGoldTime(), 10) << "without a guild";
    LoadText(TablePetWater::Instance(), "1\t2\t30\t0\t5\t100");
    EXPECT_EQ(TablePetWater::Instance()[1]->goldSec, 5);
    EXPECT_EQ(TablePetWater::Instance()[1]->goldMax, 1000);

    const TablePotLevelUp& pots = TablePotLevelUp::Instance();
    LoadText(TablePotLevelUp::Instance(), "1\t1\t1\n2\t1\t3\n3\t1\t3\n4\t2\t0");
    // Rows 2 and 3 tie at level 3 and the first one wins; a type with nothing above level 0 has no
    // maximum.
    EXPECT_EQ(pots.GetMaxLevelDefByType(1)->id, 2u);
    EXPECT_EQ(pots.GetMaxLevelByType(1), 3);
    EXPECT_FALSE(pots.GetMaxLevelDefByType(2));
    EXPECT_EQ(pots.GetDataByLevel(2, 0)->id, 4u);
}

TEST_F(CollectionTables, ElvesCarryTheirVariantInTheirType)
{
    TableElf& elves = TableElf::Instance();
    LoadText(elves, "5\tcommon\trare\tsuper\tlegend\ti1\ti2\ti3\ti4\tb1\tb2\tb3\tb4\t\t\td1\td2\td3\td4");
    struct Case {
        int type;
        Ints ids;
        std::string name, icon, des;
    };
    // Below the leading number a type holds three pairs of digits: 5120003 is 5, 12, 00, 03, and
    // the empty pair is dropped. How many ids remain picks the name, icon and description, so
    // three ids give "super".
    const Case cases[] = {
        { 5000000, { 5 }, "common", "i1", "d1" },
        { 5000003, { 5, 3 }, "rare", "i2", "d2" },
        { 5120003, { 5, 12, 3 }, "super", "i3", "d3" },
        { 5010203, { 5, 1, 2, 3 }, "legend", "i4", "d4" },
        { 0, { 0 }, "", "20000", "" },
    };
    for (const Case& c : cases) {
        EXPECT_EQ(TableElf::GetAllTypeID(c.type), c.ids);
        EXPECT_EQ(elves.GetName(c.type), c.name);
        EXPECT_EQ(elves.GetIcon(c.type), c.icon);
        EXPECT_EQ(elves.GetDes3(c.type), c.des);
    }
    EXPECT_EQ(elves.GetIconBg(5010203), "b4");

    // The rows are out of order on purpose, so level 1 has to find 10 and not the 20 listed first.
    // Level 10 counts for itself. Row 15 lacks column 5 and is passed over, so 11 leads to 20; row
    // 30 lacks column 1 and isn't found from 21.
    LoadRows(TableElfLevel::Instance(),
        { { { 0, "20" }, { 1, "21" }, { 5, "1" } }, { { 0, "10" }, { 1, "11" }, { 5, "1" } },
            { { 0, "15" }, { 1, "16" } }, { { 0, "30" }, { 5, "1" } } });
    const std::pair<int, int> levels[] = { { 1, 10 }, { 10, 10 }, { 11, 20 }, { 21, 0 } };
    for (const auto& [level, next] : levels) {
        EXPECT_EQ(TableElfLevel::Instance().GetNextUpStageLevel(level), next) << level;
    }
}

}
