/*
 * Plays through the limited events from their tabs and posters: tasks, spins, discounts, packs,
 * exchanges and rankings. Visit opens a tab by its Chinese name, Take presses a button and clears
 * away the reward, and Empty brings an item down to none, so that later amounts can be checked as
 * plain numbers. OnServer changes the server's side, while Kit::Owned and Read tell what the
 * client has and shows. The game's day changes at five in the morning, hence the clock times of
 * 05:01.
 */
#include "core/EventManager.h"
#include "core/events/Events.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerLevel.h"
#include "net/requests/ShopRequests.h"
#include "screens/events/adverts/PopAdverts.h"
#include "standin/Realm.h"
#include "standin/Rewards.h"
#include "standin/events/activity/EventBoards.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EEventType.h"
#include "tests/events/hub/HubJourney.h"
#include "tests/journey/OtherPlayer.h"
#include "tests/journey/tour/TourHint.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Price.h"

namespace {

constexpr int kMarbles = 623401, kClover = 81135, kLuckyCloud = 81137, kHarvestBoxes = 81180;

// The days are those of the calendar on which the events run, a week apart from 45 to 73.
const TourHint kHeroHint(UIID_LimitHeroActivity, { .day = 45 });
const TourHint kHeroPosterHint(UIID_PopAdvertisingLimitHero, { .day = 45 });
const TourHint kForestPosterHint(UIID_PopAdvertisingForest, { .day = 52 });
const TourHint kWishPosterHint(UIID_PopAdvertisingWish, { .day = 59 });
const TourHint kStarPosterHint(UIID_PopAdvertisingStar, { .day = 66 });
const TourHint kFestivalPosterHint(UIID_PopAdverChristmas, { .day = 73 });

}

class LimitedEventsJourney : public HubJourney {
protected:
    void Visit(const std::string& tab)
    {
        // Home first, so that it works from whichever screen the test has reached.
        GoHome();
        Tap("BT_LimitEvent");
        Tap("FR_Events/" + tab);
    }

    void Take(const std::string& button)
    {
        Tap(button);
        Collect();
    }

    void Empty(int item)
    {
        // Takes exactly as many as the server counts. Settle then lets the client catch up before
        // its own amounts are read.
        OnServer([=](Player& him) { Rewards::Take(him, { { item, static_cast<int>(Rewards::Count(him, item)) } }); });
        Settle();
    }
};

TEST_F(LimitedEventsJourney, ATaskPaysForASpinAndItsCharmsAreExchanged)
{
    StartAsVeteran();
    Empty(kMarbles);
    Empty(kClover);
    Visit("秘密寻宝");
    Tap("BT_Single");
    // Without a marble the client itself holds back, and no request goes out.
    EXPECT_EQ(Asked(5025), 0);

    // This one deed completes the task and also drops 2 clovers, which the 2/20 below counts.
    OnServer([](Player& him) { him.Did(Deeds::kStageWon, 1, 1); });
    Tap("BT_GO");
    Shot("activity-tasks");
    Take("通关1次/BT_Get");
    EXPECT_EQ(Kit::Owned(kMarbles), 2);
    EXPECT_EQ(Kit::Owned(kClover), 5 + 2); // the task's, and the stage's drop
    Tap("FR_Events/福利掉落");
    EXPECT_EQ(Read("通关冒险关卡时掉落/LB_Num"), "2/20");
    Shot("activity-drops");

    Tap("FR_Events/秘密寻宝");
    Shot("slots-idle");
    Take("BT_Single");
    EXPECT_EQ(Kit::Owned(kMarbles), 1);
    EXPECT_EQ(Read("FR_CommonPool/LB_Progress"), "1/30");

    Tap("FR_Events/福利兑换");
    Shot("activity-exchange");
    // Read anew, as the spin may have brought some.
    const int64_t clover = Kit::Owned(kClover);
    Tap("Scroll View/5/BT_Get");
    Tap("BT_Max");
    Shot("activity-quantity");
    Take("BT_Okay");
    // The exchange takes five clovers a time and BT_Max chooses as many times as they allow, so
    // the remainder stays: 7 would leave 2.
    EXPECT_EQ(Kit::Owned(kClover), clover % 5);

    // A minute into the new day, when the tasks have to be done again.
    SetClock("2027-01-05 05:01");
    Visit("活跃任务");
    EXPECT_EQ(Count("BT_Go"), 3);
}

