/*
 * Plays through three markets on the screen: the exchange where players sell toys, the pets' shop
 * and the bone market. Tests note what the player owns, tap through a trade and compare the bag
 * and the gold afterwards, often with the total that the screen showed. Refuse and AnswerAgain
 * bracket the steps in which the server turns a request down, and OtherPlayer sends requests as
 * somebody else. Several tests move the clock, because listings expire, purchases rest and the
 * bone market changes with the date.
 */
#include "core/player/GoodData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerProfile.h"
#include "core/player/SocialRecords.h"
#include "engine/widget/Label.h"
#include "features/shops/BonemarketManager.h"
#include "features/shops/BourseManager.h"
#include "net/requests/CollectionRequests.h"
#include "net/services/UserPetsShopProxy.h"
#include "standin/Player.h"
#include "tests/journey/Journey.h"
#include "tests/journey/OtherPlayer.h"
#include "ui/kit/Price.h"

class MarketsJourney : public Journey {
protected:
    static constexpr int kBall = 85021, kBone = 81115;
    // The bone market lets the player either buy or sell, depending on the date. The tests count
    // on 6 January being a buying day and on 7 and 9 January being selling days, so these dates
    // can't be moved freely.
    static constexpr auto kBuyingDay = "2027-01-06 12:00", kSellingDay = "2027-01-07 12:00";

    static int64_t Gold() { return Kit::Owned(Kit::kGold); }
    static auto OwnListings()
    {
        return BourseManager::Instance().GetSwopInfoListByUserId(PlayerProfile::Instance().ID);
    }

    // Needs the exchange to be open and balls in the bag, and puts up a lot of ten. Each tap moves
    // the price by a step: two on BT_Dearer end at 240 a ball, six on BT_Cheaper at 100.
    void OfferBalls(const char* priceButton, int taps)
    {
        Tap("BT_SalePage");
        Tap("FR_Package/铃铛球");
        for (int i = 0; i < taps; ++i) {
            Tap(priceButton);
        }
        Shot("market-put-up");
        Tap("BT_Put");
    }
};

TEST_F(MarketsJourney, AToyIsListedOutlastsItsTimeAndIsTakenBack)
{
    StartAsVeteran();
    const int64_t balls = Kit::Owned(kBall);
    Open(UIID_ExchangeShop);
    OfferBalls("BT_Dearer", 2);
    Tap("FR_Booth/铃铛球");
    Shot("market-listed");
    Tap("BT_TakeBack"); // while it is still on sale
    EXPECT_EQ(Kit::Owned(kBall), balls);
    OfferBalls("BT_Dearer", 2);
    // The size is asserted because the next lines read the first listing, which would not exist if
    // putting it up had failed.
    ASSERT_EQ(OwnListings().size(), 1u);
    EXPECT_EQ(OwnListings()[0].onePrice, 240);
    // The ten balls leave the bag as soon as they are listed, not when they are sold.
    EXPECT_EQ(Kit::Owned(kBall), balls - 10);
    OtherPlayer bob(*this, "bob");
    const ActionParam takeBack { { "type", 2 }, { "itemUId", ToText(OwnListings()[0].uid) }, { "itemId", kBall } };
    EXPECT_FALSE(bob.Ask(2415, takeBack)) << "they aren't his";

    // Far past the end of the listing. It must still lie in the booth after a restart, now with
    // BT_ResetBuy, until the player takes it out.
    SetClock("2027-03-01 12:00");
    Restart();
    Open(UIID_ExchangeShop);
    Tap("BT_SalePage");
    Shot("market-stall");
    Tap("FR_Booth/铃铛球");
    EXPECT_TRUE(Shows("BT_ResetBuy"));
    Tap("BT_Out");
    EXPECT_TRUE(OwnListings().empty());
    EXPECT_EQ(Kit::Owned(kBall), balls);
}

