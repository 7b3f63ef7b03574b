#include "core/player/PlayerDaily.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerVip.h"
#include "features/home/QuickBattles.h"
#include "features/items/GoodRules.h"
#include "features/role/LeadManager.h"
#include "features/shops/stores/MainShop.h"
#include "net/requests/PurchaseRequests.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/unit/UnitDetail.h"
#include "settings/Animals.h"
#include "settings/UnitSettings.h"
#include "standin/Deeds.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/StandIn.h"
#include "standin/room/Units.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/DrawTables.h"
#include "tables/shops/VipTables.h"
#include "tests/journey/Journey.h"
#include "tests/journey/OtherPlayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/Price.h"
#include "util/goods/Costs.h"

#include <numeric>
#include <regex>

/// What a page tells of the next step is what the player has after it.
class PromiseJourney : public Journey {
protected:
    static constexpr int kLion = Animals::Type(Species::Lion), kHeroLion = Animals::HeroType(Species::Lion);

    /// All numbers in the words there.
    std::vector<double> Numbers(const Where& what)
    {
        // Signs, units and percent marks are left out: "+12.5%" gives 12.5. A comma separates, so
        // "1,234" would give 1 and 234.
        static const std::regex kNumber("[0-9]+(\\.[0-9]+)?");
        const std::string text = Read(what);
        std::vector<double> numbers;
        for (std::sregex_iterator each(text.begin(), text.end(), kNumber), end; each != end; ++each) {
            numbers.push_back(std::stod(each->str()));
        }
        return numbers;
    }
    // Takes the last number of a text, so "Lv.3 120" gives 120. A text without numbers counts as
    // 0.
    double Number(const Where& what)
    {
        const std::vector<double> numbers = Numbers(what);
        return numbers.empty() ? 0 : numbers.back();
    }

    static int Power() { return PlayerPower::Instance().GetPlayerPower(); }

    // The goods are given on the server, so the client needs time to settle before a test reads
    // them.
    void Give(const Rewards::Items& items)
    {
        OnServer([&](Player& him) { Rewards::Give(him, items); });
        Settle();
    }
    // Opens the unit's page through the room's own component, so it needn't be found in the list
    // first.
    void OpenUnit(int type, int tab)
    {
        Open(UIID_MyRoomNew);
        At("FR_Tree").GetAbove<UI_MyroomNew>()->Detail().Open({ type }, tab);
        Wait(0.5f);
    }
    /// The lines of a <UnitStats>, with what the next step adds to them.
    std::vector<double> Stats(bool next)
    {
        // There are always four values in the same order, so the lists from before and after a
        // step can be compared as a whole.
        std::vector<double> values;
        for (const std::string line : { "FR_Rope_Damage", "FR_Stick_Damage", "FR_Animal_Damage", "FR_Animal_HP" }) {
            values.push_back(Number("FR_Stats/" + line + "/LB_Value"));
            // The gain is added only where its label is shown: 120 with a visible 8 gives 128,
            // otherwise it stays 120.
            if (next && Shows("FR_Stats/" + line + "/LB_NextLevel")) {
                values.back() += Number("FR_Stats/" + line + "/LB_NextLevel");
            }
        }
        return values;
    }
    void PutAway(const std::string& celebration)
    {
        WaitFor(celebration);
        Wait(1);
        // The waits on both sides keep the tap from coming before the celebration takes it, and
        // the next step from coming before it is gone.
        TapAt({ 0, -300 });
        Wait(3);
    }
};

