/*
 * Checks the limits, targets, skills and war levels of guilds, and then the war over cities. The
 * simpler cases load one table and question it at the edges of its rows. The cases about cities
 * share a fixture that fills two tables beforehand, because a territory's values depend on the
 * level of the city it is asked for. A lookup thus goes from the city's id to its level and from
 * there to a group of cells in the territory's row.
 */
#include "tables/guild/GuildTables.h"
#include "core/Manager.h"
#include "tables/guild/CityWarTables.h"
#include "tables/guild/GuildSkillTables.h"
#include "tables/guild/GuildWarTables.h"
#include "tests/core/TableRows.h"

#include <gtest/gtest.h>

namespace {

class GuildTables : public testing::Test {
protected:
    ~GuildTables() override { ResetAllManagers(); }
};

TEST_F(GuildTables, LimitsAndTargets)
{
    LoadText(TableDonate::Instance(), "2\t2\t9\t30\t20\t10");
    const std::pair<int, int> limits[] = { { 3, 30 }, { 4, 20 }, { 5, 10 }, { 6, 0 } };
    for (const auto& [quality, limit] : limits) {
        EXPECT_EQ(TableDonate::Instance().GetDanateLimit(2, quality), limit) << quality;
    }
    EXPECT_EQ(TableDonate::Instance().GetDanateLimit(3, 3), 0);
    LoadText(TableGuildTask::Instance(), "1\t\t\t1\t10\t1.5");
    // 10 + 3 · 1.5 = 14.5, and the fraction is dropped.
    EXPECT_EQ(TableGuildTask::Instance().getList().at(0)->GetTarget(3), 14);
    LoadText(TableGuildBuild::Instance(), "1\t80010,5\t80001,2\t80001,100\t3");
    // Amounts of item 80001 are multiplied by ten while loading, in costs as in gains.
    EXPECT_EQ(TableGuildBuild::Instance()[1]->cost_str, (Ints { 80001, 1000 }));
    EXPECT_EQ(TableGuildBuild::Instance()[1]->gain_pack2, (Ints { 80001, 20 }));
    LoadRows(TableGuildLevel::Instance(), { { { 0, "1" }, { 3, "20" } } });
    EXPECT_EQ(TableGuildLevel::Instance()[1]->maxMemberTotal(), 20) << "without skills";
}

TEST_F(GuildTables, SkillsAddUpTheirProgress)
{
    const TableGuildSkill& skills = TableGuildSkill::Instance();
    LoadRows(TableGuildSkill::Instance(),
        { { { 0, "1" }, { 2, "1" }, { 7, "4" }, { 10, "10" } }, { { 0, "9" }, { 2, "1" }, { 7, "5" }, { 10, "99" } },
            { { 0, "2" }, { 2, "2" }, { 7, "4" }, { 10, "20" } },
            { { 0, "3" }, { 2, "3" }, { 7, "4" }, { 10, "30" } } });
    struct Case {
        int level, end, begin;
    };
    // The end is the sum up to and including the level, the beginning the sum below it: level 2
    // runs from 10 to 10 + 20 = 30. Level 0 is treated like 1, and past the last level both are
    // the full 60. The 99 of type 5 must not slip in.
    const Case cases[] = { { 0, 10, 0 }, { 1, 10, 0 }, { 2, 30, 10 }, { 9, 60, 60 } };
    for (const Case& c : cases) {
        EXPECT_EQ(skills.GetProgressByLevel(4, c.level), c.end) << c.level;
        EXPECT_EQ(skills.GetProgressNotNoeByLevel(4, c.level), c.begin) << c.level;
    }
    EXPECT_EQ(skills.GetDataGuildSkillByLevel(4, 2)->id, 2u);
    EXPECT_FALSE(skills.GetDataGuildSkillByLevel(5, 2));
}

TEST_F(GuildTables, ThePowerOfAllGuildsSetsTheWarsLevel)
{
    LoadRows(TableGuildWarAward::Instance(),
        { { { 0, "1" }, { 3, "100" }, { 4, "200" } }, { { 0, "2" }, { 3, "200" }, { 4, "300" } },
            { { 0, "3" }, { 3, "400" }, { 4, "500" } } });
    // 0 stands for no row. 200 ends row 1 and begins row 2, and the earlier one wins; 350 falls
    // into the gap; 501 lies beyond the last end and still gets the last row.
    const std::pair<int, uint32_t> cases[] = { { 99, 0 }, { 100, 1 }, { 200, 1 }, { 350, 0 }, { 400, 3 }, { 501, 3 } };
    for (const auto& [power, id] : cases) {
        const auto level = TableGuildWarAward::Instance().GetGuildWarId(power);
        EXPECT_EQ(level ? level->id : 0, id) << power;
    }
    LoadText(TableGuildWarDestory::Instance(), "7\t1\t2\t3");
    EXPECT_EQ(TableGuildWarDestory::Instance()[7]->banana, 30);
}

/// Cities 10 to 18 have the levels 0 to 8. All territories lie in level 1, the first two in level 6, the first in 7.
class CityWar : public GuildTables {
protected:
    // A territory has three cells for a level, so the ratio of level 6 is in column 17 and that of
    // level 7 in column 20 (3 · level - 1). A ratio above zero places the territory in that level;
    // the -1 of territory 9 doesn't.
    CityWar()
    {
        std::string cities;
        for (int level = 0; level <= 8; ++level) {
            cities += Format("{0}\t{1}\t\t\t\t10\t100\n", 10 + level, level);
        }
        LoadText(TableGVGCity::Instance(), cities);
        // sprite, ratio and limit for each level, the score's rate
        LoadRows(_mines,
            { { { 0, "1" }, { 1, "a" }, { 2, "1.5" }, { 3, "1,2" }, { 17, "1" }, { 19, "z" }, { 20, "2" },
                  { 22, "1.2" } },
                { { 0, "8" }, { 2, "1" }, { 17, "1" } }, { { 0, "9" }, { 2, "1" }, { 20, "-1" } },
                { { 0, "0" }, { 2, "1" } } });
    }

