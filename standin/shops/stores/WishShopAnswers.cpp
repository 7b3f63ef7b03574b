/*
 * Answers the wish shop and the time-limited packages: a daily wish of picked awards, missions fed
 * by the day's deeds, gifts, goods, and packages sold once a day. Requests, paid orders and day
 * events all enter through AddWishShopAnswers. WishShopDay holds one day's picks and claims, while
 * purchases are counted by Stores. A handler checks the request, changes that state and returns it
 * anew, in the form that PushWishShop also sends. The day's end has to be settled before the new
 * day wipes WishShopDay.
 */
#include "families/WishShopAnswers.h"
#include "standin/Openings.h"
#include "standin/Rules.h"
#include "standin/shops/stores/Stores.h"
#include "tables/events/WishTables.h"
#include "tables/shops/RechargeTables.h"
#include "tables/shops/ShopTables.h"
#include "util/text/ServerText.h"

#include <set>

namespace {

struct WishShopDay {
    static constexpr auto kSavedAs = "wish shop";
    void Keep(Keeper& keep) { keep(level, picks, taken, missionsClaimed); }
    int level = 0; // the player's, when he first looked
    // Places in the row's Select list, counted from 0. The set drops duplicates and sorts: 5,0,2
    // is sent back as 0,2,5.
    std::set<int> picks;
    bool taken = false;
    std::set<int> missionsClaimed;
};

// The day's wish

ActionParam DailyWishOf(Player& player)
{
    WishShopDay& day = player.State<WishShopDay>();
    // Fixed at the first look and kept for the day, so that a level-up doesn't swap the awards
    // under picks already made.
    day.level = day.level > 0 ? day.level : player.Level();
    std::vector<std::string> picks;
    std::ranges::transform(day.picks, std::back_inserter(picks), [](int pick) { return ToText(pick); });
    return { { "level", day.level }, { "bGet", day.taken ? 1 : 0 }, { "indexStr", Text::Join(picks, ",") } };
}

constexpr size_t kPicks = 3;

// Finds the last row whose Level isn't above the day's. With rows for levels 1, 20 and 40, level
// 25 passes 1, then 20, and stays there. The rows must therefore ascend by Level, and the table
// mustn't be empty. If no row fits, the first one serves.
const DataWishDaily& WishesFor(const WishShopDay& day)
{
    const DataWishDaily* row = &Rules::Rows<TableWishDaily>().front();
    for (const DataWishDaily& each : Rules::Rows<TableWishDaily>()) {
        row = each.Level <= day.level ? &each : row;
    }
    return *row;
}

/// Nothing unless he has picked all and not yet taken it.
Rewards::Items TakeDailyWish(WishShopDay& day)
{
    // The order of the tests matters: with too few picks the exchange isn't reached, so an
    // unfinished wish isn't marked as taken. With three, the first call sets the mark and goes on;
    // a second one gets nothing.
    if (day.picks.size() != kPicks || std::exchange(day.taken, true)) {
        return {};
    }
    const DataWishDaily& row = WishesFor(day);
    IntLists award = { row.FixedAward.at(0) };
    for (const int pick : day.picks) {
        award.push_back(row.Select.at(static_cast<size_t>(pick)));
    }
    return Stores::AsShown(award);
}

ActionParam MakeDailyWish(Call& call)
{
    WishShopDay& day = call.Who().State<WishShopDay>();
    Require(!day.taken);
    if (call.Int("bGet") == 0) {
        const Ints picks = ServerText::Numbers(call.Text("idIndex"));
        const int most = static_cast<int>(WishesFor(day).Select.size());
        // The length is tested before duplicates fall out: 1,1,2 passes but leaves two picks, and
        // for those TakeDailyWish gives nothing.
        Require(
            picks.size() <= kPicks && std::ranges::all_of(picks, [=](int pick) { return pick >= 0 && pick < most; }));
        day.picks = { picks.begin(), picks.end() };
    } else {
        const Rewards::Items award = TakeDailyWish(day);
        Require(!award.Empty());
        Rewards::Present(call, award);
    }
    return DailyWishOf(call.Who());
}

// Missions

/// What the first number of a mission's value counts.
constexpr std::pair<int, Deed> kWishDeeds[]
    = { { 1, Deeds::kChestOpened }, { 2, Deeds::kDuelWon }, { 10, Deeds::kStageWon } };

// The client gets these numbers as data_state, so their order matters.
enum WishMissionState { kWishUnderWay, kWishClaimable, kWishClaimed };

// Gives the progress, capped at the target, and the state. With a target of 5 and 7 deeds today
// that is 5 and kWishClaimable, then 5 and kWishClaimed after the claim. A mission whose first
// number isn't in kWishDeeds stays at step 0.
std::pair<int, int> StepAndState(Player& player, const DataWishMission& mission)
{
    const auto deed = std::ranges::find(kWishDeeds, mission.MissionValue.at(0), &std::pair<int, Deed>::first);
    const int target = mission.MissionValue.at(1);
    const auto step = deed == std::end(kWishDeeds)
        ? 0
        : static_cast<int>(std::min<int64_t>(player.TotalToday(deed->second), target));
    const bool claimed = player.State<WishShopDay>().missionsClaimed.contains(static_cast<int>(mission.ID));
    return { step, claimed ? kWishClaimed : step >= target ? kWishClaimable : kWishUnderWay };
}

ActionParam WishMissionsOf(Player& player)
{
    ActionParam::List tasks;
    for (const DataWishMission& mission : Rules::Rows<TableWishMission>()) {
        const auto [step, state] = StepAndState(player, mission);
        tasks.push_back(
            { { "data_id", static_cast<int>(mission.ID) }, { "data_step", step }, { "data_state", state } });
    }
    return { { "Children_1", tasks } };
}

template <class Table> auto WishRow(int id)
{
    return Rules::First<Table>([=](const auto& row) { return static_cast<int>(row.ID) == id; });
}

ActionParam ClaimWishMission(Call& call)
{
    const auto& mission = Need(WishRow<TableWishMission>(call.Int("taskId")));
    // Refuses both too little progress and a second claim. The id is recorded before the award is
    // presented, so a repeated request fails here.
    Require(StepAndState(call.Who(), mission).second == kWishClaimable);
    call.Who().State<WishShopDay>().missionsClaimed.insert(call.Int("taskId"));
    Rewards::Present(call, Stores::AsShown(mission.MissionAward));
    return WishMissionsOf(call.Who());
}

// Gifts and goods; their ids differ

ActionParam WishGoodsBought(const Player& player)
{
    std::vector<std::string> counts;
    const auto list = [&](const auto& row) {
        counts.push_back(Format("{0},{1}", row.ID, Stores::Bought(player, Stores::kWish, row.ID, row.LimitType)));
    };
    std::ranges::for_each(Rules::Rows<TableWishGift>(), list);
    std::ranges::for_each(Rules::Rows<TableWishShop>(), list);
    return { { "buyStr", Text::Join(counts, ";") } };
}

ActionParam BuyWishGoods(Call& call)
{
    const int id = call.Int("shopItemId"), level = call.Who().Level();
    if (const auto gift = WishRow<TableWishGift>(id)) {
        // A gift whose recharge costs something can't be had by this request; it comes through
        // PaidWishGifts. A free one is handed over singly, whatever count the request names.
        Require(level >= gift->UserLevel && Need(Rules::Find<TableRecharge>(gift->RechargeID)).cost == 0);
        Require(Stores::MayBuy(call.Who(), Stores::kWish, gift->ID, gift->LimitType));
        Stores::Sell(call, Stores::AsShown(gift->Award), {});
        Stores::Count(call.Who(), Stores::kWish, gift->ID, gift->LimitType);
    } else {
        const auto& row = Need(WishRow<TableWishShop>(id));
        Require(level >= row.UserLevel);
        Stores::SellRow(call, Stores::kWish, row.ID, row.LimitType, { row.Items.at(0) }, row.Price, call.Int("count"));
    }
    return WishGoodsBought(call.Who());
}

ProductKind PaidWishGifts()
{
    static constexpr auto giftOf = [](const Order& order) {
        return Rules::First<TableWishGift>([&](const DataWishGift& gift) { return gift.RechargeID == order.id; });
    };
    const auto offers = [](Player& player, const Order& order) {
        const auto gift = giftOf(order);
        return gift && player.Level() >= gift->UserLevel
            && Stores::MayBuy(player, Stores::kWish, gift->ID, gift->LimitType);
    };
    const auto deliver = [](Player& player, const Order& order) {
        // Not checked for a missing gift: deliver relies on offers having accepted the same order.
        const DataWishGift& gift = *giftOf(order);
        Stores::Count(player, Stores::kWish, gift.ID, gift.LimitType);
        player.Push(2903, WishGoodsBought(player));
        return Stores::AsShown(gift.Award);
    };
    return { offers, deliver };
}

// The time-limited shop: each package once a day

const Ints kOnceADay = { 1, 1 };

/// The table only describes them.
Rewards::Items PackageGoods(uint32_t id)
{
    const Dict<uint32_t, IntLists> goods = { { 40000, { { Rewards::kGold, 200 } } }, { 40001, { { 81131, 3 } } },
        { 40002, { { 622002, 10 }, { 622001, 600 } } } };
    return Rewards::FromTable(goods.Get(id));
}

bool IsPackageLeft(const Player& player, const DataTimeLimit& row)
{
    return Stores::MayBuy(player, Stores::kPackages, row.id, kOnceADay);
}

ActionParam PackagesOffered(const Player& player)
{
    ActionParam::List packages;
    for (const DataTimeLimit& row : Rules::Rows<TableTimeLimit>()) {
        if (IsPackageLeft(player, row)) {
            packages.push_back({ { "id", static_cast<int>(row.id) } });
        }
    }
    return { { "Children_1", packages } };
}

ActionParam TakeFreePackage(Call& call)
{
    const auto& row = Need(Rules::Find<TableTimeLimit>(call.Int("id")));
    // The free package may be gone already, because DeliverPackage adds it to the last paid one.
    Require(row.cost == 0 && IsPackageLeft(call.Who(), row));
    Stores::Count(call.Who(), Stores::kPackages, row.id, kOnceADay);
    Rewards::Present(call, PackageGoods(row.id));
    return PackagesOffered(call.Who());
}

/// With the last paid package comes the free one that he hasn't taken: alone it would make no shop.
Rewards::Items DeliverPackage(Player& player, uint32_t id)
{
    const auto rows = Rules::Rows<TableTimeLimit>();
    Rewards::Items goods = PackageGoods(id);
    // Counted before the test below, or the package just bought would still seem to be left.
    Stores::Count(player, Stores::kPackages, id, kOnceADay);
    // With paid packages A and B and a free F, buying A leaves B, so A comes alone. Buying B then
    // leaves no paid one, so F is counted too and its goods join B's.
    if (std::ranges::none_of(rows, [&](const auto& row) { return row.cost > 0 && IsPackageLeft(player, row); })) {
        for (const DataTimeLimit& free : rows) {
            if (IsPackageLeft(player, free)) {
                Stores::Count(player, Stores::kPackages, free.id, kOnceADay);
                Rewards::Add(goods, PackageGoods(free.id));
            }
        }
    }
    player.Push(2054, PackagesOffered(player));
    return goods;
}

ProductKind PaidPackages()
{
    const auto offers = [](Player& player, const Order& order) {
        const auto row = Rules::Find<TableTimeLimit>(order.id);
        return row && IsPackageLeft(player, *row);
    };
    const auto deliver = [](Player& player, const Order& order) { return DeliverPackage(player, order.product.id); };
    return { offers, deliver };
}

void PushWishShop(Player& player)
{
    player.Push(2902, DailyWishOf(player));
    player.Push(2903, WishGoodsBought(player));
    player.Push(2904, WishMissionsOf(player));
    player.Push(2054, PackagesOffered(player));
}

}

