/*
 * Buys in the festival shop, opens its lucky bag and collects the gift for holding three cards,
 * checking the wallet after each step. Where a test needs a special state, it writes it into the
 * player on the server, and restarts where the client has to load it afresh. The display of
 * rewards covers the screen, so TakeRewards has to clear it before the next tap.
 */
#include "tests/events/festival/FestivalJourney.h"

#include "core/player/PlayerEvents.h"
#include "core/player/PlayerWallet.h"
#include "standin/Rewards.h"
#include "standin/role/HeadFrames.h"
#include "standin/shops/paying/Payments.h"
#include "tests/journey/WhyLit.h"
#include "ui/kit/Price.h"

TEST_F(FestivalJourney, WhoHasTheShopsFrameFromHisLeagueGetsCoinsForIt)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        // He already owns frame 1025 and has spent the 500 coins that earn it, so the award's
        // button has to pay 100 coins in place of a second frame.
        AddHeadFrame(him, 1025, false);
        him.Set("FestivalMoneySumUse", 500);
    });
    Restart();
    Open(UIID_FestivalShop);
    const int coins = PlayerWallet::Instance().festivalMoney;
    Tap("FR_Award/BT_Get");
    Wait(1);
    EXPECT_EQ(PlayerWallet::Instance().festivalMoney, coins + 100);
}

TEST_F(FestivalJourney, TheShopKeepsItsDailyLimitsAndGivesItsFrameOnce)
{
    StartAsVeteran();
    Open(UIID_FestivalShop);
    const int coins = PlayerWallet::Instance().festivalMoney;
    // Opens the purchase with an amount of one and raises it by the given number of taps, so 0
    // buys a single whistle.
    const auto buyWhistles = [this](int more) {
        Tap("云哨/SPS_ItemBg");
        for (int i = 0; i < more; ++i) {
            Tap("FR_Buy/BT_Add");
        }
        Tap("BT_Okay");
    };
    Refuse(2148);
    buyWhistles(0);
    AnswerAgain();
    // The refusal leaves the purchase window open, so confirming again is enough and the whistle
    // needn't be tapped anew.
    Tap("BT_Okay");
    TakeRewards();
    EXPECT_EQ(Read("云哨/LB_Price"), "200"); // the group's next row
    EXPECT_FALSE(Shows("FR_Award/BT_Get"));
    // Three taps would make four whistles, but the amount stops at the two that are left. The
    // first cost 100 and these cost 200 each, so 100 + 2 * 200 = 500 coins are gone, which is also
    // what brings up the award.
    buyWhistles(3); // two are left
    TakeRewards();
    EXPECT_EQ(Read("LB_Money"), ToText(coins - 500));
    // With the daily limit used up, a tap on the goods no longer offers a purchase.
    Tap("云哨/SPS_ItemBg");
    EXPECT_FALSE(Shows("BT_Okay"));

    Tap("FR_Award/BT_Get");
    EXPECT_FALSE(Shows("UI_FestivalShop/FR_Award"));
    OnServer([](Player& him) { EXPECT_TRUE(him.Record("headFrames", "id", 1025)); });
    Restart();
    // Counts the two whistles at 200 and not the first one at 100, which belongs to another row.
    EXPECT_EQ(PlayerEvents::Instance().GetFestivalItemBuyTimes(7), 2);
    // Once the frame is taken the total spent is kept as a negative number, and a restart must not
    // undo that.
    EXPECT_LT(PlayerWallet::Instance().festivalMoneyTotalUse, 0);
    // The daily counts start again at 05:00, so one minute later the purchases are back at 0.
    SetClock("2027-01-05 05:01");
    EXPECT_EQ(PlayerEvents::Instance().GetFestivalItemBuyTimes(7), 0);
}

TEST_F(FestivalJourney, WhoHasNoCoinsFindsSomeInTheFreeBags)
{
    constexpr int kLevelEight = 1290; // from which there is a shop
    StartAsNewcomer();
    // Experience alone lifts the newcomer to the shop's level, and so his purse stays empty.
    OnServer([](Player& him) { Rewards::Give(him, { { Rewards::kExperience, kLevelEight } }); });
    Restart();
    Open(UIID_FestivalShop);
    EXPECT_EQ(Read("LB_Money"), "0");
    Tap("领节日币");
    Tap("UI_Event/免费");
    TakeRewards();
    EXPECT_GE(PlayerWallet::Instance().festivalMoney, 5) << "enough for a skewer of haws";
}

