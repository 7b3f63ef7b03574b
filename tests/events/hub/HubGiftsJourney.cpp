/*
 * Collects the daily and one-time gifts of the hub and checks that each is given once, at its time
 * and at its price. A request that must not be sent is proved by Asked, which counts the requests
 * of a kind. Dates are fixed where a count depends on the day of the month, and the game's day
 * turns at 05:00, not at midnight.
 */
#include "tests/events/hub/HubJourney.h"

#include "features/missions/AchievementManager.h"
#include "standin/shops/paying/Payments.h"

TEST_F(HubJourney, SigningRepairingAndTheTotalsGift)
{
    StartAsVeteran({ .clock = "2027-01-08 10:00" }); // five days are signed
    Visit("每日签到");
    Shot("sign-in");
    const int gold = Me().Money;
    Refuse(2022);
    // The cells count from 0, so cell 5 is the sixth day, the first that isn't signed.
    Tap("FR_Days/5/FR_Item_Prefab");
    EXPECT_FALSE(Me().IsSignInToday);
    AnswerAgain();
    Tap("FR_Days/5/FR_Item_Prefab");
    Collect();
    Tap("FR_Total1/FR_Item_Prefab");
    EXPECT_EQ(Asked(2022), 2) << "six days earn no gift yet";
    // Repairs a missed day: six signed days become seven, which earns the first gift for totals.
    Tap("FR_Double");
    Collect();
    Tap("FR_Total1/FR_Item_Prefab");
    Collect();
    EXPECT_TRUE(Shows("FR_Total1/BT_Finish"));
    EXPECT_EQ(Read("LB_signinDays"), "7/31");
    Shot("sign-in-repaired");
    // The second repair makes eight on the 8th, so no missed day is left and the button must go.
    Tap("FR_Double");
    Collect();
    EXPECT_FALSE(Shows("FR_Double")) << "the ninth hasn't come";
    EXPECT_GT(Me().Money, gold);

    Tap("LB_Continue");
    EXPECT_TRUE(Says("到了执照1级"));
    Tap("Fr_OkayCancel/BT_Cancel");
    // Enough for the first licence level that the message asked for; the restart lets the client
    // load it.
    OnServer([](Player& him) { Payments::AddVipExp(him, 60); });
    Restart();
    Visit("每日签到");
    Tap("LB_Continue");
    Collect();
    EXPECT_EQ(Me().VipSignList, std::vector { 103 });

    PassDays(1);
    Tap("FR_Days/8/FR_Item_Prefab");
    Collect();
    PassDays(1);
    Wait(1);
    Tap("FR_Days/9/FR_Item_Prefab"); // its double needs VIP 2
    Collect();
    // Eight days after the repairs, then the 9th and the 10th signed on their own dates. The
    // double for the tenth is out of reach, so the one request for a double is still the earlier
    // one.
    EXPECT_EQ(Me().CurMonthSigninDays, 10);
    EXPECT_EQ(Asked(5053), 1);

    // The new month starts with the game's day at 05:00: the signed days, and the doubles with
    // them, begin again.
    SetClock("2027-02-01 05:00");
    Wait(2);
    EXPECT_EQ(Read("LB_signinDays"), "0/28");
    EXPECT_TRUE(Me().VipSignList.empty());
}

TEST_F(HubJourney, CountsOfAVeteransDaysAgree)
{
    constexpr int kDaysPlayed = 603; // an achievement
    StartAsVeteran({ .clock = "2027-01-28 10:00" });
    // The month's days, the achievement and the running total are separate counts, and each must
    // come to its own number for the same player.
    EXPECT_EQ(Me().CurMonthSigninDays, 25);
    EXPECT_EQ(AchievementManager::Instance().GetAchievementProgress(kDaysPlayed), 40);
    EXPECT_EQ(Me().CumulativeSigninDays, 7);
    Open(UIID_EventPurchaseRebate);
    Tap("FR_Events/登录有礼");
    EXPECT_TRUE(Says("3/3"));
    Shot("veteran-logins");
}

TEST_F(HubJourney, OneTapSignsAndDoublesForAVip)
{
    StartAsVeteran({ .clock = "2027-01-05 10:00" });
    OnServer([](Player& him) { Payments::AddVipExp(him, 60); });
    Restart();
    Visit("每日签到");
    // One tap must do both: the third day is signed, and its double, which the test above collects
    // separately, is taken with it.
    Tap("FR_Days/2/FR_Item_Prefab");
    Collect();
    EXPECT_EQ(Me().CurMonthSigninDays, 3);
    EXPECT_EQ(Me().VipSignList, std::vector { 103 });
}

