/*
 * Checks the prices in the game's tables against each other, with the diamond as the common unit.
 * Collect reads the places that sell an item alone and files a price per piece in _offers; Worth
 * then adds up what a bundle would cost bought that way. Tests that weigh bundles call Collect
 * first, since without it Worth finds no offer and returns 0. The others compare table rows
 * directly and need only the tables that the fixture loads.
 */
#include "features/home/QuickBattles.h"
#include "features/shops/stores/ShopPrices.h"
#include "settings/ItemSettings.h"
#include "settings/PlayerSettings.h"
#include "settings/UnitSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/DrawTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/events/FundTables.h"
#include "tables/events/LimitedEventTables.h"
#include "tables/events/WishTables.h"
#include "tables/missions/ResourceTables.h"
#include "tables/modes/ArenaTables.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/modes/TrialTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/RechargeTables.h"
#include "tables/shops/ShopTables.h"
#include "tables/shops/VipTables.h"
#include "tables/stages/ForestTables.h"
#include "tables/stages/StageTables.h"
#include "tests/TempFolder.h"
#include "tests/tables/LoadTables.h"
#include "util/text/ChatText.h"
#include "util/text/ServerText.h"

#include <gtest/gtest.h>

namespace {

constexpr int kStamina = 80002, kFreeDiamonds = 80003, kPaidDiamonds = 80004;
// A pack that costs 30 is thus weighed against goods for 300 diamonds.
constexpr double kDiamondsForOne = 10; // of the money that packs cost
// Worth counts goods without an offer as 0, so tests add this allowance once per pack, however
// many such goods it holds.
constexpr double kTreasure = 1500; // diamonds at most for what no shop sells alone: a hero, a weapon, a beast

/// What one piece of each item costs in diamonds, wherever it is sold alone.
class SoldGoods : public testing::Test {
protected:
    // Both maps are sorted by the price per piece: begin() is the cheapest place and rbegin() the
    // dearest. Two places with exactly the same price share one entry, which keeps the name
    // written last.
    struct Offers {
        std::map<double, std::string> usual, deals; // price and place
    };

    // Googletest builds a new fixture for each test, so _offers starts empty every time and
    // nothing that one test files reaches the next.
    SoldGoods() { LoadTables(); }

    // The price is for the whole count: 60 pieces for 30 diamonds are filed at 0.5. Both are
    // doubles, so the division loses no fraction even when the caller passes whole numbers.
    void Usual(std::string_view place, int item, double count, double price)
    {
        _offers[item].usual[price / count] = place;
    }
    // Deals are kept apart so that Worth never takes a bargain for the normal price.
    void Deal(std::string_view place, int item, double count, double price)
    {
        _offers[item].deals[price / count] = place;
    }
    void Collect();
    // Looks only at the item id, the first number of each entry, and is true for an empty list.
    bool AreSold(const IntLists& goods) const
    {
        return std::ranges::all_of(goods, [&](const Ints& some) { return _offers.contains(some.at(0)); });
    }
    // Multiplies each count by the cheapest usual price of its item. At 0.5 a piece, 40 pieces add
    // 20. An item without an offer adds nothing, so the sum may be too low but doesn't fail;
    // callers that can't accept that ask AreSold first.
    double Worth(const IntLists& goods) const
    {
        double worth = 0;
        for (const Ints& some : goods) {
            const auto offers = _offers.find(some.at(0));
            worth += offers == _offers.end() ? 0 : offers->second.usual.begin()->first * some.at(1);
        }
        return worth;
    }

