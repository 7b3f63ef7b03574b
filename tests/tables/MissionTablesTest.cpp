/*
 * Checks missions, achievements, the arena's calendar, and the rewards for ranks, sign-ins and
 * pass levels. Rows go into the shared tables as tab-separated text. Some answers also depend on
 * the player's data or on the clock, which a case sets before it asks. The achievement case goes a
 * step further: it reports progress to the manager and reads the resulting level from the player.
 */
#include "tables/missions/MissionTables.h"
#include "core/Manager.h"
#include "core/player/PlayerData.h"
#include "core/player/RankRecords.h"
#include "features/missions/AchievementManager.h"
#include "tables/events/SigninTables.h"
#include "tables/events/TokenTables.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/modes/ArenaTables.h"
#include "tables/ranks/RankRewardTables.h"

#include <gtest/gtest.h>

namespace {

class MissionTables : public testing::Test {
protected:
    // Clears the player's data along with the tables, as several cases change both.
    ~MissionTables() override { ResetAllManagers(); }
};

TEST_F(MissionTables, TargetsInMoneyGrowByTheRate)
{
    TableMissionNew& daily = TableMissionNew::Instance();
    LoadText(daily, "1\t0\t\t31;1000\t80001,50\n2\t0\t\t7;1000\n3\t0\t\t31");
    // The target of type 31 is money and grows tenfold like the award, while type 7 keeps its
    // 1000. Row 3 has no target at all and must still load.
    EXPECT_EQ(daily[1]->paramList, (IntLists { { 31 }, { 10000 } }));
    EXPECT_EQ(daily[1]->award, (IntLists { { 80001, 500 } }));
    EXPECT_EQ(daily[2]->paramList, (IntLists { { 7 }, { 1000 } }));
    EXPECT_EQ(daily.GetDataListByType(31), (Ints { 1, 3 }));

    TableNewbeeDayMission& newcomer = TableNewbeeDayMission::Instance();
    LoadText(newcomer, "5\t1\t\t\t4;1\t80001,300\n6\t7\t\t\t4;1\n7\t2\t\t\t4;1");
    // Day 2 takes in the missions up to that day, so the one of day 7 stays out. The highest day
    // is found although the last row has day 2.
    EXPECT_EQ(newcomer.GetDataListByType(4, 2), (Ints { 5, 7 }));
    EXPECT_EQ(newcomer.GetMaxDay(), 7);
    EXPECT_EQ(newcomer[5]->award, (Ints { 80001, 300 })) << "as written";
}

TEST_F(MissionTables, AchievementsInUseAreListedByType)
{
    TableAchievement& achievements = TableAchievement::Instance();
    // id, type, whether it is in use
    const std::array<int, 3> rows[] = { { 7, 2, 1 }, { 3, 2, 1 }, { 4, 2, 0 }, { 9, 1, 0 } };
    std::string text;
    for (const auto& [id, type, isActive] : rows) {
        text += Format("{0}\t{1}\t0\t0\t0\t0\t8\t500\t\t0\t0\t\t0\t0\t{2}\n", id, type, isActive);
    }
    LoadText(achievements, text);
    ASSERT_EQ(achievements.GetAchieveItemByType(2).size(), 2u);
    // A type lists its rows by id, not in the order of loading. Type 1 has no row in use and so no
    // entry, yet row 9 can still be fetched by its id.
    EXPECT_EQ(achievements.GetAchieveItemByType(2)[0]->id, 3u);
    EXPECT_EQ(achievements.GetAchieveDic().Size(), 1u);
    EXPECT_EQ(achievements[9]->analysis_count, 5000);
}

TEST_F(MissionTables, TheLastAchievementLevelStaysBeyondItsPoints)
{
    LoadText(TableAchieveExp::Instance(), "0\t\t0\t0\n1\t\t0\t50\n2\t\t0\t100");
    // Level 1 lasts until its 50 points are reached, so 49 stays and 50 rises; at 100 there is no
    // further row to rise to. The reloaded row replaces the former one: were points added up over
    // the cases, the last would not fall back to level 1.
    const std::pair<int, int> cases[] = { { 100, 2 }, { 50, 2 }, { 49, 1 } };
    for (const auto& [points, level] : cases) {
        LoadText(TableAchievement::Instance(), Format("1\t1\t0\t0\t0\t{0}\t1\t5\t\t0\t0\t\t0\t0\t1", points));
        AchievementManager::Instance().UpdateAchievement(1, 5, 1);
        EXPECT_EQ(PlayerData::Instance().AchieveLevel(), level) << points;
    }
}

TEST_F(MissionTables, TheArenaFollowsTheWeek)
{
    TableNewPVPSchedule& schedule = TableNewPVPSchedule::Instance();
    LoadText(schedule, "1\t3,20\t7,23,59");
    SetUtcClock([] { return DateTime(2026, 3, 8, 23); }); // a Sunday
    // The row runs from weekday 3 at 20:00 to weekday 7 at 23:59. Sunday still belongs to the week
    // begun on Monday, 2 March, so the start is Wednesday the 4th, already past.
    EXPECT_EQ(schedule.GetStartTimeByType(1), DateTime(2026, 3, 4, 20));
    EXPECT_EQ(schedule.GetEndTimeByType(1), DateTime(2026, 3, 8, 23, 59));
    SetUtcClock([] { return DateTime(2026, 3, 9, 5); }); // a week begins with its first day of play
    EXPECT_EQ(schedule.GetStartTimeByType(1), DateTime(2026, 3, 11, 20));
    EXPECT_EQ(schedule.GetStartTimeByType(2), DateTime::Min());

    TableNewPVPAward& awards = TableNewPVPAward::Instance();
    LoadText(awards, "1\t1\t2\t\t10\n2\t1\t2\t\t1\n3\t1\t1\t\t5\n4\t1\t2\t\t3");
    Ints ranks;
    for (const DataNewPVPAward* award : awards.GetDataByTypeAwardType(1, 2)) {
        ranks.push_back(award->Rank);
    }
    EXPECT_EQ(ranks, (Ints { 1, 3, 10 }));
}

TEST_F(MissionTables, RanksEarnRewards)
{
    TableWeeklyRankReward& weekly = TableWeeklyRankReward::Instance();
    LoadText(weekly, "1\t1\t1\n2\t2\t3\n3\t4\t10\n14\t500\t999");
    struct Case {
        int place;
        uint32_t current, next;
    };
    // The next reward is that of the row before: place 3 lies in row 2 and aims at row 1, and
    // place 1 has nothing above it. A place outside the rows, or 0, aims at row 14, not at the
    // nearer row 3.
    for (const auto& [place, current, next] :
        { Case { 1, 1, 0 }, { 3, 2, 1 }, { 10, 3, 2 }, { 11, 0, 14 }, { 0, 0, 14 } }) {
        PlayerData::Instance().my_topPlayerData = MakePtr<PlayerScores::TopPlayerData>();
        PlayerData::Instance().my_topPlayerData->MyRank = place;
        const auto id = [](Maybe<const DataWeeklyRankReward> row) { return row ? row->id : 0; };
        EXPECT_EQ(id(weekly.GetCurAward()), current) << place;
        EXPECT_EQ(id(weekly.GetNextAward()), next) << place;
    }

    TableCompetitionMail& mails = TableCompetitionMail::Instance();
    LoadText(mails, "1\t5\t1\t1,10\t0\t5,1\n2\t5\t2\t1,1\t0\t5,2\n3\t5\t2\t2,3\t0\t80001,3");
    // Both types and the range must fit. Row 1 spans 1 to 10 but differs in the second type, so it
    // can't serve place 4 below.
    EXPECT_EQ(*mails.GetMailAward(5, 2, 3), (IntLists { { 80001, 30 } }));
    EXPECT_FALSE(mails.GetMailAward(5, 2, 4));

    TableAllRankAward& honour = TableAllRankAward::Instance();
    LoadText(honour, "1\t2\t100\n2\t2\t500\n3\t2\t1000");
    EXPECT_EQ(honour.GetRankAwardByStep(2, 600)->id, 2u);
    // A step has to be exceeded: 600 is past 500, while 100 just equals the first row's.
    EXPECT_FALSE(honour.GetRankAwardByStep(2, 100));
}

TEST_F(MissionTables, SignInsAndPassLevelsNameTheirRewards)
{
    TableSignInAward& days = TableSignInAward::Instance();
    LoadText(days, "1\t2\t1\t80001,100\n2\t2\t2\t5,1\t80001,5\n3\t3\t2\t5,2\t5,5");
    EXPECT_EQ(days.GetDataByMonthAndDay(2, 1).signAward, (IntLists { { 80001, 1000 } }));
    // A day without a row gives an empty entry, not a null one.
    EXPECT_TRUE(days.GetDataByMonthAndDay(2, 31).signAward.empty());
    ASSERT_EQ(days.GetTotalAwardListByMonth(2).size(), 1u);
    EXPECT_EQ(days.GetTotalAwardListByMonth(2)[0]->totalSignAward, (IntLists { { 80001, 50 } }));

    TableTokenLevelReward& levels = TableTokenLevelReward::Instance();
    LoadText(levels, "1\t1\t0\t0\t80001,500;1001,1\t1001");
    EXPECT_EQ(levels.GetRewardListByCycleId(levels.FindByLevel(1)->CommonRewardId),
        (IntLists { { 80001, 5000 }, { 1001, 1 } }));
    EXPECT_TRUE(levels.GetRewardListByCycleId("").empty());
}

}
