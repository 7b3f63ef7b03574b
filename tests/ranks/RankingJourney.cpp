/*
 * Walks through the ranking screens: the top, weekly, guild and other lists, the points shop, the
 * grade rewards and the weekly mail. Taps cause requests, which the journeys count, refuse and let
 * through again, to show when a list is taken from memory and when it is asked for anew. Scores
 * and deeds are set on the server, the clock is moved across days, months and seasons, and the
 * client is restarted where it has to load the result. What the screen shows is then compared with
 * the data objects behind it.
 */
#include "core/events/Ranks.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerWallet.h"
#include "core/player/RankRecords.h"
#include "engine/object/Node.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Widget.h"
#include "features/events/EventData.h"
#include "screens/ranks/lists/RankRows.h"
#include "settings/GameType.h"
#include "standin/Player.h"
#include "standin/social/friends/Likes.h"
#include "standin/versus/duel/DuelRecord.h"
#include "tests/journey/Journey.h"
#include "ui/kit/Price.h"
#include "ui/kit/View.h"
#include "ui/widgets/SignRope.h"

class RankingJourney : public Journey { };

TEST_F(RankingJourney, EveryListHasThePlayerAndIsAskedForOnceWhileItIsFresh)
{
    StartAsVeteran();
    const PlayerScores& me = PlayerScores::Instance();
    Open(UIID_Rank);
    EXPECT_TRUE(Text::Contains(Read("fr_TopPlayersNew/FR_MyRank"), PlayerProfile::Instance().Name));
    Tap("BT_RankbyWeek");
    EXPECT_GT(me.my_areaData->myrank_group, 0);
    const auto& group = me.my_areaData->user_list;
    const auto own = std::ranges::find(group, PlayerProfile::Instance().ID, [](auto& each) { return each.userid; });
    EXPECT_EQ(own->sex, PlayerProfile::Instance().Sex);
    EXPECT_EQ(own->level, me.SumWin) << "the ranked wins, as in his profile";
    Tap("BT_view");
    EXPECT_EQ(me.my_areaData->king_group_list.size(), 20u);

    Tap("BT_Others");
    const int asked = Asked(2061);
    // List 2 is refused once. Of the four taps that follow, only the first on list 2 sends a
    // request, as list 1 is at hand already and a list that has arrived is used again. That makes
    // two in all.
    Refuse(2061);
    Tap("left_buttons/2");
    AnswerAgain();
    for (const char* kind : { "left_buttons/1", "left_buttons/2", "left_buttons/1", "left_buttons/2" }) {
        Tap(kind);
    }
    EXPECT_EQ(Asked(2061), asked + 2); // the refused one, and once more
    EXPECT_FALSE(me.my_otherRankData->FormationPower_list.empty());
    Tap("BT_Others");
    EXPECT_EQ(me.my_otherRankData->asked_rankType, EOtherRankType::stage_Score) << "its tab begins anew";
    int stars = 0;
    // The expected stars are added up from the client's own stages, chapters 1 to 7 in both modes,
    // and must equal what the list shows for the player.
    for (int chapter = 1; chapter <= 7; ++chapter) {
        stars += PlayerStages::Instance().GetChapterSumStar(chapter, 1)
            + PlayerStages::Instance().GetChapterSumStar(chapter, 2);
    }
    EXPECT_EQ(Read("fr_otherRanks/FR_MyRank/LB_Value"), ToText(stars));
}

TEST_F(RankingJourney, WinsAndLikesCountByTheMonthAndStreaksByTheDay)
{
    const auto own = [this](const char* kind) {
        Tap(Format("left_buttons/{0}", kind));
        return Read("fr_otherRanks/FR_MyRank/LB_Value");
    };
    // Opens the screen anew and reads the own value of four lists, so the same checks can run on
    // both sides of the month's end.
    const auto expect = [&](const char* wins, const char* likes, const char* yesterday, const char* today) {
        Open(UIID_Rank);
        Tap("BT_Others");
        EXPECT_EQ(own("4"), wins);
        EXPECT_EQ(own("5"), likes);
        EXPECT_EQ(own("7"), yesterday);
        EXPECT_EQ(own("8"), today);
    };
    StartAsVeteran({ .clock = "2027-01-31 12:00" });
    OnServer([](Player& him) {
        // Three ranked wins and two in the arcade give the 5 expected for the month, so the wins
        // of both types count.
        him.Did(Deeds::kDuelWon, 3, static_cast<int>(GameType::Rank));
        him.Did(Deeds::kDuelWon, 2, static_cast<int>(GameType::Arcade));
        CountLike(him, true);
    });
    expect("5", "1", "0", "2");
    // This step changes the day and the month at once: the wins and likes of January fall to 0,
    // while the streak of 2 moves from today's list to yesterday's.
    SetClock("2027-02-01 12:00");
    Restart();
    expect("0", "0", "2", "0");
    // The total of likes is not bound to the month and keeps its 1.
    EXPECT_EQ(PlayerScores::Instance().Popularity, 1);
}

