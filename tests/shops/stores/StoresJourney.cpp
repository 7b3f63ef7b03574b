/*
 * Buys in the shops, from chests, heroes and daily goods to the stores of the game modes, and
 * compares the prices shown with what leaves the purse. A test typically opens a tab, notes a
 * balance, taps through the purchase, closes the reward or the chest's reveal, and then checks
 * balance, counters and labels. State is prepared on the server with OnServer, and reaches the
 * client by a push or a Restart. Some tests call stores or requests directly, to see that limits
 * hold without a button in the way. The last ones check price and period rules by plain
 * calculation.
 */
#include "core/EventManager.h"
#include "core/events/Shops.h"
#include "core/player/EventRecords.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerVip.h"
#include "core/player/PlayerWallet.h"
#include "features/guild/GVGManager.h"
#include "features/missions/MissionManager.h"
#include "features/ranks/GradeRules.h"
#include "features/shops/stores/LimitShopItemAdapter.h"
#include "features/shops/stores/MainShop.h"
#include "features/shops/stores/StoreTable.h"
#include "net/FunctionalSetter.h"
#include "net/requests/GiftRequests.h"
#include "net/requests/Request.h"
#include "net/requests/ShopRequests.h"
#include "protocol/MessageEvents.h"
#include "screens/room/RoomUnit.h"
#include "screens/shops/stores/UI_Shop.h"
#include "screens/tips/UI_Tips.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "standin/Player.h"
#include "standin/Rewards.h"
#include "standin/shops/paying/Payments.h"
#include "tables/room/UnitPieces.h"
#include "tables/room/UnitTables.h"
#include "tables/shops/ShopTables.h"
#include "tests/journey/Journey.h"
#include "tests/journey/OtherPlayer.h"
#include "tests/journey/ShowUnbound.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/TipRecords.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Items.h"
#include "ui/kit/Page.h"
#include "util/Time.h"
#include "util/goods/Costs.h"

class StoresJourney : public Journey {
protected:
    // The tag chooses the tab: 1 has heroes, 2 goods, 3 chests and 4 diamonds. The cells need the
    // two seconds before they can be tapped.
    void OpenMainShop(int tag)
    {
        auto param = MakePtr<OpenUIShopNewParam>();
        param->tag = tag;
        Open(UIID_ShopNew, param);
        Wait(2);
    }

    void OpenStore(AllShopView view)
    {
        auto param = MakePtr<AllShopsParam>();
        param->ViewID = static_cast<int>(view);
        Open(UIID_AllShops, param);
    }

    // Waits for the first window, so it may be called only where a reward is due, and then closes
    // windows until none is left. The pauses give each one time to open and to go.
    void DismissRewards()
    {
        WaitFor("UI_Get");
        while (Shows("UI_Get")) {
            Wait(1);
            Tap("UI_Get/SP_BgMask");
            Wait(0.5f);
        }
    }

    // Takes the reveal away directly instead of tapping through its cards. Without the wait after
    // it, the next purchase would come too early to be sent.
    void LeaveReveal()
    {
        WaitFor("UI_ChestGet");
        UIFactory::Instance().PopGamePanel(UIID_ChestGet);
        Wait(2.1f); // until the next chest may be asked for
    }
};

TEST_F(StoresJourney, AnOfferEndsAtMidnight)
{
    StartAsVeteran({ .clock = "2027-01-04 23:00" });
    // The shop is opened five seconds before midnight and read eight seconds later, at about
    // 00:00:03. A new day's offer then has some 23:59:57 left. Leaving out the last digit accepts
    // 50 to 59 seconds, so a slow run doesn't fail.
    SetClock("2027-01-04 23:59:55");
    Open(UIID_TimeLimitShop);
    Wait(8);
    EXPECT_TRUE(Says("剩余 23:59:5"));
}

TEST_F(StoresJourney, ChestsCostWhatTheirButtonsSay)
{
    StartAsVeteran();
    OpenMainShop(3);
    Shot("shop-chests");
    Tap("FR_ChestPerfab_3");
    Wait(1);
    Shot("shop-chest-details");
    for (const std::string button : { "Details/BT_Buy_1", "Details/BT_Buy_2" }) {
        // The price is read before the tap, because the purchase may change the label.
        const int before = PlayerWallet::Instance().RmbDiamond, price = NumberOr(Read(button + "/LB_Price"));
        Tap(button);
        LeaveReveal();
        // Keeps the next check from passing on an unreadable label and a purchase that cost
        // nothing.
        EXPECT_GT(price, 0);
        EXPECT_EQ(before - PlayerWallet::Instance().RmbDiamond, price);
    }
    // The first button opens one chest and the second six.
    EXPECT_EQ(PlayerShops::Instance().ChestCountDic.Get(ShopPrices::kLegendChest), 7);
}

