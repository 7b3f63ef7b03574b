/*
 * Sells the main shop's goods: a shelf of random items, the rows of the older shop, unit chests
 * and chests for gold, and gives a free gift. Shelf and gift are drawn for a new player and at
 * each new day, and kept in the player's own texts and numbers, while refreshes, chest counts and
 * pauses lie in the saved state. Purchases check first and charge before they record anything.
 * Opened chests are counted through ShopChests::Count, and the odds of later ones grow with that
 * count.
 */
#include "families/MainShopAnswers.h"
#include "features/shops/stores/ShopPrices.h"
#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "standin/items/rewards/UnitChests.h"
#include "standin/ranks/grade/GradeRights.h"
#include "standin/shops/stores/ShopChests.h"
#include "standin/shops/stores/Stores.h"
#include "standin/versus/duel/DuelRecord.h"
#include "tables/ClientConfigTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/ShopTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kFreeChestPause = 600; // seconds between two of a grade

struct MainShopState {
    static constexpr auto kSavedAs = "main shop";
    void Keep(Keeper& keep)
    {
        keep(refreshes, chestsOpened, moneyChests, lastMoneyChest, keep.Ahead(nextFree, kFreeChestPause));
    }
    int refreshes = 0; // today
    std::map<int, int> chestsOpened;
    int moneyChests = 0; // on the calendar day of the last
    DateTime lastMoneyChest;
    std::map<int, DateTime> nextFree; // by a chest's place
};

const DataChampionConfig& RankedGroupOf(const Player& player)
{
    // Each row holds the scores below its bound, so the rows must rise: with bounds 1000 and 2000,
    // a score of 1000 is in the second. A score that reaches the last bound gets the last row, so
    // the table can't be empty.
    const auto group = Rules::First<TableChampionConfig>(
        [&](const DataChampionConfig& each) { return player.Int("score_normal") < each.score_group_refer; });
    return group ? *group : Rules::Rows<TableChampionConfig>().back();
}

Rewards::Items PriceByType(int priceType, int price)
{
    constexpr int kForGold = 10000, kForDiamonds = 20000, kForPaidDiamonds = 30000;
    // Needed because the choice below would take any unknown type for paid diamonds.
    Require(priceType == kForGold || priceType == kForDiamonds || priceType == kForPaidDiamonds);
    const int item = priceType == kForGold ? Rewards::kGold
        : priceType == kForDiamonds        ? Rewards::kFreeDiamonds
                                           : Rewards::kPaidDiamonds;
    return Rewards::FromTable({ { item, price } });
}

/// The item that a row's type and id stand for.
const DataItem& SoldItem(int type, int id)
{
    // Whole types are looked up by type and the item's inner id, pieces through an item id made
    // from their kind and id, and for the rest the id is the item's own.
    if (EShopItemType::IsWhole(type)) {
        return Need(
            Rules::First<TableItem>([=](const DataItem& item) { return item.itemtype == type && item.itemId == id; }));
    }
    const bool pieces = EShopItemType::IsPieces(type);
    return Need(Rules::Find<TableItem>(pieces ? EShopItemType::PieceItem(EShopItemType::IsAnimal(type), id) : id));
}

// The random goods

ActionParam GoodsOnShelf(const Player& player)
{
    return { { "shop_random_str", player.Text("shop_random_item_str") },
        { "buy_times_str", player.Text("shop_buy_times_str") } };
}

void SetNumbers(Player& player, std::string_view name, const Ints& numbers)
{
    std::vector<std::string> texts;
    std::ranges::transform(numbers, std::back_inserter(texts), [](int number) { return ToText(number); });
    player.Set(name, Text::Join(texts, ","));
}

void StockShelf(Player& player)
{
    const auto rows = Rules::Rows<TableShopRandom>();
    // All weights start at 1 for an even chance, and a drawn row drops to 0 so that it can't come
    // twice. That needs at least as many random rows as there are places to unlock.
    std::vector<int> weights(rows.size(), 1);
    Ints goods(Rules::Rows<TableShopUnlock>().size());
    for (int& id : goods) {
        const size_t drawn = player.realm.DrawByWeight(weights);
        weights[drawn] = 0;
        id = static_cast<int>(rows[drawn].id);
    }
    SetNumbers(player, "shop_random_item_str", goods);
    // One zero for each place, meaning not bought yet. Both texts must keep the same length and
    // order.
    SetNumbers(player, "shop_buy_times_str", Ints(goods.size()));
}