TEST_F(RankingJourney, ThePlaceOnTheHeadIsThatOfTheList)
{
    StartAsVeteran();
    const PlayerScores& me = PlayerScores::Instance();
    const int before = me.TopPlayerRank;
    OnServer([](Player& him) { him.Add("score_normal", 2000); });
    Wait(61); // the list that home has asked for is old then
    Open(UIID_Rank);
    Wait(2);
    // A better place is a smaller number. The second check ties the place on the head to the list
    // just loaded, so neither may lag behind the other.
    EXPECT_LT(me.TopPlayerRank, before);
    EXPECT_EQ(me.TopPlayerRank, me.my_topPlayerData->MyRank);
}

TEST_F(RankingJourney, TheLadderOfCupsEndsAtTheOwnGrade)
{
    StartAsVeteran();
    Open(UIID_Rank);
    Tap("BT_RankbyWeek");
    // The first cup of the ladder must bear the same text as the cup in the title area, which is
    // the player's own.
    EXPECT_EQ(Read("Cups/0"), Read("title_area/LB_cup"));
    EXPECT_EQ(Count("Cups/SP_Cup"), 10);
}

TEST_F(RankingJourney, TheShopAsksBeforeItDrawsAnewForFreeDiamonds)
{
    constexpr int kDraw = 2046, kFreeDiamonds = 80003;
    StartAsVeteran();
    PlayerShops& me = PlayerShops::Instance();
    Open(UIID_Rank);
    EXPECT_FALSE(Shows("BT_PointShop")); // it sells nothing yet
    // The button is hidden, so it is made visible by hand to reach the shop behind it.
    View(At("UI_Rank"))["BT_PointShop"].Show();
    Tap("BT_PointShop");
    // This is a copy, so it still holds the old goods when the shop's own list is compared after
    // the refused draw.
    const Ints goods = me.rankShopGoodsIDs;
    const int64_t free = Kit::Owned(kFreeDiamonds);
    Refuse(kDraw);
    Tap("BT_fresh");
    Tap("BT_Okay");
    EXPECT_EQ(me.rankShopGoodsIDs, goods);
    AnswerAgain();
    // The tap alone must cost nothing; the 10 free diamonds go only once the box is confirmed. The
    // earlier refused draw must not have cost any either.
    Tap("BT_fresh");
    EXPECT_EQ(Kit::Owned(kFreeDiamonds), free);
    Tap("BT_Okay");
    EXPECT_EQ(Kit::Owned(kFreeDiamonds), free - 10);

    const int asked = Asked(kDraw);
    // Only the client's count is emptied. The draw has to stop before a request goes out, which
    // the unchanged count of requests shows.
    PlayerWallet::Instance().Diamond = 0;
    Tap("BT_fresh");
    Tap("BT_Okay"); // a second box tells how to get more
    EXPECT_EQ(Asked(kDraw), asked);
    PlayerLevel::Instance().Level = -10; // no goods in reach
    // With no goods to choose from, the refresh must not fall back on asking the server for a
    // draw.
    me.RefreshRankShopIDs(false);
    Wait(1);
    EXPECT_EQ(Asked(kDraw), asked);
}

TEST_F(RankingJourney, TheTowerShowsItsOwnListAndTheNextOpeningTheUsualOne)
{
    StartAsVeteran();
    Open(UIID_TrialTower);
    Tap("BT_Rank");
    EXPECT_TRUE(Text::Contains(Read("FR_MyRank"), "第12层"));
    EXPECT_FALSE(Shows("FR_Tabs")); // nor the ropes
    GoHome();
    // The tower opens the same kind of list with its own content and without tabs. The usual
    // opening must bring the tabs back and show nothing of the tower.
    Open(UIID_Rank);
    EXPECT_FALSE(Says("第12层"));
    EXPECT_TRUE(Shows("FR_Tabs"));
}

TEST_F(RankingJourney, TheRopesEndWithTheLastSignThatShows)
{
    StartAsVeteran();
    for (const auto& [screen, last] : { std::pair(UIID_Rank, "BT_Guild"), { UIID_PropPower, "BT_Target" } }) {
        Open(screen);
        const Node& sign = At(last);
        const auto ropes = sign.Parent()->AllBelow<SignRope>();
        ASSERT_EQ(ropes.size(), 2u);
        for (const Ref<SignRope>& rope : ropes) {
            const Node& node = rope->GetNode();
            // Half the height below its middle is the lower end of a rope: at y 0 with a height of
            // 200 it ends at -100, and the last sign must hang exactly there. A change in the
            // number of signs that show moves this point.
            EXPECT_EQ(node.Position().y - node.Get<Widget>()->Height() / 2, sign.Position().y) << last;
        }
    }
}