TEST_F(StoresJourney, AFreeChestIsFollowedByAPauseThatOutlastsARestart)
{
    constexpr int kGradeService = 3453;
    StartAsVeteran();
    for (const int right : { 10, 10, 10, 11, 11, 12, 20, 20, 20, 21, 21, 21, 22 }) { // the third grade has one a day
        Request(kGradeService, FunctionalSetter(GradeRules::Upgrade, right));
        Wait(0.2f);
    }
    GoHome();
    OpenMainShop(3);
    const int seeds = PlayerWallet::Instance().Seed, diamonds = PlayerWallet::Instance().RmbDiamond;
    // Makes sure that the chest is free at this moment. Otherwise the check of the purse would
    // fail for a reason of its own.
    ASSERT_EQ(MainShop::FreeChestWait(*ShopPrices::FindChest(ShopPrices::kRareChest)), 0);
    Tap("FR_ChestPerfab_2");
    Tap("Details/BT_Buy_1");
    LeaveReveal();
    // The sum covers both ways of paying, as missing seeds are made up with diamonds.
    EXPECT_EQ(PlayerWallet::Instance().Seed + PlayerWallet::Instance().RmbDiamond, seeds + diamonds);
    const DateTime next = PlayerShops::Instance().shopBoxFreeTime1;
    EXPECT_GT(next, Util::GetCurrentDateTime());
    Restart();
    // The exact time is compared, so a pause that started over at login would be noticed.
    EXPECT_EQ(PlayerShops::Instance().shopBoxFreeTime1, next);
}

TEST_F(StoresJourney, TheFirstCellSellsTheChestForGoldAndThenWaitsOrForSeedsAtAnyTime)
{
    StartAsVeteran();
    OnServer([](Player& him) { him.SetAll({ { "score_normal", 0 }, { "grade_id", 1 } }); }); // his best score counts
    // The changed score and grade were set on the server, and the client takes them over when it
    // enters again.
    Restart();
    OpenMainShop(3);
    const int seeds = PlayerWallet::Instance().Seed;
    Tap("FR_ChestPerfab_1");
    Wait(1);
    Shot("shop-gold-chest");
    Tap("Details/BT_Buy_Spiecal");
    LeaveReveal();
    EXPECT_EQ(PlayerShops::Instance().SuperChestData.count, 1);
    // The special button takes gold, so the seeds must not move.
    EXPECT_EQ(PlayerWallet::Instance().Seed, seeds);
    constexpr int kBuySomething = 5;
    EXPECT_EQ(MissionManager::Instance().GetMissionInfo(kBuySomething)->step, 1);
    for (const std::string button : { "Details/BT_Buy_1", "Details/BT_Buy_2" }) {
        const int before = PlayerWallet::Instance().Seed, price = NumberOr(Read(button + "/LB_Price"));
        Tap(button);
        LeaveReveal();
        EXPECT_EQ(before - PlayerWallet::Instance().Seed, price);
    }
    // One and six for seeds. The count of the chest for gold, checked next, is kept apart and
    // stays at 1.
    EXPECT_EQ(PlayerShops::Instance().ChestCountDic.Get(ShopPrices::kMoneyChest), 7);
    EXPECT_EQ(PlayerShops::Instance().SuperChestData.count, 1);
    EXPECT_EQ(Read("FR_ChestPerfab_1/BT_Buy/LB_Price"), Util::PetMoneyConvert(5000));
    EXPECT_EQ(MainShop::SuperMoneyChest().price, 5000);
    // About an hour, with ten seconds of tolerance for the time that has passed since the
    // purchase. Moving the clock by 3610 seconds then surely passes it.
    EXPECT_NEAR(MainShop::SuperMoneyChest().wait, 3600, 10);
    MoveClock(TimeSpan::FromSeconds(3610));
    Tap("Details/BT_Buy_Spiecal");
    LeaveReveal();
    EXPECT_EQ(PlayerShops::Instance().SuperChestData.count, 2);
    SetClock("2027-01-05 00:01");
    // The price follows the purchases of the day: 1000 for the first and 5000 after it, until
    // midnight sets the count back.
    EXPECT_EQ(MainShop::SuperMoneyChest().price, 1000); // past midnight it is the first again
}

