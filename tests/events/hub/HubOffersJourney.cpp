/*
 * Plays a veteran's visits to the hub's tabs and checks what the page, the player's data and the
 * mail show after each purchase. A test opens a tab by its caption, pays through the shared
 * helpers and closes the reward window before it taps on. Code inside OnServer works on the
 * server's player, while Me() reads the client's data, so expectations after a Restart show what
 * the server has kept. The last test needs no journey and checks a plain calculation.
 */
#include "standin/events/funds/BenefitBuyers.h"
#include "tests/events/hub/HubJourney.h"

#include "core/player/SocialRecords.h"
#include "features/events/deals/DailyDiscount.h"
#include "standin/shops/paying/Payments.h"
#include "tables/shops/DailyRechargeTables.h"
#include "ui/kit/Price.h"

TEST_F(HubJourney, AFundIsBoughtOnceAndPaysWhatWasReached)
{
    StartBeforeTheFunds();
    Visit("成长基金");
    EXPECT_FALSE(Shows("FR_Stage"));
    // The first tap is refused, so the same free button must still be there for the second one.
    Refuse(2137);
    Tap("通过1-1关/BT_FreeGet");
    AnswerAgain();
    Tap("通过1-1关/BT_FreeGet");
    Collect();
    Shot("fund");
    Tap("通过1-1关/BT_ContinueNo");
    Wait(1);
    Shot("fund-details");
    EXPECT_TRUE(Says("x440"));
    Pay("FR_Buytip/BT_Buy");
    EXPECT_FALSE(Shows("FR_Offer/BT_Buy"));
    // The fund is his by now, so a second delivery of the same product has to be turned down.
    OnServer([](Player& him) { EXPECT_FALSE(Payments::Deliver(him, 1001)); });

    PassDays(1);
    Restart();
    Visit("成长基金");
    // Read after the free gift of 1-1 has been taken, so the 440 below is what BT_ContinueYes and
    // the seven later rows bring together. It is the same sum that the details promised as x440.
    const int diamonds = Me().RmbDiamond;
    Tap("BT_ContinueYes");
    Collect();
    for (const char* stage : { "1-2", "1-3", "1-4", "1-5", "1-6", "2-1", "2-2" }) {
        Tap(Format("通过{0}关/BT_FreeGet", stage));
        Collect();
    }
    EXPECT_EQ(Me().RmbDiamond, diamonds + 440);
    Shot("fund-done");
    Tap("第2期");
    EXPECT_EQ(Read("FR_Offer/BT_Buy"), "￥68");

    PassDays(1);
    Visit("成长基金");
    EXPECT_FALSE(Shows("FR_Stage")) << "the first period has gone";
    EXPECT_TRUE(Says("通过2-3关"));
}

TEST_F(HubJourney, AFinishedFundStaysForTheDayAndWhileABenefitWaits)
{
    StartBeforeTheFunds();
    Visit("胜者为王");
    Pay("FR_Offer/BT_Buy");
    for (int grade = 1; grade <= 7; ++grade) {
        Tap(Format("段位达到第{0}级/BT_FreeGet", grade));
        Wait(1);
        Shot("fund-rewards");
        Collect();
    }
    // No Restart follows, so the running hub has to notice the new day by itself.
    PassDays(1);
    Wait(2);
    Tap("FR_Detail/FR_Welfare");
    Wait(1);
    Shot("benefits");
    Tap("Bt_Get");
    Wait(1);
    Shot("benefit-taken");
    Collect();
    EXPECT_TRUE(Shows("Scroll View/3/Bt_Got"));
    // All seven grades were collected the day before, so the waiting benefit alone kept the entry.
    // Once that is taken, the entry goes too.
    EXPECT_FALSE(Shows("FR_Event_27_ShengZheWeiWang"));
}

TEST_F(HubJourney, TheWelfareBoxFollowsItsBenefits)
{
    StartAsVeteran();
    Visit("成长基金");
    const std::string before = Read("FR_Detail/FR_Welfare/LB_Num");
    // The page stays open while the server counts one more buyer, so the number has to change
    // without a new Visit.
    OnServer([](Player& him) { CountBenefitBuyer(him, PlayerBenefits::ChengZhangJiJin); });
    Wait(1);
    EXPECT_NE(Read("FR_Detail/FR_Welfare/LB_Num"), before);
}