TEST_F(HubJourney, MealsFollowTheClockAndALateOneCostsAFee)
{
    StartAsVeteran({ .clock = "2027-01-04 16:59" });
    Visit("每日福利");
    // One minute too early, so the tap must send nothing.
    Tap("FR_Second");
    EXPECT_EQ(Asked(2773), 0);
    SetClock("2027-01-04 17:00");
    WaitFor("FR_Second/FR_CanGet");
    Shot("meals");
    const int diamonds = Me().RmbDiamond;
    Tap("FR_Second");
    Collect();
    EXPECT_EQ(Me().RmbDiamond, diamonds);
    // At 02:00 the game's day is still the 4th, so the third meal can be had late, for 10
    // diamonds; the second, eaten in time, was free.
    SetClock("2027-01-05 02:00");
    WaitFor("FR_Third/FR_Retroactive");
    Tap("FR_Third");
    Tap("确定");
    Collect();
    EXPECT_EQ(Me().RmbDiamond, diamonds - 10);
    EXPECT_EQ(Count("FR_Get"), 2);
    Shot("meals-eaten");
    SetClock("2027-01-05 05:00");
    Wait(2);
    // The new day takes back all three meals, the two eaten ones included.
    EXPECT_EQ(Count("FR_Notime"), 3);
}

TEST_F(HubJourney, ChestGradesAndRecruitsAreTakenOnce)
{
    StartAsVeteran();
    Visit("传奇宝箱");
    Shot("legend-chest");
    Tap("FR_Detail/BT_Get");
    Collect();
    Visit("排位新星");
    Tap("FR_Goals/BT_Get");
    Collect();
    Shot("rising-star");
    Visit("累计收集");
    EXPECT_EQ(Count("FR_Goals/BT_Get"), 2) << "what he had before counts";
    // The goal that is taken moves down the list, so after the restart its finished mark is looked
    // for at place 3.
    Tap("FR_Goals/1/BT_Get");
    Collect();
    Shot("recruits");

    Restart();
    Visit("累计收集");
    EXPECT_EQ(Me().TotalChestGetStr, "1,1,0,1");
    EXPECT_TRUE(Shows("FR_Goals/3/BT_Finish")) << "what is taken comes last";
    Visit("排位新星");
    EXPECT_TRUE(Shows("FR_Goals/6/BT_Finish"));
    Visit("传奇宝箱");
    EXPECT_FALSE(Shows("FR_Detail/BT_Get"));
    PassDays(1);
    WaitFor("FR_Detail/BT_Get");
}

TEST_F(HubJourney, ABagThatIsSoldOutKeepsItsCaption)
{
    StartAsVeteran();
    Visit("精选礼包");
    Tap("Bags/0/SP_Bag");
    Collect();
    Shot("hub-bag-taken");
    EXPECT_EQ(Read("Bags/0/LB_LimitCount"), "0/1");
    EXPECT_EQ(Read("Bags/0/BT_Buy"), "免费");
    // The button still says that the bag is free, but a second tap must send no second request.
    Tap("Bags/0/BT_Buy");
    EXPECT_EQ(Asked(2492), 1);
}

TEST_F(HubJourney, ArrowsLeadToNewsAndATabThatEndsGivesWay)
{
    StartAsVeteran();
    Visit("精选礼包");
    Wait(1);
    EXPECT_FALSE(Shows("SP_ArrowUp"));
    EXPECT_TRUE(Shows("SP_ArrowDown/SP_RedNotice"));
    // This tab lies below the visible part of the list at first, and the downward arrow with its
    // red dot is what tells of news there.
    EXPECT_FALSE(CanTap("FR_Event_41_ChuanQiBaoXiang"));
    // Taps until the end of the list, where the arrow goes; the limit of five keeps a stuck arrow
    // from looping forever.
    for (int taps = 0; taps < 5 && Shows("SP_ArrowDown"); ++taps) {
        Tap("SP_ArrowDown");
    }
    EXPECT_FALSE(Shows("SP_ArrowDown"));
    EXPECT_TRUE(CanTap("FR_Event_10_LeiJiZhaoMu"));
    EXPECT_TRUE(Shows("SP_ArrowUp/SP_RedNotice"));

    Tap("FR_Event_8_PaiWeiXinXing");
    // The tab that is open ends with these days, so the hub must turn to another page by itself.
    PassDays(21);
    WaitFor("FR_Detail_19_JingXuanLiBao");
    EXPECT_FALSE(Shows("FR_Event_8_PaiWeiXinXing"));

    Visit("每日折扣");
    PassDays(3000); // after all runs of the calendar
    WaitUntil("the hub's end", [this] { return !Shows("UI_Event"); });
}
