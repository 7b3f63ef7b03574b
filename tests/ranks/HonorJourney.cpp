/*
 * Drives the honor lists, their likes and awards, and the seven-day competition through the real
 * client screens against a test server. A journey starts as a veteran, changes the server's player
 * or the clock, taps nodes by path, and compares the texts on screen with the managers' state and
 * the number of requests sent. Request numbers such as 2556 and 2622 are counted, dropped or
 * answered to watch the traffic. Where a check follows Restart, the value has to survive a new
 * session of the client. Changes made through OnServer reach the client only after a restart or a
 * wait, so that order must be kept.
 */
#include "core/player/GuildRecords.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "features/ranks/CompetitionBattleType.h"
#include "features/ranks/CompetitionManager.h"
#include "features/ranks/HonorKinds.h"
#include "features/ranks/RankAwardManager.h"
#include "features/role/LeadManager.h"
#include "net/requests/ChallengeRequests.h"
#include "standin/Player.h"
#include "standin/Realm.h"
#include "standin/ranks/honor/HonorValues.h"
#include "standin/room/Units.h"
#include "tables/ranks/RankRewardTables.h"
#include "tables/room/UnitTables.h"
#include "tests/journey/Journey.h"
#include "ui/kit/Price.h"
#include "util/room/UnitPower.h"

class HonorJourney : public Journey { };

TEST_F(HonorJourney, NobodyLeadsWithMoreThanThereIs)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        // The level is set before the honor values are computed, so the limits of 10 levels, 5
        // stars and stage 12 have to hold for an invented player of level 95 as well. The player's
        // own record is left out, since only invented ones are raised.
        for (Player& each : him.realm.Players()) {
            if (each.IsInvented()) {
                each.Set("level", 95);
                const HonorValues::Value treasure = HonorValues::Of(each, HonorRankType::bestTreasure_power);
                EXPECT_LE(treasure.level, 10);
                EXPECT_LE(treasure.stars, 5);
                EXPECT_LE(HonorValues::Of(each, HonorRankType::super_stage).value, 12);
            }
        }
    });
}

TEST_F(HonorJourney, EveryCardLeadsToAListWithTheOwnRow)
{
    StartAsVeteran();
    Open(UIID_HonorRank);
    Wait(2);
    Shot("honor-cards");
    for (const HonorKind& kind : kHonorKinds) {
        // Cards of the power kinds are tapped on their Head child, the others on the card itself.
        Tap(Format(kind.IsPower() ? "Fr_AllRankList/{0}/Head" : "Fr_AllRankList/{0}", kind.node));
        Wait(1);
        Shot(Format("honor-{0}", kind.node));
        EXPECT_TRUE(Shows("Ranks/0")) << kind.node;
        // Comparing with a bool checks both directions: the own row must hold the player's name in
        // each list except Fr_Guild, and there it must not.
        EXPECT_EQ(Text::Contains(Read("Fr_MyDetail"), PlayerProfile::Instance().Name), kind.node != "Fr_Guild");
        Tap("BT_ToCards");
    }
    Tap("Fr_AllRankList/Fr_Rank");
    // The count runs over the whole journey, the loop above and this further tap on Fr_Rank, so a
    // list that asks more often than it should on being opened breaks it.
    EXPECT_EQ(Asked(2556), 10);
    Tap("Ranks/0/Head");
    EXPECT_EQ(Top(), UIID_PlayerInformation);
}

TEST_F(HonorJourney, OwnPowersAreThoseOfTheirPages)
{
    StartAsVeteran();
    Wait(3);
    Open(UIID_HonorRank);
    // Only the first element spells out std::pair; the type of the list is deduced from it. Both
    // powers are computed by the client before a card is tapped.
    for (const auto& [node, power] : { std::pair("Fr_Lead", LeadManager::Instance().GetRolePower()),
             { "Fr_Prop", Util::GetPropTotalPower(PlayerPower::Instance().GetPlayerPower()) } }) {
        Tap(Format("Fr_AllRankList/{0}", node));
        // A power of 0 would be found in nearly any number with a zero in it, such as 10, and the
        // search for its text below would then prove little.
        EXPECT_GT(power, 0);
        EXPECT_TRUE(Text::Contains(Read("Fr_MyDetail"), ToText(power))) << node << Read("Fr_MyDetail");
        Tap("BT_ToCards");
    }
}

TEST_F(HonorJourney, ACardNamesItsLeaderAsTheListDoes)
{
    StartAsVeteran({ .english = true });
    Open(UIID_HonorRank);
    // The name is read while the cards still show, because the tap that follows replaces them with
    // the list whose first row is compared.
    const std::string leader = Read("Fr_AllRankList/Fr_Team/Lb_Name");
    Tap("Fr_AllRankList/Fr_Team");
    EXPECT_EQ(Read("Ranks/0/Lb_Playername"), leader);
}