TEST_F(HubJourney, TowerAndLevelFundsPayOnlyWhatIsReached)
{
    StartBeforeTheFunds(); // twelve floors high
    Visit("试炼基金");
    // Twelve floors reach two rows, that of floor 10 among them; the row of floor 15 shows 12/15
    // instead of a button.
    EXPECT_EQ(Count("BT_FreeGet"), 2);
    EXPECT_EQ(Read("无尽试炼15层/BT_Unfinish"), "12/15");
    Tap("无尽试炼10层/BT_FreeGet");
    Collect();
    Visit("冒险之证");
    Tap("到达10级/BT_FreeGet");
    Collect();
    Shot("level-fund");
    Me().VIPLevelNew = -1; // a level without the right to buy
    // The same button answers differently on two tabs: here the line about the licence level must
    // not appear, while 成长基金 hides its buy button and does show it.
    Visit("冒险之证");
    Tap("FR_Offer/BT_Unfinish");
    EXPECT_FALSE(Says("执照等级再高一点"));
    Visit("成长基金");
    EXPECT_FALSE(Shows("FR_Offer/BT_Buy"));
    Tap("FR_Offer/BT_Unfinish");
    EXPECT_TRUE(Says("执照等级再高一点"));
    Restart();
    EXPECT_EQ(Me().TowerFunds.Get(2), 1);
    EXPECT_EQ(Me().LevelFunds.Get(101), 1);
}

TEST_F(HubJourney, EachContractCountsItsOwnDays)
{
    StartAsVeteran();
    Visit("神兽契约");
    Tap("BT_L");
    Pay("FR_Offer/BT_Buy");
    Tap("BT_FreeGet");
    Collect();
    EXPECT_EQ(Me().BeastAwards.Get(301), 3);
    // The contract behind BT_L has been bought today. A day later its third row stands at 2/3,
    // while the other contract, which a new Visit opens, stands at 1/3, so the two don't share a
    // count.
    EXPECT_EQ(Read("第2天/BT_Unfinish"), "1/2");
    Shot("contracts");
    PassDays(1);
    WaitFor("BT_L/SP_Notice");
    EXPECT_EQ(Read("第3天/BT_Unfinish"), "2/3");
    Visit("神兽契约");
    EXPECT_EQ(Read("FR_Banner/LB_Title"), "神兽福利契约");
    EXPECT_EQ(Read("第3天/BT_Unfinish"), "1/3");
}

TEST_F(HubJourney, MonthCardsPayEachDayAndTogether)
{
    StartAsVeteran();
    OnServer([](Player& him) { EXPECT_FALSE(Payments::Deliver(him, 20018)) << "there is nothing to renew"; });
    Visit("超值月卡");
    EXPECT_FALSE(Shows("FR_Event_24_ShuangYueKa"));
    Pay("FR_ChestVip/BT_Buy");
    Collect();
    Shot("month-card");
    Pay("BT_BuyCut");
    // The second purchase of the small card adds its 30 days to those left instead of replacing
    // them.
    EXPECT_EQ(Read("LB_TimeNum"), "60");
    Visit("双月卡");
    Shot("double-card");
    Tap("BT_Goto");
    Pay("FR_BattleVip/BT_Buy");
    Collect();
    Open(UIID_ThreeCard);
    EXPECT_TRUE(Shows("UI_ThreeCard/FR_Finish")) << "the second small card brings the opener for good";

    const size_t mails = Me().GetMails(false).size();
    PassDays(1);
    Restart();
    // One day has gone from each card: 60 - 1 = 59 and 30 - 1 = 29.
    EXPECT_EQ(Me().VipRest, (std::array { 59, 29 }));
    Visit("双月卡");
    EXPECT_GE(Me().GetMails(false).size(), mails + 2);
    const int diamonds = Me().RmbDiamond;
    Tap("FR_Detail/BT_Get");
    Collect();
    EXPECT_EQ(Me().RmbDiamond, diamonds + 100);
    Tap("BT_FreeGift");
    Collect();
    Tap("BT_FreeGift");
    Tap("BT_Getted");
    // Four taps on the gift buttons since the visit, yet request 2799 may have gone out only
    // twice.
    EXPECT_EQ(Asked(2799), 2);

    // The larger card had 29 days left and ends now, while the small one, with 59, still has 30.
    PassDays(29);
    WaitFor("BT_Goto");
    EXPECT_FALSE(Me().IsBattleVip());
}

TEST_F(HubJourney, AWeekCardBoughtAfterAPackBeginsTomorrow)
{
    StartAsVeteran();
    Visit("每日特惠");
    Shot("daily-packs");
    Tap("FR_Packs/0/BT_Buy");
    Collect();
    Pay("FR_Packs/1/BT_Buy");
    Collect();
    EXPECT_FALSE(Shows("BT_OneKeyBuy"));
    Tap("BT_AllBuy");
    Pay("FR_BuyCard/BT_Okay");
    EXPECT_TRUE(Shows("FR_NextDay"));

    PassDays(1);
    // The card was bought yesterday, after a pack of that day, and still has all its ten days.
    EXPECT_EQ(Read("FR_Get/LB_Tip"), "十日卡还剩10天");
    Tap("FR_Packs/2/BT_Get");
    Collect();
    Tap("FR_Get/BT_Buy");
    Collect();
    EXPECT_EQ(Count("FR_Packs/BT_Finish"), 4);

    // The card's ten days are over, so all packs can be bought in one go again. That finishes
    // three rows, where the card had finished four.
    PassDays(10);
    Pay("BT_OneKeyBuy");
    Collect();
    EXPECT_TRUE(Shows("FR_OnekeyFinish"));
    EXPECT_EQ(Count("FR_Packs/BT_Finish"), 3);
}

