/*
 * Draws prizes through the screens of the wish pool, the star wheel and the lucky chest's ring. A
 * draw goes out as one request, a light or wheel runs, and the prizes then appear in UI_Get, which
 * DismissRewards has to put away before the next step. Tests tap again or leave while the light
 * runs, since the prize is already settled by then. Clock jumps matter for the star wheel, where
 * tickets are earned at the weekend and used from Monday. One test leaves the screens aside and
 * asks the server for seven extra players.
 */
#include "core/player/PlayerBag.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerWallet.h"
#include "engine/widget/Tween.h"
#include "features/events/WishManager.h"
#include "features/events/wheel/LuckyChest.h"
#include "screens/account/UI_Get.h"
#include "screens/events/wheel/DrawPrizes.h"
#include "standin/Realm.h"
#include "standin/Rewards.h"
#include "tests/journey/OtherPlayer.h"
#include "tests/journey/tour/TourHint.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Price.h"
#include "util/text/ServerText.h"

// The ring can't be left while its light runs, and the tour doesn't wait for that.
const TourHint kLuckyChestHint(UIID_LuckyChest, { .day = 59, .meant = { "No tap closes" } });
const TourHint kWishHint(UIID_Wish, { .day = 59 });
const TourHint kStarHint(UIID_EventZhanXing, { .day = 66 });

class DrawsJourney : public Journey {
protected:
    // Waits for the prizes, which come after the running light, and then taps them away. It loops
    // because one draw may show several displays in a row, and it fails if none comes at all.
    void DismissRewards()
    {
        WaitFor("UI_Get", 20);
        while (Shows("UI_Get")) {
            Wait(1);
            Tap("UI_Get/SP_BgMask");
            Wait(0.5f);
        }
    }

    void OpenWishTab(int tab)
    {
        const auto param = MakePtr<OpenParamEventPanel>();
        param->target_frame = tab;
        Open(UIID_Wish, param);
        Wait(2);
    }

    // Chooses the second prize for the big slot and accepts what the chooser proposes for the
    // slots after it. BT_Next vanishes at the last slot, which ends the loop. The target list of
    // the first test therefore starts with 2 and goes on with ones.
    void FillPool()
    {
        Tap("BT_BigAward/Sprite");
        Tap("FR_Select/grid/1/FR_Item");
        Shot("wish-chooser");
        while (Shows("BT_Next")) {
            Tap("BT_Next");
        }
        Tap("BT_OK");
    }
};

TEST_F(DrawsJourney, ThePoolIsFilledAndDrawnFromTenTimes)
{
    StartAsVeteran({ .day = 59 });
    OpenWishTab(0);
    Shot("wish-empty");
    Tap("FR_Grid_8/BT_Gird");
    Tap("BT_OK"); // the seven others come back from the server as zeros
    Tap("BT_Ten/Sprite");
    EXPECT_TRUE(Says("神兵锻造池未满"));
    FillPool();

    // Counted before the refused draw. The check for coins - 10 further down thus shows that the
    // refusal cost nothing and that the tap which skips the light didn't pay again.
    const int coins = PlayerBag::Instance().CatCoin();
    Refuse(4007);
    Tap("BT_Ten/Sprite");
    AnswerAgain();
    Tap("BT_Ten/Sprite");
    Wait(0.3f);
    Shot("wish-running");
    EXPECT_FALSE(Shows("UI_Get"));
    Tap("BT_Ten/Sprite"); // only skips the light
    EXPECT_TRUE(Shows("UI_Get"));
    EXPECT_EQ(PlayerBag::Instance().CatCoin(), coins - 10);
    EXPECT_EQ(WishManager::Instance().ResultAwards.size(), 10u);
    DismissRewards();

    EXPECT_TRUE(Shows("FR_Buttons/BT_Wish/red_notice_obj"));
    Tap("FR_Award/FR_Item_1");
    DismissRewards();
    EXPECT_FALSE(Shows("FR_Buttons/BT_Wish/red_notice_obj"));
    // How many draws it takes is up to chance, so the test draws until a second big prize is on
    // the list.
    while (PlayerEvents::Instance().WishBigAwardList.size() < 2) {
        Tap("BT_Ten/Sprite");
        DismissRewards();
    }
    Restart();
    OpenWishTab(0);
    Shot("wish-pool");
    // Read after a restart, so the choices must have been stored by the server.
    EXPECT_EQ(PlayerEvents::Instance().WishTargetList, (std::vector { 2, 1, 1, 1, 1, 1, 1, 1 }));
    EXPECT_TRUE(Shows("FR_Item_1/SP_Got"));
    EXPECT_TRUE(Shows("FR_TV/LB_Award"));
}