TEST_F(LimitedEventsJourney, TheGrandMachineOpensAfterThirtySpinsAndARefusalPlaysNothing)
{
    StartAsVeteran();
    Visit("秘密寻宝");
    // A refused spin must leave no trace, neither an animation nor progress. The server refuses
    // until AnswerAgain.
    Refuse(5025);
    Tap("BT_Ten");
    EXPECT_FALSE(Shows("AnimationMask"));
    EXPECT_EQ(Read("FR_CommonPool/LB_Progress"), "0/30");
    AnswerAgain();

    Tap("BT_Ten");
    Wait(1.7f);
    Shot("slots-spinning");
    EXPECT_FALSE(Shows("UI_Get"));
    // A tap on the mask during the spin leads straight to the reward.
    Take("AnimationMask");
    Take("BT_Ten");
    // After twenty spins the grand machine is still shut. Ten more make thirty, and now the common
    // one is shut in its place.
    EXPECT_TRUE(Shows("FR_AdvancedPool/SP_Close"));
    Take("BT_Ten");
    EXPECT_TRUE(Shows("FR_CommonPool/SP_Close"));
    Take("BT_Single");
    Shot("slots-jackpot");
    // One spin of fifty is done, so 49 are left. The restart below shows that this count outlives
    // the client.
    EXPECT_EQ(Read("FR_AdvancedPool/LB_Tip"), "再转49次必得大奖");

    Restart();
    Visit("秘密寻宝");
    EXPECT_EQ(Read("FR_AdvancedPool/LB_Progress"), "1/50");

    // The server's no, where the client thought that it had the coins.
    OnServer([](Player& him) { him.Set("hoodleCoin", 0); });
    Tap("BT_Ten");
    EXPECT_TRUE(Says("机器卡住了"));
    EXPECT_FALSE(Shows("AnimationMask"));
}

TEST_F(LimitedEventsJourney, DiscountsChargeWhatTheyShow)
{
    StartAsVeteran();
    Visit("限时折扣");
    Shot("activity-discounts");
    // Read before the free item is taken, so the last check of the diamonds also shows that it
    // cost none.
    const int64_t diamonds = Kit::Owned(Kit::kDiamonds), clouds = Kit::Owned(kLuckyCloud);
    Take("免费");
    EXPECT_EQ(Kit::Owned(kLuckyCloud), clouds + 1);
    EXPECT_TRUE(Shows("Scroll View/5/FR_SoldOut"));

    EXPECT_EQ(Read("Scroll View/0/LB_Price"), "50");
    Tap("Scroll View/0/BT_Get");
    // Nine is cut to five and BT_Minus makes it four; 4 * 50 = 200 is both what is shown and what
    // is charged.
    Type("SP_InputBg", "9");
    Tap("BT_Minus");
    EXPECT_EQ(Read("LB_Count"), "200"); // one less than the limit of five
    Take("BT_Okay");
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds - 200);

    EXPECT_TRUE(Shows("FR_Event_35_XianShiZheKou/RedPoint"));
    Tap("BT_Refuse");
    Wait(0.2f);
    EXPECT_FALSE(Shows("FR_Event_35_XianShiZheKou/RedPoint"));
}

