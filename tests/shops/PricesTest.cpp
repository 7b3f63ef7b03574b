#include "features/home/QuickBattles.h"
#include "features/shops/stores/ShopPrices.h"
#include "settings/PlayerSettings.h"
#include "settings/UnitSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/missions/ResourceTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/RechargeTables.h"
#include "tables/shops/ShopTables.h"
#include "tables/shops/VipTables.h"
#include "tables/stages/StageTables.h"
#include "tests/TempFolder.h"
#include "tests/tables/LoadTables.h"
#include "util/text/ChatText.h"
#include "util/text/ServerText.h"

#include <gtest/gtest.h>

namespace {

constexpr int kStamina = 80002, kPaidDiamonds = 80004;

/// What one piece of each item costs in diamonds, wherever it is sold alone.
class SoldGoods : public testing::Test {
protected:
    struct Offers {
        std::map<double, std::string> usual, deals; // price and place
    };

    SoldGoods() { LoadTables(); }

    void Usual(std::string_view place, int item, double count, double price)
    {
        _offers[item].usual[price / count] = place;
    }
    void Deal(std::string_view place, int item, double count, double price)
    {
        _offers[item].deals[price / count] = place;
    }
    void Collect();

    std::map<int, Offers> _offers;

private:
    TempFolder _device;
};

void SoldGoods::Collect()
{
    constexpr int kForDiamonds = 20000, kForPaidDiamonds = 30000;
    Usual("what is missing for a chest", ShopPrices::kSeeds, 1, 1);
    for (const Ints& tickets :
        ServerText::Entries(TableClientConfig::Instance().GetData(ShopPrices::kTicketSetting)->value, 2)) {
        Usual("the plus beside the tickets", GameDefines::HeroCallItemId, tickets[0], tickets[1]);
    }
    Usual("the plus beside the stamina", kStamina, 60, GameDefines::VitPriceArr.at(0));
    for (const DataShopRandom& row : TableShopRandom::Instance().Values()) {
        if (row.priceType == kForPaidDiamonds && !EShopItemType::IsWhole(row.type)) {
            const bool pieces = EShopItemType::IsPieces(row.type);
            const int id = row.include.at(0);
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
        for (const int price : row.Cost) {
            Usual("the window of resources", row.ItemID, row.Count, price);
        }
    }
    for (const DataShopDailyItem& row : TableShopDailyItem::Instance().Values()) {
        if (row.Price > 0) {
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
        if (row.price.at(0) == kPaidDiamonds && row.price.at(1) > 0 && row.rewards.size() == 1) {
            const Ints& goods = row.rewards[0];
            Usual("the event's gifts", goods.at(0), goods.at(1), row.price[1]);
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
        EXPECT_LE(offers.usual.rbegin()->first, cheapest * kLittleMore)
            << item << ": dear in " << offers.usual.rbegin()->second << ", cheap in " << where;
        if (!offers.deals.empty()) {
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
    EXPECT_LT(
        _offers[kWhetstone].usual.rbegin()->first, double { kUsualFee } / (stones->at(1) * QuickBattles::kMinutes));
}

TEST_F(SoldGoods, TheGiftsOfVipLevelsAreWorthWhatTheySay)
{
    Collect();
    for (const DataVIPNew& row : TableVIPNew::Instance().Values()) {
        double worth = 0;
        for (const Ints& goods : ServerText::Entries(row.Reward, 2)) {
            ASSERT_TRUE(_offers.contains(goods[0])) << goods[0] << " is sold nowhere";
            worth += _offers[goods[0]].usual.begin()->first * goods[1];
        }
        EXPECT_NEAR(worth / row.ShowValue, 1, 0.2) << "VIP " << row.level << ": " << worth;
    }
}

TEST_F(SoldGoods, WhatAPackUsuallyCostsIsWhatItsGoodsCost)
{
    constexpr double kDiamondsForOne = 10;
    Collect();
    int compared = 0;
    const auto compare = [&](const auto& rows) {
        for (const auto& row : rows) {
            const auto isSold = [&](const Ints& goods) { return _offers.contains(goods[0]); };
            if (row.originPrice > 0 && std::ranges::all_of(row.awardList, isSold)) {
                double worth = 0;
                for (const Ints& goods : row.awardList) {
                    worth += _offers[goods[0]].usual.begin()->first * goods[1];
                }
                EXPECT_GE(worth / kDiamondsForOne, row.originPrice) << row.giftNameId;
                EXPECT_NEAR(
                    row.originPrice / TableRecharge::Instance().GetData(row.rechargeId)->cost, row.disCount, 0.01);
                ++compared;
            }
        }
    };
    compare(TableOpenServerGift::Instance().Values());
    compare(TableLimitShopNew::Instance().Values());
    EXPECT_GT(compared, 0);
}

TEST_F(SoldGoods, TheChestWithUnitsOfAllLeaguesPromisesTheSameInEach)
{
    const DataUnitChest& chest = *TableUnitChest::Instance().GetData(ShopPrices::kEpicChest);
    for (const DataChampionConfig& league : TableChampionConfig::Instance().Values()) {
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
            auto& [sum, dearest] = days[std::string(EditionOf(row.Group))];
            sum += costOf(row.RechargeID);
            dearest = std::max(dearest, costOf(row.RechargeID));
        }
    }
    EXPECT_FALSE(days.empty());
    for (const auto& [day, costs] : days) {
        EXPECT_LT(costOf(kWholeDay), costs.first) << day;
        EXPECT_GT(costOf(kWholeDay), costs.second) << day;
    }
}

}