    // Set before the constructor's body runs, which already loads rows through it.
    TableGVGMine& _mines = TableGVGMine::Instance();
};

TEST_F(CityWar, TerritoriesFollowTheLevelOfTheirCity)
{
    struct Case {
        int city;
        float ratio;
        std::string sprite;
        Ints award;
        bool hasLimit;
    };
    // Level 0 uses the cells of level 1 but has no limit. The empty cells of level 2 still give a
    // limit list, whereas level 8 and an unknown city give none. The award is 100 and 10 times the
    // ratio and the time, the second also times the rate: 100 · 1.5 = 150 and 10 · 1.5 · 1.2 = 18.
    const Case cases[] = {
        { 10, 1.5f, "a", { 150, 18 }, false },
        { 11, 1.5f, "a", { 150, 18 }, true },
        { 12, 0, "", { 0, 0 }, true },
        { 17, 2, "z", { 200, 24 }, true },
        { 18, 0, "", { 0, 0 }, false },
        { 99, 0, "", { 0, 0 }, false },
    };
    for (const Case& c : cases) {
        EXPECT_EQ(_mines.GetMineRatio(c.city, 1), c.ratio) << c.city;
        EXPECT_EQ(_mines.GetMineSpriteName(c.city, 1), c.sprite) << c.city;
        EXPECT_EQ(_mines.GetAwardByTime(c.city, 1, 1), c.award) << c.city;
        EXPECT_EQ(bool(_mines.GetMineLimitArr(c.city, 1)), c.hasLimit) << c.city;
    }
    EXPECT_EQ(*_mines.GetMineLimitArr(11, 1), (Ints { 1, 2 }));
    EXPECT_EQ(_mines.GetAwardByTime(11, 1, 0.5f), (Ints { 75, 9 }));
    // Territory 8 exists, but its rate cell is empty and reads as 0.
    EXPECT_EQ(_mines.GetMineScoreRate(8), 0);
    EXPECT_EQ(_mines.GetMineScoreRate(7), 1) << "no such territory";

    const auto blocks = _mines.GetDicByCityId(11);
    EXPECT_EQ(blocks.Get(1).size(), 2u);
    EXPECT_EQ(blocks.Get(2).at(0)->mineId, 9u);
    // Unlike the ratios, the blocks do not treat level 0 as level 1.
    EXPECT_TRUE(_mines.GetDicByCityId(10).Empty());
}

TEST_F(CityWar, HigherCitiesStandFirst)
{
    struct Case {
        int city, mine, rank;
    };
    // A rank is the number of territories in higher levels plus the place asked for: level 7 holds
    // one and level 6 two, so city 11 starts at 1 + 2 + 1 = 4. A place of 0 or less gives 7, the
    // territories of the levels added up (1 + 2 + 4), even for an unknown city.
    const Case cases[] = { { 17, 1, 1 }, { 16, 1, 2 }, { 16, 2, 3 }, { 11, 1, 4 }, { 11, 0, 7 }, { 99, -1, 7 },
        { 18, 1, 0 }, { 99, 1, 0 } };
    for (const Case& c : cases) {
        EXPECT_EQ(_mines.GetGVGRank(c.city, c.mine), c.rank) << c.city << ", " << c.mine;
    }
    EXPECT_EQ(TableGVGCity::Instance().GetCityListByLevel(8).at(0)->cityId, 18u);
    LoadText(TableGVGMission::Instance(), "1\t0\t2\t\t5\t80001,1\n2\t0\t1");
    EXPECT_EQ(TableGVGMission::Instance().GetListByType(2).at(0)->awardList, (IntLists { { 80001, 10 } }));
    EXPECT_FALSE(TableGVGGroupAward::Instance().GetDataByRank(-1));
}

}