TEST_F(MarketsJourney, AnExpiredListingIsOfferedAgainAndFoundByItsName)
{
    StartAsVeteran();
    Open(UIID_ExchangeShop);
    OfferBalls("BT_Dearer", 2);
    SetClock("2027-03-01 12:00");
    Restart();
    Open(UIID_ExchangeShop);
    Tap("BT_SalePage");
    Tap("FR_Booth/铃铛球");
    Tap("BT_Dearer");
    Tap("BT_ResetBuy");
    ASSERT_EQ(OwnListings().size(), 1u);
    EXPECT_TRUE(OwnListings()[0].IsOnSale());
    // One tap adds a tenth to the old price: 240 + 24 = 264.
    EXPECT_EQ(OwnListings()[0].onePrice, 264);

    Tap("BT_BuyPage");
    Type("LB_Search", "铃铛");
    Tap("BT_Search");
    // The search for a part of the name must hide goods that don't contain it.
    EXPECT_FALSE(Shows("FR_Goods/毛线球"));
    Tap("FR_Goods/264");
    EXPECT_TRUE(Says("这是您自己的商品哦"));
}

TEST_F(MarketsJourney, AtTheLowestPriceGoodsSellAtOnce)
{
    StartAsVeteran();
    const int64_t gold = Gold();
    Open(UIID_ExchangeShop);
    // Request 2415 puts goods up as well as taking them back. While it is refused the booth has to
    // stay empty, and afterwards the same taps must work without reopening the screen.
    Refuse(2415);
    OfferBalls("BT_Cheaper", 6);
    EXPECT_FALSE(Shows("FR_Booth/铃铛球"));
    AnswerAgain();
    OfferBalls("BT_Cheaper", 6);
    EXPECT_TRUE(Shows("FR_Booth/铃铛球")) << "it lies there for a second";
    EXPECT_TRUE(OwnListings().empty());
    // Ten balls at 100 each are paid at once, although the booth still shows them.
    EXPECT_EQ(Gold(), gold + 10 * 100);
}

TEST_F(MarketsJourney, AnotherPlayersToyCostsWhatIsShownAlsoAfterARefusal)
{
    StartAsVeteran();
    const int64_t gold = Gold(), balls = Kit::Owned(kBall);
    Open(UIID_ExchangeShop);
    Tap("BT_Kind_1");
    Shot("market-goods");
    Refuse(2416);
    Tap("FR_Goods/铃铛球");
    Tap("FR_Details/BT_Buy");
    EXPECT_EQ(Gold(), gold);
    AnswerAgain();
    Tap("FR_Goods/铃铛球");
    Tap("FR_Details/BT_Add");
    Shot("market-buy");
    // The total is read from the screen, so the check below ties what the player saw to the gold
    // that is taken.
    const int total = std::stoi(Read("FR_Total/LB_Num"));
    Tap("FR_Details/BT_Buy");
    EXPECT_EQ(Gold(), gold - total);
    EXPECT_EQ(Kit::Owned(kBall), balls + 2);
}

TEST_F(MarketsJourney, APriceIsRedOnlyUntilHeCanPayIt)
{
    StartAsVeteran();
    // The gold is emptied on the server, and the restart lets the game pick that up.
    OnServer([](Player& him) { him.Set("money_info", 0); });
    Restart();
    Open(UIID_ExchangeShop);
    // A coloured price begins with a tag in square brackets, a plain one doesn't.
    const auto isRed = [this] { return At("FR_Goods/[0]/LB_Price").Get<Label>()->Text().starts_with('['); };
    EXPECT_TRUE(isRed());
    Tap("5SP_Banana/BT_how");
    Tap("FR_One/BT_Okay"); // some are free
    EXPECT_GT(Gold(), 0);
    // The screen has stayed open, so the label itself must follow the new amount of gold.
    EXPECT_FALSE(isRed());
}