void AddWishShopAnswers(Answers& answers)
{
    answers.Add(2902, MakeDailyWish);
    answers.Add(2903, BuyWishGoods);
    answers.Add(2904, ClaimWishMission);
    answers.Add(2054, TakeFreePackage);
    answers.products.push_back(PaidWishGifts());
    answers.products.push_back(PaidPackages());
    for (const auto& [kind, deed] : kWishDeeds) {
        answers.OnDeed(deed) += [](Player& player, int, int) { player.Push(2904, WishMissionsOf(player)); };
    }
    answers.onSnapshot += [](Player& player, ActionParam& snapshot) {
        snapshot.Set("start_limit_shop_time_data", player.realm.Opened().Date().Ticks());
    };
    answers.onTellOpen += PushWishShop;
    // What was earned but not fetched goes into untaken instead of being lost. StepAndState reads
    // TotalToday, so the ending day's totals must still stand here.
    answers.onDayEnds += [](Player& player, Rewards::Items& untaken) {
        if (!HasOpened(player, UnLockType::WishShop)) {
            return;
        }
        Rewards::Add(untaken, TakeDailyWish(player.State<WishShopDay>()));
        for (const DataWishMission& mission : Rules::Rows<TableWishMission>()) {
            if (StepAndState(player, mission).second == kWishClaimable) {
                player.State<WishShopDay>().missionsClaimed.insert(static_cast<int>(mission.ID));
                Rewards::Add(untaken, Stores::AsShown(mission.MissionAward));
            }
        }
    };
    // Back to level 0, so the next look fixes the level anew. Run before onDayEnds, this would
    // wipe unsettled picks.
    answers.onNewDay += [](Player& player) { player.State<WishShopDay>() = {}; };
}