TEST_F(StoresJourney, MissingSeedsAreMadeUpWithDiamonds)
{
    StartAsVeteran();
    // Fewer seeds than the chest costs, so that buying it asks whether diamonds may fill the gap.
    OnServer([](Player& him) { him.Set("Seed", 150); });
    Restart();
    OpenMainShop(3);
    const int diamonds = PlayerWallet::Instance().RmbDiamond;
    Tap("FR_ChestPerfab_2");
    Tap("Details/BT_Buy_1");
    Tap("确定");
    LeaveReveal();
    EXPECT_EQ(PlayerWallet::Instance().Seed, 0);
    // One diamond is charged for each missing seed, which is the price less the 150 that he had.
    EXPECT_EQ(diamonds - PlayerWallet::Instance().RmbDiamond,
        MainShop::ChestPrice(*ShopPrices::FindChest(ShopPrices::kRareChest), 1) - 150);
}

TEST_F(StoresJourney, TenHeroesAreSummonedAndTicketsAreBoughtWithinTheLimit)
{
    StartAsVeteran();
    OpenMainShop(1);
    Shot("shop-heroes");
    const int64_t tickets = Kit::Owned(81131);
    Refuse(2771);
    Tap("FR_GiftPerfab/BT_Buy_2");
    AnswerAgain();
    Tap("FR_GiftPerfab/BT_Buy_2");
    Wait(2.5f);
    Shot("shop-comet");
    // The button bar has to stay hidden while the summoning is on show. It is looked for before
    // BT_Skip ends that part.
    EXPECT_FALSE(Shows("UI_HeroGet/FR_Buttons")) << "one sees first what one has paid for";
    Tap("BT_Skip");
    Wait(2);
    Shot("shop-summoned");
    EXPECT_EQ(Count("UI_HeroGet/offset_y"), 10);
    // Ten tickets are gone although the button was tapped twice, so the refused attempt cost none.
    EXPECT_EQ(Read("BT_10/LB_Price"), Format("{0}/10", tickets - 10));
    GoHome();

    auto param = MakePtr<OpenUIShopNewParam>();
    // Leads straight to the box that sells tickets, without a tap in the shop.
    param->isOpenHeroCallBuy = true;
    Open(UIID_ShopNew, param);
    Wait(1);
    Shot("shop-tickets");
    const int diamonds = PlayerWallet::Instance().RmbDiamond;
    Tap("购买召唤券/BT_Buy_1");
    EXPECT_EQ(diamonds - PlayerWallet::Instance().RmbDiamond, 100);
    EXPECT_EQ(PlayerShops::Instance().TodayHeroCallBuyCount, 1);
}

TEST_F(StoresJourney, ASummonsPiecesCountAgainstAWholeUnitAndWhoHasJoinedIsToldLater)
{
    constexpr int kGained = 10;
    const RoomUnit cat { Animals::Type(Species::Cat) }, sheep { Animals::Type(Species::Sheep) };
    StartAsNewcomer({ .english = true });
    // Ten pieces short of a whole cat. The summon's ten complete it, while the sheep, which starts
    // without any, merely gets ten towards its own.
    const int before = cat.PiecesToGrow() - kGained;
    OnServer([=](Player& him) { Rewards::Give(him, { { cat.PieceItem(), before } }); });
    Open(UIID_HeroGet);
    const auto summon = MakePtr<EventHeroGetInfoChanged>();
    summon->list = { { cat.Hero().typeId, kGained, 1 }, { sheep.Hero().typeId, kGained, 1 } };
    // The pieces are credited first and the event is sent by hand afterwards, so the screen finds
    // the new totals when it shows the cards.
    OnServer(
        [=](Player& him) { Rewards::Give(him, { { cat.PieceItem(), kGained }, { sheep.PieceItem(), kGained } }); });
    EventManager::Instance().SendEvent(EID_HeroChestInfoChanged, summon);
    Wait(4.2f);
    Shot("shop-summoned-pieces");
    // The cat is complete by now, but the window that tells of it must wait until the cards have
    // been seen.
    EXPECT_FALSE(Shows("UI_Get")) << "the cards come first";
    const DataAnimals& hero = *TableAnimals::Instance().GetData(sheep.Hero().typeId);
    EXPECT_EQ(Read("grid/[1]/LB_Progress/LB_Num"), Format("{0}/{1}", kGained, PiecesToCombine(hero)));
    EXPECT_EQ(Read("grid/[1]/LB_Name"), Kit::ItemName(hero.item_id));
    WaitFor("UI_Get");
    Wait(1);
    EXPECT_EQ(Read("UI_Get/Grid/[0]/LB_Name"), Kit::ItemName(Animals::Item(Species::Cat)));
    Shot("shop-summoned-joined");
}