ActionParam BuyFromShelf(Call& call)
{
    Player& player = call.Who();
    // A negative id turns into a huge number here and fails the range check.
    const auto place = static_cast<size_t>(call.Int("id"));
    const Ints goods = ServerText::Numbers(player.Text("shop_random_item_str"));
    Ints bought = ServerText::Numbers(player.Text("shop_buy_times_str"));
    Require(place < goods.size() && place < bought.size() && bought[place] == 0);
    // Places count from 0 and the rows of the unlock table from 1.
    Require(player.Int("VIPLevelNew") >= Need(Rules::Find<TableShopUnlock>(call.Int("id") + 1)).unluck_level);
    const auto& row = Need(Rules::Find<TableShopRandom>(goods[place]));
    const DataItem& item = SoldItem(row.type, row.include.at(0));
    // Anything but pieces is multiplied for the player's ranked group, in number and price alike:
    // 20 for 100 at a multiplier of 3 become 60 for 300.
    const int times
        = EShopItemType::IsPieces(row.type) ? 1 : ShopPrices::Multiplier(RankedGroupOf(player), item.itemColor);
    Stores::Sell(call, { { static_cast<int>(item.id), times * row.include.at(1) } },
        PriceByType(row.priceType, times * row.price));
    // Marked only after the sale, so a refused one leaves the place open.
    bought[place] = 1;
    SetNumbers(player, "shop_buy_times_str", bought);
    return GoodsOnShelf(player);
}

ActionParam ShelfRefreshes(Player& player)
{
    return { { "todayRefreshRandomShopTimes", player.State<MainShopState>().refreshes } };
}

ActionParam RefreshShelf(Call& call)
{
    const Ints fees = { 0, 10, 50, 50, 100 };
    Player& player = call.Who();
    int& done = player.State<MainShopState>().refreshes;
    const int free = ToInt(GradeRights::Of(player, GradeType::ShopFreeRefresh));
    // The price is asked with the count before this refresh; raising `done` earlier would ask for
    // the next fee.
    Rewards::Take(player, { { Rewards::kPaidDiamonds, ShopPrices::OfRefresh(fees, done, free) } });
    ++done;
    StockShelf(player);
    player.Push(2134, GoodsOnShelf(player));
    return ShelfRefreshes(player);
}

/// The rows of the older shop, and the gold of the main one.
ActionParam BuyShopRow(Call& call)
{
    const auto& row = Need(Rules::Find<TableShopItem>(call.Int("id")));
    Require(call.Who().Level() >= row.unlock_level);
    Stores::Sell(call, { { static_cast<int>(SoldItem(row.type_id, row.item_id).id), row.number.at(0) } },
        PriceByType(row.pricetype, row.price));
    return {};
}

// The free gift

ActionParam GiftOnShelf(const Player& player)
{
    return { { "current_gift_id", player.Int("current_gift_id") }, { "gift_ids", player.Text("gift_id_str") },
        { "get_gift_times", player.Int("role_get_gift_times") } };
}

void WrapGift(Player& player)
{
    const auto rows = Rules::Rows<TableGift>();
    std::vector<int> weights;
    std::ranges::transform(rows, std::back_inserter(weights), &DataGift::rate);
    const auto id = static_cast<int>(rows[player.realm.DrawByWeight(weights)].id);
    player.Set("current_gift_id", id);
    SetNumbers(player, "gift_id_str", { id, 0, 0 });
}

ActionParam TakeShopGift(Call& call)
{
    Player& player = call.Who();
    Require(call.Int("id") == player.Int("current_gift_id"));
    const auto& gift = Need(Rules::Find<TableGift>(call.Int("id")));
    // -1 marks the gift as taken, so a second request with its id is refused. No row of the table
    // may have that id.
    player.Set("current_gift_id", -1);
    player.Add("role_get_gift_times", 1);
    Rewards::Present(call, Rewards::FromTable({ { gift.item_id, gift.counts } }));
    return GiftOnShelf(player);
}

