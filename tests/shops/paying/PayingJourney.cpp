/*
 * Follows a purchase from the diamonds tab over the payment sheet to the balance, and disturbs it
 * on the way. Requests are refused, left unanswered or cut off with the line, and the diamonds
 * must still arrive exactly once. Orders are watched through request 4005, receipts through 4004
 * and vouchers through 3411, with AnswerAgain ending a disturbance of the answers. The other tests
 * deal with gift bags, whose limits come back when the day, week or month renews at five in the
 * morning.
 */
#include "core/player/PlayerVip.h"
#include "core/player/PlayerWallet.h"
#include "engine/host/Phone.h"
#include "platform/PurchaseManager.h"
#include "screens/events/hub/GiftBagsTab.h"
#include "settings/GameDefines.h"
#include "standin/StandIn.h"
#include "standin/shops/paying/Payments.h"
#include "tests/journey/Journey.h"
#include "tests/journey/JourneyRig.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Price.h"

class PayingJourney : public Journey {
protected:
    static constexpr int kFirstPack = 120; // 60, doubled

    // target_frame chooses the page of the hub and subParam the tab within it, so a test lands on
    // its goods without tapping through the hub.
    void OpenBags(int kind)
    {
        auto param = MakePtr<OpenParamEventPanel>();
        param->target_frame = 19;
        param->subParam = kind;
        Open(UIID_Event, param);
    }
    /// Up to the store's sheet. Returns the diamonds that he has.
    int OrderFromTheStore()
    {
        StartAsVeteran();
        // Set before the order is placed, because the callers go on to test the route by store
        // receipt.
        GameDefines::IOS_APPSTORE_OR_GOOGLEPLAY = true;
        OpenBags(GiftBagsTab::kDiamonds);
        Tap("x60/BT_Buy");
        return Diamonds();
    }
    static int Diamonds() { return PlayerWallet::Instance().RmbDiamond; }
};

TEST_F(PayingJourney, AShortageLeadsToDiamondsVipAndNoMoreBadge)
{
    StartAsVeteran();
    const int diamonds = Diamonds(), exp = PlayerVip::Instance().VIPExpNew;
    // Asking for one diamond more than he has is not just a check: it also brings up the offer to
    // get some, which the next tap accepts.
    ASSERT_FALSE(Kit::CanPay({ Kit::kDiamonds, diamonds + 1 }));
    Settle();
    Tap("好呀");
    Tap("Select_Diamond");
    const int badges = Count("FR_First");
    Wait(1);
    Shot("hub-diamonds");
    Tap("x60/BT_Buy");
    EXPECT_EQ(Read("一小撮钻石/LB_Price"), "￥6");
    Shot("pay-sheet");
    Tap("BT_Pay");
    EXPECT_EQ(Diamonds(), diamonds + kFirstPack);
    EXPECT_EQ(PlayerVip::Instance().VIPExpNew, exp + 60);
    EXPECT_EQ(GameDefines::CHARGE_ORDER_ID, "");
    EXPECT_EQ(Count("FR_First"), badges - 1);

    Restart();
    OpenBags(GiftBagsTab::kDiamonds);
    EXPECT_EQ(Count("FR_First"), badges - 1);
    Tap("x60/BT_Buy");
    Tap("BT_Pay");
    // The doubling holds for the first purchase of a pack. The second adds the plain 60, so 180
    // have come in all.
    EXPECT_EQ(Diamonds(), diamonds + kFirstPack + 60);
}

TEST_F(PayingJourney, TheLastOrderCountsAndACancelledOneLosesItsCover)
{
    const int diamonds = OrderFromTheStore();
    // Places the second order 20 seconds after the first. The cover is still up 20 seconds after
    // the second is cancelled, when the first is 40 seconds old, and gone after 12 more. It
    // therefore goes by the newer order.
    Wait(20);
    PurchaseManager::Instance().Purchase(2);
    Settle();
    EXPECT_EQ(Asked(4005), 2);
    EXPECT_EQ(GameDefines::CHARGE_ITEM_ID, 2);
    Tap("支付/BT_Cancel");
    Wait(20);
    EXPECT_TRUE(Shows("FR_Recharging")) << "the older order's wait has ended with it";
    Wait(12);
    EXPECT_FALSE(Shows("FR_Recharging"));

    // An unknown product sends no order: the count is 3 after the next tap, which is the two from
    // before and that tap's own.
    PurchaseManager::Instance().Purchase(424242);
    Refuse(4005);
    Tap("x60/BT_Buy");
    EXPECT_EQ(Asked(4005), 3);
    EXPECT_FALSE(Shows("FR_Recharging"));
    AnswerAgain();
    Tap("x60/BT_Buy");
    Tap("BT_Pay");
    Wait(1);
    EXPECT_EQ(Diamonds(), diamonds + kFirstPack);
    EXPECT_FALSE(Shows("FR_Recharging"));
}

TEST_F(PayingJourney, AReceiptOutlastsALostLineAndCountsOnce)
{
    const int diamonds = OrderFromTheStore();
    std::string receipt;
    Phone::Instance().Listen("GooglePlayPayCallback", [&](const std::string& text) { receipt = text; });
    // The store has taken the money, but the receipt gets no answer. Nothing may be credited twice
    // when the client sends it again.
    Ignore(4004);
    Tap("BT_Pay");
    Wait(1);
    AnswerAgain();
    CutLine();
    Wait(30);
    EXPECT_EQ(Diamonds(), diamonds + kFirstPack);

    // A copy is passed, so that the listener above may assign to receipt while the text is in use.
    Phone::Instance().Receive("GooglePlayPayCallback", std::string(receipt));
    Wait(30);
    // One ignored, one sent again after the line was lost, and one for the repeated callback.
    EXPECT_EQ(Asked(4004), 3);
    EXPECT_EQ(Diamonds(), diamonds + kFirstPack);
}

