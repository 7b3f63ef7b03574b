/*
 * Checks stage progress, waiting rewards and what pets find over time. A small stage table with
 * two chains, 1 to 2 and 9001 to 9005, serves all tests; the methods answer by the kind of stage
 * and follow the column with the next id. Finds have a chance of 1, so their sums are exact.
 */
#include "core/player/PetRecords.h"
#include "core/player/StageRecords.h"
#include "tables/shops/VipTables.h"
#include "tables/stages/StageTables.h"
#include "tests/core/PlayerFixture.h"

namespace {

class PlayerStagesTest : public PlayerFixture {
protected:
    PlayerStagesTest()
    {
        // id, next, kind, chapter, finds: [item, amount, chance], weights of their qualities
        LoadRows(TableStage::Instance(),
            { { { 0, "1" }, { 1, "2" }, { 2, "1" }, { 5, "1" }, { 16, "801,2,1;701,1,1" }, { 17, "1,10" } },
                { { 0, "2" }, { 2, "1" }, { 5, "1" } }, { { 0, "9001" }, { 1, "9003" }, { 2, "2" }, { 5, "1" } },
                { { 0, "9003" }, { 1, "9005" }, { 2, "2" }, { 5, "1" } }, { { 0, "9005" }, { 2, "2" }, { 5, "2" } } });
        // The base constructor ran InitDatas before these rows existed, so the stages are set up
        // once they are loaded.
        Player().InitStageInfo();
    }
};

}

TEST_F(PlayerStagesTest, ProgressOnlyGrows)
{
    // With nothing passed this is the first stage of the kind; later it is the one after the
    // highest passed, if there is one.
    EXPECT_EQ(Player().GetMaxPassStage(1), 1);
    EXPECT_EQ(Player().GetMaxPassStage(2), 9001);
    Player().UpdateStage(9005, { 1, 0, 0 }, 0, 0, 0);
    // A lower stage passed later must not pull the highest one back from 9005. Its 5 and 2 leave 3
    // sweeps for today.
    Player().UpdateStage(9003, { 1, 1, 1 }, 0, 5, 2);
    Player().UpdateStage(1, { 1, 0, 1 }, 0, 0, 0);
    EXPECT_EQ(Player().GetCurrentMaxPass(2), 9005);
    EXPECT_EQ(Player().GetMaxThreeStarStage(2), 9003);
    EXPECT_EQ(Player().GetMaxPassStage(2), 9005); // the last one
    EXPECT_EQ(Player().GetMaxPassStage(1), 2);
    EXPECT_EQ(Player().GetMaxThreeStarStage(1), 0);
    EXPECT_EQ(Player().GetChapterSumStar(1, 2), 3);
    EXPECT_EQ(Player().GetChapterSumStar(1, 1), 2);
    EXPECT_EQ(Player().GetStage(9003)->TodaySweepedCount(), 3);
    EXPECT_FALSE(Player().GetStage(4));
}

TEST_F(PlayerStagesTest, RewardsWaitInOrder)
{
    Player().EnqueneRewards({ { 1, 10 }, { 2, 20 } });
    // An empty batch must not be queued, or the second DequeneRewards below would return it.
    Player().EnqueneRewards({});
    Player().EnqueneRewards({ { 3, 30 } });
    EXPECT_EQ(Player().DequeneRewards().size(), 2u);
    EXPECT_EQ(Player().DequeneRewards()[0].num, 30);
    EXPECT_TRUE(Player().DequeneRewards().empty());
}

// One find a minute. The second day counts 80 %, later ones half, and nothing after 30 days.
TEST_F(PlayerStagesTest, PetsFindLessWithTime)
{
    LoadRows(TableVIP::Instance(), { { { 0, "100" }, { 19, "3" } } }); // three pieces of equipment at most
    const struct {
        double days;
        int rolls;
    } cases[] = { { 0, 0 }, { 1, 1440 }, { 2, 2592 }, { 30, 22752 }, { 40, 22752 } };
    // Two days make 1440 + 0.8 · 1440 = 2592 finds, and the 28 days after them add 28 · 720 =
    // 20160, which gives 22752 for 30 days and for 40.
    for (const auto& [days, rolls] : cases) {
        const DateTime start(2026, 1, 1);
        Player().hangUpEquipList = { MakePtr<HangUpInfo>(10001, 1, start.Ticks(), start.AddDays(days).Ticks()) };
        const auto found = Player().GetHangUpGiftDic();
        EXPECT_EQ(found.Get(801), 2.0f * rolls) << days;
        // Item 701 would come once per find, but the table's limit of three holds it back; 801 is
        // not limited.
        EXPECT_EQ(found.Get(701), std::min(rolls, 3)) << days;
    }
}
