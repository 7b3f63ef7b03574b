/*
 * Checks how the tables around grades find their rows: by ranges of score or streak, by level, by
 * type and by stage. A case writes a few rows, as text or as numbered cells, into a table's shared
 * instance and then questions that same instance. Most expected values sit on the edges of ranges,
 * where a changed comparison would show. Amounts that a table scales while loading are compared in
 * their scaled form.
 */
#include "tables/ranks/GradeTables.h"
#include "core/Manager.h"
#include "core/player/PlayerData.h"
#include "tables/battle/MatchingTables.h"
#include "tables/collections/MajorPowerTables.h"
#include "tables/ranks/GradeRightTables.h"
#include "tests/core/TableRows.h"

#include <gtest/gtest.h>
#include <set>

namespace {

class GradeTables : public testing::Test {
protected:
    // Tables and player data are shared instances, so rows loaded by one test would otherwise
    // reach the next.
    ~GradeTables() override { ResetAllManagers(); }
};

TEST_F(GradeTables, ScoresFallIntoGrades)
{
    TableChampionConfig& grades = TableChampionConfig::Instance();
    LoadRows(grades,
        { { { 0, "1" }, { 10, "50" }, { 20, "1000" } }, { { 0, "2" }, { 20, "1500" } },
            { { 0, "3" }, { 20, "2000" } } });
    struct Case {
        int score;
        uint32_t grade;
        int stars;
    };
    // A grade ends just below its column 20: 999 is still grade 1 and 1000 opens grade 2. Stars
    // are the hundreds above the grade's start, cut towards zero: 1499 gives 499 / 100 = 4, and
    // -150 gives -1. At 2000 no grade is left, so nothing is subtracted and 20 stars come out.
    const Case cases[] = { { -150, 1, -1 }, { 999, 1, 9 }, { 1000, 2, 0 }, { 1499, 2, 4 }, { 2000, 0, 20 } };
    for (const auto& [score, id, stars] : cases) {
        const auto grade = grades.GetGradeByScore(score);
        EXPECT_EQ(grade ? grade->id : 0, id) << score;
        EXPECT_EQ(grades.GetStarCountByScore(score), stars) << score;
    }
    EXPECT_EQ(grades[1]->season_banana_add, 500);

    LoadText(TableRankStar::Instance(), "1\t3\t80001,20\t1\n2\t5\t1005,1\t1\n3\t9\t\t2");
    EXPECT_EQ(TableRankStar::Instance().GetLimitGradeId(), 5);
    EXPECT_EQ(TableRankStar::Instance().GetMsxGradeId(), 9);
    EXPECT_EQ(TableRankStar::Instance()[1]->reward, (Ints { 80001, 200 }));

    LoadText(TableStreakScoreAdd::Instance(), "1\t2\t4\t5\n2\t4\t9\t10");
    // Both ends of a row count. 4 ends the first row and begins the second, and the first one
    // wins.
    const std::pair<int, int> streaks[] = { { 1, 0 }, { 4, 5 }, { 9, 10 }, { 10, 0 } };
    for (const auto& [streak, add] : streaks) {
        EXPECT_EQ(TableStreakScoreAdd::Instance().GetAdditionScore(streak), add) << streak;
    }
}

TEST_F(GradeTables, LevelsBringRights)
{
    const TableGradeRight& rights = TableGradeRight::Instance();
    LoadText(TableGradeLevel::Instance(), "1\n3\n2");
    LoadRows(TableGradeRight::Instance(),
        { { { 0, "10" }, { 1, "2" }, { 2, "3" }, { 3, "0.1,0.2" }, { 6, "first" } },
            { { 0, "11" }, { 1, "9" }, { 2, "3" }, { 6, "second" } },
            { { 0, "12" }, { 1, "2" }, { 2, "4" }, { 6, "other" } } });
    EXPECT_EQ(TableGradeLevel::Instance().MaxLevel(), 3);
    const auto ofLevel = TableGradeLevel::Instance()[2]->MiniRights();
    ASSERT_EQ(ofLevel.size(), 2u);
    EXPECT_EQ(ofLevel[0]->MaxLevel(), 2);
    EXPECT_EQ(ofLevel[1]->ID, 12u);
    EXPECT_TRUE(TableGradeLevel::Instance()[1]->MiniRights().empty());
    EXPECT_EQ(*rights.GetText(3), "first");
    // The order of the list decides, not that of the rows: 7 has no row, 4 comes next and gives
    // "other", though 3 would match an earlier row.
    EXPECT_EQ(*rights.GetText(std::vector { 7, 4, 3 }), "other");
    EXPECT_FALSE(rights.GetText(std::vector { 7, 8 }));
}

TEST_F(GradeTables, PowersAreWeighed)
{
    const TableInhibitTable_Percent& percent = TableInhibitTable_Percent::Instance();
    EXPECT_EQ(percent.GetValue(50), 1);
    LoadText(TableInhibitTable_Percent::Instance(), "0\t0.9\n1000\t0.5\n3000\t0.2");
    // Shares run linearly between rows: 2000 lies halfway between 0.5 and 0.2. The stretch before
    // 1000 starts from 1, not from the first row's 0.9, so 500 gives (1 + 0.5) / 2 = 0.75. Past
    // the last row its share stays.
    const std::pair<float, float> cases[] = { { 500, 0.75f }, { 1000, 0.5f }, { 2000, 0.35f }, { 5000, 0.2f } };
    for (const auto& [power, share] : cases) {
        EXPECT_FLOAT_EQ(percent.GetValue(power), share) << power;
    }
    LoadText(TablePowerEffect::Instance(), "1\t10\n2\t20");
    EXPECT_FALSE(TablePowerEffect::Instance().GetDataByPower(9));
    EXPECT_EQ(TablePowerEffect::Instance().GetDataByPower(20)->id, 2u);
    LoadText(TableInhibit::Instance(), "1\t5\t7\t1\n2\t4\t8\t2\n3\t5\t8\t3,4");
    EXPECT_EQ(TableInhibit::Instance().GetDataByTypeItemId(5, 8)->Value, (Ints { 3, 4 }));
    EXPECT_FALSE(TableInhibit::Instance().GetDataByTypeItemId(6, 8));
}

TEST_F(GradeTables, TipsWaitForTheirLevel)
{
    LoadText(TableMatchingTip::Instance(), "1\t901\t1\n2\t902\t5\n3\t903\t20");
    PlayerData::Instance().Level = 0;
    EXPECT_EQ(TableMatchingTip::Instance().GetRandomTip(), "");
    PlayerData::Instance().Level = 10;
    std::set<std::string> tips; // without words the id is shown
    for (int i = 0; i < 100; ++i) {
        tips.insert(TableMatchingTip::Instance().GetRandomTip());
    }
    EXPECT_EQ(tips, (std::set<std::string> { "901", "902" }));
}

TEST_F(GradeTables, SoulsLieInStages)
{
    const TableMajorPower& levels = TableMajorPower::Instance();
    LoadText(TableMajorPower::Instance(), "12001\t12\t1\n12003\t12\t3\n12002\t12\t2");
    EXPECT_EQ(levels.GetDataByLevel(12, 3)->Level, 3);
    EXPECT_FALSE(levels.GetDataByLevel(12, 4));
    EXPECT_EQ(levels.GetMaxLevelByType(12), 2) << "the last row counts";
    EXPECT_EQ(levels.GetMaxLevelByType(13), 0);
    LoadRows(TableMajorPowerMain::Instance(), { { { 0, "1" }, { 4, "3,6" } }, { { 0, "2" }, { 4, "6,9" } } });
    // The cell lists single stages. 6 stands in both rows and the first wins, while 7 is in
    // neither, since "6,9" is no range.
    EXPECT_EQ(TableMajorPowerMain::Instance().GetDataByStageId(6)->Id, 1u);
    EXPECT_FALSE(TableMajorPowerMain::Instance().GetDataByStageId(7));
}

}