TEST_F(MarketsJourney, APurchaseRestsBeforeItIsSoldAgain)
{
    StartAsVeteran({ .clock = kBuyingDay });
    const int64_t balls = Kit::Owned(kBall);
    Open(UIID_ExchangeShop);
    Tap("BT_Kind_1");
    Tap("FR_Goods/铃铛球");
    Tap("FR_Details/BT_Buy");
    Restart();
    EXPECT_EQ(Kit::Owned(kBall), balls + 1);
    const auto& goods = PlayerBag::Instance().goodList;
    // Only a ball from the market has a buyTime above 0, which tells it from those the player had
    // before.
    const auto bought = std::ranges::find_if(goods, [](const auto& good) { return good->buyTime > 0; });
    ASSERT_NE(bought, goods.end());
    // Sends the offer directly instead of through the screen, so it is the server that must refuse
    // it. The ball has to remain in the bag.
    NetManager::RequestDealWithSwopItem(1, 0, kBall, 1, 240, (*bought)->buyTime);
    Wait(1);
    EXPECT_EQ(Kit::Owned(kBall), balls + 1);
    // Two hours and five minutes after the purchase the rest is over.
    SetClock("2027-01-06 14:05");
    Open(UIID_ExchangeShop);
    Tap("BT_SalePage");
    Tap("FR_Package/X1/LB_Name"); // beside the others, which were never on the market
    Tap("BT_Put");
    EXPECT_EQ(Kit::Owned(kBall), balls);
}

TEST_F(MarketsJourney, WhatDoesNotFitIntoTheBagComesByLetter)
{
    StartAsVeteran();
    // Without any room in the bag, the purchase still costs gold but the ball doesn't arrive
    // there.
    OnServer([](Player& him) { him.Set("OwnMaterialGrid", 0); });
    Restart();
    const int64_t gold = Gold(), balls = Kit::Owned(kBall);
    Open(UIID_ExchangeShop);
    Tap("BT_Kind_1");
    Tap("BT_Kind_1");
    EXPECT_FALSE(Shows("FR_Items/BT_Prefab")) << "a second tap folds the kind's items";
    Tap("FR_Goods/铃铛球");
    Tap("FR_Details/BT_Buy");
    EXPECT_LT(Gold(), gold);
    EXPECT_EQ(Kit::Owned(kBall), balls);
    GoHome();
    Tap("BT_Mail");
    EXPECT_TRUE(Says("背包满了"));
}

TEST_F(MarketsJourney, NothingIsCheaperThanWhatTheInventedPayForIt)
{
    constexpr int kPaid = 200; // for a ball
    StartAsVeteran();
    Open(UIID_ExchangeShop);
    const auto balls = BourseManager::Instance().GetSwopListByName("铃铛球");
    // The number is checked too, because all_of would also pass on an empty list.
    EXPECT_EQ(balls.size(), 3u);
    // A ball on offer for less than 200 could be bought and sold on at a profit.
    EXPECT_TRUE(std::ranges::all_of(balls, [](const auto& listing) { return listing.onePrice >= kPaid; }));
}

TEST_F(MarketsJourney, WhatAnotherHasBoughtOfAPartnersBonesIsGoneForEverybody)
{
    StartAsVeteran({ .clock = kBuyingDay });
    Open(UIID_BoneMarket);
    const auto partner = BonemarketManager::Instance().friendTempList.at(1);
    const int stock = partner->boneSurplusCount;
    OtherPlayer bob(*this, "bob");
    ASSERT_TRUE(bob.Ask(2477, { { "userId", partner->id }, { "count", 1 } }));
    // Reads the partner fetched before the other player's purchase: the new stock must reach that
    // same object without the market being opened again.
    EXPECT_EQ(partner->boneSurplusCount, stock - 1);
}