TEST_F(StoresJourney, TheGiftSurvivesARefusalGoodsAreSoldOnceAndTheSecondRefreshCosts)
{
    StartAsVeteran();
    OpenMainShop(2);
    Shot("shop-goods");
    Tap("FR_UnitPerfab_Free");
    // The first attempt fails, and the gift has to remain there for the second.
    Refuse(2100);
    Tap("BT_Receive");
    AnswerAgain();
    Tap("BT_Receive");
    DismissRewards();
    EXPECT_FALSE(Shows("FR_UnitPerfab_Free"));

    const ShopGoodsSortInfo first = MainShop::GetSortCanBuyShopList().front();
    const DataShopRandom& row = *TableShopRandom::Instance().GetData(first.id);
    // Reads the currency in which this row is priced: gold for type 10000, otherwise diamonds. As
    // a lambda it can be asked again after the purchase.
    const auto purse
        = [&] { return row.priceType == 10000 ? PlayerWallet::Instance().Money : PlayerWallet::Instance().RmbDiamond; };
    const int64_t before = purse();
    Tap("FR_UnitPerfab_1");
    Tap("Details/BT_Buy");
    DismissRewards();
    EXPECT_EQ(before - purse(), MainShop::GetGoodsPrice(row));
    // What is sold out moves to the end of the order. The first cell therefore shows other goods
    // without the sold mark, and the mark is found on the last cell.
    EXPECT_EQ(MainShop::GetSortCanBuyShopList().back().index, first.index);
    EXPECT_FALSE(Shows("FR_UnitPerfab_1/LB_Finish"));
    EXPECT_TRUE(Shows(Format("FR_UnitPerfab_{0}/LB_Finish", MainShop::GetSortCanBuyShopList().size())));
    Shot("shop-goods-bought");

    const int diamonds = PlayerWallet::Instance().RmbDiamond;
    // The first refresh is free and needs no answer. The second asks for confirmation and costs
    // the 10 diamonds checked below.
    Tap("BT_Refresh");
    Tap("BT_Refresh");
    Tap("确定");
    EXPECT_EQ(diamonds - PlayerWallet::Instance().RmbDiamond, 10);
    // The goods at the end would be the sold ones, so 0 there means that the refresh has made
    // everything available again.
    EXPECT_EQ(MainShop::GetSortCanBuyShopList().back().BuyTimesToday, 0);
}

TEST_F(StoresJourney, EveryRowOfTheGoodsIsShownAndSold)
{
    StartAsVeteran();
    // Enough gold that no row fails for want of it.
    OnServer([](Player& him) { Rewards::Give(him, { { Rewards::kGold, 10'000'000 } }); });
    OpenMainShop(2);
    for (const DataShopRandom& row : TableShopRandom::Instance().Values()) {
        OnServer([&](Player& him) {
            // Puts the row under test into the first of eight places and fills the rest with row
            // 1, marked as bought. Since sold goods go to the end, the tested row is sure to be in
            // the first cell.
            him.Set("shop_random_item_str", Format("{0},1,1,1,1,1,1,1", row.id));
            him.Set("shop_buy_times_str", "0,1,1,1,1,1,1,1");
            // Set changes just the server's record. The push tells the client, which saves a
            // restart for each row.
            him.Push(2134,
                { { "shop_random_str", him.Text("shop_random_item_str") },
                    { "buy_times_str", him.Text("shop_buy_times_str") } });
        });
        Tap("FR_UnitPerfab_1");
        Wait(0.5f);
        if (EShopItemType::IsWhole(row.type)) {
            Shot(Format("shop-unit-{0}", row.id));
        }
        if (EShopItemType::IsWhole(row.type) || EShopItemType::IsPieces(row.type)) {
            constexpr int kMostAsked = 200;
            EXPECT_LE(MainShop::ProgressOf(row).needed, kMostAsked) << row.id;
        }
        Tap("Details/BT_Buy");
        DismissRewards();
        EXPECT_EQ(PlayerShops::Instance().ShopGoodsList[0]->BuyTimesToday, 1) << row.id;
    }
}

TEST_F(StoresJourney, TheLastTabLeadsToGoldAtItsShownPrice)
{
    StartAsVeteran();
    OpenMainShop(4);
    Shot("shop-diamonds");
    Tap("SP_Bottom/5");
    Wait(2);
    ASSERT_TRUE(CanTap("FR_BananaPerfab_1"));
    const int64_t gold = PlayerWallet::Instance().Money, diamonds = PlayerWallet::Instance().RmbDiamond;
    Tap("FR_BananaPerfab_1");
    // The label shortens the amount, and the purse must grow by the full 36000.
    EXPECT_EQ(Read("Details/LB_ItemNum"), "x36k");
    Tap("Details/BT_Buy");
    EXPECT_EQ(PlayerWallet::Instance().Money - gold, 36000);
    EXPECT_EQ(diamonds - PlayerWallet::Instance().RmbDiamond, 60);
}

