/*
 * Visits the tabs of the rebate screen, claims what payments, spending and logins have earned, and
 * compares the items owned and the lists of claimed rows. Payments mostly come straight from the
 * server through Payments::Deliver, and the clock is set so that daily events begin anew. A claim
 * made with Take must bring a reward window, which has to be closed before the next tap can reach
 * the tab. Where no reward may come, the tests use a plain Tap.
 */
#include "core/player/EventRecords.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "features/events/EventData.h"
#include "standin/shops/paying/Payments.h"
#include "tables/events/Event15Tables.h"
#include "tests/core/TableRows.h"
#include "tests/journey/Journey.h"
#include "ui/kit/Price.h"

class RebatesJourney : public Journey {
protected:
    // Opens the screen anew each time, so that a tab shows the state after the latest claim or
    // payment.
    void Visit(const std::string& tab)
    {
        GoHome();
        Open(UIID_EventPurchaseRebate);
        Tap("FR_Events/" + tab);
    }

    // For buttons that lead to a reward. A refused or locked one would leave it waiting for a
    // window that doesn't come.
    void Take(const std::string& button)
    {
        Tap(button);
        DismissRewards();
    }

    // Loops because one claim can show several reward windows in turn. The pauses let a window
    // open before it is tapped and let the next one appear before the loop looks again.
    void DismissRewards()
    {
        WaitFor("UI_Get");
        while (Shows("UI_Get")) {
            Wait(1);
            Tap("UI_Get/SP_BgMask");
            Wait(0.5f);
        }
    }
};

TEST_F(RebatesJourney, ARebateIsClaimedOnceAndSurvivesARefusalAndARestart)
{
    StartAsVeteran();
    Visit("钻石返利");
    Shot("rebate-diamonds");
    const int64_t gold = Kit::Owned(Kit::kGold);
    Refuse(2713);
    Tap("消耗100钻石/BT_Get");
    AnswerAgain();
    Take("消耗100钻石/BT_Get");
    EXPECT_EQ(Kit::Owned(Kit::kGold), gold + 5000);
    Restart();
    EXPECT_EQ(PlayerPurchases::Instance().rebackDiamondGainList, std::vector { 1 });
}

TEST_F(RebatesJourney, OnePaymentCountsInEveryEventAndTheDailyOnesBeginAnew)
{
    constexpr int kLargestPack = 8;
    StartAsVeteran({ .clock = "2027-01-04 12:00" });
    OnServer([](Player& him) { Payments::Deliver(him, kLargestPack); });
    Restart();
    // The loop variable is a std::string, since "rebate-" + tab wouldn't compile with two
    // character pointers.
    for (const std::string tab : { "每日充值", "天天返利", "每日首充", "动物特典", "单笔充值", "登录有礼" }) {
        Visit(tab);
        Shot("rebate-" + tab);
        Take("FR_Pages/BT_Get");
    }
    EXPECT_EQ(PlayerPurchases::Instance().MeiRiChongZhiGainList.size(), 1u);
    EXPECT_EQ(PlayerPurchases::Instance().TianTianFanLiGainStr.size(), 1u);
    EXPECT_EQ(PlayerPurchases::Instance().bMeiRiShouChongGainToday, 1);
    EXPECT_EQ(PlayerEvents::Instance().Event09HasTakenList().size(), 1u);
    EXPECT_EQ(PlayerPurchases::Instance().OncePurchaseRebateState, 2);
    Visit("每日充值");
    Take("FR_FreeBox/FR_Box");
    EXPECT_FALSE(Shows("FR_FreeBox/FR_Box"));

    SetClock("2027-01-05 13:00");
    Wait(2);
    EXPECT_TRUE(PlayerPurchases::Instance().MeiRiChongZhiGainList.empty());
    EXPECT_EQ(PlayerPurchases::Instance().bMeiRiShouChongGainToday, 0);
    // Unlike the lists above, this progress counts days of paying, so the new day leaves it at 1.
    EXPECT_EQ(PlayerPurchases::Instance().TianTianFanLiProgress, 1);
    EXPECT_TRUE(Shows("FR_FreeBox/FR_Box"));
}

