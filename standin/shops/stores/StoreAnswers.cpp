/*
 * Sells the rows of several shop tables and tells players what they have bought. A purchase
 * handler finds the row, checks what the shop demands, lets Stores take the price and hand out the
 * goods, and then reports the new count. PushStoreCounts sends several of these reports when
 * onTell runs. The pets' shop differs: it keeps a drawn shelf per player, with the remaining
 * stock, instead of using the counters of Stores.
 */
#include "families/StoreAnswers.h"
#include "settings/ItemSettings.h"
#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "standin/guild/club/Guilds.h"
#include "standin/missions/AchievementLevel.h"
#include "standin/modes/solo/TowerClimb.h"
#include "standin/shops/stores/Stores.h"
#include "tables/modes/ArenaTables.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/modes/TrialTables.h"
#include "tables/shops/ShopTables.h"

namespace {

constexpr int kGuildCoins = 80010;

// Id is a pointer to the id column, since the tables name it differently; the cast lets ids of
// unlike types be compared with the request's int.
template <class Table, auto Id> const auto& RowToSell(int id)
{
    return Need(Rules::First<Table>([=](const auto& row) { return static_cast<int>(row.*Id) == id; }));
}

/// A shop whose request names a row and a count, or 0 and 0, and whose reply counts the purchases of all rows.
template <class Table, Stores::Counter Counter, auto Id, auto Goods, auto Price, auto Limit> struct CountedStore {
    static ActionParam Counts(const Player& player)
    {
        ActionParam::List counts;
        for (const auto& row : Rules::Rows<Table>()) {
            counts.push_back({ { "id", static_cast<int>(row.*Id) },
                { "count", Stores::Bought(player, Counter, row.*Id, row.*Limit) } });
        }
        return { { "Children_1", counts } };
    }
    static ActionParam Buy(Call& call)
    {
        // With id 0 the sale is skipped and the request is just a question; its count isn't looked
        // at then.
        if (call.Int("shopId") != 0) {
            const auto& row = RowToSell<Table, Id>(call.Int("shopId"));
            Stores::SellRow(call, Counter, row.*Id, row.*Limit, { row.*Goods }, { row.*Price }, call.Int("count"));
        }
        return Counts(call.Who());
    }
};
using TrialStore = CountedStore<TableTrialShop, Stores::kTrial, &DataTrialShop::id, &DataTrialShop::shopArr,
    &DataTrialShop::priceArr, &DataTrialShop::limitArr>;
using WarStore = CountedStore<TableGVGShop, Stores::kWar, &DataGVGShop::id, &DataGVGShop::shopArr,
    &DataGVGShop::priceArr, &DataGVGShop::limitArr>;
using ArenaStore = CountedStore<TableNewPvPShop, Stores::kArena, &DataNewPvPShop::ID, &DataNewPvPShop::ShopItem,
    &DataNewPvPShop::Price, &DataNewPvPShop::LimitType>;

ActionParam BuyTrialGoods(Call& call)
{
    // When no row is found the check is left out: Buy answers 0 with the counts, and RowToSell
    // refuses an unknown id.
    if (const auto row = Rules::Find<TableTrialShop>(call.Int("shopId"))) {
        // typeName holds a floor number here, compared with the best floor, while needTrial goes
        // with TowerFloor.
        Require(TowerFloor(call.Who()) >= row->needTrial && BestTowerFloor(call.Who()) >= row->typeName);
    }
    return TrialStore::Buy(call);
}

template <class Table, auto Id> ActionParam DatedCounts(const Player& player, Stores::Counter counter)
{
    std::vector<std::string> records;
    for (const auto& row : Rules::Rows<Table>()) {
        // Rows without purchases in the running period are left out. The time is that of this
        // report, not of the purchase.
        if (const int count = Stores::Bought(player, counter, row.*Id, row.limits); count > 0) {
            records.push_back(Format("{0},{1},{2}", row.*Id, ServerTime::Now().Ticks(), count));
        }
    }
    return { { "function", 0 }, { "records", Text::Join(records, ";") } };
}

// Daily items

Ints DailyLimitOf(const DataShopDailyItem& row) { return { 1, row.DailyLimit }; }

ActionParam DailyItemsBought(const Player& player)
{
    std::vector<std::string> counts;
    for (const DataShopDailyItem& row : Rules::Rows<TableShopDailyItem>()) {
        counts.push_back(Format("{0},{1}", row.ID, Stores::Bought(player, Stores::kDaily, row.ID, DailyLimitOf(row))));
    }
    return { { "function", 0 }, { "time", ServerTime::Now() }, { "bought", Text::Join(counts, ";") } };
}

ActionParam BuyDailyItems(Call& call)
{
    const auto& row = RowToSell<TableShopDailyItem, &DataShopDailyItem::ID>(call.Value(2));
    Require(call.Who().Int("VIPLevelNew") >= row.vip);
    // A negative price in the table counts as 0, so that a sale can't add diamonds.
    Stores::SellRow(call, Stores::kDaily, row.ID, DailyLimitOf(row), { row.ItemID },
        { { Rewards::kPaidDiamonds, std::max(row.Price, 0) } }, call.Value(3));
    return DailyItemsBought(call.Who());
}

// The guild's shop

Ints WeeklyLimitOf(const DataGuildShop& row) { return { 2, row.week_limite }; }

ActionParam GuildGoodsBought(const Player& player)
{
    std::vector<std::string> rows;
    for (const DataGuildShop& row : Rules::Rows<TableGuildShop>()) {
        const int bought = Stores::Bought(player, Stores::kGuild, row.id, WeeklyLimitOf(row));
        // The field called time carries the number bought this week.
        rows.push_back(R"({"id":)" + ToText(row.id) + R"(,"time":)" + ToText(bought) + "}");
    }
    return { { "json", R"({"list":[)" + Text::Join(rows, ",") + "]}" } };
}

ActionParam BuyGuildGoods(Call& call)
{
    Player& player = call.Who();
    const auto& row = Need(Rules::Find<TableGuildShop>(call.Int("item_id")));
    const int count = Stores::CountOf(call.Int("count"));
    const Ints limit = WeeklyLimitOf(row);
    const auto guild = Guilds::Find(call.realm, player.GuildId());
    // SellRow doesn't fit, because the price depends on earlier purchases. Its steps are done one
    // by one instead: limit first, then sale, then count. A player without a guild is refused.
    Require(guild && guild->Level() >= row.limit_level && Stores::MayBuy(player, Stores::kGuild, row.id, limit, count));
    const int bought = Stores::Bought(player, Stores::kGuild, row.id, limit);
    // Uses the number bought before this purchase. With a price of 100, price_up 10 and 3 bought,
    // a unit costs 130 and 2 units cost 260: the price doesn't climb within one purchase.
    const int each = row.price + row.price_up * bought;
    Stores::Sell(
        call, Rewards::FromTable({ row.packinfo }, count), Rewards::FromTable({ { kGuildCoins, each } }, count));
    Stores::Count(player, Stores::kGuild, row.id, limit, count);
    return { { "item_id", call.Int("item_id") }, { "count", bought + count } };
}

// The treasure hunt's shop

ActionParam HuntGoodsBought(const Player& player)
{
    return DatedCounts<TableWeaponShop, &DataWeaponShop::shopId>(player, Stores::kHunt);
}

ActionParam BuyHuntGoods(Call& call)
{
    const auto& row = RowToSell<TableWeaponShop, &DataWeaponShop::shopId>(call.Int("shopId"));
    Stores::SellRow(
        call, Stores::kHunt, row.shopId, row.limits, { { row.itemId, 1 } }, { row.costArr }, call.Int("count"));
    call.Push(3451, HuntGoodsBought(call.Who()));
    return {};
}

// Decorations

ActionParam DecorationsBought(const Player& player)
{
    return DatedCounts<TableAchieveShop, &DataAchieveShop::id>(player, Stores::kDecorations);
}

void PushDecorations(const Player& player) { player.Push(2427, { { "owned", Stores::DecorationsOf(player) } }); }

ActionParam BuyDecoration(Call& call)
{
    const auto& row = Need(Rules::Find<TableAchieveShop>(call.Int("achieveItemId")));
    // An unlockLevel of 0 or less marks a row that can't be bought, whatever the player's level.
    Require(row.unlockLevel > 0 && AchievementLevel(call.Who()) >= row.unlockLevel);
    // No goods are handed over: the purchase counted under kDecorations is itself the ownership,
    // which Stores::DecorationsOf reads. So the pushes must follow the sale.
    Stores::SellRow(call, Stores::kDecorations, row.id, row.limits, {}, { row.cost }, 1);
    PushDecorations(call.Who());
    call.Push(3452, DecorationsBought(call.Who()));
    return {};
}

// The pets' shop

struct PetsShelf {
    static constexpr auto kSavedAs = "pets shop";
    void Keep(Keeper& keep) { keep(left, refreshes, day); }
    // Holds what can still be bought: Stock sets it to the row's quantity and BuyForPets lowers
    // it.
    std::map<int, int> left; // purchases, by row
    // A day of -1 differs from today's, so the first look at a new shelf stocks it.
    int refreshes = 0, day = -1;