TEST_F(PayingJourney, AReceiptOutlastsTheProgram)
{
    const int diamonds = OrderFromTheStore();
    Ignore(4004);
    Tap("BT_Pay");
    Wait(1);
    // Answers have to be back before the client restarts, or the receipt that it kept would go
    // unanswered again.
    AnswerAgain();
    Rig().RestartClient();
    EnterGame();
    WaitFor("UI_Get/x120");
    EXPECT_EQ(Diamonds(), diamonds + kFirstPack);
}

TEST_F(PayingJourney, WhatThePublisherDeliversOnALostLineShowsAfterwards)
{
    StartAsVeteran();
    const int diamonds = Diamonds();
    // Cut before the delivery, so that word of it can't reach the client until the line is back.
    CutLine();
    OnServer([](Player& him) { Payments::Deliver(him, 1); });
    Wait(15);
    EXPECT_EQ(Diamonds(), diamonds + kFirstPack);
}

TEST_F(PayingJourney, VouchersAreOfferedInTurnAndAFailedOneSaysSo)
{
    StartAsVeteran();
    const int diamonds = Diamonds();
    OnServer([](Player& him) { Rewards::Give(him, { { 900001, 6 }, { 900002, 6 } }); });
    OpenBags(GiftBagsTab::kDiamonds);
    ASSERT_EQ(Kit::Owned(900001), 6);
    Ignore(3411);
    Tap("x60/BT_Buy");
    Tap("用券");
    // With the line gone the result is unknown, so no failure may be announced. The refusal
    // further down is a definite answer and is announced.
    CutLine();
    Wait(2);
    EXPECT_FALSE(Says("支付没有成功")) << "it may have gone through";
    Refuse(3411);
    Tap("x60/BT_Buy");
    Tap("用券");
    EXPECT_TRUE(Says("支付没有成功"));

    Tap("x60/BT_Buy");
    // Declining the first kind of voucher brings up the second. The ￥6 pack then uses up all six
    // of 900002, while 900001 is untouched even by the two failed attempts.
    Tap("不用");
    Tap("用券");
    EXPECT_EQ(Diamonds(), diamonds + kFirstPack);
    EXPECT_EQ(Kit::Owned(900001), 6);
    EXPECT_EQ(Kit::Owned(900002), 0);
}

TEST_F(PayingJourney, BagsSellOutAndComeBackWithTheirPeriod)
{
    StartAsVeteran({ .clock = "2027-01-05 22:00" });
    OpenBags(GiftBagsTab::kDay);
    Wait(1);
    Shot("hub-bags");
    Tap("Bags/BT_Buy[0]");
    GoHome();
    OpenBags(GiftBagsTab::kWeek);
    Tap("￥30");
    Wait(1);
    Shot("hub-bag-detail");
    Tap("BT_Ok");
    Tap("BT_Pay");
    GoHome();

    OpenBags(GiftBagsTab::kDay);
    EXPECT_EQ(Read("LB_LimitCount[0]"), "0/1");
    // Five in the morning renews the daily bag. The weekly one bought on Tuesday stays sold,
    // because its week goes on until Monday.
    SetClock("2027-01-06 05:00");
    Wait(2);
    EXPECT_EQ(Read("LB_LimitCount[0]"), "1/1");
    Tap("Select_Week");
    EXPECT_FALSE(Shows("￥30")) << "the next of its chain has its place";
    EXPECT_TRUE(Shows("￥68"));
    EXPECT_TRUE(Text::Contains(Read("TimeLabel"), "天"));
    Tap("Select_Month");
    EXPECT_TRUE(Shows("Select_Month/SP_Selected"));
}

TEST(GiftBagRenewal, ComesAtFiveOfTheNextDayMondayOrFirst)
{
    using Tab = GiftBagsTab;
    // The hour of renewal already belongs to the new period: on Monday 4 January at 4 the week
    // ends at 5 that day, but at 5 it ends on the 11th. The last row carries the month from 31
    // January over to 1 February.
    const std::tuple<Tab::Kind, DateTime, DateTime> cases[] = {
        { Tab::kDay, { 2027, 1, 6, 4 }, { 2027, 1, 6, 5 } },
        { Tab::kDay, { 2027, 1, 6, 5 }, { 2027, 1, 7, 5 } },
        { Tab::kWeek, { 2027, 1, 4, 4 }, { 2027, 1, 4, 5 } },
        { Tab::kWeek, { 2027, 1, 4, 5 }, { 2027, 1, 11, 5 } },
        { Tab::kWeek, { 2027, 1, 10, 12 }, { 2027, 1, 11, 5 } },
        { Tab::kMonth, { 2027, 1, 1, 3 }, { 2027, 1, 1, 5 } },
        { Tab::kMonth, { 2027, 1, 31, 12 }, { 2027, 2, 1, 5 } },
    };
    for (const auto& [kind, now, renewal] : cases) {
        EXPECT_EQ(Tab::NextRenewal(kind, now), renewal) << kind;
    }
}

TEST_F(PayingJourney, AServerOutsideTheProgramSellsByReceipt)
{
    StartAsVeteran();
    // A named local, so that it lives until the test ends; a temporary would be gone before the
    // purchase.
    const StandIn ofAPlayingClient; // it serves nothing, since the addresses are known
    const int diamonds = Diamonds();
    OpenBags(GiftBagsTab::kDiamonds);
    Tap("x60/BT_Buy");
    Tap("BT_Pay");
    Wait(1);
    EXPECT_EQ(Diamonds(), diamonds + kFirstPack);
}