TEST_F(HonorJourney, AGuildThatIsntListedShowsItsPower)
{
    StartAsVeteran();
    // The guild is altered in the client's memory only, and before the screen opens. With exp 7
    // and power 4321, the detail line tells which of the two it was filled from.
    PlayerGuild::GuildData& mine = *PlayerGuild::Instance().myGuildData;
    mine.id = 99;
    mine.exp = 7;
    mine.power = 4321;
    Open(UIID_HonorRank);
    Tap("Fr_AllRankList/Fr_Guild");
    EXPECT_EQ(Read("Fr_MyDetail/LB_RankDetail"), "4321");
}

TEST_F(HonorJourney, LikesAreLimitedForADayAndALostOneBlocksNothing)
{
    StartAsVeteran();
    const int64_t gold = Kit::Owned(Kit::kGold);
    Open(UIID_HonorRank);
    Tap("Fr_AllRankList/Fr_Rank");
    // The first like goes out while its request is ignored. After the wait the answers resume, and
    // the same row must accept a like again.
    Ignore(2622);
    Tap("Ranks/0/BT_Zan");
    Wait(21);
    AnswerAgain();
    // Four requests fit three likes: the lost one, then rows 0, 1 and 2. The second tap on row 0
    // repeats a like and row 3 is beyond the day's limit, so neither sends anything. The 600 gold
    // below is 200 for each like that was answered.
    for (const int row : { 0, 0, 1, 2, 3 }) {
        Tap(Format("Ranks/{0}/BT_Zan", row));
    }
    EXPECT_EQ(Asked(2622), 4);
    EXPECT_EQ(Read("Ranks/1/BT_Zan"), "1");
    EXPECT_EQ(Kit::Owned(Kit::kGold), gold + 600);
    Restart();
    EXPECT_EQ(RankAwardManager::Instance().likeDic.Get(1).size(), 3u);
    // A full day is moved without a restart, so the running client has to forget yesterday's
    // likes.
    MoveClock(TimeSpan::FromSeconds(86400));
    Settle();
    EXPECT_TRUE(RankAwardManager::Instance().likeDic.Empty());
    // The request is sent past the screen, with the player's own ID, so that the refusal has to
    // come from the server. Settle comes first, or the popularity would be read before the request
    // was handled.
    NetManager::RequestHonorRankLike(1, PlayerProfile::Instance().ID);
    Settle();
    OnServer([](Player& him) { EXPECT_EQ(him.Int("popularity"), 0) << "nobody is popular with himself alone"; });
}

TEST_F(HonorJourney, AwardsAreTakenOneByOneOrAllAtOnce)
{
    StartAsVeteran();
    const int64_t diamonds = Kit::Owned(Kit::kDiamonds);
    Open(UIID_HonorRank);
    Tap("Fr_AllRankList/Fr_Rank");
    Tap("SP_Bag");
    Shot("honor-awards");
    Tap("Awards/0/Sp_Check");
    Shot("honor-reachers");
    Tap("Fr_PlayerDetail/BT_Close");
    Tap("Awards/0/Bt_Get");
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds + 10);
    // The list is opened anew between the two ways of taking, so the single award must still count
    // as taken afterwards.
    GoHome();
    Open(UIID_HonorRank);
    Tap("Fr_AllRankList/Fr_Rank");
    Tap("SP_Bag");
    Tap("BT_Onekey");
    // Both sums count from the start: 10 for the single award and 50 for the rest. Had the button
    // paid the first one again, the total would be 70.
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds + 60); // nobody has reached the fourth
    Restart();
    // The dot of kind 1 goes and that of kind 2 stays, so taking all at once is confined to the
    // list in which it was tapped.
    EXPECT_FALSE(RankAwardManager::Instance().IsShowRed(1));
    EXPECT_TRUE(RankAwardManager::Instance().IsShowRed(2));
}

TEST_F(HonorJourney, AnAwardWhoseFirstHasFallenBelowItHasNoDot)
{
    // Sets the score on the server, restarts so that the client loads it, and returns the dot of
    // the last award of this kind. The calls below need their order: the award must have been
    // within reach at 1000000 before the score falls to 1.
    const auto scoreOnce = [this](int score) {
        OnServer([=](Player& him) { him.Set("score_normal", score); });
        Restart();
        const auto awards = TableAllRankAward::Instance().GetListRankAwardByType(static_cast<int>(HonorRankType::rank));
        return RankAwardManager::Instance().AwardRedDic.Get(static_cast<int>(awards.back()->id));
    };
    StartAsVeteran();
    EXPECT_EQ(scoreOnce(1000000), 1);
    EXPECT_EQ(scoreOnce(1), 0);
}

