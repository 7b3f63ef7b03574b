/*
 * Computes what the main shop shows: chest prices and waiting times, the possible contents of
 * chests, the order of the random goods and the fee for changing them. Nothing is stored here;
 * each call reads the player singletons, the tables and the settings afresh. The arithmetic of
 * prices is left to ShopPrices, to which these functions pass the ranked group's row, the VIP
 * state and the grade's parameters. Price and amount of goods share MultiplierOf, and the open and
 * the locked places share IsOpenPlace, so that each pair agrees.
 */
#include "features/shops/stores/MainShop.h"

#include "core/player/EventRecords.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerVip.h"
#include "core/player/UnitData.h"
#include "features/room/PieceUse.h"
#include "settings/ShopSettings.h"
#include "settings/UnitSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/ShopTables.h"
#include "tables/shops/VipTables.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"

#include <cmath>

namespace {

int SecondsUntil(DateTime time)
{
    const DateTime now = Util::GetCurrentDateTime();
    // Rounded up, so 0.2 seconds left still reads as 1, and 0 means that the time has come.
    return time > now ? ToInt(std::ceil((time - now).TotalSeconds())) : 0;
}

float DiscountOf(const ShopPrices::Chest& chest)
{
    return chest.discount ? Util::GetCanUseGradeParam(*chest.discount) : 0;
}

template <class Row> bool MayBeIn(const DataUnitChest& chest, const Row& unit, bool isAnimal)
{
    enum Quality { R = 3, SR, SSR };
    const auto id = static_cast<int>(unit.id);
    const bool drawn = unit.unlock_type == 1 || unit.unlock_type == 2;
    // R units need no rate of their own, while SR and SSR units count only if the chest gives them
    // a rate above 0.
    const bool byQuality = drawn
        && (unit.quality == R || (unit.quality == SR && chest.SR_Rate > 0)
            || (unit.quality == SSR && chest.SSR_Rate > 0));
    const bool reached = id < GameDefines::_infiniteID && PlayerScores::Instance().Group() >= unit.unlock_group;
    switch (chest.id) {
    case ShopPrices::kEpicChest:
        return byQuality;
    case ShopPrices::kHeroChest:
        // Drawn units above _infiniteID get in here whatever their quality. Among the rest, boards
        // need only the quality test, while animals must also have been reached by the player's
        // group.
        return (drawn && id > GameDefines::_infiniteID) || (byQuality && (reached || !isAnimal));
    default:
        return reached && byQuality;
    }
}

bool IsOpenPlace(int index)
{
    constexpr int kFirstExtra = 6; // the older VIP table opens the last two
    const PlayerVip& player = PlayerVip::Instance();
    const auto place = TableShopUnlock::Instance().GetData(index + 1);
    const auto vip = player.VipData();
    // Either table may open a place. By the older one, a value13 of 1 opens index 6, as 1 > 0, and
    // index 7 needs 2.
    return (place && player.VIPLevelNew >= place->unluck_level)
        || (vip && index >= kFirstExtra && static_cast<float>(vip->value13) > static_cast<float>(index - kFirstExtra));
}

int QualityOfUnit(int id, bool isAnimal)
{
    const auto animal = isAnimal ? TableAnimals::Instance().GetData(id) : nullptr;
    const auto board = isAnimal ? nullptr : TableBoards::Instance().GetData(id);
    // An unknown unit gets quality 0, for which ShopPrices::Multiplier gives 1.
    return animal ? animal->quality : board ? board->quality : 0;
}

int MultiplierOf(const DataShopRandom& row)
{
    const auto group = MainShop::Group();
    if (!group || EShopItemType::IsPieces(row.type)) {
        return 1;
    }
    if (EShopItemType::IsWhole(row.type)) {
        return ShopPrices::Multiplier(*group, QualityOfUnit(row.include.at(0), EShopItemType::IsAnimal(row.type)));
    }
    const auto item = TableItem::Instance().GetData(row.include.at(0));
    return item ? ShopPrices::Multiplier(*group, item->itemColor) : 1;
}

}

Maybe<const DataChampionConfig> MainShop::Group()
{
    return TableChampionConfig::Instance().GetData(PlayerScores::Instance().Group());
}

int MainShop::ChestPrice(const ShopPrices::Chest& chest, int count)
{
    return ShopPrices::OfChests(Group()->priceArr, chest, count, PlayerVip::Instance().IsChestVip(), DiscountOf(chest));
}

std::optional<int> MainShop::FreeChestWait(const ShopPrices::Chest& chest)
{
    if (!chest.free || Util::GetCanUseGradeParam(*chest.free) < 1) {
        return std::nullopt;
    }
    const PlayerShops& player = PlayerShops::Instance();
    // The chest of place 1 uses the first time. The chest of place 0 has no free grade and has
    // already returned above.
    const DateTime times[] = { player.shopBoxFreeTime1, player.shopBoxFreeTime2, player.shopBoxFreeTime3 };
    return SecondsUntil(times[chest.place - 1]);
}

bool MainShop::IsFree(const ShopPrices::Chest& chest) { return chest.free && Util::CanGradeOpenShopBox(*chest.free); }

bool MainShop::CanOpenAChest()
{
    return Util::IsCanBuyShopSeedBox() || std::ranges::any_of(ShopPrices::kChests, IsFree);
}