TEST_F(StoresJourney, ADailyItemIsBoughtOutAndIsBackAfterFive)
{
    StartAsVeteran({ .clock = "2027-01-04 22:00" });
    Open(UIID_AllShops);
    Wait(2);
    Shot("stores-daily");
    Tap("FR_Goods/grid/3/BT_Buy");
    Shot("stores-count");
    Tap("UI_Tips/BT_Okay");
    DismissRewards();
    EXPECT_EQ(Read("FR_Goods/grid/3/LB_Tip"), "今日限购 0/1");
    // The row is still there when sold out, but the tap brings a message instead of the box for
    // the count.
    Tap("FR_Goods/grid/3/BT_Buy");
    EXPECT_TRUE(Says("剩余数量不足"));
    // Five in the morning of the next day, when the daily limit is renewed.
    SetClock("2027-01-05 05:00");
    Wait(2);
    EXPECT_EQ(Read("FR_Goods/grid/3/LB_Tip"), "今日限购 1/1");
}

TEST_F(StoresJourney, OnceSeenTheClosedShopsHaveNoNews)
{
    StartAsNewcomer();
    EXPECT_TRUE(AnyStoreNotice());
    Open(UIID_AllShops);
    Tap("免费");
    Tap("UI_Get/SP_BgMask");
    // Taking the free item and having looked at the stores is enough, even though a newcomer can't
    // use some of them yet.
    EXPECT_FALSE(AnyStoreNotice());
}

TEST_F(StoresJourney, EveryModeSellsItsFirstRow)
{
    StartAsVeteran();
    OnServer([](Player& him) { him.Set("guildId", 1); });
    // The guild is needed on both sides: the server checks guildId when he buys, and the client
    // needs the record to show the guild's store.
    PlayerGuild::Instance().myGuildData = MakePtr<PlayerGuild::GuildData>();
    PlayerGuild::Instance().myGuildData->id = PlayerGuild::Instance().myGuildData->level = 1;
    // subspan(1) leaves out the first store of the list.
    for (const Store& store : AllStores().subspan(1)) {
        OpenStore(store.ViewID);
        Shot(Format("stores-{0}", store.ButtonName));
        // The price is taken before the purchase, since in some stores it rises with each one.
        const Kit::Price price = store.Offers().at(0).price;
        const int64_t before = Kit::Owned(price.item);
        Tap("FR_Goods/grid/0/BT_Buy");
        Tap("UI_Tips/BT_Okay");
        EXPECT_EQ(before - Kit::Owned(price.item), price.count) << store.ButtonName;
        if (store.ViewID == AllShopView::AchieveShop) {
            // A decoration goes straight into the list, with no reward window. DismissRewards
            // would wait for one in vain.
            EXPECT_EQ(GameConfige::decorationList, Ints { 2 });
        } else {
            DismissRewards();
        }
        GoHome();
    }
}

TEST_F(StoresJourney, TheCityWarsDotLastsUntilTheShopsWereSeen)
{
    StartAsVeteran();
    PlayerGuild::Instance().myGuildData = MakePtr<PlayerGuild::GuildData>();
    PlayerGuild::Instance().myGuildData->id = 1;
    GVGManager::Instance().shopInfoList.Clear(); // the server hasn't told of purchases yet
    OpenStore(AllShopView::DailyShop);
    EventManager::Instance().SendEvent(EID_GiftPackageChanged);
    Wait(1);
    EXPECT_TRUE(Shows("BT_GVG/SP_RedNotice")) << "news of another shop leave it alone";
    // Another tab than the one with the dot, yet looking at it takes the dot away.
    Tap("BT_TrialTower");
    EXPECT_FALSE(Shows("BT_GVG/SP_RedNotice"));
    Tap("货架2");
    // Remembered to tell the shelves apart: if the store reopened on the shelf last seen, the same
    // name would come back.
    const std::string second = Read("FR_Goods/grid/0/LB_Name");
    GoHome();
    OpenStore(AllShopView::TrialShop);
    EXPECT_NE(Read("FR_Goods/grid/0/LB_Name"), second) << "it begins with its first shelf";
    GoHome();
    OpenStore(AllShopView::DailyShop);
    EXPECT_FALSE(Shows("BT_GVG/SP_RedNotice"));
}

