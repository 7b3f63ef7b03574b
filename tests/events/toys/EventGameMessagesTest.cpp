/*
 * Feeds handmade wire bytes to the message handlers and checks what they leave in the player and
 * event singletons. Push delivers one message by its number, so the bytes must stand in the order
 * and width in which the handler reads them. Several tests push a message more than once, because
 * the point is how a later one treats what an earlier one has stored.
 */
#include "core/events/Events.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerShops.h"
#include "core/player/RankRecords.h"
#include "features/events/EventData.h"
#include "features/events/EventPrizes.h"
#include "tests/net/MessageFixture.h"

class EventGameMessagesTest : public MessageFixture, public Tracked { };

TEST_F(EventGameMessagesTest, AnItemDrawnTwiceFromTheLuckyChestAddsUp)
{
    Dict<int, int> won;
    EventManager::Instance().RegisterEvent(EID_GetLuckChestRes,
        EventCallBack(this, [&](Maybe<EventParam> param) { won = param.As<Event_LuckChestCallBack>()->dic; }));
    // The 2 announces two records of item and amount. Both are for item 7, so 2 + 3 has to give 5
    // and not just the last amount.
    Push(
        2146, WireBytes().Int(2).Record(WireBytes().Int(7).Int(2)).Record(WireBytes().Int(7).Int(3)).Int(41).Text("1"));
    EventManager::Instance().Update();
    EXPECT_EQ(won.Get(7), 5);
    EXPECT_EQ(PlayerShops::Instance().LuckChestCounts, 41);
}

TEST_F(EventGameMessagesTest, TheBoardsProgressKeepsItsPlacesAndSurvivesAnEmptyReply)
{
    // The key is the position in the text, counted from one: 3 goes to place 1, x is dropped but
    // still takes up place 2, and 5 goes to place 3.
    Push(2407, WireBytes().Text("3,x,5"));
    Push(2407, WireBytes());
    const Dict<int, int>& progress = EventData::Instance().wuziProgressDic;
    EXPECT_EQ(progress.Size(), 2u);
    EXPECT_EQ(progress.Get(3), 5);
}

TEST_F(EventGameMessagesTest, ABoardWithoutProgressIsClearedAndShown)
{
    Push(2407, WireBytes().Text("3,4"));
    Listener shown(EID_RefreshEvent);
    EventData::Instance().IsInUIRequest = true;
    Push(2407, WireBytes().Text(""));
    EXPECT_TRUE(EventData::Instance().wuziProgressDic.Empty());
    EXPECT_EQ(shown.Count(), 1);
}

TEST_F(EventGameMessagesTest, OneOwnRowFollowsAnyPositiveFlagOfARanking)
{
    const auto ranking = [](int flag, int score) {
        return WireBytes().Int(0).Int(0).Int(flag).Int(7).Int(1).Int(31).Int(1).Int(score).Int(9).Text("me");
    };
    Push(5036, ranking(2, 80));
    ASSERT_TRUE(PlayerEvents::Instance().MyRankActivityData);
    EXPECT_EQ(PlayerEvents::Instance().MyRankActivityData->Score, 80);
    // The row is in the bytes again, but with flag 0 its 90 is not stored and the 80 stays.
    Push(5036, ranking(0, 90));
    EXPECT_EQ(PlayerEvents::Instance().MyRankActivityData->Score, 80);
}

TEST_F(EventGameMessagesTest, OneBenefitJoinsTheOthersAndAListReplacesThem)
{
    Push(3406, WireBytes().Short(1).Int(2).Int(10).Text("1"));
    Push(3406, WireBytes().Short(0).Int(1).Int(5).Int(70).Text("4,,6"));
    // The list before has thrown out benefit 2 and left 5; the single 6 joins it, which makes two.
    Push(3406, WireBytes().Short(1).Int(6).Int(9).Text(""));
    EXPECT_EQ(PlayerPurchases::Instance().PlayerBenefits.Size(), 2u);
    EXPECT_EQ(
        PlayerPurchases::Instance().PlayerBenefits.Get(PlayerBenefits::HunPoZhanLing).claimed, (std::vector { 4, 6 }));
}