// Chests

ActionParam ChestsOpened(Player& player, int chest = 0, bool levelUp = false)
{
    std::vector<std::string> counts;
    // Twelve of chest 5 and three of chest 7 read "5,12;7,3".
    for (const auto& [id, count] : player.State<MainShopState>().chestsOpened) {
        counts.push_back(Format("{0},{1}", id, count));
    }
    return { { "chestCountString", Text::Join(counts, ";") }, { "chestID", chest }, { "bLevelUp", levelUp ? 1 : 0 } };
}

/// The three times from which a chest can be free again, named by `prefix` and its place.
void AddFreeChestTimes(const Player& player, std::string_view prefix, ActionParam& values)
{
    for (const auto& [place, time] : player.State<MainShopState>().nextFree) {
        values.Set(Format("{0}{1}", prefix, place), time);
    }
}

void TellFreeChestTimes(Player& player)
{
    ActionParam times;
    AddFreeChestTimes(player, "time", times);
    player.Push(2652, times);
}

bool TryFreeChest(Player& player, const ShopPrices::Chest& chest)
{
    DateTime& next = player.State<MainShopState>().nextFree[static_cast<int>(chest.place)];
    // TryUse must stay last, as it spends the right: a chest that is still pausing would otherwise
    // use one up for nothing.
    if (!chest.free || ServerTime::Now() < next || !GradeRights::TryUse(player, *chest.free)) {
        return false;
    }
    next = ServerTime::Now().AddSeconds(kFreeChestPause);
    TellFreeChestTimes(player);
    return true;
}

/// Returns the diamonds that it took. Missing seeds cost one each.
int PayForChests(Player& player, const ShopPrices::Chest& chest, int count)
{
    // Only a single chest can be free, and it uses up no discount.
    if (count == 1 && TryFreeChest(player, chest)) {
        return 0;
    }
    const float discount = chest.discount ? GradeRights::Left(player, *chest.discount) : 0;
    const bool chestVip = ServerText::Numbers(player.Text("vip_level_str"), ',', true).at(0) > 0;
    const int price = ShopPrices::OfChests(RankedGroupOf(player).priceArr, chest, count, chestVip, discount);
    // At a price of 10 with 4 seeds he pays 4 seeds and 6 diamonds, and 6 is returned.
    const int seeds = chest.forSeeds ? std::min(price, player.Int("Seed")) : 0;
    Rewards::Take(player, { { ShopPrices::kSeeds, seeds }, { Rewards::kPaidDiamonds, price - seeds } });
    if (discount > 0) {
        GradeRights::Use(player, *chest.discount);
    }
    return price - seeds;
}

/// What the chest's odds have grown to: a tenth for each level that he has passed.
float LuckWith(const Player& player, int chest)
{
    const auto& opened = player.State<MainShopState>().chestsOpened;
    // Looks before it reads, since a player who never opened this chest may have no entry, which
    // counts as 0.
    const int count = opened.contains(chest) ? opened.at(chest) : 0;
    // With levels at 10 and 30 chests, 35 opened give odds of 1.2.
    const auto passed = std::ranges::count_if(Rules::Rows<TableUnitChestUp>(),
        [=](const DataUnitChestUp& level) { return level.chestID == chest && level.upLevelNeed <= count; });
    return 1 + static_cast<float>(passed) / 10;
}

ActionParam BuyChests(Call& call)
{
    Player& player = call.Who();
    const int id = call.Int("id"), count = call.Int("counts");
    const auto* chest = ShopPrices::FindChest(id);
    Require(chest && (count == 1 || count == ShopPrices::kSeveralChests));
    player.Add("chestTotalUseRmbDiamond", PayForChests(player, *chest, count));
    // Opened before they are counted, so the odds are those from before this purchase, and a level
    // passed now helps from the next one on.
    UnitChests::Open(call, id, count, LuckWith(player, id));
    ShopChests::Count(player, id, count);
    player.Did(Deeds::kBought, count, id);
    return { { "ChestSumUseDiamond", player.Int("chestTotalUseRmbDiamond") } };
}

ActionParam MoneyChests(const Player& player)
{
    const auto& state = player.State<MainShopState>();
    // Sent as stored, so the count may be from an earlier day; the time beside it tells which.
    return { { "function", 0 }, { "count", state.moneyChests }, { "time", state.lastMoneyChest } };
}