TEST_F(HubJourney, NothingPaidForIsLostWhileHeIsAway)
{
    constexpr int kTenDayCard = 90010, kMonthCard = 20025, kFateFund = 550001, kContract = 1007, kSpringPass = 540001,
                  kJadePass = 80004;
    constexpr int kContractSpecial = 81151, kSpringChest = 81134, kJadeSpecial = 81144;
    StartAsVeteran();
    // Adds up one item over all letters of one title; letters with another title count as 0.
    const auto mailed = [](std::string_view title, int item) {
        int sum = 0;
        for (const auto& mail : Me().GetMails(false)) {
            for (const auto& reward : mail->mailRewards) {
                sum += mail->mailTitle == title && reward.itemID == item ? reward.count : 0;
            }
        }
        return sum;
    };
    OnServer([](Player& him) {
        for (const int product : { kTenDayCard, kMonthCard, kFateFund, kContract, kSpringPass, kJadePass }) {
            EXPECT_TRUE(Payments::Deliver(him, product)) << product;
        }
    });
    PassDays(28);
    Restart();
    EXPECT_EQ(mailed("没领的奖励", kContractSpecial), 7);
    EXPECT_EQ(mailed("没领的奖励", kSpringChest), 3);
    EXPECT_EQ(mailed("没领的奖励", kJadeSpecial), 1 + 2 + 3) << "of the levels that he had reached";
    // That is 9000 + 660 = 9660 diamonds. It is a lower bound, as letters of this title may hold
    // more of them.
    EXPECT_GE(mailed("没领的奖励", Kit::kDiamonds), 10 * 900 + 11 * 60) << "of the card and of the fund";
    Open(UIID_Mail);
    Tap("超值月卡");
    EXPECT_TRUE(Says("这几天的月卡奖励都到啦。"));
    Shot("mail-after-a-month");
}

TEST_F(HubJourney, TheOldWeekCardsTabGoesWithTheCard)
{
    StartAsVeteran();
    Visit("特惠周卡");
    EXPECT_EQ(Read("FR_Get/LB_Tip"), "周卡还剩5天");
    Tap("FR_Get/BT_Buy");
    Collect();
    EXPECT_EQ(Count("FR_Packs/BT_Finish"), 4);
    // The card had five days left, so it runs out now and the other tab takes its place.
    PassDays(5);
    WaitFor("FR_Detail_19_JingXuanLiBao");
}

TEST_F(HubJourney, DiscountsOfPastDaysStayAndLaterOnesAreLocked)
{
    StartAsVeteran(); // on the fifth of its seven days
    Visit("每日折扣");
    // On the fifth day only days 6 and 7 are still locked.
    EXPECT_EQ(Count("SP_ButtonLocked"), 2);
    Shot("discount");
    // The rows count from zero: row 6 is the seventh day and row 1 the second, which has passed
    // but still sells.
    Tap("FR_DayList/6");
    EXPECT_TRUE(Says("第7天开放"));
    Tap("FR_DayList/1");
    const int diamonds = Me().RmbDiamond;
    Tap("FR_Goods/BT_Okay");
    Collect();
    EXPECT_EQ(Me().RmbDiamond, diamonds - 30);
    EXPECT_TRUE(Shows("FR_Goods/BT_SellOut"));
    EXPECT_EQ(Read("FR_Goods/LB_Limited/LB_Num"), "4");
    Tap("FR_VipGoods/BT_Okay");
    Tap("算了");
    EXPECT_EQ(Me().RmbDiamond, diamonds - 30);

    PassDays(4); // the next week's second day
    WaitFor("FR_Goods/BT_Okay");
    Wait(2);
    // 5 + 4 = 9 is day 2 of the next week, so 7 - 2 = 5 days are locked.
    EXPECT_EQ(Count("SP_ButtonLocked"), 5);
}

TEST(DailyDiscountStock, FollowsItsCurve)
{
    DataDailyDiscount good;
    good.limit_count = 1000;
    // Each pair holds the share that is left at the end of a stretch and the stretch's minutes.
    // Minute 360 is 300 of 600 minutes into the second one, halfway between 800 and 200, thus 500.
    // At 60 + 600 = 660 the curve is over and 5 are left.
    good.rate_rand = { { 0.8f, 60 }, { 0.2f, 600 } };
    const std::pair<int, int> cases[] = { { 0, 1000 }, { 30, 900 }, { 60, 800 }, { 360, 500 }, { 660, 5 } };
    for (const auto& [minutes, left] : cases) {
        EXPECT_EQ(DailyDiscount::GetPersonCount(good, minutes), left) << minutes;
    }
}