    // Keyed by item id. Collect files a usual price for an item before any deal on it, and the
    // code that reads usual.begin() relies on that, since it doesn't check for an empty map.
    std::map<int, Offers> _offers;

private:
    TempFolder _device;
};

void SoldGoods::Collect()
{
    constexpr int kForDiamonds = 20000, kForPaidDiamonds = 30000;
    // Either kind of diamond costs 1, so a bundle that contains diamonds can be weighed like any
    // other.
    for (const int diamonds : { kFreeDiamonds, kPaidDiamonds }) {
        Usual("the purse", diamonds, 1, 1);
    }
    Usual("what is missing for a chest", ShopPrices::kSeeds, 1, 1);
    // Each entry of the setting is a number of tickets and the price for that number together.
    for (const Ints& tickets :
        ServerText::Entries(TableClientConfig::Instance().GetData(ShopPrices::kTicketSetting)->value, 2)) {
        Usual("the plus beside the tickets", GameDefines::HeroCallItemId, tickets[0], tickets[1]);
    }
    // Only the first price of the array is used, as the price of 60 stamina.
    Usual("the plus beside the stamina", kStamina, 60, GameDefines::VitPriceArr.at(0));
    for (const DataShopRandom& row : TableShopRandom::Instance().Values()) {
        // Whole ones are left out, so something sold only whole gets no offer from this table.
        if (row.priceType == kForPaidDiamonds && !EShopItemType::IsWhole(row.type)) {
            const bool pieces = EShopItemType::IsPieces(row.type);
            const int id = row.include.at(0);
            // For pieces the row's id isn't the item id. PieceItem turns it into the item that
            // bundles name, without which their lookups in _offers would miss it.
            Usual("the shop's goods", pieces ? EShopItemType::PieceItem(EShopItemType::IsAnimal(row.type), id) : id,
                row.include.at(1), row.price);
        }
    }
    for (const DataShopItem& row : TableShopItem::Instance().Values()) {
        if (row.pricetype == kForDiamonds || row.pricetype == kForPaidDiamonds) {
            Usual("the shop's counter", row.item_id, row.number.at(0), row.price);
        }
    }
    for (const DataResourceGet& row : TableResourceGet::Instance().Values()) {
        // Each cost buys the same count, so each is filed as an offer of its own, and even the
        // dearest has to stay within the margin of the first test.
        for (const int price : row.Cost) {
            Usual("the window of resources", row.ItemID, row.Count, price);
        }
    }
    for (const DataShopDailyItem& row : TableShopDailyItem::Instance().Values()) {
        if (row.Price > 0) {
            // Discount counts tenths of the listed price: a Price of 80 at Discount 8 was listed
            // at 100. The listed price is the usual one, and what is really paid goes in as a deal
            // below.
            const double listed = row.Discount > 0 ? row.Price * 10. / row.Discount : row.Price;
            Usual("the market", row.ItemID.at(0), row.ItemID.at(1), listed);
        }
        if (row.Price > 0 && row.Discount > 0) {
            Deal("the market", row.ItemID.at(0), row.ItemID.at(1), row.Price);
        }
    }
    for (const DataDailyDiscount& row : TableDailyDiscount::Instance().Values()) {
        Usual("the daily discount", row.item.at(0), row.item.at(1), row.original_price);
        Deal("the daily discount", row.item.at(0), row.item.at(1), row.price);
    }
    for (const DataEvent15_gift& row : TableEvent15_gift::Instance().Values()) {
        // Only gifts with a single reward tell what a piece costs; the price of a bundle can't be
        // divided among its items.
        if (row.price.at(0) == kPaidDiamonds && row.price.at(1) > 0 && row.rewards.size() == 1) {
            const Ints& goods = row.rewards[0];
            Usual("the event's gifts", goods.at(0), goods.at(1), row.price[1]);
            // Here the discount is a fraction, unlike the market's tenths: 0.8 on a price of 100
            // makes a deal at 80. At 0 or 1 there is no deal to file.
            if (row.discount > 0 && row.discount < 1) {
                Deal("the event's gifts", goods.at(0), goods.at(1), row.price[1] * double { row.discount });
            }
        }
    }
}

TEST_F(SoldGoods, AThingCostsAboutTheSameEverywhereAndLessOnlyInADeal)
{
    constexpr double kLittleMore = 1.34;
    Collect();
    for (const auto& [item, offers] : _offers) {
        const auto& [cheapest, where] = *offers.usual.begin();
        // With a cheapest price of 1, the dearest place may ask up to 1.34.
        EXPECT_LE(offers.usual.rbegin()->first, cheapest * kLittleMore)
            << item << ": dear in " << offers.usual.rbegin()->second << ", cheap in " << where;
        if (!offers.deals.empty()) {
            // Even the dearest deal must beat the cheapest usual price. A market that lists at 100
            // and sells at 80 offers no deal if another shop usually asks 75.
            EXPECT_LT(offers.deals.rbegin()->first, cheapest)
                << item << ": no deal in " << offers.deals.rbegin()->second << ", cheaper in " << where;
        }
    }
}

TEST_F(SoldGoods, APackForDiamondsShowsWhatItBrings)
{
    for (const auto& packs :
        { TableRecharge::Instance().GetRMBToBananaList(), TableRecharge::Instance().GetItemsList() }) {
        int shown = 0;
        for (const DataRecharge* pack : packs) {
            // A pack and its goods share one id in the two tables. Packs without a row among the
            // goods are passed over, so the count below makes sure that each list had something to
            // compare.
            if (const auto row = TableShopItem::Instance()[pack->id]) {
                EXPECT_EQ(pack->gain, row->number.at(0)) << pack->id;
                ++shown;
            }
        }
        EXPECT_GT(shown, 0);
    }
}

/// A quick battle turns diamonds into whetstones too, and finds coins besides.
TEST_F(SoldGoods, WhetstonesCostNoMoreThanInAQuickBattle)
{
    constexpr int kWhetstone = 81112, kUsualFee = 30;
    Collect();
    const auto& finds = TableStage::Instance().GetData(1)->hang_up_stage_award;
    const auto stones = std::ranges::find(finds, kWhetstone, [](const Ints& find) { return find.at(0); });
    ASSERT_NE(stones, finds.end());
    // The fee is spread over the stones found in the whole battle. With 2 a minute for 120
    // minutes, 30 diamonds would make 0.125 a stone, and even the dearest shop must ask less than
    // that.
    EXPECT_LT(
        _offers[kWhetstone].usual.rbegin()->first, double { kUsualFee } / (stones->at(1) * QuickBattles::kMinutes));
}

TEST_F(SoldGoods, TheGiftsOfVipLevelsAreWorthWhatTheySay)
{
    Collect();
    for (const DataVIPNew& row : TableVIPNew::Instance().Values()) {
        const IntLists goods = ServerText::Entries(row.Reward, 2);
        // An unsold item would count as 0 and make the gift look poorer than it is, so the test
        // stops here instead of comparing a wrong sum.
        ASSERT_TRUE(AreSold(goods)) << "VIP " << row.level;
        const double worth = Worth(goods);
        // The tolerance is a fifth either way: a stated value of 1000 accepts goods worth 800 to
        // 1200.
        EXPECT_NEAR(worth / row.ShowValue, 1, 0.2) << "VIP " << row.level << ": " << worth;
    }
}

TEST_F(SoldGoods, WhatAPackUsuallyCostsIsWhatItsGoodsCost)
{
    Collect();
    int compared = 0;
    const auto compare = [&](const auto& rows) {
        for (const auto& row : rows) {
            if (row.originPrice > 0) {
                const double unsold = AreSold(row.awardList) ? 0 : kTreasure;
                // Goods must cover the price before the discount: an originPrice of 150 asks for
                // 1500 diamonds' worth, which the allowance for one unsold treasure would just
                // fill.
                EXPECT_GE((Worth(row.awardList) + unsold) / kDiamondsForOne, row.originPrice) << row.giftNameId;
                // disCount is the part that is saved, not the part that is paid: a cost of 30
                // instead of 60 must show 0.5.
                EXPECT_NEAR(
                    1 - TableRecharge::Instance().GetData(row.rechargeId)->cost / row.originPrice, row.disCount, 0.01);
                ++compared;
            }
        }
    };
    compare(TableOpenServerGift::Instance().Values());
    compare(TableLimitShopNew::Instance().Values());
    EXPECT_GT(compared, 0);
}

/// No good of a shop that has coins of its own is a rip-off beside the others, and none makes them pointless.
TEST_F(SoldGoods, AShopsOwnCoinsBuyAboutAsMuchWithEachOfItsGoods)
{
    constexpr double kMostApart = 3;
    Collect();
    // The key is the worth in diamonds per coin, so goods worth 90 for 30 coins are filed at 3.
    // The first entry is therefore the worst bargain of a shop and the last one the best.
    std::map<std::string, std::map<double, int>> shops; // what a coin buys, with the row's id
    const auto offer = [&](const std::string& shop, uint32_t row, const IntLists& goods, int coin, int price) {
        // Goods with an unsold item are skipped, because their worth would come out too low and
        // they would look like a rip-off. A price of 0 has no ratio.
        if (price > 0 && AreSold(goods)) {
            // The coin is part of the key, since prices in different coins can't be compared even
            // within one shop.
            shops[Format("{0}, coin {1}", shop, coin)][Worth(goods) / price] = static_cast<int>(row);
        }
    };
    for (const auto& row : TableWeaponShop::Instance().Values()) {
        offer("hunt", row.shopId, { { row.itemId, 1 } }, row.costArr.at(0), row.costArr.at(1));
    }
    for (const auto& row : TableNewPvPShop::Instance().Values()) {
        offer("arena", row.ID, { row.ShopItem }, row.Price.at(0), row.Price.at(1));
    }
    for (const auto& row : TableGuildShop::Instance().Values()) {
        // The row is read for a price only, so 0 fills the coin's place in the key.
        offer("guild", row.id, { row.packinfo }, 0, row.price);
    }
    for (const auto& row : TableGVGShop::Instance().Values()) {
        offer("city war", row.id, { row.shopArr }, row.priceArr.at(0), row.priceArr.at(1));
    }
    for (const auto& row : TableTrialShop::Instance().Values()) {
        offer("tower", row.id, { row.shopArr }, row.priceArr.at(0), row.priceArr.at(1));
    }
    for (const auto& row : TableWishShop::Instance().Values()) {
        offer("wishes", row.ID, row.Items, row.Price.at(0).at(0), row.Price.at(0).at(1));
    }
    for (const auto& row : TableEvent17_ForestStore::Instance().Values()) {
        // The player pays the full cost for one of the choices, so each choice is compared as a
        // good of its own.
        for (const Ints& choice : row.Award) {
            offer("dice", row.Id, { choice }, row.Cost.at(0), row.Cost.at(1));
        }
    }
    for (const auto& row : TableEvent19Exchange::Instance().Values()) {
        offer("exchange", row.Id, row.AwardList, row.Cost.at(0), row.Cost.at(1));
    }
    for (const auto& row : TableEventFestivalShop::Instance().Values()) {
        offer("festival", row.id, { row.itemDetail }, 0, row.fee);
    }
    for (const auto& [shop, goods] : shops) {
        EXPECT_LE(goods.rbegin()->first, goods.begin()->first * kMostApart)
            << shop << ": dear is row " << goods.begin()->second << ", cheap is row " << goods.rbegin()->second;
    }
}

TEST_F(SoldGoods, ATowerPassBringsMoreThanItCosts)
{
    constexpr int kTowerCoin = 80020, kPassesOfDay = 12;
    std::map<int, double> worth { { kTowerCoin, 1 } }; // in tower coins, by the same shelf
    for (const auto& row : TableTrialShop::Instance().Values()) {
        if (row.discount == 0) {
            // emplace keeps an entry that is already there: the coin stays at 1, and the first row
            // without a discount sets an item's value. At 20 coins for 5 pieces, one is worth 4.
            worth.emplace(row.shopArr.at(0), double(row.priceArr.at(1)) / row.shopArr.at(1));
        }
    }
    const auto pass = TableTrialShop::Instance().First(
        [](const DataTrialShop& row) { return row.shopArr.at(0) == GameDefines::TrialSweepItemId; });
    ASSERT_TRUE(pass);
    double brings = 0; // on the first floor that sells it
    for (const Ints& award : TableTrial::Instance()[static_cast<uint32_t>(pass->needTrial)]->sweepAward) {
        // The award is shared among a day's 12 passes in whole numbers, so 30 pieces make 2 a
        // pass. An item that isn't on the shelf counts as 0. Both keep the estimate low.
        brings += worth[award.at(0)] * (award.at(1) / kPassesOfDay);
    }
    EXPECT_GT(brings, pass->priceArr.at(1));
}

TEST_F(SoldGoods, AFestivalGoodShowsHowMuchItBrings)
{
    constexpr int kFestivalCoins = 80000; // in a lucky bag
    for (const DataEventFestivalShop& row : TableEventFestivalShop::Instance().Values()) {
        if (row.itemDetail.at(0) != kFestivalCoins) {
            EXPECT_EQ(row.uiCounts, row.itemDetail.at(1)) << row.id;
        }
    }
}

/// A fund pays late, a day's pack is for today only: who buys either gets far more than for the same money's diamonds.
TEST_F(SoldGoods, FundsAndDailyPacksBringMuchMoreThanTheyCost)
{
    constexpr double kMuchMore = 1.5;
    Collect();
    // A fund's awards are spread over several rows with the same product, so they are added up
    // here and compared with the price only once they are complete.
    std::map<int, double> funds;
    const auto compare = [&](int product, double worth) {
        // A product for 68 has to bring more than 68 * 10 * 1.5 = 1020 diamonds' worth.
        EXPECT_GT(worth, TableRecharge::Instance().GetData(product)->cost * kDiamondsForOne * kMuchMore) << product;
    };
    for (const DataGrowFund& row : TableGrowFund::Instance().Values()) {
        funds[row.rechargeId] += Worth(row.awardSuper);
    }
    const auto add = [&](const auto& rows) {
        for (const auto& row : rows) {
            funds[row.rechargeId] += Worth(row.SuperAwards);
        }
    };
    add(TableLevelFund::Instance().Values());
    add(TableRankFund::Instance().Values());
    add(TableTowerFund::Instance().Values());
    for (const auto& [product, worth] : funds) {
        compare(product, worth);
    }
    for (const DataDailyRecharge& row : TableDailyRecharge::Instance().Values()) {
        if (row.rechargeId > 0) {
            compare(row.rechargeId, Worth(row.award));
        }
    }
    for (const auto& row : TableEvent11_DailyRechargeTableNew::Instance().Values()) {
        if (row.RechargeID > 0) {
            compare(row.RechargeID, Worth(row.RewardString));
        }
    }
}

TEST_F(SoldGoods, APackIsWorthAsManyTimesItsPriceAsItSays)
{
    Collect();
    for (const DataPopGiftItem& row : TablePopGiftItem::Instance().Values()) {
        // A price of 6 with a Multiple of 5 promises goods for at least 6 * 10 * 5 = 300 diamonds.
        EXPECT_GE(Worth(row.Rewards), row.Price * kDiamondsForOne * row.Multiple) << row.ID;
        if (row.HasNextAward()) {
            EXPECT_GE(Worth(row.NextRewards), row.Price * kDiamondsForOne * row.NextMultiple) << row.ID;
        }
    }
    for (const DataEvent15_GiftSuper& row : TableEvent15_GiftSuper::Instance().Values()) {
        // displayDiscount is a percentage of the price. At a price of 30 and 800 percent the
        // promise is 2400 diamonds, of which the treasure covers 1500 and the other goods must
        // bring 900.
        EXPECT_GE(Worth(row.rewards) + kTreasure, row.price * kDiamondsForOne * row.displayDiscount / 100) << row.Id;
    }
}

TEST_F(SoldGoods, TheChestWithUnitsOfAllLeaguesPromisesTheSameInEach)
{
    const DataUnitChest& chest = *TableUnitChest::Instance().GetData(ShopPrices::kEpicChest);
    for (const DataChampionConfig& league : TableChampionConfig::Instance().Values()) {
        // The chest stays the same and only the league changes, yet each text must end with the
        // same promise of about 5 SSR, 10 SR and 5 R cards.
        const std::string text = Util::GetChestIntorText(chest, league, ShopPrices::kEpicChest);
        EXPECT_TRUE(text.ends_with("约5张SSR、10张SR、5张R卡片")) << text;
    }
}

/// All of a day's packs at once cost more than the dearest of them and less than they do one by one.
TEST_F(SoldGoods, AllOfADaysPacksAreCheaperTogether)
{
    constexpr int kWholeDay = 90009;
    const auto costOf = [](int product) { return TableRecharge::Instance().GetData(product)->cost; };
    std::map<std::string, std::pair<float, float>> days; // the sum and the dearest
    for (const auto& row : TableEvent11_DailyRechargeTableNew::Instance().Values()) {
        if (row.RechargeID > 0) {
            // A new day starts with both numbers at 0. Packs for 1, 3 and 6 end at a sum of 10 and
            // a dearest of 6, so the whole day must cost between the two.
            auto& [sum, dearest] = days[std::string(EditionOf(row.Group))];
            sum += costOf(row.RechargeID);
            dearest = std::max(dearest, costOf(row.RechargeID));
        }
    }
    // Without any day the loop below would check nothing and pass.
    EXPECT_FALSE(days.empty());
    for (const auto& [day, costs] : days) {
        EXPECT_LT(costOf(kWholeDay), costs.first) << day;
        EXPECT_GT(costOf(kWholeDay), costs.second) << day;
    }
}

}