TEST_F(DrawsJourney, LeavingInTheMiddleOfADrawShowsItsPrize)
{
    StartAsVeteran({ .day = 59 });
    OpenWishTab(0);
    FillPool();
    Tap("BT_One/Sprite");
    // Going back cuts the light short. The prize has been drawn and must be shown before the
    // screen is left.
    Tap("BT_Back/SP_BackIcon"); // while the light runs
    EXPECT_TRUE(Shows("UI_Get"));
}

TEST_F(DrawsJourney, ATaskEarnsCatCoinsAndAStepOfTheBar)
{
    StartAsVeteran({ .day = 59 });
    OnServer([](Player& him) {
        him.Did(Deeds::kDuelWon, 5);
        him.Did(Deeds::kDuelFought, 7);
    });
    Wait(1);
    Tap("BT_Wish");
    EXPECT_TRUE(Shows("FR_Mission")); // the first tab with something to fetch
    Shot("wish-tasks");
    const int coins = PlayerBag::Instance().CatCoin();
    Tap("Grid/0/BT_Get");
    DismissRewards();
    EXPECT_EQ(PlayerBag::Instance().CatCoin(), coins + 2);
    // The bar has reached its first step only, so the tap on the second must bring nothing.
    // HasAward counts from zero: 0 is FR_Item_1, 1 is FR_Item_2.
    Tap("FR_Award/FR_Item_2");
    Tap("FR_Award/FR_Item_1");
    DismissRewards();
    EXPECT_TRUE(WishManager::HasAward(0));
    EXPECT_FALSE(WishManager::HasAward(1));
    EXPECT_FALSE(WishManager::EnableWishTaskPickUpRewards());
}

TEST_F(DrawsJourney, PacksBringWhatWasChosen)
{
    StartAsVeteran({ .day = 59 });
    OpenWishTab(2);
    Tap("SP_Box");
    DismissRewards();
    EXPECT_TRUE(Shows("SP_BoxOpen"));

    Tap("Grid/0/BT_Buy");
    // Without a chosen prize the purchase must stop on the client, before a request is sent.
    EXPECT_EQ(Asked(4010), 0);
    Tap("Grid/0/FR_Grid_2/BT_Gird");
    Tap("BT_OK");
    Tap("Grid/0/BT_Buy");
    DismissRewards();
    EXPECT_TRUE(Shows("Grid/0/BT_Sellout"));

    const int64_t stones = Kit::Owned(81118);
    Tap("Grid/1/FR_Grid_2/BT_Gird");
    Tap("BT_Next");
    Tap("FR_Select/grid/1/FR_Item");
    Tap("BT_OK"); // the last slot leaves no choice
    Shot("wish-packs");
    Tap("Grid/1/BT_Buy");
    Tap("BT_Pay");
    DismissRewards();
    EXPECT_EQ(Kit::Owned(81118), stones + 10);
    // One of two purchases is used up. The first pack was sold out after a single one.
    EXPECT_EQ(Read("Grid/1/BT_Buy"), "6元(1/2)");

    // A day later the free box is closed again and the sold-out pack is back on sale.
    MoveClock(TimeSpan::FromSeconds(24 * 3600));
    Wait(2);
    EXPECT_TRUE(Shows("SP_Box"));
    EXPECT_FALSE(Shows("BT_Sellout"));
}