TEST_F(FestivalJourney, ALuckyBagRevealsWhatItHeld)
{
    StartAsVeteran();
    Open(UIID_FestivalShop);
    const int coins = PlayerWallet::Instance().festivalMoney;
    Tap("福袋/SPS_ItemBg");
    Tap("BT_Okay");
    TapAt({ 0, 0 });
    EXPECT_TRUE(Shows("FR_FuGet"));
    // Another screen lies over the bag while its numbers still turn. After the return they must
    // come to rest all the same, on the true amount.
    Open(UIID_Event); // covers the whirl
    Wait(1);
    Tap("BT_Back");
    Wait(3);
    Shot("festival-reveal");
    int shown = 0;
    // Puts the amount together from five labels of one digit each, named by their place. Labels
    // that read 0, 0, 1, 8, 8 from the highest place down give 188; less the bag's price of 88 he
    // would be 100 coins richer.
    for (const int place : { 1, 10, 100, 1000, 10000 }) {
        shown += place * (Read(Format("LB_Num_{0}", place)).at(0) - '0');
    }
    EXPECT_EQ(PlayerWallet::Instance().festivalMoney, coins - 88 + shown);
    TapAt({ 0, 0 });
    EXPECT_FALSE(Shows("FR_FuGet"));
}

TEST_F(FestivalJourney, ThreeCardsEarnTheirGiftOnce)
{
    constexpr int kSmallCard = 20025, kBigCard = 20098;
    StartAsVeteran();
    OnServer([](Player& him) { EXPECT_TRUE(Payments::Deliver(him, kSmallCard) && Payments::Deliver(him, kBigCard)); });
    // The gift becomes due between 1000 and 1001 days. The order matters: the last round leaves
    // the gift ready and the event screen open, and the steps after the loop need both.
    for (const int openerDays : { 1000, 1001 }) {
        OnServer([=](Player& him) { him.Set("RestAutoChestDays", openerDays); });
        Restart();
        Open(UIID_ThreeCard);
        EXPECT_EQ(Count("UI_ThreeCard/BT_Skip"), openerDays == 1000 ? 1 : 0);
        EXPECT_EQ(Shows("UI_ThreeCard/FR_Finish"), openerDays == 1001);
        Open(UIID_Event);
        EXPECT_EQ(Shows("FR_Event_ThreeCard/red_notice_obj"), openerDays == 1001);
        // The button at home must give the three cards as a reason for its light exactly when the
        // gift is due.
        EXPECT_EQ(WhyLit("BT_Event").find("three cards") != std::string::npos, openerDays == 1001);
    }
    Tap("FR_Event_ThreeCard");
    const int64_t diamonds = Kit::Owned(Rewards::kFreeDiamonds);
    Tap("FR_Finish/BT_Get");
    TakeRewards();
    EXPECT_EQ(Kit::Owned(Rewards::kFreeDiamonds), diamonds + 888);
    EXPECT_FALSE(Shows("UI_ThreeCard/FR_Finish"));
}

TEST_F(FestivalJourney, TheGiftForThreeCardsComesByMailOnceACardHasRunOut)
{
    constexpr int kSmallCard = 20025, kBigCard = 20098, kDaysOfCard = 30;
    StartAsVeteran();
    OnServer([](Player& him) {
        for (const int card : { kSmallCard, kSmallCard, kBigCard }) { // the second small one's opener is for good
            EXPECT_TRUE(Payments::Deliver(him, card));
        }
    });
    TakeRewards();
    for (const bool ranOut : { false, true }) {
        // The moves add up: first 29 days, when all cards still run and nothing is sent, then one
        // more, which makes 30 and ends a card.
        MoveClock(TimeSpan::FromSeconds(86400.0 * (ranOut ? 1 : kDaysOfCard - 1)));
        Wait(1);
        OnServer([=](Player& him) { EXPECT_EQ(him.Int("ThreeAwardGet"), ranOut ? 1 : 0); });
    }
    Open(UIID_Mail);
    Tap("没领的奖励");
    EXPECT_TRUE(Says("三卡同享"));
}