TEST_F(RebatesJourney, TheAnimalSpecialIsAskedForOnce)
{
    StartAsVeteran({ .clock = "2027-01-04 12:00" });
    // The login already asks for it, so the visits are counted from here. Two visits to the tab
    // add a single request.
    const int atLogin = Asked(3404);
    for (const char* tab : { "动物特典", "钻石返利", "动物特典" }) {
        Visit(tab);
    }
    EXPECT_EQ(Asked(3404), atLogin + 1);
}

TEST_F(RebatesJourney, WhatWasEarnedInAnEventThatHasEndedComesByMail)
{
    constexpr int kOfLogins = 80058, kOfDiamondsSpent = 81118;
    StartAsVeteran({ .clock = "2027-01-04 12:00" });
    Visit("登录有礼");
    Take("FR_Pages/BT_Get"); // the first login's
    // Adds up one item over the letters with the title for unclaimed rewards. Letters with other
    // titles are left out, even if they hold the same item.
    const auto mailed = [](int item) {
        int sum = 0;
        for (const auto& mail : PlayerSocial::Instance().GetMails(false)) {
            for (const auto& reward : mail->mailRewards) {
                const bool untaken = mail->mailTitle == "没领的奖励";
                sum += untaken && reward.itemID == item ? reward.count : 0;
            }
        }
        return sum;
    };
    EXPECT_EQ(mailed(kOfLogins), 0);
    // Goes day by day instead of in one leap of 30, so that each day's change is passed on its
    // own.
    for (int day = 0; day < 30; ++day) { // he stays away, and the events begin anew
        MoveClock(TimeSpan::FromSeconds(86400));
    }
    Restart();
    EXPECT_EQ(mailed(kOfLogins), 4 + 6);
    EXPECT_GE(mailed(kOfDiamondsSpent), 2 + 6) << "for 100 and for 300";
}

TEST_F(RebatesJourney, AGiftThatSellsOutUnderItsConfirmationIsNotPaidFor)
{
    constexpr int kGift = 2, kProduct = 1012;
    StartAsVeteran();
    Visit("开服特惠");
    Shot("rebate-opening");
    Take("见面礼/BT_Free");
    Tap("小伙伴礼包/BT_Buy");
    Shot("rebate-confirm");
    // The same gift arrives by another payment while its confirmation is open, which uses up the
    // limit behind the box.
    OnServer([](Player& him) { Payments::Deliver(him, kProduct); });
    // The rewards of that delivery lie over the confirmation and must go before BT_Ok can be
    // tapped.
    DismissRewards();
    Tap("FR_BuyDetail/BT_Ok");
    EXPECT_TRUE(Says("已达限购最大次数"));
    EXPECT_FALSE(Shows("BT_Pay"));
    EXPECT_EQ(EventData::Instance().GetOpenServerBoughtCount(kGift), 1);
}

TEST_F(RebatesJourney, AFundPaysOutTheDaysThatHaveCome)
{
    StartAsVeteran();
    Visit("命运基金");
    Tap("FR_Type_Up/BT_Buy");
    Tap("FR_Buytip/BT_Ok");
    Tap("BT_Pay");
    Wait(2);
    Visit("命运基金");
    Shot("rebate-fund");
    Take("FR_Center/BT_Get");
    // Two payouts are due after the purchase. When both are taken the button is gone, as the later
    // days haven't come.
    Take("FR_Center/BT_Get");
    EXPECT_FALSE(Shows("FR_Center/BT_Get"));
}

TEST_F(RebatesJourney, LanternsAreTradedAndAReminderIsSwitchedOff)
{
    constexpr int kLantern = 80058;
    StartAsVeteran();
    Visit("限时商店");
    Shot("rebate-limit-shop");
    Visit("节日任务");
    Shot("rebate-festival");
    Visit("节日兑换");
    const int64_t lanterns = Kit::Owned(kLantern);
    Take("两盏灯笼换强化石/BT_Get");
    Tap("两盏灯笼换强化石/FR_Hidden");
    Shot("rebate-exchange");
    EXPECT_EQ(Kit::Owned(kLantern), lanterns - 2);
    EXPECT_EQ(Read("两盏灯笼换强化石/LB_Progress"), "1/10");
    // Read after the tap on FR_Hidden, so the row just switched off is no longer among the ticks.
    EXPECT_EQ(Count("SP_OK"), 2);
}