TEST_F(DrawsJourney, TheWeekendsTicketsTurnTheStarWheelOnMonday)
{
    StartAsVeteran({ .clock = "2027-01-03 10:00", .day = 64 });
    Tap("BT_Star");
    Shot("star-weekend");
    Tap("FR_Award/SP_Award[4]"); // any of them takes the next
    Tap("FR_Award/SP_Award[4]");
    EXPECT_EQ(Read("FR_UseUp"), "占星券：3");
    // It is still Sunday, so the tickets exist but the wheel refuses to turn.
    Tap("BT_Lottery/Sprite");
    EXPECT_TRUE(Says("周一才出来"));

    SetClock("2027-01-04 05:01");
    Wait(2);
    Tap("BT_Lottery/Sprite");
    Wait(0.4f);
    Shot("star-turning");
    const Ints first = PlayerEvents::Instance().ZhanXingExitsItems;
    Tap("BT_Lottery/Sprite"); // it turns on to the second ticket's prize
    WaitFor("UI_Get");
    ASSERT_EQ(PlayerEvents::Instance().ZhanXingExitsItems.size(), 2u);
    Ints second = PlayerEvents::Instance().ZhanXingExitsItems;
    // Removing the first item leaves the one drawn second, wherever the list has put it. Items
    // start at 11 and a place takes 45 degrees: item 13 is place 2, so the circle must stand at
    // -90 or 270.
    std::erase(second, first.at(0));
    const int place = second.at(0) - 11;
    // The remainder is the distance to the nearest full turn, so an angle of 360 counts as 0.
    EXPECT_NEAR(std::remainder(At("SP_Circle/SP_Circle").Angle() + 45.f * static_cast<float>(place), 360.f), 0, 0.01);
    DismissRewards();
    // Two of the eight places are drawn and six remain; the third draw below leaves five.
    EXPECT_EQ(Count("FR_RewardPool/Award"), 6);

    bool closed = false;
    Tap("BT_Lottery/Sprite");
    // Another reward opens while the wheel still turns. When the wheel's own prize arrives it must
    // not replace the callback set here.
    UI_Get::Instance()->ShowReward(Kit::kGold, 1);
    UI_Get::Instance()->SetOnClose([&] { closed = true; });
    Wait(5);
    DismissRewards();
    EXPECT_TRUE(closed) << "another reward's display keeps its own end";
    EXPECT_EQ(Count("FR_RewardPool/Award"), 5);
    Tap("BT_Preview");
    Shot("star-preview");
    EXPECT_EQ(Count("BT_finish"), 3);

    SetClock("2027-01-05 05:01");
    Wait(1);
    EXPECT_EQ(Top(), UIID_Main);
    SetClock("2027-01-09 05:01");
    Wait(1);
    // Tickets and coins of the week before are void by now. Their sum is checked, so neither may
    // be left over.
    EXPECT_EQ(PlayerEvents::Instance().ZhanXingTickets + PlayerWallet::Instance().MissionCoins, 0);
}

TEST_F(DrawsJourney, TheStarWheelTurnsOnTheMorningOnWhichItsEventEnds)
{
    StartAsVeteran({ .clock = "2027-01-03 10:00", .day = 70 }); // he registered on a Monday
    SetClock("2027-01-04 05:01");
    Tap("BT_Star");
    Tap("BT_Lottery/Sprite");
    WaitFor("UI_Get");
    EXPECT_EQ(PlayerEvents::Instance().ZhanXingTickets, 1);
}