TEST_F(LimitedEventsJourney, PacksAreClaimedAndPaidForWithinTheirLimits)
{
    StartAsVeteran();
    Visit("超值礼包");
    const int64_t marbles = Kit::Owned(kMarbles);
    Take("BT_Buy");
    EXPECT_EQ(Read("FR_Detail/LB_Title"), "把宝物提回家！");
    Shot("activity-special");
    Tap("BT_Buy");
    Take("BT_Pay");
    // Measured from before the first pack, so this is what both brought together.
    EXPECT_EQ(Kit::Owned(kMarbles), marbles + 3 + 20);

    Visit("感恩钜惠");
    Shot("activity-gratitude");
    Take("每日小心意/BT_Buy");
    Tap("小口袋/BT_Buy");
    Tap("BT_Ok");
    Take("BT_Pay");
    // The first number is what is left, not what was bought: 1 after one purchase, and 2 again on
    // the next day.
    EXPECT_EQ(Read("小口袋/LB_Limit"), "今日 1/2");
    // Only the daily gift is used up, as the other pack can be bought once more.
    EXPECT_EQ(Count("FR_SoldOut"), 1);
    SetClock("2027-01-05 05:01");
    Visit("感恩钜惠");
    EXPECT_EQ(Read("小口袋/LB_Limit"), "今日 2/2");
    EXPECT_EQ(Count("FR_SoldOut"), 0);
}

TEST_F(LimitedEventsJourney, ATabThatIsNotThereGivesWayToTheFirst)
{
    StartAsVeteran();
    const auto param = MakePtr<OpenParamEventPanel>();
    param->target_frame = 19;
    Open(UIID_EventActivity, param);
    Wait(3);
    // This belongs to the first tab, so its showing means that the screen fell back to it.
    EXPECT_TRUE(Shows("FR_CommonPool"));
    PassDays(3000); // after all runs of the calendar
    Wait(2);
    EXPECT_FALSE(Shows("FR_CommonPool"));
}

TEST_F(LimitedEventsJourney, TheHarvestsBoxesAreEarnedAndTraded)
{
    StartAsVeteran();
    Empty(kHarvestBoxes);
    Open(UIID_Event);
    Tap("FR_Event_39_FenShouJi");
    Shot("harvest-tasks");
    Take("每日登录/BT_Get");
    Tap("FR_Event_40_FenShouJiDuiHuan");
    Shot("harvest-exchange");
    Take("两个箱子换强化石/BT_Get");
    // There were none at the start, so the 1 gives the whole sum: the login paid three boxes and
    // the exchange took two. No further trade can be had for what is left.
    EXPECT_EQ(Kit::Owned(kHarvestBoxes), 1);
    EXPECT_EQ(Count("FR_Detail/BT_Get"), 0);
}

TEST_F(LimitedEventsJourney, APosterThatIsTickedOffStaysAway)
{
    StartAsVeteran();
    // If the poster didn't show now, its absence at the end would prove nothing.
    ASSERT_TRUE(UI_EventActivityPop::IsShow());
    Open(UIID_EventActivityPop);
    Tap("BT_Refuse");
    EXPECT_TRUE(Shows("SP_Gou"));
    // The tick has to hold on the next day and after a restart, so it lasts longer than a day or a
    // session.
    MoveClock(TimeSpan::FromSeconds(86400));
    Restart();
    EXPECT_FALSE(UI_EventActivityPop::IsShow());
}

TEST_F(LimitedEventsJourney, APosterWaitsForTheLevelOfItsEvent)
{
    StartAsVeteran({ .day = 59 });
    // The event opens at level 14. 13 has to go first, since afterwards the event's own screen
    // lies on top and not UIID_Main. The level is changed in the client alone.
    for (const int level : { 13, 14 }) {
        PlayerLevel::Instance().Level = level;
        EXPECT_EQ(UI_BasePopAdvertising::IsShow(EEventType::PopAdvertisingWish), level == 14);
        Open(UIID_Wish);
        EXPECT_EQ(Top(), level == 14 ? UIID_Wish : UIID_Main);
    }
}

TEST_F(LimitedEventsJourney, APosterNamesItsEventsEndAndStaysBelowIt)
{
    // Takes the date from the calendar, so the check holds for whichever run is on. An end on 12
    // March has to read "-3月12日5点".
    const auto endsWith = [this](int event) {
        const DateTime end = TableMainActivity::Instance().GetCurEvent(event).end;
        return Read("LB_Time/LB_Time").ends_with(Format("-{0}月{1}日5点", end.Month(), end.Day()));
    };
    StartAsVeteran();
    Open(UIID_EventActivityPop);
    EXPECT_TRUE(endsWith(EEventType::SpecialGifts));
    PassDays(12);
    GoHome();
    Open(UIID_PopAdvertisingForest);
    EXPECT_TRUE(endsWith(EEventType::Zillionaire));
    Tap("BT_GoTo");
    EXPECT_EQ(Top(), UUID_Zillionaire);
    // The poster stayed open beneath the event, so going back finds it again.
    Tap("BT_Back");
    EXPECT_EQ(Top(), UIID_PopAdvertisingForest);
}