TEST_F(PromiseJourney, AnAnimalGrowsByWhatItsPagesTell)
{
    StartAsVeteran();
    Give({ { Animals::PieceItem(Species::Lion), 400 } });
    OnServer([](Player& him) {
        ActionParam& lion = *Units::Find(him, Units::Animal, kLion);
        lion.Set("pieceCount", 1000);
        // Find gives the server's own record, and changing it tells the client nothing. Push is
        // what sends it there.
        Units::Push(him, Units::Animal, lion);
    });
    Settle();
    OpenUnit(kLion, UnitDetail::kGrowthTab);
    // The right side already shows the power after the change. It is read first, because the card
    // must show the same once the lion is a hero.
    const double asHero = Number("FR_Right/LB_Power");
    Tap("FR_Change/FR_UpGrade");
    PutAway("FR_QualityUp(Clone)");
    // This window needn't appear, so it is closed only if it is there. Left open, it would cover
    // the buttons below.
    if (Shows("FR_NewbeeRabbit(Clone)/BT_Close")) {
        Tap("FR_NewbeeRabbit(Clone)/BT_Close"); // it explains the first one
    }
    EXPECT_EQ(Number("FR_Card/LB_Power"), asHero);

    for (int star = 1; star <= 4; ++star) {
        // Read anew in each round, since the last star has changed both numbers. A card with 200
        // and a gain of 30 must show 230 next.
        const double power = Number("FR_Card/LB_Power") + Number("FR_Power/LB_Add");
        Tap("FR_UpstarNew/FR_UpGrade");
        PutAway("FR_UpStar(Clone)");
        EXPECT_EQ(Number("FR_Card/LB_Power"), power) << star;
    }
    Tap("TabContainer/0");
    // The promise includes the gains, while the reading after the step leaves them out, as they
    // then belong to the level after.
    const std::vector<double> told = Stats(true);
    Tap("BT_UpGrade");
    PutAway("FR_LevelUpAnimal(Clone)");
    EXPECT_EQ(Stats(false), told);
}