TEST_F(StoresJourney, TheHubLeadsToTheLimitedShopWhileItHasPackages)
{
    StartAsVeteran();
    Open(UIID_Event);
    Tap("FR_Event_19_JingXuanLiBao");
    Shot("hub-gift-bags");
    Tap("BT_LimitShop");
    Shot("limited-shop");
    Tap("FR_List/grid/0/BT_buy");
    DismissRewards();
    // The first package cost nothing and has left the list, while the two that are paid for
    // remain.
    EXPECT_EQ(PlayerShops::Instance().timeLimitShopList, (Ints { 40001, 40002 }));
}

TEST_F(StoresJourney, WhoBuysAllLimitedPackagesHasTheFreeOneToo)
{
    StartAsVeteran();
    const int64_t gold = Kit::Owned(Kit::kGold);
    for (const int package : { 40001, 40002 }) {
        // Just the paid packages are delivered. The empty list and the added gold below show that
        // the free one came with them.
        OnServer([=](Player& him) { EXPECT_TRUE(Payments::Deliver(him, package)); });
    }
    Wait(1);
    EXPECT_TRUE(PlayerShops::Instance().timeLimitShopList.empty());
    EXPECT_GT(Kit::Owned(Kit::kGold), gold);
}

TEST_F(StoresJourney, TheHuntSellsOnlyOnceWhatOneCanHaveOnlyOnce)
{
    constexpr int kFrame = 114;
    StartAsVeteran();
    const Store& hunt = *std::ranges::find(AllStores(), AllShopView::XunBaoShop, &Store::ViewID);
    const auto left = [&] {
        // A named local, because std::ranges::find on a temporary container gives no usable
        // iterator.
        const StoreOffers offers = hunt.Offers();
        return std::ranges::find(offers, kFrame, &StoreOffer::id)->left;
    };
    EXPECT_EQ(left(), 1);
    const int shells = hunt.Offers().at(0).price.item;
    // Enough for two frames at 300 each, so it is the limit that stops the second purchase and not
    // the purse.
    OnServer([=](Player& him) { Rewards::Give(him, { { shells, 600 } }); });
    const int64_t owned = Kit::Owned(shells);
    for (int times = 0; times < 2; ++times) {
        // Goes past the button, which might be disabled after the first purchase, and puts the
        // question to the store itself.
        hunt.Buy(kFrame, 1);
        Wait(1);
    }
    EXPECT_EQ(left(), 0);
    EXPECT_EQ(Kit::Owned(shells), owned - 300);
}