/// The event lasts a week from the weekday on which he registered; the wheel goes by the days of the calendar.
TEST_F(DrawsJourney, NoTicketOfTheStarWheelIsLostWhateverDayOneRegisteredOn)
{
    enum { kInfo, kEarn, kDraw };
    const auto ask = [](OtherPlayer& player, int function) { return player.Ask(3409, { { "v_1", function } }); };
    const auto pass = [this](int days) { MoveClock(TimeSpan::FromSeconds(days * 86400)); };
    const auto doMissions = [this] { // worth 100 coins
        OnServer([](Player& him) {
            // The deeds are booked for everyone in the realm, with an amount of zero for invented
            // players.
            for (Player& each : him.realm.Players()) {
                each.Did(Deeds::kMissionDone, each.IsInvented() ? 0 : 5);
            }
        });
    };
    StartAsVeteran({ .clock = "2027-01-04 10:00", .day = 20 }); // the event begins on the 29th
    std::vector<std::unique_ptr<OtherPlayer>> players;
    // Seven players registered one day apart cover the seven weekdays on which an event can begin.
    for (int day = 0; day < 7; ++day) {
        players.push_back(std::make_unique<OtherPlayer>(*this, ToText(day)));
        pass(1);
    }
    std::vector<std::vector<size_t>> drawn;
    // The clock stands on Monday the 11th, so five days lead to Saturday the 16th. A round takes
    // two days of missions, draws on Monday and looks on Friday; the step of the loop then reaches
    // the next Saturday.
    for (pass(5); drawn.size() < 2; pass(1)) { // a Saturday
        doMissions();
        pass(1);
        doMissions();
        pass(1);
        for (const auto& player : players) {
            // The coins must be turned into tickets before the draw. A single draw request uses up
            // what there is, since up to five numbers are found afterwards.
            ask(*player, kEarn);
            ask(*player, kDraw);
        }
        pass(4); // he comes back on Friday
        std::vector<size_t>& count = drawn.emplace_back();
        for (const auto& player : players) {
            count.push_back(ServerText::Numbers(ask(*player, kInfo)->Get<std::string>("drawn")).size());
        }
    }
    // The event of the fifth has a Sunday first and a Saturday last.
    EXPECT_EQ(drawn[0], (std::vector<size_t> { 5, 5, 5, 5, 2, 0, 0 }));
    // Who got nothing from the first weekend gets five from the second. The fifth player has one
    // weekend day in each event and gets two both times.
    EXPECT_EQ(drawn[1], (std::vector<size_t> { 0, 0, 0, 0, 2, 5, 5 }));
}

TEST_F(DrawsJourney, TheRingStopsOnWhatWasDrawn)
{
    StartAsVeteran({ .day = 59 });
    // With 40 medals five draws are too dear, which leads to the shop. With full luck the next
    // draw has to hit the first item and put the luck back to 0.
    OnServer([](Player& him) { him.SetAll({ { "medal", 40 }, { "LuckChestCounts", LuckyChest::kFullLuck } }); });
    Restart();
    Open(UIID_Wish);
    Tap("BT_LuckyChest");
    Tap("BT_Start_5/SP_Button");
    Tap("好呀");
    Tap("FR_Select_1/BT_Buy");
    Tap("FR_Select_1/BT_Buy"); // sold out
    Shot("ring-buy");
    // The second tap on the sold-out offer bought nothing: 40 and one pack of 20 make 60.
    EXPECT_EQ(PlayerWallet::Instance().Medal, 60);
    TapAt({ -600, 0 });

    Tap("BT_Start_1/SP_Button");
    Wait(0.5f);
    Shot("ring-running");
    Tap("BT_Start_1/SP_Button");
    WaitFor("UI_Get", 20);
    EXPECT_TRUE(Shows("Item_1/SP_Choose"));
    // The second tap on the button fell into the running light and must not have asked for another
    // draw.
    EXPECT_EQ(Asked(2146), 1);
    DismissRewards();
    EXPECT_EQ(Read("LB_LuckPoint"), "0");

    Tap("BT_Start_5/SP_Button");
    EXPECT_EQ(At("Item_1/SP_Choose").Get<TweenAlpha>()->Value(), 1) << "the light is bright where it has won, too";
    DismissRewards();
    EXPECT_EQ(PlayerWallet::Instance().Medal, 5);
    Shot("ring");
    Tap("BT_Start_1/SP_Button"); // too dear now
    Tap("好呀");
    TapAt({ -600, 0 });
    Wait(0.5f);
    TapAt({ -600, 0 });
    Wait(1);
    EXPECT_EQ(Top(), UIID_Wish);
}

TEST_F(DrawsJourney, PrizesThatComeWhileTheLastOnesArePutAwayShowToo)
{
    constexpr int kDiamonds = 80004;
    StartAsVeteran();
    ShowDrawPrizes({ { kDiamonds, 1 } });
    WaitFor("UI_Get");
    Wait(1);
    // The first display is on its way out when the second prizes arrive, and its closing must not
    // swallow them.
    UI_Get::Instance()->ClickedOkay();
    ShowDrawPrizes({ { kDiamonds, 2 } });
    Wait(1);
    EXPECT_TRUE(Shows("UI_Get"));
}