TEST_F(MarketsJourney, GoodsForPetsCostHair)
{
    constexpr int kHair = 80053;
    StartAsVeteran();
    Open(UIID_ExchangeShop);
    Tap("BT_PetsShop");
    Shot("pets-shop");
    // BoughtCount runs downwards here: it holds what can still be bought and ends at 0.
    const int left = UserPetsShopProxy::Items().at(0).BoughtCount;
    const int64_t hair = Kit::Owned(kHair);
    Tap("FR_Center/grid/0/BT_Buy");
    // Asking for 99 must buy whatever is left, and the total shown must be the price of just that.
    Type("FR_LeftPut/LB_Input", "99");
    Shot("pets-shop-count");
    const int total = std::stoi(Read("FR_LeftPut/FR_Total/LB_Num"));
    Tap("FR_LeftPut/BT_Buy");
    EXPECT_GT(left, 1);
    EXPECT_EQ(UserPetsShopProxy::Items().at(0).BoughtCount, 0);
    EXPECT_EQ(Kit::Owned(kHair), hair - total);

    Tap("UI_Get/SP_BgMask");
    Tap("FR_Center/grid/1/BT_Buy");
    EXPECT_TRUE(Shows("FR_LeftPut"));
    std::vector<UserPetsShopItem> others = UserPetsShopProxy::Items();
    others.erase(others.begin());
    UserPetsShopProxy::SetItems(others); // as at five o'clock
    // The window was open on goods of the old list, so it must close when a new list replaces
    // them.
    EXPECT_FALSE(Shows("FR_LeftPut"));
}

TEST_F(MarketsJourney, BonesAreBoughtOnOneDayAndSoldOnTheNext)
{
    StartAsVeteran({ .clock = kBuyingDay });
    Open(UIID_BoneMarket);
    Wait(2);
    Shot("bones-greeting");
    Tap("BT_Okay");
    // On any other kind of day the purchase below would make no sense, so the test stops here.
    ASSERT_EQ(BonemarketManager::Instance().boneType, BonemarketManager::Buyer);
    EXPECT_GT(BonemarketManager::Instance().boneAveragePrice, 0);
    Tap("BT_Build");
    Tap("Building_4/BT_Upgrade");
    EXPECT_EQ(BonemarketManager::Instance().boneReduceLevel, 2);
    Shot("bones-buildings");
    Tap("BT_In");
    Tap("BT_Sort");
    Shot("bones-partners");
    // Types 4 and taps BT_Add once, which makes 5 bones. The absolute difference lets it serve for
    // buying, when gold falls, and for selling, when it rises; callers check the direction by the
    // bones.
    const auto deal = [this](const char* button) {
        const int64_t gold = Gold();
        Tap("BT_Sold");
        Type("FR_Deal/LB_Input", "4");
        Tap("FR_Deal/BT_Add");
        Shot("bones-deal");
        const int total = std::stoi(Read("FR_Total/LB_Num"));
        Tap(button);
        EXPECT_EQ(std::abs(Gold() - gold), total);
    };
    const int64_t bones = Kit::Owned(kBone);
    deal("FR_Deal/BT_Buy");
    EXPECT_EQ(Kit::Owned(kBone), bones + 5);

    SetClock(kSellingDay);
    Tap("BT_Out");
    Tap("BT_Sort");
    deal("FR_Deal/BT_Sell");
    EXPECT_EQ(Kit::Owned(kBone), bones);
    Tap("BT_Log");
    Shot("bones-log");
    EXPECT_EQ(BonemarketManager::Instance().boneLogList.size(), 3u);
    // Worked out before the tap, since collecting the money sets boneAddMoney back to 0.
    const int64_t expected = Gold() + BonemarketManager::Instance().boneAddMoney;
    Tap("FR_Log/BT_Get");
    EXPECT_EQ(Gold(), expected);
    EXPECT_EQ(BonemarketManager::Instance().boneAddMoney, 0);
}

TEST_F(MarketsJourney, WhoHasNoBonesCantSellAny)
{
    StartAsVeteran({ .clock = kSellingDay });
    Open(UIID_BoneMarket);
    Tap("BT_Okay");
    Tap("BT_Sold");
    Tap("FR_Deal/BT_Sell"); // all of them
    // The second half needs an empty store of bones, or the sale there would succeed.
    ASSERT_EQ(Kit::Owned(kBone), 0);
    Tap("BT_Back");

    SetClock("2027-01-09 12:00"); // the next selling day
    Open(UIID_BoneMarket);
    Tap("BT_Okay");
    Tap("BT_Sold");
    Shot("bones-none-sale");
    Tap("FR_Deal/BT_Sell");
    EXPECT_TRUE(Says("骨头不够"));
    // The refused sale must leave the window open.
    EXPECT_TRUE(Shows("FR_Deal"));
}
