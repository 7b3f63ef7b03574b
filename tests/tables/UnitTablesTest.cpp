/*
 * Checks the lookups on units, chests, treasures, stones and talents against a handful of rows.
 * LoadText fills a table from whole lines, LoadRows from pairs of column number and cell, so a
 * unit can be given with just the columns that matter. Several lookups go through a second table,
 * for instance from a unit to its item and from there to its groups. The table instances are
 * shared and are reset after each test.
 */
#include "tables/room/UnitTables.h"
#include "core/Manager.h"
#include "core/player/PlayerData.h"
#include "tables/LanguageTables.h"
#include "tables/collections/MagicStoneTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/role/RoleTables.h"
#include "tables/role/TreasureTables.h"
#include "tables/room/HeroTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitGroupTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tests/core/TableRows.h"
#include "tests/tables/RowIds.h"
#include "util/text/ChatText.h"

#include <gtest/gtest.h>
#include <limits>

namespace {

// Answered as the cost where a table has no row or cell for the request, so the price looks out of
// reach instead of free.
constexpr int kMost = std::numeric_limits<int>::max();

class UnitTables : public testing::Test {
protected:
    ~UnitTables() override { ResetAllManagers(); }
};

TEST_F(UnitTables, ChestsGiveWhatThePlayerMayGet)
{
    // quality, grade group, how it is unlocked, what must have been spent on chests
    LoadRows(TableAnimals::Instance(),
        { { { 0, "1" }, { 2, "4" }, { 3, "2" } }, { { 0, "2" }, { 2, "4" }, { 3, "3" } }, { { 0, "3" }, { 2, "5" } },
            { { 0, "4" }, { 2, "4" }, { 4, "2" } }, { { 0, "5" }, { 2, "4" }, { 4, "3" } },
            { { 0, "6" }, { 2, "4" }, { 30, "10" } }, { { 0, "7" }, { 2, "4" }, { 30, "11" } },
            { { 0, "20000" }, { 2, "4" } } });
    PlayerData::Instance().ChestSumUseDiamond = 10;
    // Read and written: 6 is skipped, then 4 and 5 are added.
    Ints ignored = { 6 };
    EXPECT_EQ(Ids(TableAnimals::Instance().GetQualityAnimals(4, 2, ignored, false)), (Ints { 1 }));
    EXPECT_EQ(ignored, (Ints { 6, 4, 5 })) << "units that need pieces, or never come from chests";
    Ints none;
    // true lets in unit 2 of grade group 3 as well. Unit 7 stays out, since it asks for 11 spent
    // and the player has 10.
    EXPECT_EQ(Ids(TableAnimals::Instance().GetQualityAnimals(4, 2, none, true)), (Ints { 1, 2, 6 }));
    EXPECT_EQ(Ids(TableAnimals::Instance().GetHeros()), (Ints { 20000 }));
}

TEST_F(UnitTables, AChestsTextCountsTheBoardWhoseAnimalIsLeftOut)
{
    // A 3 in column 4 keeps the animal from coming out of chests; the board with the same id still
    // counts.
    LoadRows(TableAnimals::Instance(), { { { 0, "10001" }, { 2, "3" }, { 4, "3" } } });
    LoadRows(TableBoards::Instance(), { { { 0, "10001" }, { 2, "3" } } });
    LoadText(TableMutiLanguageTable_CN::Instance(), "392007\t{0}: {1}");
    DataUnitChest chest;
    chest.times = chest.multi = 1;
    DataChampionConfig grade;
    grade.big_group_id = 9;
    grade.R_rate_actor = grade.R_rate_board = grade.DivideRate = 4;
    EXPECT_EQ(Util::GetChestIntorText(chest, grade, 1007), "9: 16");
}

TEST_F(UnitTables, LevelsCostWhatTheirQualityCosts)
{
    const TableUnitLevel& levels = TableUnitLevel::Instance();
    LoadText(TableUnitLevel::Instance(), "1\t0,1\t1,10\t0,2\t2,20\t0,3\t3,30\t0,4\t4,40\t1\t2\t3\t4\t5\t6\t7\t8");
    EXPECT_EQ(levels.GetLevelUpBananaCost(1, 3), 10) << "amounts of money grow by the money rate";
    EXPECT_EQ(levels.GetLevelUpBananaCost(1, 7), 40);
    EXPECT_EQ(levels.GetLevelUpUnitCost(1, 4), (Ints { 0, 2 }));
    EXPECT_EQ(levels.GetDevideRebackBanana(1, 5), 30);
    EXPECT_EQ(levels.GetLevelUpBananaCost(9, 3), kMost) << "no such level";

    LoadText(TableStarPower::Instance(), "1\t20\t0.1\t10\t20\t30\t1.5\t100\t200\t300");
    EXPECT_EQ(TableStarPower::Instance().GetStarCost(1, 5), 20);
    // No star price for quality 3, so it is out of reach and brings no power; star 2, which has no
    // row, gives a neutral 1.
    EXPECT_EQ(TableStarPower::Instance().GetStarCost(1, 3), kMost);
    EXPECT_EQ(TableStarPower::Instance().GetStarExtraPower(1, 3), 0);
    EXPECT_EQ(TableStarPower::Instance().GetPowerParamByStar(2), 1);

    TableLevelBreak& breaks = TableLevelBreak::Instance();
    LoadText(breaks, "1\t20\t1,2,3\t4,5,6\n2\t40\n3\t60");
    EXPECT_EQ(breaks.GetDataByRecentlyLevel(45)->unitLevel, 20);
    EXPECT_EQ(breaks.GetNextDataByCurLevel(40)->unitLevel, 60);
    EXPECT_EQ(breaks.GetBreakStoneCost(breaks.GetDataByLevel(20), 6, false), 6);
    EXPECT_EQ(breaks.GetBreakStoneCost(breaks.GetNearestDataByLevel(61), 3, true), 0);
}

TEST_F(UnitTables, HeroesShareTheGrowthOfTheirOrdinaryForm)
{
    TableActorGrowth& growth = TableActorGrowth::Instance();
    // 20005 is looked up as 10005, its ordinary form; 19999 finds none. In the reward, 5 of the
    // money item 80001 becomes 50.
    LoadText(growth, "1\t10005\t1\t2\t0\t0\t0\t60\t3\t80001,5\n2\t10005\t2\t0\t0\t0\t0\t90\t4\t7,5");
    EXPECT_EQ(growth.GetActorGrowthByActorId(20005, 2)->id, 2u);
    EXPECT_FALSE(growth.GetActorGrowthByActorId(19999, 2));
    EXPECT_EQ(growth.GetActorMaxGrowth(10005), 2);
    EXPECT_EQ(growth[1]->reward, (Ints { 80001, 50 }));
    EXPECT_EQ(growth[1]->GetTrueGoldGain(), 30);
}

TEST_F(UnitTables, TheLowestAbilityEarnsTheLink)
{
    LoadText(TableUnitExtraAbility_Level::Instance(), "11\t3\t4\t1\t1\n12\t5\t6\t1\t2\n13\t4\t5\t1\t3");
    TableUnitExtraAbility_Link& links = TableUnitExtraAbility_Link::Instance();
    LoadText(links,
        "1\t1\t2\t1\t7\t1\t2\t3\t1\n2\t2\t3\t1\t7\t1\t2\t3\t3\n3\t2\t3\t1\t7\t1\t2\t3\t3\n4\t3\t0\t1\t7\t1\t2\t3\t5");
    // The second cell of an ability is its level, here 5 and 4. The lower one, 4, meets the 3 in
    // the last cell of links 2 and 3 but not the 5 of link 4.
    EXPECT_EQ(links.GetCurLinkData(1, { 12, 13 })->LinlID, 3u) << "the last one that qualifies";
    EXPECT_EQ(links.GetNextLinkData(1, { 12, 13 })->LinlID, 4u);
    // One ability without a row is enough to lose the link.
    EXPECT_FALSE(links.GetCurLinkData(1, { 12, 0 }));
    EXPECT_FALSE(links.GetCurLinkData(1, { 99 }));
    EXPECT_EQ(links.GetNextLinkData(1, {})->LinlID, 1u);
    // Quality 6 takes the third of the values 1, 2, 3; an id without a unit gets 0.
    LoadRows(TableAnimals::Instance(), { { { 0, "10001" }, { 2, "6" } } });
    EXPECT_EQ(links.GetLinkAttrValue(1, 10001, links[1]), 3);
    EXPECT_EQ(links.GetLinkAttrValue(1, 5, links[1]), 0);
}

TEST_F(UnitTables, PartnersAndStarsAreFoundByItem)
{
    LoadRows(TableAnimals::Instance(), { { { 0, "10001" }, { 20, "501" } } });
    // Unit 10001 has item 501 in column 20. That item heads groups 1 and 3 and is a partner in
    // group 2.
    LoadText(TableUnitGroup::Instance(), "1\t501\t502,,503\n2\t502\t501\n3\t501\t");
    EXPECT_EQ(TableUnitGroup::Instance().GetDataListByID(10001, true).size(), 2u);
    EXPECT_EQ(TableUnitGroup::Instance().GetAffectDataListByID(10001, true).at(0)->GroupID, 2u);
    EXPECT_TRUE(TableUnitGroup::Instance().GetDataListByID(10001, false).empty());

    LoadText(TableItem::Instance(), "900\t2\t20001");
    LoadText(TableHeroStarInfo::Instance(), "1\t900\t1\n2\t900\t3\n3\t900\t1");
    EXPECT_EQ(Ids(TableHeroStarInfo::Instance().GetDataListByStar(true, 20001, 1)), (Ints { 1, 3 }));
    EXPECT_TRUE(TableHeroStarInfo::Instance().GetDataListByTypeId(false, 20001).empty());
}

TEST_F(UnitTables, ChestsRiseByTheNumberOpened)
{
    TableUnitChestUp& chests = TableUnitChestUp::Instance();
    LoadText(chests, "1\t7\t5\t10\n2\t7\t5\t30\n3\t7\t5\t60");
    // The first row whose need is above the number opened, so 10 already moves on to 30; past the
    // last need the last row stays.
    const std::pair<int, int> cases[] = { { 0, 10 }, { 9, 10 }, { 10, 30 }, { 60, 60 }, { 100, 60 } };
    for (const auto& [opened, need] : cases) {
        EXPECT_EQ(chests.GetLevelData(7, opened)->upLevelNeed, need) << opened;
    }
    EXPECT_FALSE(chests.GetLevelData(8, 0));
}

TEST_F(UnitTables, TreasuresGrowByTheirRows)
{
    TableTreasureLevel& levels = TableTreasureLevel::Instance();
    // The second cell is the treasure, the fourth the level, the ninth the attribute. Level 4
    // repeats the 5,20 of level 3, so no next attribute follows level 3. The last cell of treasure
    // 5 reaches 2 at level 3 and has no 4, hence -1.
    LoadText(levels,
        "1\t5\t9\t1\t1\t1\t3\t\t\t1\n2\t5\t9\t2\t1\t1\t3\t\t5,10\t1\n3\t5\t9\t3\t1\t1\t3\t\t5,20\t2\n"
        "4\t5\t9\t4\t1\t0\t3\t\t5,20\t3\n5\t6\t9\t1\t1\t1\t1");
    EXPECT_EQ(levels.GetInitLevel(5), 3);
    EXPECT_EQ(levels.GetInitLevel(99), 1);
    EXPECT_EQ(levels.GetUpStarNeedLevel(5, 2), 3);
    EXPECT_EQ(levels.GetUpStarNeedLevel(5, 4), -1);
    EXPECT_EQ(levels.GetNextAttribute2(*levels[1])->level, 2);
    EXPECT_EQ(levels.GetNextAttribute2(*levels[2])->level, 3);
    EXPECT_FALSE(levels.GetNextAttribute2(*levels[3]));

    TableTreasureSkill& skills = TableTreasureSkill::Instance();
    // The list in the last cell gives the group from its second item and the duration from its
    // fourth, both cut to whole numbers: 1.9 to 1, 3.7 to 3.
    LoadText(skills, "1\t70\t4\t1\t0\t0\t0\t\t5,6\t5\t2,1.9,0.5,3.7\n2\t70\t4\t2\t0\t0\t0\t\t5\t9\t1");
    EXPECT_EQ(skills.GetMinSkillLevel(70), 1);
    EXPECT_EQ(skills.GetMaxSkillLevel(70), 2);
    EXPECT_EQ(skills.GetMinSkillLevel(71), -1);
    EXPECT_EQ(skills[1]->cost, 50);
    EXPECT_EQ(skills.GetParamData(1).group, 1);
    EXPECT_EQ(skills.GetParamData(1).duration, 3);
    EXPECT_EQ(skills.GetParamData(2).value, 0) << "the row is too short";
}

TEST_F(UnitTables, MagicStonesOutOfTheTableAreOutOfReach)
{
    const TableMagicStoneLevel& stones = TableMagicStoneLevel::Instance();
    // Seven costs and then seven factors, for the first arguments 3 to 9; the row's key is the
    // second argument.
    LoadText(TableMagicStoneLevel::Instance(), "3\t4\t2\t3\t4\t5\t6\t7\t8\t9\t0.3\t0.4\t0.5\t0.6\t0.7\t0.8\t0.9");
    EXPECT_EQ(stones.GetCost(5, 3), 5);
    EXPECT_EQ(stones.GetCost(9, 3), 9);
    EXPECT_EQ(stones.GetCost(2, 3), kMost);
    EXPECT_EQ(stones.GetCost(5, 99), kMost);
    EXPECT_FLOAT_EQ(stones.GetStarFactor(3, 3), 0.3f);
    EXPECT_EQ(stones.GetStarFactor(10, 3), std::numeric_limits<float>::max());
    EXPECT_EQ(stones.GetNeedStars(4), kMost);
}

TEST_F(UnitTables, TalentsGoStageByStage)
{
    TableRoleTalent& talents = TableRoleTalent::Instance();
    // The list has one item for each step of a stage, so stage 2 knows steps up to 5.
    LoadText(talents, "1\t1\t1\t0\t1,2,3,4\n2\t1\t2\t0\t1,2,3,4,5\n3\t1\t3\t0\t1,2,3,4,5,6");
    EXPECT_EQ(talents.GetCurData(2, 5)->id, 2u);
    EXPECT_FALSE(talents.GetCurData(2, 6));
    EXPECT_FALSE(talents.GetCurData(4, 0));
    EXPECT_TRUE(talents.IsCurDataFull(1, 4));
    EXPECT_TRUE(talents.IsMaxStageStep(3, 6));
    // No step count makes up for a stage that isn't the last.
    EXPECT_FALSE(talents.IsMaxStageStep(2, 9));
}

}
