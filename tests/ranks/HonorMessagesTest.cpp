/*
 * Feeds raw server messages and hand-made entries to the ranking managers, without screens, and
 * checks what they keep. Broken parts of a message must be dropped without harm to their
 * neighbours.
 */
#include "tests/net/MessageFixture.h"

#include "features/ranks/CompetitionManager.h"
#include "features/ranks/RankAwardManager.h"

class HonorMessages : public MessageFixture { };

TEST_F(HonorMessages, ABadPairCostsOnlyItself)
{
    const RankAwardManager& honors = RankAwardManager::Instance();
    // The pair "12" lacks its second number and "oops" is none at all, so just 11 and 13 are kept.
    // The empty message at the end must not clear them. Both have 1 in the second message, but 11
    // also has 1 in the first, which turns its dot off.
    Push(2553, WireBytes().Text("11,1;12;13,0;"));
    Push(2555, WireBytes().Text("11,1;oops;13,1"));
    Push(2553, WireBytes().Text(""));
    EXPECT_EQ(honors.getRankAwardState.Size(), 2u);
    EXPECT_EQ(honors.AwardRedDic.Get(11), 0); // it is taken
    EXPECT_EQ(honors.AwardRedDic.Get(13), 1);
}

TEST_F(HonorMessages, AFirstPlaceOfTooManyOrTooFewFieldsIsSkipped)
{
    RankAwardManager& honors = RankAwardManager::Instance();
    // The entries have ten, eleven and nine fields. The empty eighth field of the first counts as
    // a field; the comma in "Bo,b" splits the second into one too many. topDays is the seventh
    // field.
    honors.UpdateFirstPlayerInfo("1,7,900,Ann,30,2,4,,0,5;2,8,12,Bo,b,30,2,4,Club,1,5;3,9,12,Cy,30,2,4,Club,1");
    ASSERT_EQ(honors.firstRankPlayerInfoDic.Size(), 1u);
    EXPECT_EQ(honors.firstRankPlayerInfoDic.Get(1).topDays, 4);
}

TEST_F(HonorMessages, TheCompetitionListsEverybodyOnceAndThePodiumApart)
{
    CompetitionManager& competition = CompetitionManager::Instance();
    const int ended = CompetitionManager::GetTomorrowScoreType();
    // Ids 10 and 20 come twice and out of order, once with a fifth value and once without. The
    // full list merges them by id and sorts by rank; the podium keeps only those that had the
    // fifth value.
    competition.logInfoDic[ended]
        = { { 3, 30 }, { 2, 20, "", 0, 10002 }, { 1, 10, "", 0, 10001 }, { 2, 20 }, { 1, 10 } };
    const auto players = [](const CompetitionManager::Ranking& entries) {
        std::vector<int> ids;
        std::ranges::transform(entries, std::back_inserter(ids), &CompetitionRankInfo::userId);
        return ids;
    };
    EXPECT_EQ(players(competition.GetRankInfoList(ended)), (std::vector { 10, 20, 30 }));
    EXPECT_EQ(players(competition.GetTopInfoList(ended)), (std::vector { 10, 20 }));
}