TEST_F(StoresJourney, TheMoreOfAChestOneHasOpenedTheMoreRareCardsItHolds)
{
    constexpr int kSR = 4, kTimesUntilLuckiest = 5;
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    // Bob pays for all the chests. The realm leads from the veteran's record to his.
    OnServer([&](Player& him) { Rewards::Give(*him.realm.Find(bob.Id()), { { Rewards::kPaidDiamonds, 100'000 } }); });
    // Opens six chests and counts the cards of quality 4 or higher, adding up the animals in the
    // first list and the boards in the second. Every card of a stack counts. Each call also raises
    // the number of chests opened, so the order of the calls matters.
    const auto rareCardsOfSix = [&] {
        EXPECT_TRUE(bob.Ask(2133, { { "id", ShopPrices::kEpicChest }, { "counts", 6 } }));
        const ActionParam held = bob.Heard(2130).at(0);
        int cards = 0;
        for (const ActionParam& animal : held.GetList()) {
            const auto type = static_cast<uint32_t>(animal.Get<int>("animal_type_id"));
            cards += TableAnimals::Instance().GetData(type)->quality >= kSR ? animal.Get<int>("animal_count") : 0;
        }
        for (const ActionParam& board : held.GetList("Children_2")) {
            const auto type = static_cast<uint32_t>(board.Get<int>("board_type_id"));
            cards += TableBoards::Instance().GetData(type)->quality >= kSR ? board.Get<int>("board_count") : 0;
        }
        return cards;
    };
    const int first = rareCardsOfSix();
    // Four rounds whose results are dropped. With the first that makes 30 chests, so the last call
    // opens the 31st to the 36th.
    for (int times = 1; times < kTimesUntilLuckiest; ++times) {
        rareCardsOfSix();
    }
    // More than a tenth above the first round, in whole numbers: if that held 50 such cards, this
    // one needs at least 56.
    EXPECT_GT(rareCardsOfSix(), first + first / 10);
}

TEST_F(StoresJourney, SeveralGuildPurchasesCostAsManyTimesThePriceShown)
{
    StartAsVeteran();
    OnServer([](Player& him) { him.Set("guildId", 1); });
    PlayerGuild::Instance().myGuildData = MakePtr<PlayerGuild::GuildData>();
    PlayerGuild::Instance().myGuildData->id = PlayerGuild::Instance().myGuildData->level = 1;
    OpenStore(AllShopView::GuildShop);
    const int before = PlayerWallet::Instance().GuildMedalCounts;
    Tap("FR_Goods/grid/0/BT_Buy");
    Tap("UI_Tips/BT_Add");
    Tap("UI_Tips/BT_Add");
    // Two taps on BT_Add make it three pieces, at 20 each.
    EXPECT_EQ(Read("UI_Tips/FR_Buy/LB_Count"), Format("{0}/60", before));
    Tap("UI_Tips/BT_Okay");
    EXPECT_EQ(before - PlayerWallet::Instance().GuildMedalCounts, 60);
    // The rise applies after the purchase and not within it: all three cost 20, then the price
    // goes up by 3 * 2.
    EXPECT_EQ(Read("FR_Goods/grid/0/LB_Price"), "26"); // dearer by two for each
}

TEST_F(StoresJourney, TenPrayersAfterALostOne)
{
    StartAsVeteran();
    OpenMainShop(3);
    Tap("FR_ChestPerfab_5");
    Tap("BT_Buy10");
    // No hero has been chosen yet, so the tap must not send a request.
    EXPECT_EQ(Asked(4006), 0);
    Tap("SP_Add");
    Tap("FR_Heroes/grid/1/LB_PopItemName");
    Shot("prayer-heroes");
    Tap("FR_ChangeHero/BT_Close");
    const int coins = PlayerWallet::Instance().PrayCoin;
    Refuse(4006);
    Tap("BT_Buy10");
    AnswerAgain();
    Tap("BT_Buy10");
    Wait(1);
    Shot("prayer");
    // The prayer is shown first, and its rewards follow.
    EXPECT_FALSE(Shows("UI_Get"));
    DismissRewards();
    EXPECT_EQ(PlayerEvents::Instance().PrayDreamId, 303);
    EXPECT_EQ(PlayerEvents::Instance().PrayCount, 10);
    // Ten coins for ten prayers, so the refused attempt cost nothing.
    EXPECT_EQ(coins - PlayerWallet::Instance().PrayCoin, 10);
}

TEST_F(StoresJourney, TheWishShopTakesThreePicksAndSellsUnlimitedGoods)
{
    StartAsVeteran();
    Open(UIID_WishShop);
    // Four picks, of which three are allowed: 5 comes last and is left out of the list.
    for (const int pick : { 0, 2, 4, 5 }) {
        Tap(Format("FR_Daily/Grid/{0}/LB_Name", pick));
    }
    EXPECT_EQ(PlayerEvents::Instance().wishShopWishList, (Ints { 0, 2, 4 }));
    Shot("wish-daily");
    Decline(2902);
    // Tapping a chosen item again would take it off the list. As the server declines, the list
    // must stay as it was.
    Tap("FR_Daily/Grid/2/LB_Name");
    AnswerAgain();
    EXPECT_EQ(PlayerEvents::Instance().wishShopWishList, (Ints { 0, 2, 4 })) << "what the server has is given";
    Tap("FR_Fixed/BT_Get");
    DismissRewards();
    EXPECT_TRUE(PlayerEvents::Instance().todayWishShopGet);
    EXPECT_TRUE(Shows("BT_Mission/SP_RedNotice")) << "some can be worked on";
    Shot("wish-dots");
    Tap("UI_WishShop/BT_Gift");
    EXPECT_FALSE(Shows("BT_Gift/SP_RedNotice"));
    Tap("BT_Free");
    DismissRewards();

    Tap("UI_WishShop/BT_Shop");
    const int seeds = PlayerWallet::Instance().Seed;
    Tap("FR_Shop/grid/2/BT_Buy");
    Tap("UI_Tips/BT_Okay");
    EXPECT_EQ(PlayerWallet::Instance().Seed - seeds, 100);
}

TEST_F(StoresJourney, TheOlderShopSells)
{
    StartAsVeteran();
    // The older screen is shown by its type and name here, since the other tests' way of opening
    // by id isn't used for it.
    ShowUnbound<UI_Shop>(*this, "UI_Shop");
    Tap("FR_List/grid/0");
    Tap("Introduce_button");
    Shot("older-shop");
    const int64_t gold = PlayerWallet::Instance().Money;
    Tap("bt_Buy");
    EXPECT_EQ(gold - PlayerWallet::Instance().Money, TableShopItem::Instance().GetShopItemsByType(2).at(0)->price);
}

TEST_F(StoresJourney, TheServerKeepsLockedRowsAndServesTheCountersWithoutAScreen)
{
    constexpr int kDearestDecoration = 4, kVipTicket = 2;
    StartAsVeteran();
    const int coins = PlayerWallet::Instance().AchieveCoin, diamonds = PlayerWallet::Instance().RmbDiamond;
    // A row that is still locked for him. Nothing is bought, so the coins stay the same.
    NetManager::RequestAchieveShopBuy(kDearestDecoration);
    Wait(1);
    EXPECT_EQ(PlayerWallet::Instance().AchieveCoin, coins);
    // One attempt more than the limit of two, each sent without a screen that could hold it back.
    for (int times = 0; times < 3; ++times) {
        NetManager::BuyVipShopItem(kVipTicket);
        Wait(1);
    }
    EXPECT_EQ(PlayerVip::Instance().VipShopBuyStateDic.Get(kVipTicket), 2);
    NetManager::RequestBuyChest(1, 0);
    NetManager::ChooseGift(PlayerShops::Instance().CurrtenGiftID);
    Wait(1);
    // Two tickets at 60 and one chest at 200 make 320. The third attempt at the ticket cost
    // nothing.
    EXPECT_EQ(PlayerWallet::Instance().RmbDiamond, diamonds - 2 * 60 - 200);
    EXPECT_EQ(PlayerShops::Instance().NormalChestBuyTimes, 1);
    EXPECT_GT(PlayerShops::Instance().LastChooseGiftTimedate, 0);
}

TEST_F(StoresJourney, PurchaseRecordsEndWithTheirPeriods)
{
    StartAsVeteran({ .clock = "2027-01-04 05:30" }); // a Monday
    // Builds a record of one purchase, lets Check drop it if its period is over, and tells whether
    // anything is left. The text also holds an entry with id 0 and a lone 8. Neither may be kept,
    // or the cases that expect an empty result would fail.
    const auto survives = [](int period, DateTime bought) {
        auto records = LimitShopItemAdapter::GetDictionary(Format("7,{0},1;0,1,1;8", bought.Ticks()));
        LimitShopItemAdapter::Check(records, { { 7, period } });
        return !LimitShopItemAdapter::GetString(records).empty();
    };
    // It is half past five on Monday, so day and week both began at five today. A purchase at five
    // sharp still counts, one at half past four belongs to yesterday, and Sunday noon to last
    // week.
    EXPECT_TRUE(survives(LimitPeriod::Day, DateTime(2027, 1, 4).AddHours(5)));
    EXPECT_FALSE(survives(LimitPeriod::Day, DateTime(2027, 1, 4).AddHours(4.5)));
    EXPECT_FALSE(survives(LimitPeriod::Week, DateTime(2027, 1, 3).AddHours(12)));
    EXPECT_TRUE(survives(LimitPeriod::Month, DateTime(2027, 1, 1).AddHours(12)));
    // The month begins at five on the first as well, so four o'clock that morning is still
    // December.
    EXPECT_FALSE(survives(LimitPeriod::Month, DateTime(2027, 1, 1).AddHours(4)));
    EXPECT_TRUE(survives(LimitPeriod::Ever, DateTime(2020, 1, 1)));
}

TEST(ShopPricesTest, DiscountsAndFees)
{
    // Indexed by the number of chests: one costs 100 and six cost 600.
    const Ints prices = { 0, 0, 100, 0, 0, 0, 600, 0 };
    const ShopPrices::Chest& legend = *ShopPrices::FindChest(ShopPrices::kLegendChest);
    EXPECT_EQ(ShopPrices::OfChests(prices, legend, 1, false, 0.5f), 50);
    // The discount applies to one chest of the six: 600 less half of 100. Tickets differ, as a
    // pack of ten keeps its 900 while a single one drops from 100 to 80.
    EXPECT_EQ(ShopPrices::OfChests(prices, legend, 6, false, 0.5f), 550);
    EXPECT_EQ(ShopPrices::OfTickets("1,100;10,900", 1, 0.8f), 80);
    EXPECT_EQ(ShopPrices::OfTickets("1,100;10,900", 10, 0.8f), 900);
    Ints fees;
    for (int done = 0; done < 8; ++done) {
        // The 2 grants two more free refreshes, which shifts the list: after 3 the entry at index
        // 1 applies, which is 10. After 7 the index would be 5, beyond the end, and the last fee
        // of 100 is kept.
        fees.push_back(ShopPrices::OfRefresh({ 0, 10, 50, 50, 100 }, done, 2));
    }
    EXPECT_EQ(fees, (Ints { 0, 0, 0, 10, 50, 50, 100, 100 }));
}