TEST_F(PromiseJourney, ABoardGrowsByWhatItsPageTells)
{
    constexpr int kTwig = 10001, kLevels = 22;
    StartAsVeteran();
    OnServer([](Player& him) {
        ActionParam& twig = Units::Add(him, Units::Board, kTwig);
        twig.Set("level", 1);
        // Enough pieces and gold for all 21 steps are there from the start, so no step can fail
        // for want of them.
        twig.Set("pieceCount", 100'000);
        Units::Push(him, Units::Board, twig);
        Rewards::Give(him, { { Rewards::kGold, 10'000'000 } });
    });
    Settle();
    Open(UIID_MyRoomNew);
    // The second value says that this is a board, as an animal may have the same number.
    At("FR_Tree").GetAbove<UI_MyroomNew>()->Detail().Open({ kTwig, false }, UnitDetail::kLevelTab);
    Wait(0.5f);
    // Every level is checked by itself, so a rounding error at a single one can't hide in the sum.
    for (int level = 1; level < kLevels; ++level) {
        std::vector<double> told;
        for (const std::string line : { "FR_Rope_HP", "FR_Stick_HP" }) {
            told.push_back(Number("FR_Stats/" + line + "/LB_Value") + Number("FR_Stats/" + line + "/LB_NextLevel"));
        }
        Tap("BT_UpGrade");
        PutAway("FR_LevelUpAnimal(Clone)");
        const std::vector<double> given { Number("FR_Stats/FR_Rope_HP/LB_Value"),
            Number("FR_Stats/FR_Stick_HP/LB_Value") };
        EXPECT_EQ(given, told) << "from level " << level;
    }
}

TEST_F(PromiseJourney, AStarTellsWhichLevelItWaitsFor)
{
    StartAsVeteran();
    Give({ { Animals::PieceItem(Species::Koala), 400 } });
    OnServer([](Player& him) {
        ActionParam& koala = *Units::Find(him, Units::Animal, Animals::Type(Species::Koala));
        // At level 1 the koala may become a hero but not get a star yet, which is the case to be
        // told about.
        koala.Set("level", 1);
        Units::Push(him, Units::Animal, koala);
    });
    Settle();
    OpenUnit(Animals::Type(Species::Koala), UnitDetail::kGrowthTab);
    Tap("FR_Change/FR_UpGrade");
    PutAway("FR_QualityUp(Clone)");
    if (Shows("FR_NewbeeRabbit(Clone)/BT_Close")) {
        Tap("FR_NewbeeRabbit(Clone)/BT_Close"); // it explains the first one
    }
    Shot("star-level-first");
    Tap("FR_UpstarNew/FR_UpGrade");
    // The message has to name level 2 and the animal.
    EXPECT_TRUE(Says(Kit::Words(431076, 2, RoomUnit { Animals::Type(Species::Koala) }.Name())));
    // The client has to stop this itself: no request may go out.
    EXPECT_EQ(Asked(2186), 0);

    OnServer([](Player& him) {
        // It is a hero by now and is therefore found under the hero's type, no longer under the
        // plain one.
        ActionParam& koala = *Units::Find(him, Units::Animal, Animals::HeroType(Species::Koala));
        koala.Set("level", 2);
        Units::Push(him, Units::Animal, koala);
    });
    Settle();
    // The page is left and opened again, so that it is built with the new level.
    GoHome();
    OpenUnit(Animals::HeroType(Species::Koala), UnitDetail::kGrowthTab);
    Tap("FR_UpstarNew/FR_UpGrade");
    EXPECT_EQ(Asked(2186), 1);
}

TEST_F(PromiseJourney, GearGrowsByWhatItsPagesTell)
{
    StartAsVeteran();
    OpenUnit(kLion, UnitDetail::kEquipmentTab);
    Tap("BT_Carry");
    const auto main = [this] { return Number("Animal_Equip/1/LB_Power"); };
    // The gain is read before the tap, since afterwards the label speaks of the next step.
    double told = main() + Number("Animal_Equip/1/LB_NextPower");
    Tap("Animal_Equip/1/BT_Strong");
    EXPECT_NEAR(main(), told, 0.01);

    Tap("Animal_Equip/1/EquipSP");
    Tap("Equipment_Detail/BT_Strength");
    for (int step = 0; step < 5; ++step) { // the fifth raises the extra attributes too
        std::vector<double> promised, given;
        // Collects the main attribute and then the extra ones in the order of the list. It is
        // called before and after the step, with the gains only before.
        const auto lines = [&](std::vector<double>& values, bool next) {
            std::vector<std::string> all { "AttributeMain" };
            for (int i = 0; i < Count("AttributeList/LB_Value"); ++i) {
                all.push_back(Format("AttributeList/{0}", i));
            }
            for (const std::string& line : all) {
                values.push_back(Number(line + "/LB_Value"));
                values.back() += next && Shows(line + "/LB_NextLevel") ? Number(line + "/LB_NextLevel") : 0;
            }
        };
        lines(promised, true);
        Tap("Pg_Strength/BT_Strength");
        lines(given, false);
        // The comparison goes by position, so both readings need the same number of lines. The
        // test ends here if they differ.
        ASSERT_EQ(given.size(), promised.size());
        for (size_t i = 0; i < given.size(); ++i) {
            // The shown numbers may differ by a tenth.
            EXPECT_NEAR(given[i], promised[i], 0.11) << step << ", " << i;
        }
    }
}

TEST_F(PromiseJourney, StonesSoulsAndBeastsGrowByWhatTheirPagesTell)
{
    StartAsVeteran();
    Open(UIID_Prop);
    Tap("Stones/3");
    Tap("BT_Info");
    const std::vector<double> halo = Numbers("FR_ValueList/0");
    // The line has to hold exactly two numbers, the present value and what the next step adds,
    // since both are used by position below.
    ASSERT_EQ(halo.size(), 2u);
    const double worth = Number("FR_UnitInformation/LB_Power");
    Tap("FR_Crystals/BT_Button");
    Wait(3);
    EXPECT_GT(Number("FR_UnitInformation/LB_Power"), worth);
    // If the line tells 2.5 and 0.3, the first number has to be 2.8 afterwards, give or take a
    // hundredth.
    EXPECT_NEAR(Numbers("FR_ValueList/0")[0], halo[0] + halo[1], 0.011);
    GoHome();

    Open(UIID_Beast);
    // The second place is filled first, so that there is a beast in it to be raised.
    Tap("FR_GoToWar/2/SP_Add");
    Tap("灯笼鱼/BT_Go");
    Wait(3);
    Tap("FR_GoToWar/2/SP_Beast");
    Tap("BT_UpGrade");
    const double told = Number("FR_Power/0/LB_Attribute") + Number("FR_Power/0/LB_Gain");
    Tap("BT_One");
    Wait(3);
    EXPECT_NEAR(Number("FR_Power/0/LB_Attribute"), told, 1); // each number is rounded by itself
    Tap("FR_Buttons/BT_UpStar");
    // The last number is the growth with the next star. After the step it has to stand in the
    // first place of the same line.
    const double growth = Numbers("FR_Growth/0").back();
    Tap("FR_UpStar/BT_UpStar");
    Wait(3);
    Tap("FR_UpstarTween/SP_BgMask");
    EXPECT_EQ(Numbers("FR_Growth/0").at(0), growth);
}

TEST_F(PromiseJourney, BooksBadgesTalentsAndTheGuildsSkillsGrowByWhatTheirPagesTell)
{
    StartAsVeteran();
    Open(UIID_Book);
    Tap("Entries/1");
    Tap("BT_Free");
    const double page = Number("FR_Detail/LB_Power") + Number("FR_Detail/LB_NextLevelValue");
    Tap("BT_Upgrade");
    Wait(3);
    EXPECT_EQ(Number("FR_Detail/LB_Power"), page);
    GoHome();

    Open(UIID_Badge);
    Tap("BT_QuickWear");
    Tap("FR_Runes1/FR_Badge");
    Tap("BT_Update");
    Tap("Materials/0");
    // The material must be chosen before this is read. If the second label is shown, it holds the
    // value after the step, otherwise the first one does.
    const double badge = Number(Shows("LB_Value2") ? "LB_Value2" : "LB_Value1");
    Tap("BT_UpGrade");
    Wait(2);
    EXPECT_NEAR(Number("LB_Value1"), badge, 0.05);
    GoHome();

    Open(UIID_Role);
    Tap("BT_Talent");
    // Adds up all attributes, whichever they are. The test thus checks that the total grows by the
    // promised value, not which attribute got it.
    const auto sum = [] {
        double all = 0;
        for (const auto& [id, value] : LeadManager::Instance().GetRoleAttributeDic(true, false, false)) {
            all += value;
        }
        return all;
    };
    // The row is looked up by the present step, so this must happen before the talent is
    // activated.
    const double talents = sum() + Number(Format("Steps/{0}/LB_Value", LeadManager::Instance().talentStep));
    Tap("BT_Active");
    Wait(2);
    EXPECT_NEAR(sum(), talents, 0.01);
    GoHome();

    Open(UIID_Guild);
    Tap("FR_Buttons/BT_Skill");
    const double skill = Number("LB_NextLevel");
    // One purchase need not be enough for a level, so up to five are made until the promised value
    // is reached.
    for (int i = 0; i < 5 && Number("LB_CurrentLevel") < skill; ++i) {
        Tap("FR_Detail/BT_DiamondBuy");
        Wait(1);
    }
    EXPECT_EQ(Number("LB_CurrentLevel"), skill);
}

TEST_F(PromiseJourney, AStarRaisesAStoneAndABadgeByWhatTheirPagesTell)
{
    StartAsVeteran();
    Open(UIID_Prop);
    Tap("Stones/3");
    Tap("BT_Info");
    // The text is kept whole, because the page shows it with more words before it than the details
    // do after the star.
    const std::string told = Read("FR_UnitInformation/LB_StrongDes");
    Tap("BT_UpStar");
    WaitFor("FR_MagicStoneTween");
    Wait(5);
    TapAt({ 0, -330 });
    EXPECT_TRUE(told.ends_with(Read("FR_Details/LB_Des"))) << told;
    GoHome();

    Open(UIID_Badge);
    Tap("BT_QuickWear");
    Tap("FR_Runes1/FR_Badge");
    Tap("BT_Update");
    const double plain = Number("FR_UpLeft/LB_Value1");
    Tap("BT_Star");
    // The growth is a percentage of the plain value: 50 with a growth of 20 gives 50 * (1 + 20 /
    // 100) = 60.
    const double growth = Number("FR_StarLeft/LB_Value2");
    Tap("Materials/0");
    Tap("BT_StarUp");
    Wait(3);
    Tap("BT_Up");
    EXPECT_NEAR(Number("FR_UpLeft/LB_Value1"), plain * (1 + growth / 100), 0.05);
}

TEST_F(PromiseJourney, ATreasureGrowsByWhatItsPagesTell)
{
    StartAsVeteran();
    Open(UIID_Role);
    Tap("BT_Treasure");
    Tap("奶奶的伞");
    // Power is taken right before the building and again before the refining, so each difference
    // holds just one step.
    int power = Power();
    Tap("BT_CanBuild");
    WaitFor("FR_Get");
    PutAway("FR_Get");
    EXPECT_EQ(Number("FR_Info/FR_Power/LB_Num"), Power() - power);
    Tap("FR_RefiningMode");
    // The same lines are read under two labels: the next values before the refining have to be the
    // present values after it.
    const auto values = [this](const char* label) {
        std::vector<double> all;
        for (int i = 0; i < Count("Bonuses/LB_Value"); ++i) {
            all.push_back(Number(Format("Bonuses/{0}/{1}", i, label)));
        }
        return all;
    };
    const std::vector<double> told = values("LB_Next");
    // Two empty lists would be equal too, so the promise must hold something.
    EXPECT_FALSE(told.empty());
    power = Power();
    Tap("BT_Refining");
    WaitFor("FR_BuildSuccess");
    EXPECT_EQ(Number("FR_BuildSuccess/FR_Strength/LB_Next") - Number("FR_BuildSuccess/FR_Strength/LB_Value"),
        Power() - power);
    PutAway("FR_BuildSuccess");
    EXPECT_EQ(values("LB_Value"), told);
}

TEST_F(PromiseJourney, AChestHoldsAboutWhatItsWindowTells)
{
    StartAsVeteran();
    const auto cards = [] {
        int all = 0;
        const auto count = [&](const auto& units) {
            for (const auto& [type, unit] : units) {
                // The unit itself counts as one card besides its pieces. A new unit without pieces
                // adds 1, an owned one with 12 pieces counts as 13.
                all += unit->pieceCount + 1;
            }
        };
        count(PlayerUnits::Instance()._newActorDic);
        count(PlayerUnits::Instance()._newBoardDic);
        return all;
    };
    Open(UIID_ShopNew);
    Tap("SP_Bottom/3");
    Wait(3);
    for (const char* chest : { "FR_ChestPerfab_2", "FR_ChestPerfab_3", "FR_ChestPerfab_4" }) {
        Tap(chest);
        const std::vector<double> told = Numbers("Details/LB_Intro");
        const int before = cards();
        const int64_t gold = Kit::Owned(Kit::kGold);
        Tap("FR_ChestBuy/BT_Buy_1");
        Wait(2);
        // The first number of the text is the gold, the ones after it are cards. From 900, 40 and
        // 5 follow 900 gold and 45 cards.
        const double expected = std::accumulate(told.begin() + 1, told.end(), 0.0);
        // Chests hold random goods, so the ratio may be off by 15 percent: for 45 expected cards
        // anything from 39 to 51 passes.
        EXPECT_NEAR((cards() - before) / expected, 1, 0.15) << chest << " " << expected;
        EXPECT_NEAR(static_cast<double>(Kit::Owned(Kit::kGold) - gold) / told.at(0), 1, 0.25) << chest;
        // Goes through the cards until the buy button can be tapped again. The limit keeps a stuck
        // window from holding the test forever.
        for (int i = 0; i < 60 && !CanTap("FR_ChestBuy/BT_Buy_1"); ++i) {
            CanTap("UI_ChestGet/BT_Button") ? Tap("UI_ChestGet/BT_Button") : TapAt({ 0, -330 }); // card by card
        }
        TapAt({ -620, -180 }); // beside the window
    }
}

TEST_F(PromiseJourney, ATitleASoulAndAPetBringWhatTheirPagesTell)
{
    constexpr int kLegend = 617103, kSoulStone = 81128;
    StartAsVeteran();
    // Measured before the title is given, so that the difference below is what it brings.
    const int bare = Power();
    Give({ { kLegend, 1 }, { kSoulStone, 1000 } });
    Wait(3);
    const int titled = Power();
    Open(UIID_Role);
    Tap("BT_Title");
    Tap("云端传说");
    EXPECT_NEAR(Number("FR_Addition/LB_Title"), titled - bare, 5) << "it is told without his other titles";
    GoHome();

    Open(UIID_Major);
    Tap("FR_HeroList/0");
    const double soul = Number("Bonuses/0/LB_NextValue");
    Tap("BT_Upgrade");
    Wait(2);
    EXPECT_EQ(Number("Bonuses/0/LB_Value"), soul);
    GoHome();

    // These deeds are to fulfil the three missions whose rewards are taken below, so they are
    // recorded before the page is opened.
    OnServer([](Player& him) {
        him.Did(Deeds::kStageWon, 2, 1);
        him.Did(Deeds::kCoinsCollected, 2);
        him.Did(Deeds::kAnimalCaredFor, 1);
    });
    Tap("10028/FR_RedNotice");
    Wait(1);
    const double coins = Number("FR_InfoNew/LB_Next");
    // The upgrade comes last, after the three missions' rewards have been collected.
    for (const auto* row : { "Missions/0/BT_Get", "Missions/1/BT_Get", "Missions/2/BT_Get", "BT_Upgrade" }) {
        Tap(row);
        WaitFor("UI_Get");
        // A reward window may need several taps, and the next row can only be reached once it is
        // gone.
        for (int i = 0; i < 10 && Shows("UI_Get"); ++i) {
            TapAt({ 0, -330 });
            Wait(1);
        }
    }
    EXPECT_EQ(Number("FR_InfoNew/LB_Coin"), coins);
}

TEST_F(PromiseJourney, AQuickBattleBringsTheGoodsOfTheIdleFinds)
{
    StartAsVeteran();
    Open(UIID_StageNew);
    // Three hours have to pass so that there are idle finds to compare with.
    MoveClock(TimeSpan(3 * 3600 * TimeSpan::kTicksPerSecond));
    Wait(1);
    Tap("BT_Idle");
    const int kinds = Count("FR_Return/grid/SP_Icon");
    Tap("BT_Quick");
    EXPECT_EQ(Count("FR_QuickBattle/FR_Award/SP_Icon"), kinds);
    const int64_t stones = Kit::Owned(GoodRules::kWhetstone);
    Tap("BT_Free");
    // The quick battle is worth one whetstone for each of its minutes.
    EXPECT_EQ(Kit::Owned(GoodRules::kWhetstone), stones + QuickBattles::kMinutes);
    // The count must come back from the server, or a restart would give another free battle.
    Restart();
    EXPECT_EQ(PlayerDaily::Instance().TodayPVEQuickBattleCounts, 1);
}

TEST_F(PromiseJourney, TheCardMakesChestsAsCheapAsItsOfferTellsAndTheShopStandsStill)
{
    StartAsVeteran();
    OnServer([](Player& him) { him.Set("VIPLevelNew", 0); }); // the card will raise it
    Restart();
    Open(UIID_EventMounth_1);
    const double cheaper = Number("LB_Perk");
    GoHome();
    Open(UIID_ShopNew);
    Tap("SP_Bottom/3");
    Wait(3);
    // Two positions are kept: where the chests stand on the screen, and where the goods' section
    // lies within the strip. The first must stay when the second moves.
    const float chests = At("FR_Flag_Chest").WorldPosition().x, inStrip = At("Others").Position().x;
    Tap("FR_ChestPerfab_3");
    const double price = Number("FR_ChestBuy/BT_Buy_2/LB_Price");
    Tap("FR_ChestBuy/BT_BattleVip");
    Tap("支付");
    Wait(3);
    // The purchase brings windows of its own, which are tapped away until the chest's button is
    // free.
    for (int i = 0; i < 10 && !CanTap("FR_ChestBuy/BT_Buy_2"); ++i) {
        TapAt({ 0, -330 });
        Wait(1);
    }
    // If the offer tells 10 percent, a price of 2000 has to become 1800, a ratio of 0.9.
    EXPECT_NEAR(Number("FR_ChestBuy/BT_Buy_2/LB_Price") / price, (100 - cheaper) / 100, 0.005);
    EXPECT_GT(At("Others").Position().x, inStrip) << "a VIP level brings more goods before the chests";
    EXPECT_NEAR(At("FR_Flag_Chest").WorldPosition().x, chests, 0.01f);
    Shot("promise-card-bought");
}

TEST_F(PromiseJourney, EachVipLevelOpensAsManyPlacesInTheShopAsItsPageTells)
{
    StartAsVeteran();
    PlayerVip::Instance().VIPLevelNew = 0;
    // This is the number of places at level 0, to which every level is compared.
    const size_t plain = MainShop::GetSortCanBuyShopList().size();
    for (const DataVIPNew& row : TableVIPNew::Instance().Values()) {
        PlayerVip::Instance().VIPLevelNew = row.level;
        // A row's value counts from level 0 and not from the level before: with 6 plain places and
        // a value of 3 there must be 9.
        EXPECT_EQ(MainShop::GetSortCanBuyShopList().size(), plain + static_cast<size_t>(row.value5)) << row.level;
    }
}

TEST_F(PromiseJourney, ANewLevelBringsTheStaminaThatItTells)
{
    StartAsNewcomer({ .clock = "2027-01-04 22:00" });
    Give({ { Rewards::kExperience, 1700 } }); // level 9
    Tap("UI_LevelUp/BT_OK");
    GoHome();
    const auto stamina = [] { return PlayerHome::Instance().vitCount; };
    // Uses up stamina first, so that the new level has something to restore.
    OnServer([](Player& him) { Rewards::Take(him, { { Kit::kStamina, 60 } }); });
    Settle();
    const auto before = stamina();
    Give({ { Rewards::kExperience, 700 } });
    // Both numbers come from the window of the new level, so it must still be open here.
    const double recovered = Number("FR_PowerNow/LB_Value"), most = Number("FR_PowerMax/LB_ValueNow");
    EXPECT_EQ(stamina() - before, recovered);
    EXPECT_EQ(Util::GetVitMaxCount(PlayerLevel::Instance().Level), most);
}

TEST_F(PromiseJourney, ATicketSummonsAHeroFromTheFirstDayOn)
{
    StartAsNewcomer();
    Give({ { GameDefines::HeroCallItemId, 2 } });
    Open(UIID_ShopNew);
    EXPECT_FALSE(Shows("FR_GiftPerfab"));
    Tap("SP_Bottom/3");
    Wait(3);
    Tap("FR_ChestPerfab_6");
    Shot("promise-heroes");
    Tap("FR_ChestBuy/BT_Buy_1");
    Settle();
    // Of the two tickets exactly one is used up.
    EXPECT_EQ(Kit::Owned(GameDefines::HeroCallItemId), 1);
}

/// However unlucky a player is.
TEST_F(PromiseJourney, AMainPrizeAndAWholeHeroComeWithinTheDrawsThatThePagesTell)
{
    constexpr int kPlayers = 12, kMostPieces = 10;
    StartAsVeteran();
    Open(UIID_WeaponXunBao);
    const double hunts = Number("FR_Point/FR_Tips");
    GoHome();
    Open(UIID_ShopNew);
    Tap("SP_Bottom/3");
    Wait(3);
    Tap("FR_ChestPerfab_6");
    const double summons = Number("LB_Count");
    // A page without a number would read as 0, and the loops below would then draw nothing.
    ASSERT_TRUE(hunts > 1 && summons > 1);
    for (int i = 0; i < kPlayers; ++i) {
        // These players send requests without an interface, which makes so many draws quick enough
        // to test.
        OtherPlayer player(*this, Format("player {0}", i));
        // Everyone gets 100 tickets, so the promised number of summons may not be higher than
        // that.
        StandIn::Current()->With(
            [&](Realm& realm) { Rewards::Give(*realm.Find(player.Id()), { { GameDefines::HeroCallItemId, 100 } }); });
        bool found = false, whole = false;
        for (int draw = 0; draw < hunts; ++draw) {
            // All promised draws are made, even if the prize comes early.
            const auto reply = player.Ask(3407, { { "v_1", 2 }, { "v_2", 1 } });
            ASSERT_TRUE(reply) << draw;
            for (const DataEventXunBao& row : TableEventXunBao::Instance().Values()) {
                // The comma ends the item's number, so that item 74 isn't found in an award that
                // starts with 740.
                found
                    |= row.main == 1 && reply->Get<std::string>("awards").starts_with(Format("{0},", row.items.at(0)));
            }
        }
        for (int draw = 0; draw < summons; ++draw) {
            const auto reply = player.Ask(2771, { { "count", 1 } });
            ASSERT_TRUE(reply) << draw;
            // Up to ten are pieces, more than that is what a whole hero is worth.
            whole |= NumberOf(reply->GetList().at(0), "count") > kMostPieces;
        }
        // Both must have come for each player. A failure for player 3 that ends in "10" means that
        // he got the main prize but no whole hero.
        EXPECT_TRUE(found && whole) << i << ": " << found << whole;
    }
}