    void Stock(Realm& realm)
    {
        constexpr size_t kPlaces = 4;
        const auto rows = Rules::Rows<TablePetsShopItem>();
        std::vector<int> weights;
        std::ranges::transform(rows, std::back_inserter(weights), &DataPetsShopItem::Rate);
        left.clear();
        for (size_t place = 0; place < std::min(kPlaces, rows.size()); ++place) {
            const size_t drawn = realm.DrawByWeight(weights);
            // A drawn row loses its weight and can't come twice: weights 50, 30, 20 become 50, 0,
            // 20 after the second is drawn.
            weights[drawn] = 0;
            left[static_cast<int>(rows[drawn].id)] = rows[drawn].quantity;
        }
    }
};

// The numbers run on from 10, so kPetsShopInfo is 11 and kPetsShopItem 13. They go out in
// messages: a name put in between would shift those behind it.
enum PetsShopFunction { kBuyForPets = 10, kPetsShopInfo, kRefreshPetsShop, kPetsShopItem };
constexpr int kQuickBuy = 15, kQuickBuyResponse = 16;

PetsShelf& TodaysPetsShelf(Player& player)
{
    constexpr int kRefreshes = 5;
    PetsShelf& shelf = player.State<PetsShelf>();
    // exchange stores today and returns the day kept before, so this happens at the first use in a
    // day. Refreshes left over are lost, for the number is set to 5, not added to.
    if (std::exchange(shelf.day, ServerTime::Today()) != ServerTime::Today()) {
        shelf.refreshes = kRefreshes;
        shelf.Stock(player.realm);
    }
    return shelf;
}

ActionParam PetsShopInfo(Call& call)
{
    const PetsShelf& shelf = TodaysPetsShelf(call.Who());
    ActionParam::List items;
    for (const auto& [id, left] : shelf.left) {
        // BoughtCount is the remaining stock here, not the number bought.
        items.push_back({ { "ItemID", id }, { "BoughtCount", left } });
    }
    return { { "function", int { kPetsShopInfo } }, { "RefreshTime", ServerTime::StartOf(shelf.day + 1) },
        { "RefreshCount", shelf.refreshes }, { "Items", items } };
}

ActionParam RefreshPetsShop(Call& call)
{
    // A value of 0 just shows the shelf. Otherwise one refresh is spent and the shelf is drawn
    // anew, and a row that was bought empty is full again if it comes back.
    if (PetsShelf& shelf = TodaysPetsShelf(call.Who()); call.Value(2) != 0) {
        Require(shelf.refreshes > 0);
        --shelf.refreshes;
        shelf.Stock(call.realm);
    }
    return PetsShopInfo(call);
}

ActionParam BuyForPets(Call& call)
{
    auto& left = TodaysPetsShelf(call.Who()).left;
    const int id = call.Value(2), count = Stores::CountOf(call.Value(3));
    // contains is asked first because left[id] would add a missing row.
    Require(left.contains(id) && left[id] >= count);
    const auto& row = Need(Rules::Find<TablePetsShopItem>(id));
    Stores::Sell(call, { { row.Item_Include, count } }, { { GameDefines::HairItemId, row.Item_Price * count } });
    // Lowered after the sale has gone through: of 5 left, a purchase of 2 reports 3.
    return { { "function", int { kPetsShopItem } }, { "ItemID", id }, { "BoughtCount", left[id] -= count } };
}

void PushStoreCounts(const Player& player)
{
    player.Push(2445, TrialStore::Counts(player));
    player.Push(2665, WarStore::Counts(player));
    player.Push(2694, ArenaStore::Counts(player));
    player.Push(3402, DailyItemsBought(player));
    player.Push(3451, HuntGoodsBought(player));
    player.Push(2210, GuildGoodsBought(player));
}

}