TEST_F(RebatesJourney, DaysOfLoginCountBeyondTheGoalAndOtherTasksDoNot)
{
    StartAsVeteran();
    // Two tasks with the same goal of 5 that differ in their kind, 18 and 6. Both get a progress
    // of 7 below: the login row shows 7/5, the other is held at 5/5.
    LoadText(TableEvent15_Mission::Instance(),
        "651\t65\t18;5\t1\t登录\t\t\t80001,1\t0\t1\tParamCondition,1\n"
        "652\t65\t6;5\t1\t对战\t\t\t80001,1\t0\t5\tParamCondition,1");
    PlayerEvents::Instance().eventActivityData->TaskList
        = { MakePtr<PlayerEvents::TaskData>(651, 65, 7), MakePtr<PlayerEvents::TaskData>(652, 65, 7) };
    Visit("节日任务");
    EXPECT_EQ(Read("登录/LB_Num"), "7/5");
    EXPECT_EQ(Read("对战/LB_Num"), "5/5");
}

TEST_F(RebatesJourney, ALimitShopGivesItsFreeGiftAndSellsUpToTheLimit)
{
    constexpr int kPieces = 50001;
    StartAsVeteran();
    Visit("限时商店");
    Take("FR_Gifts/BT_Free");
    EXPECT_FALSE(Shows("FR_Gifts/BT_Free"));
    const int64_t pieces = Kit::Owned(kPieces);
    Tap("FR_Gifts/grid/0/BT_Buy");
    Tap("FR_BuyDetail/BT_Ok");
    Take("BT_Pay");
    EXPECT_EQ(Kit::Owned(kPieces), pieces + 30);
    // The free gift and the one paid for.
    EXPECT_EQ(Count("BT_Geted"), 2);
    Shot("rebate-limit-shop-bought");
}

TEST_F(RebatesJourney, TwoDaysOfPayingOpenTheFirstChestAndTheTreasureCanBeLookedAt)
{
    StartAsVeteran({ .clock = "2027-01-04 12:00" });
    OnServer([](Player& him) { Payments::Deliver(him, 1); });
    SetClock("2027-01-05 12:00");
    Wait(2);
    OnServer([](Player& him) { Payments::Deliver(him, 1); });
    Restart();
    Visit("每日首充");
    // The second chest isn't earned after two days of paying, so this is a Tap and brings no
    // reward. The list afterwards holds just the 2 of the first chest.
    Tap("ExtraChestParent/1/BT_Chest");
    Take("ExtraChestParent/0/BT_Chest");
    EXPECT_EQ(PlayerPurchases::Instance().MeiRiShouChongBigAwardGainList, std::vector { 2 });
    Visit("单笔充值");
    Tap("BT_Info");
    WaitFor("FR_WeaponView/FR_Att");
    Wait(1);
    Shot("rebate-treasure");
}

TEST_F(RebatesJourney, APaymentCountsAlsoWhenTheLevelForItComesLaterThatDay)
{
    constexpr int kLevel = 10;
    constexpr int kBigCard = 20098;
    StartAsNewcomer({ .clock = "2027-01-04 12:00" });
    // The order is the point: the payment comes while he is below level 10, and the level follows.
    // Set merely stores the level, while Did reports the step from 9 to 10, upon which the earlier
    // payment is counted.
    OnServer([](Player& him) {
        EXPECT_TRUE(Payments::Deliver(him, kBigCard)) << "it is offered to everybody";
        him.Set("level", kLevel);
        him.Did(Deeds::kLevelGained, kLevel - 1, kLevel);
    });
    Wait(1);
    EXPECT_EQ(PlayerPurchases::Instance().TianTianFanLiProgress, 1);
    EXPECT_EQ(PlayerPurchases::Instance().MeiRiShouChongProgress, 1);
}
