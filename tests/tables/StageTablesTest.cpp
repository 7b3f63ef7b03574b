/*
 * Loads small samples into the stage, mode and boss tables and checks the lookups built on them,
 * above all at their edges: broken entries, repeated items, unknown keys and numbers right on a
 * threshold. Some answers cross tables or depend on global state: stage abilities go through
 * TableStage, and tutorial guidance heeds the game type, which the fixture sets back after each
 * test.
 */
#include "tables/stages/StageTables.h"
#include "core/Manager.h"
#include "settings/GameConfige.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/modes/CoopBossTables.h"
#include "tables/modes/DailyChallengeTables.h"
#include "tables/modes/RescueTables.h"
#include "tables/modes/TrialTables.h"
#include "tables/modes/WorldBossTables.h"
#include "tables/stages/StageLayoutTables.h"
#include "tables/stages/TutorialStageTables.h"
#include "tests/core/TableRows.h"
#include "tests/tables/RowIds.h"

#include <gtest/gtest.h>
#include <limits>

namespace {

/// Money counts tenfold in all tables.
class StageTables : public testing::Test {
protected:
    ~StageTables() override
    {
        // One test switches this static to Stage_tree; later tests must find Rank even if that one
        // ends early.
        GameConfige::_gameType = GameType::Rank;
        ResetAllManagers();
    }
};

TEST_F(StageTables, ChaptersHoldTheStagesOfTheMap)
{
    TableStage& stages = TableStage::Instance();
    // id, kind, chapter, money, finds, rewards, player level
    LoadRows(stages,
        { { { 0, "1" }, { 2, "1" }, { 5, "1" }, { 14, "10" }, { 19, "80001,500;80002,500;80001" }, { 35, "3" } },
            { { 0, "2" }, { 2, "1" }, { 5, "2" }, { 16, "7,1,1" }, { 35, "5" } },
            { { 0, "3" }, { 2, "1" }, { 5, "1" }, { 35, "6" } },
            { { 0, "9001" }, { 2, "2" }, { 5, "1" }, { 16, "7,1,1;80001,2,1;7,2,1" } },
            { { 0, "100001" }, { 2, "1" }, { 5, "1" } } });
    EXPECT_EQ(Ids(stages.GetStagesByChapter(1, 1)), (Ints { 1, 3 })) << "the tutorial has no chapter";
    EXPECT_EQ(Ids(stages.GetStagesByChapter(1, 2)), (Ints { 9001 }));
    EXPECT_EQ(Ids(stages.GetStagesByChapter(5, 2, 1)), (Ints { 1, 2 }));
    EXPECT_EQ(Ids(stages.GetStagesByChapter(9, 1000000, 1)), (Ints { 1, 2, 3 }));
    EXPECT_EQ(Ids(stages.GetElitePieceList(7)), (Ints { 9001 })) << "once, and elite stages only";
    // Only amounts of 80001 grow tenfold, 500 to 5000, and an entry without an amount is kept as
    // it is.
    EXPECT_EQ(stages[1]->pass_stage_award, (IntLists { { 80001, 5000 }, { 80002, 500 }, { 80001 } }));
    // The second number is multiplied; the third, a chance, is not.
    EXPECT_EQ(stages[9001]->hang_up_stage_award[1], (Ints { 80001, 20, 1 }));
    EXPECT_EQ(stages[1]->bananaAward, 100);
}

TEST_F(StageTables, StarsOpenTheChestsOfAChapter)
{
    TableHardStarAward& chests = TableHardStarAward::Instance();
    LoadText(chests, "1\t1\t1\t5\t80001,2\n2\t2\t1\t4\n3\t1\t2\t15\n4\t1\t3\t10");
    EXPECT_EQ(Ids(chests.GetAwardListByChapter(1)), (Ints { 1, 3, 4 }));
    EXPECT_EQ(chests.GetAwardDataByChapterNum(1, 1)->award, (IntLists { { 80001, 20 } }));
    EXPECT_FALSE(chests.GetAwardDataByChapterNum(2, 2));
    // The greatest need of the chapter, not the sum or the last row: 15 out of 5, 15 and 10. A
    // chapter without chests gives 0.
    EXPECT_EQ(chests.GetTotalStarByChapter(1), 15);
    EXPECT_EQ(chests.GetTotalStarByChapter(3), 0);
}

TEST_F(StageTables, BalloonsHavePlacesAndPaths)
{
    TableStage_NewBalloon& layouts = TableStage_NewBalloon::Instance();
    LoadRows(layouts, { { { 0, "1" }, { 8, "10,5;;20,6" }, { 9, "1,1;2,2%3,3" } } });
    // The empty entry between the two semicolons yields no place.
    EXPECT_EQ(layouts[1]->spawm_pos, (std::vector<Vec2> { { 10, 5 }, { 20, 6 } }));
    // The % parts the paths, and the semicolon parts the points of a path.
    EXPECT_EQ(layouts[1]->pos_change, (std::vector<std::vector<Vec2>> { { { 1, 1 }, { 2, 2 } }, { { 3, 3 } } }));
}

TEST_F(StageTables, TutorialStagesAreGuidedTurnByTurn)
{
    TableStageNewbee& guidance = TableStageNewbee::Instance();
    LoadText(guidance, "5\t100001\t0\n7\t100001\t2\n8\t100002\t2");
    GameConfige::_gameType = GameType::Stage_tree;
    EXPECT_EQ(guidance.GetStageNewbeeData(100001, 2)->id, 7u);
    // The turn must match exactly: the row for turn 0 does not serve turn 1.
    EXPECT_FALSE(guidance.GetStageNewbeeData(100001, 1));
    EXPECT_FALSE(guidance.GetStageNewbeeData(100003, 2));
    GameConfige::_gameType = GameType::Rank;
    EXPECT_FALSE(guidance.GetStageNewbeeData(100001, 2)) << "nobody helps against other players";

    LoadText(TableTutotialStage::Instance(), "100001\t102000\t1,40;3,41;5");
    EXPECT_EQ(TableTutotialStage::Instance()[100001]->tactics.Get(3), 41);
    // The entry 5 has no second half and is dropped, which leaves two.
    EXPECT_EQ(TableTutotialStage::Instance()[100001]->tactics.Size(), 2u);
}

TEST_F(StageTables, EnemiesGetTheAbilitiesOfTheirStage)
{
    const TableStageAbility& abilities = TableStageAbility::Instance();
    // Stage 3 points to ability row 9 through column 18; GetStageAbility takes the stage,
    // GetAbility the row itself.
    LoadRows(TableStage::Instance(), { { { 0, "3" }, { 18, "9" } } });
    LoadText(TableStageAbility::Instance(), "9\t7,120.5;7,300;8;8,50");
    // Of the two entries for 7 the first counts, and the 8 without a value is passed over in
    // favour of 8,50. Unknown rows, stages and abilities give 0.
    EXPECT_EQ(abilities.GetStageAbility(3, 7), 120.5f);
    EXPECT_EQ(abilities.GetAbility(9, 8), 50);
    EXPECT_EQ(abilities.GetAbility(9, 11), 0);
    EXPECT_EQ(abilities.GetAbility(4, 7), 0);
    EXPECT_EQ(abilities.GetStageAbility(4, 7), 0);
}

TEST_F(StageTables, SweepsGetDearer)
{
    const TableTypeDailyChallenge& types = TableTypeDailyChallenge::Instance();
    LoadText(TableTypeDailyChallenge::Instance(), "1\tballoons\t2\t10,20,50");
    // The count is an index into 10, 20, 50: 2 gives 50, and 7 stays at the last price. A count
    // below zero costs nothing.
    const std::pair<int, int> cases[] = { { -2, 0 }, { 0, 10 }, { 2, 50 }, { 7, 50 } };
    for (const auto& [count, cost] : cases) {
        EXPECT_EQ(types.GetCostCount(1, count), cost) << count;
    }
    EXPECT_EQ(types.GetCostCount(2, 3), 0);
    LoadText(TableStageDailyChallenge::Instance(), "101\t1\t1\t\t\t30\n102\t1\t2\t\t\t20");
    // The result is the 30 of row 101, not the smaller 20 of row 102.
    EXPECT_EQ(TableStageDailyChallenge::Instance().GetMinLevelByType(1), 30);
    EXPECT_EQ(TableStageDailyChallenge::Instance().GetMinLevelByType(2), std::numeric_limits<int>::max());
}

TEST_F(StageTables, TheTowerMatchesAPower)
{
    TableTrial& floors = TableTrial::Instance();
    LoadRows(floors,
        { { { 0, "1" }, { 15, "100" } }, { { 0, "2" }, { 15, "200" } }, { { 0, "3" }, { 15, "300" } },
            { { 0, "4" }, { 15, "50" } } });
    // The floors are walked in order up to the first that asks too much. A power of 99 stops at
    // floor 1, though floor 4 asks only 50, and 300 passes all four.
    const std::pair<int, int> cases[] = { { 99, 0 }, { 100, 1 }, { 250, 2 }, { 300, 4 } };
    for (const auto& [power, floor] : cases) {
        EXPECT_EQ(floors.GetMatchNumberByPower(power), floor) << power;
    }
    TableTrialShop& shop = TableTrialShop::Instance();
    LoadText(shop, "1\t2\t0\t80001,5\t80001,3\t\t0\n2\t1\t0\t\t\t\t5\n3\t2\t0\t\t\t\t12");
    // Strictly above the given floor: after 5 comes 12, after 12 nothing, told by 0.
    EXPECT_EQ(shop.GetNextUnlockTrialId(5), 12);
    EXPECT_EQ(shop.GetNextUnlockTrialId(12), 0);
    EXPECT_EQ(shop.shopTypeDic().begin()->key, 2) << "tabs stand in the order of the goods";
    EXPECT_EQ(Ids(shop.shopTypeDic().Get(2)), (Ints { 1, 3 }));
    EXPECT_EQ(shop[1]->priceArr, (Ints { 80001, 30 }));
}

TEST_F(StageTables, RescuesRewardInFullOrInShares)
{
    TableRescueMode& events = TableRescueMode::Instance();
    LoadRows(events, { { { 0, "2" }, { 5, "280124,2;80001,1.5;5" } }, { { 0, "3" }, { 5, "5;80001,2" } } });
    // The amount may be a fraction: 1.5 times ten is 15. The lone 5 is dropped.
    EXPECT_EQ(TableRescueMode::GetAward(*events[2]), (IntLists { { 280124, 2 }, { 80001, 15 } }));
    EXPECT_EQ(TableRescueMode::GetAward(*events[3]), (IntLists { { 80001, 2 } })) << "money after a broken entry";
    LoadRows(events, { { { 0, "2" }, { 5, "280124,0.5" } } });
    // The amount 0.5 also changes the item from 280124 to 81118.
    EXPECT_EQ(TableRescueMode::GetAward(*events[2])[0][0], 81118) << "a share of the player's break stones";
}

TEST_F(StageTables, CoopBossesGiveEachItemOnce)
{
    Table2VEBattleStage& stages = Table2VEBattleStage::Instance();
    LoadRows(stages,
        { { { 0, "1" }, { 1, "1001" }, { 2, "1" }, { 14, "5,1;6,2" } },
            { { 0, "2" }, { 1, "1001" }, { 2, "2" }, { 14, "6,5;7,1" } }, { { 0, "3" }, { 1, "1002" }, { 2, "1" } },
            { { 0, "4" }, { 1, "1001" }, { 2, "3" } } });
    EXPECT_EQ(Ids(stages.GetStageList()), (Ints { 1, 3 }));
    // Difficulty 0 joins all rows of the stage. Item 6 stands in two of them with 2 and 5 and
    // appears once with 5, not 7.
    EXPECT_EQ(stages.GetAward(1001, 0), (IntLists { { 5, 1 }, { 6, 5 }, { 7, 1 } }));
    EXPECT_EQ(stages.GetAward(1001, 2), (IntLists { { 6, 5 }, { 7, 1 } }));
    EXPECT_EQ(stages.GetDataByStageID(1001, 3)->id, 4u);
    EXPECT_FALSE(stages.GetDataByStageID(1002, 2));

    Table2VEBattleSkill& skills = Table2VEBattleSkill::Instance();
    LoadRows(skills, { { { 0, "1" }, { 9, "a;b" } } });
    const std::string line = skills[1]->GetRamdomReadyStr();
    // The pick is random, so either part will do; the empty column below gives an empty text.
    EXPECT_TRUE(line == "a" || line == "b") << line;
    EXPECT_EQ(skills[1]->GetRamdomStartStr(), "");
}

TEST_F(StageTables, TheLeadersDamageLiftsEverybody)
{
    TablePVBossTable_LeaderEffect& marks = TablePVBossTable_LeaderEffect::Instance();
    LoadText(marks, "1\t\t100\t0.1\t80001,3\n2\t\t500\n3\t\t2000");
    const std::pair<int, uint32_t> cases[] = { { 100, 0 }, { 101, 1 }, { 2000, 2 }, { 5000, 3 } };
    for (const auto& [hurt, id] : cases) {
        // The mark must be exceeded, not just reached: 100 gives none and 101 gives the first.
        const auto mark = marks.GetConfigByHurt(hurt);
        EXPECT_EQ(mark ? mark->Id : 0, id) << hurt;
    }
    int index = -1;
    EXPECT_FALSE(marks.TrySearchIndex(99, index));
    // Here reaching the mark is enough, unlike in GetConfigByHurt.
    EXPECT_TRUE(marks.TrySearchIndex(100, index));
    EXPECT_EQ(index, 0);
    EXPECT_EQ(marks[1]->Award, (IntLists { { 80001, 30 } }));
    LoadRows(TableGuildBoss::Instance(), { { { 0, "1" }, { 5, "30000000000" } } });
    EXPECT_EQ(TableGuildBoss::Instance()[1]->BaseHp, 30000000000) << "more than an int holds";
}

}