ActionParam BuyMoneyChest(Call& call)
{
    constexpr int kPrices = 20066, kPauses = 20067; // settings
    Player& player = call.Who();
    auto& state = player.State<MainShopState>();
    const DateTime now = ServerTime::Now();
    // The stored count holds just for the date of the last chest; on another day it starts at 0
    // again without a reset.
    const auto bought = static_cast<size_t>(state.lastMoneyChest.Date() == now.Date() ? state.moneyChests : 0);
    const IntLists prices = ServerText::Entries(Need(Rules::Find<TableClientConfig>(kPrices)).value, 2);
    const int bestGrade = DuelRecord::GradeOf(player.State<DuelRecord>().bestScore);
    // Each entry holds the gold and then the grade needed, and the number of entries is the day's
    // limit.
    Require(bought < prices.size() && prices[bought][1] <= bestGrade);
    // The first of a day needs no wait, and leaving it out keeps the index from falling below 0.
    // The second waits for pause 0, the third for pause 1.
    Require(bought == 0 || state.lastMoneyChest.AddSeconds(Rules::Setting(kPauses, bought - 1)) <= now);
    Rewards::Take(player, Rewards::FromTable({ { Rewards::kGold, prices[bought][0] } }));
    // Set from `bought` and not raised in place: after four yesterday, today's first must store 1.
    state.moneyChests = static_cast<int>(bought) + 1;
    state.lastMoneyChest = now;
    UnitChests::Open(call, ShopPrices::kMoneyChest);
    player.Did(Deeds::kBought, 1, ShopPrices::kMoneyChest);
    return MoneyChests(player);
}

void OpenShopForTheDay(Player& player)
{
    player.State<MainShopState>().refreshes = 0;
    StockShelf(player);
    WrapGift(player);
}

}

void ShopChests::Count(Player& player, int chest, int count)
{
    const int opened = player.State<MainShopState>().chestsOpened[chest] += count;
    // Just a level crossed by this very batch counts: going from 15 to 25 opened, one at 20 is
    // told now and not again at the next.
    const auto passed = Rules::First<TableUnitChestUp>([=](const DataUnitChestUp& level) {
        return level.chestID == chest && level.upLevelNeed > opened - count && level.upLevelNeed <= opened;
    });
    player.Push(2796, ChestsOpened(player, chest, passed != nullptr));
}

void AddMainShopAnswers(Answers& answers)
{
    answers.Add(2007, BuyShopRow);
    answers.Add(2100, TakeShopGift);
    answers.Add(2133, BuyChests);
    answers.Add(2134, BuyFromShelf);
    answers.Add(2188, RefreshShelf);
    answers.Add(3401, 0, [](Call& call) { return MoneyChests(call.Who()); });
    answers.Add(3401, 1, BuyMoneyChest);
    answers.goodsOfItem[ShopPrices::kSeeds] = Rewards::Currency("Seed", 70000);
    answers.onNewPlayer += [](Player& player) {
        if (!player.IsInvented()) {
            OpenShopForTheDay(player);
            // The tutorial buys his first chest.
            const ShopPrices::Chest& rare = *ShopPrices::FindChest(ShopPrices::kRareChest);
            // Seeds for exactly one such chest at his ranked group's price, with neither chest VIP
            // nor discount.
            player.Add("Seed", ShopPrices::OfChests(RankedGroupOf(player).priceArr, rare, 1, false, 0));
        }
    };
    answers.onNewDay += [](Player& player) {
        if (!player.IsInvented()) {
            OpenShopForTheDay(player);
        }
    };
    answers.onSnapshot +=
        [](Player& player, ActionParam& snapshot) { AddFreeChestTimes(player, "ShopNewBoxFreeTime", snapshot); };
    answers.onTell += [](Player& player) {
        player.Push(2134, GoodsOnShelf(player));
        player.Push(2107, GiftOnShelf(player));
        player.Push(2188, ShelfRefreshes(player));
        player.Push(2796, ChestsOpened(player));
        player.Push(3401, MoneyChests(player));
        TellFreeChestTimes(player);
    };
}