void AddStoreAnswers(Answers& answers)
{
    answers.Add(3402, 0, [](Call& call) { return DailyItemsBought(call.Who()); });
    answers.Add(3402, 1, BuyDailyItems);
    answers.Add(2445, BuyTrialGoods);
    answers.Add(2665, WarStore::Buy);
    answers.Add(2694, ArenaStore::Buy);
    answers.Add(2210, [](Call& call) { return GuildGoodsBought(call.Who()); });
    answers.Add(2211, BuyGuildGoods);
    answers.Add(3451, 0, [](Call& call) { return HuntGoodsBought(call.Who()); });
    answers.Add(2648, BuyHuntGoods);
    answers.Add(3452, 0, [](Call& call) { return DecorationsBought(call.Who()); });
    answers.Add(2428, BuyDecoration);
    answers.Add(2550, kBuyForPets, BuyForPets);
    answers.Add(2550, kPetsShopInfo, PetsShopInfo);
    answers.Add(2550, kRefreshPetsShop, RefreshPetsShop);
    answers.Add(2550, kQuickBuy, [](Call& call) -> ActionParam { // nothing is sold that way: no purchase is left
        return { { "function", kQuickBuyResponse }, { "ItemID", call.Value(2) }, { "BoughtCount", 0 } };
    });

    // BuyGuildGoods names its price by this item number; the entry ties it to the currency behind
    // it.
    answers.goodsOfItem[kGuildCoins] = Rewards::Currency("GuildMedalCounts", 90000);
    answers.goodsOfItem[80020] = Rewards::Currency("trialTowerCoin", 1008);
    answers.goodsOfItem[GameDefines::AchieveCoinItemId] = Rewards::Currency("achieveCoin", 1007);
    answers.goodsOfItem[81142] = Rewards::Currency("GVGGold", 1041);
    answers.onTell += PushStoreCounts;
    answers.onTell += PushDecorations;
}