std::vector<ChestDetailInfo> MainShop::GetChestPossibleList(int chestID)
{
    std::vector<ChestDetailInfo> contents;
    if (const auto chest = TableUnitChest::Instance().GetData(chestID)) {
        for (const DataAnimals& animal : TableAnimals::Instance().Values()) {
            if (MayBeIn(*chest, animal, true)) {
                contents.push_back({ animal.quality, animal.icon });
            }
        }
        for (const DataBoards& board : TableBoards::Instance().Values()) {
            if (MayBeIn(*chest, board, false)) {
                contents.push_back({ board.quality, board.goodsIcon });
            }
        }
    }
    return contents;
}

MainShop::MoneyChest MainShop::SuperMoneyChest()
{
    const auto& [count, last] = PlayerShops::Instance().SuperChestData;
    const Ints& pauses = GameDefines::ShopMoneyBoxCD;
    const bool today = last.Date() == Util::GetCurrentDateTime().Date();
    // A count from an earlier day is void. A negative one is raised to 0 first, as the cast would
    // turn it into a huge index.
    const auto bought = static_cast<size_t>(today ? std::max(count, 0) : 0);
    MoneyChest chest { .bought = static_cast<int>(bought) };
    chest.limitReached = static_cast<int>(bought) >= Util::GetBoxOpenMaxCount();
    if (bought < GameDefines::ShopMoneyBoxPrice.size()) {
        chest.price = GameDefines::ShopMoneyBoxPrice[bought].at(0);
    }
    if (today && !pauses.empty()) {
        // The pause follows the number bought: after the third chest it is the third entry, and
        // past the end of the list the last one. The test for an empty list keeps the bounds of
        // clamp in order.
        chest.wait = SecondsUntil(last.AddSeconds(pauses[std::clamp<size_t>(bought, 1, pauses.size()) - 1]));
    }
    return chest;
}

int MainShop::GetHeroCallPrice(int count)
{
    // The discount goes along for any count; OfTickets applies it to a single ticket only.
    return ShopPrices::OfTickets(TableClientConfig::Instance().GetData(ShopPrices::kTicketSetting)->value, count,
        Util::GetCanUseGradeParam(GradeType::HeroCallDiscount));
}

std::vector<ShopGoodsSortInfo> MainShop::GetSortCanBuyShopList()
{
    const auto& rows = TableShopRandom::Instance();
    std::vector<ShopGoodsSortInfo> goods;
    for (int index = 0; const auto& place : PlayerShops::Instance().ShopGoodsList) {
        // Places whose row is not in the table are left out, which lets the sort below use its
        // rows unchecked. The index still moves on, since it names the place in the player's list.
        if (IsOpenPlace(index) && rows.GetData(place->id)) {
            goods.push_back({ place->id, place->BuyTimesToday, index });
        }
        ++index;
    }
    std::ranges::stable_sort(goods, {}, [&](const ShopGoodsSortInfo& each) {
        const auto row = rows.GetData(each.id);
        return std::tuple(each.BuyTimesToday, row->priceType, row->price);
    });
    return goods;
}

Ints MainShop::LockedPlaces()
{
    constexpr size_t kShown = 3;
    Ints levels;
    for (const DataShopUnlock& place : TableShopUnlock::Instance().Values()) {
        if (!IsOpenPlace(static_cast<int>(place.id) - 1) && levels.size() < kShown) {
            levels.push_back(place.unluck_level);
        }
    }
    return levels;
}

// With a multiplier of 3, 5 items for 100 become 15 for 300, so the price of one stays the same.
int MainShop::GetGoodsPrice(const DataShopRandom& row) { return MultiplierOf(row) * row.price; }

int MainShop::GoodsCount(const DataShopRandom& row) { return MultiplierOf(row) * row.include.at(1); }

MainShop::Collected MainShop::ProgressOf(const DataShopRandom& row)
{
    const bool isAnimal = EShopItemType::IsAnimal(row.type);
    const int id = row.include.at(0);
    if (EShopItemType::IsWhole(row.type)) {
        const auto unit = OwnedInEitherForm(id, isAnimal);
        // A unit the player lacks is reckoned as level 1, and its cost is looked up for that
        // level.
        const int level = unit ? std::max(unit->level, 1) : 1;
        const Ints cost = TableUnitLevel::Instance().GetLevelUpUnitCost(level, row.rarity);
        const bool atTop = !TableUnitLevel::Instance().GetData(level + 1);
        // At the top level, or without a second number in the cost, 0 says that no more are
        // needed.
        return { PlayerBag::Instance().GetSumCountsLevel1(id, isAnimal), atTop || cost.size() < 2 ? 0 : cost[1] };
    }
    return { Util::GetGoodCountByItemId(EShopItemType::PieceItem(isAnimal, id)), PiecesForNextStep(id, isAnimal) };
}

int MainShop::RefreshFee()
{
    return ShopPrices::OfRefresh(GameDefines::RefreshShopFeeArr, PlayerShops::Instance().RefreshShopTimes,
        ToInt(PlayerLevel::Instance().GetGradeParamByType(static_cast<int>(GradeType::ShopFreeRefresh))));
}

Maybe<const DataGift> MainShop::WaitingGift()
{
    const PlayerShops& player = PlayerShops::Instance();
    if (player.CurrtenGiftID < 1 || player.GiftIDList.empty()) {
        return nullptr;
    }
    // CurrtenGiftID only tells that a gift waits; the row comes from the head of the list.
    return TableGift::Instance().GetData(player.GiftIDList.front());
}