TEST_F(HonorJourney, TheCompetitionGoesThroughItsWeek)
{
    StartAsVeteran({ .clock = "2027-01-04 12:30", .day = 43 });
    const int first = CompetitionManager::GetScoreType();
    int goalsTaken = 0;
    for (int day = 0; day < 7; ++day) {
        const CompetitionManager& competition = CompetitionManager::Instance();
        const int type = CompetitionManager::GetScoreType();
        // The types run from 1 to 7 and wrap round. If the first is 6, day 1 gives 5 + 1 = 6, then
        // + 1 = 7, and day 2 gives 7 % 7 + 1 = 1.
        EXPECT_EQ(type, (first - 1 + day) % 7 + 1);
        GoHome();
        Tap("BT_Competition");
        Wait(2);
        Shot(Format("competition-{0}", type));
        // The server finds the portrait by user id, the client by the animal in topActorId; the
        // two must lead to the same icon.
        for (const CompetitionRankInfo& best : competition.GetTopInfoList(type)) {
            std::string portrait;
            OnServer([&](Player& him) { portrait = him.realm.Find(best.userId)->Icon(); });
            EXPECT_EQ(TableAnimals::Instance()[static_cast<uint32_t>(best.topActorId)]->icon, portrait);
        }
        // Results are kept under the type of the day, so type 3 looks for yesterday's under 2. On
        // the first day of the journey none are expected, nor for type 1, whose key would be 0.
        EXPECT_EQ(std::ssize(competition.logInfoDic.Get(type - 1)) > 0, day > 0 && type > 1);
        EXPECT_GT(competition.GetMyRankInfo(type).value().rank, 0);
        Tap("FR_Item_Prefab");
        // Either counter may be the one that the tap raised, so only their sum is checked.
        EXPECT_EQ(competition.myWorship + competition.mysmallAward, 1);
        GoHome();
        Open(UIID_Competition);
        // From 12:30 there are five and a half hours left. Only the hours are compared, as the
        // journey itself uses up some time, and moving by whole days keeps the hour.
        EXPECT_TRUE(Read("LB_Limited").starts_with("05:")); // until 18:00
        Tap("BT_Target");
        Shot("competition-targets");
        if (competition.IsCanGetScoreAward()) {
            Tap("Targets/0/BT_Get");
            // Goal ids are built from the type, 31 for the first goal of type 3. Comparing the
            // whole list also shows that the goals taken on earlier days are gone from it.
            EXPECT_EQ(competition.myScoreAwardList, std::vector { type * 10 + 1 });
            ++goalsTaken;
        }
        // The day changes while the competition is still open; its ranking must not stay on
        // screen.
        MoveClock(TimeSpan::FromSeconds(86400));
        Settle();
        EXPECT_FALSE(Shows("UI_Competition/FR_Rank"));
    }
    EXPECT_GE(goalsTaken, 5);
    GoHome();
    Tap("BT_Mail");
    EXPECT_TRUE(Says("七日比拼"));
}

TEST_F(HonorJourney, ACompetitionShowsNoResultsOfTheLastOne)
{
    StartAsVeteran({ .clock = "2027-01-04 12:30", .day = 2 });
    const auto hasResults = [](int type) { return !CompetitionManager::Instance().logInfoDic.Get(type).empty(); };
    // The 13th lies a week after the 6th, at the same place of the cycle. Types repeat with each
    // competition, so results left from the last one would turn up under the same keys 2 and 3.
    for (const auto& [day, second, third] : { std::tuple("2027-01-05 12:30", true, false),
             { "2027-01-06 12:30", true, true }, { "2027-01-13 12:30", false, false } }) { // day 4 of the next
        SetClock(day);
        Restart();
        Open(UIID_Competition);
        EXPECT_EQ(hasResults(2), second) << day;
        EXPECT_EQ(hasResults(3), third) << day;
    }
}

TEST_F(HonorJourney, TheCompetitionsScoreFollowsWhatIsDoneElsewhere)
{
    StartAsVeteran({ .clock = "2027-01-04 12:30", .day = 43 });
    // The change of a board's level below counts only on the day of this type, so the journey
    // stops here if the calendar gives another.
    ASSERT_EQ(CompetitionManager::GetScoreType(), static_cast<int>(CompetitionBattleType::BoardLevel));
    const int score = CompetitionManager::Instance().myScore;
    // No restart follows, so the new score must reach the client while it runs.
    OnServer([](Player& him) { him.Records(Units::kBoards).front().Set("level", 60); });
    Wait(2);
    EXPECT_GT(CompetitionManager::Instance().myScore, score);
}

TEST_F(HonorJourney, AReachedGoalOfTheCompetitionThatWasNotTakenComesByMail)
{
    StartAsVeteran({ .clock = "2027-01-04 22:00", .day = 43 });
    SetClock("2027-01-05 05:01"); // the units' quality counts
    // The goal has to be reached and still open, or there would be nothing to send by mail.
    ASSERT_TRUE(CompetitionManager::Instance().IsCanGetScoreAward());
    // Adds up item 81112 over the rewards of the mails. It is called before and after the change
    // of day, because older mails may hold some already and only the difference counts.
    const auto whetstonesByMail = [] {
        int64_t stones = 0;
        for (const auto& mail : PlayerSocial::Instance().GetMails(false)) {
            for (const auto& reward : mail->mailRewards) {
                stones += reward.itemID == 81112 ? reward.count : 0;
            }
        }
        return stones;
    };
    Tap("BT_Mail");
    const int64_t before = whetstonesByMail();
    GoHome();
    SetClock("2027-01-06 05:01");
    Tap("BT_Mail");
    EXPECT_GE(whetstonesByMail(), before + 100) << "of the first goal, with what else wasn't taken that day";
}