TEST_F(LimitedEventsJourney, ARankingStandsForADayAfterItsEndAndPaysEachHisOwnPlace)
{
    constexpr int kDice = EEventType::Zillionaire;
    StartAsVeteran({ .day = 56 }); // the dice board's last
    OtherPlayer ann(*this, "ann"), bob(*this, "bob");
    OnServer([&](Player& him) {
        // Twice Bob's score puts Ann first. Both must then read their own place in the ranking as
        // well as in the letter.
        EventBoards::AddScore(*him.realm.Find(ann.Id()), kDice, 1, 20000);
        EventBoards::AddScore(*him.realm.Find(bob.Id()), kDice, 1, 10000);
    });
    // The next morning, past five: the board has ended, but its ranking still answers.
    SetClock("2027-01-05 10:00");
    const ActionParam inRanking { { "typeId", kDice }, { "subType", 1 }, { "onlyMe", 1 } };
    for (const auto& [player, place] : { std::pair { &ann, 1 }, { &bob, 2 } }) {
        EXPECT_EQ(player->Ask(5036, inRanking)->GetList("mine").at(0).Get<int>("RankId"), place);
        const std::optional<ActionParam> box = player->Ask(2018);
        // The place is copied under its own name, as not every compiler lets a lambda capture a
        // structured binding directly.
        EXPECT_TRUE(std::ranges::any_of(box->GetList(), [place = place](const ActionParam& mail) {
            return mail.Get<std::string>("title") == "活动排名奖励"
                && mail.Get<std::string>("msg").ends_with(ToText(place));
        })) << place;
    }
}

TEST_F(LimitedEventsJourney, ADrawsTicketIsBoughtAndItsRankingPaysByMail)
{
    constexpr int kLimitedHero = 39, kWhistle = 81134;
    StartAsVeteran({ .day = 45 });
    Open(UIID_LimitHeroActivity);
    Tap("BT_GetTimes");
    const int64_t diamonds = Kit::Owned(Kit::kDiamonds), whistles = Kit::Owned(kWhistle);
    Take("用钻石购买/BT_Buy");
    Shot("draw-tasks");
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds - 60);
    EXPECT_EQ(Kit::Owned(kWhistle), whistles + 1);
    EXPECT_EQ(Read("用钻石购买/LB_Progress"), "1/10");
    for (const auto& task : PlayerEvents::Instance().eventActivityData->TaskList) {
        // Changed in the client alone, to get a task that can be claimed and bought at the same
        // time; the event sent below makes the screen take it up.
        task->State = 1;
    }
    EventManager::Instance().SendEvent(EID_UpdateTasks);
    Wait(1);
    EXPECT_TRUE(CanTap("用钻石购买/BT_Get") && CanTap("用钻石购买/BT_Buy"));
    Shot("draw-claim-and-buy");
    // One was bought above, so nine more reach the limit of ten and the last is turned down: 600
    // diamonds in all, not 660.
    for (int times = 1; times <= 10; ++times) { // once too often
        NetManager::CostDiamondTask(EEventType::LimitHeroTask, 60);
    }
    Settle();
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds - 10 * 60);

    OnServer([](Player& him) { EventBoards::AddScore(him, kLimitedHero, 1, 10000); });
    // Most of a year later the letter must still be there and name the event, not just the place.
    PassDays(326);
    GoHome();
    Open(UIID_Mail);
    Tap("活动排名奖励");
    EXPECT_TRUE(Text::Contains(Read("mail_detail/LB_Des"), "限时英雄\n")) << "which event it was";
}