TEST_F(RankingJourney, AGradesRewardIsTakenOnce)
{
    StartAsVeteran();
    const int64_t gold = Kit::Owned(Kit::kGold);
    Open(UIID_RankReward);
    Tap("Ladder/6/FR_Reward");
    EXPECT_GT(Kit::Owned(Kit::kGold), gold);
    Restart();
    // Rows of the ladder count from 0 and the grades from 1, so row 6 is grade 7. The check
    // follows a restart, so the taken reward must be known to the server.
    EXPECT_TRUE(EventData::Instance().GetRankStarInfo(7)->isGet);
    EXPECT_EQ(EventData::Instance().GetRankStarRewardIndex(), 5);

    Open(UIID_RankReward);
    // This grade is not reached yet, so the tap brings only a hint. The screen must still close by
    // its back button afterwards.
    Tap("Ladder/9/FR_Reward");
    EXPECT_TRUE(Says("才能领取"));
    Tap("BT_LeftBack");
    EXPECT_FALSE(Shows("BT_LeftBack"));
}

TEST_F(RankingJourney, AChestOfTheLadderStandsOpenOnceItIsTaken)
{
    StartAsVeteran();
    // The score is raised on the server to bring the chest of row 8 within reach; the restart lets
    // the client know.
    OnServer([](Player& him) { him.State<DuelRecord>().bestScore = 8000; });
    Restart();
    Open(UIID_RankReward);
    Tap("Ladder/8/FR_Chest");
    WaitFor("UI_ChestGet");
    // The second restart makes sure that the open chest comes from loaded state and not from the
    // tap itself.
    Restart();
    Open(UIID_RankReward);
    Wait(1);
    Shot("ladder-chests");
    EXPECT_EQ(At("Ladder/8/SP_ChestIcon").Get<Sprite>()->SpriteName(), "icon-chest-magic_open");
}

TEST_F(RankingJourney, ARefusedListOfGuildsIsAskedForAgain)
{
    StartAsVeteran();
    Open(UIID_Rank);
    Tap("BT_Guild");
    const int asked = Asked(2168);
    // A refused list must not pass for a fresh one. List 2 is counted once when refused, list 1
    // adds nothing, and the return to list 2 adds the second request.
    Refuse(2168);
    Tap("left_buttons/2");
    AnswerAgain();
    Tap("left_buttons/1"); // still at hand
    EXPECT_EQ(Asked(2168), asked + 1);
    Tap("left_buttons/2");
    EXPECT_EQ(Asked(2168), asked + 2);
}

TEST_F(RankingJourney, ANewHeadReachesItsRowOnlyInItsOwnList)
{
    StartAsVeteran();
    Open(UIID_Rank);
    Wait(2);
    // The order matters: the icon for the other list is sent first, while the row still has its
    // old one. After the matching event the row would hold this icon, and the check that a foreign
    // event changes nothing would fail.
    for (const ERankType list : { ERankType::otherRanks, ERankType::topPlayers }) {
        const auto head = MakePtr<EventParamUpdateRankIcon>();
        head->rank = 1;
        head->rankType = list;
        head->icon = "Playericon_01";
        EventManager::Instance().SendEvent(EID_UpdateRankIcon, head);
        Settle();
        EXPECT_EQ(
            At("Ranks/1/FR_Head/SP_Icon").Get<Sprite>()->SpriteName() == head->icon, list == ERankType::topPlayers);
    }
}

TEST_F(RankingJourney, TheWeeksAwardComesByMailOnSaturday)
{
    StartAsVeteran();
    Open(UIID_Rank);
    // The icon of the promised bonus is remembered here and looked for in the opened mail at the
    // end, so the screen and the mail must agree on the reward.
    const std::string pieces = At("FR_Bonus/SP_PieceIcon").Get<Sprite>()->SpriteName();
    // Both times are on the same Saturday. At 04:00 the mail must not be there and at 05:01 it
    // must, as the new day begins at five.
    for (const auto& [time, paid] : { std::pair("2027-01-09 04:00", false), { "2027-01-09 05:01", true } }) {
        SetClock(time);
        Restart();
        Tap("BT_Mail");
        EXPECT_EQ(Says("全服排行"), paid);
    }
    Tap("全服排行");
    Wait(1);
    EXPECT_TRUE(std::ranges::any_of(At("mail_detail").AllBelow<Sprite>(false),
        [&](const Ref<Sprite>& sprite) { return sprite->SpriteName() == pieces; }));
}

TEST_F(RankingJourney, TheWeeksAwardIsForThePlaceBeforeTheSeasonsEnd)
{
    StartAsVeteran({ .clock = "2027-01-15 12:00" }); // a Friday; the season ends on Monday
    OnServer([](Player& him) { him.Set("score_normal", 4000); });
    Restart();
    const int place = PlayerScores::Instance().TopPlayerRank;
    SetClock("2027-01-18 12:00");
    Restart();
    // The place must have become worse by Monday. If both were equal, the mail's number could not
    // tell whether it is the place before the season's end or the one after it.
    EXPECT_GT(PlayerScores::Instance().TopPlayerRank, place);
    Tap("BT_Mail");
    Tap("全服排行");
    EXPECT_TRUE(Says(Format("排位赛的名次：\n{0}", place)));
}
