/*
 * Runs the magic stones, which a player makes, stars, levels and sets into plans, and the treasure
 * map searches that reward him. StonePouch holds the stones and plans, MapTrail the place on the
 * maps, the coins bought and the gift counters. The two meet in Rewards: searches give goods
 * there, and RaiseStone takes its pieces and crystals from there. Map requests are answered with
 * the whole trail through TrailOf, stone requests with the full list of stones or plans.
 */
#include "families/MagicStoneAnswers.h"
#include "features/collections/stones/TreasureMaps.h"
#include "settings/ItemSettings.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "standin/ranks/grade/GradeRights.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/MagicStoneTables.h"
#include "tables/missions/ResourceTables.h"
#include "tables/room/ItemTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kPlansOfStones = 3, kSlotsOfStones = 5;
constexpr int kFirstStar = 1; // what fights and texts take from the tables begins there

struct StonePouch {
    struct Stone {
        void Keep(Keeper& keep) { keep(stars, level); }
        int stars = kFirstStar, level = 0;
    };
    static constexpr auto kSavedAs = "magicStones";
    void Keep(Keeper& keep) { keep(stones, plan, plans); }
    std::map<int, Stone> stones;
    int plan = 1;
    // A plan is a comma-separated list of stone ids, one for each slot, with 0 for an empty slot.
    std::vector<std::string> plans = std::vector<std::string>(kPlansOfStones, "0,0,0,0,0");
};

struct MapTrail {
    static constexpr auto kSavedAs = "treasureMaps";
    void Keep(Keeper& keep) { keep(map, lastBuy, bought, found, gifts, guided); }
    int map = 0;
    DateTime lastBuy;
    int bought = 0; // coins, on the date of `lastBuy`
    // SearchMap counts a search that brought stone goods as one, however many it brought. The
    // number is not lowered when a gift is taken.
    int found = 0, gifts = 0;
    std::set<int> guided; // the tutorial's free searches that he has had
};

ActionParam OwnStones(Player& player)
{
    ActionParam::List records;
    for (const auto& [id, stone] : player.State<StonePouch>().stones) {
        records.push_back({ { "propId", id }, { "stars", stone.stars }, { "level", stone.level } });
    }
    player.Records("stones") = records; // for his profile
    return { { "Children_1", records } };
}

ActionParam OwnStonePlans(Player& player)
{
    const StonePouch& pouch = player.State<StonePouch>();
    return { { "mapID", pouch.plan }, { "map1", pouch.plans[0] }, { "map2", pouch.plans[1] },
        { "map3", pouch.plans[2] } };
}

ActionParam SaveStonePlans(Call& call)
{
    constexpr size_t kLongest = 64;
    StonePouch& pouch = call.Who().State<StonePouch>();
    const int plan = call.Int("map_id");
    Require(plan >= 1 && plan <= kPlansOfStones);
    std::vector<std::string> plans;
    for (int number = 1; number <= kPlansOfStones; ++number) {
        const Ints slots = ServerText::Numbers(plans.emplace_back(call.Text(Format("map{0}", number), kLongest)));
        // Each slot is empty or holds a stone that he owns, once within the plan. The same stone
        // may stand in several plans, since each plan is counted alone.
        Require(slots.size() == kSlotsOfStones && std::ranges::all_of(slots, [&](int id) {
            return id == 0 || (pouch.stones.contains(id) && std::ranges::count(slots, id) == 1);
        }));
    }
    // Stored only after all the plans have passed, so one bad plan leaves the old ones untouched.
    pouch.plan = plan;
    pouch.plans = plans;
    return OwnStonePlans(call.Who());
}

int CrystalsForLevel(const DataMagicStoneLevel& row, int quality)
{
    constexpr int kFirstQuality = 3;
    const Ints costs
        = { row.R_Need, row.SR_Need, row.SSR_Need, row.XR_Need, row.XRPlus_Need, row.XXR_Need, row.XXRPlus_Need };
    // Quality 3 reads R_Need, 5 reads SSR_Need and 9 reads XXRPlus_Need. Outside that range at()
    // throws, below 3 as well, because the negative index becomes a huge size_t.
    return costs.at(static_cast<size_t>(quality - kFirstQuality));
}

ActionParam RaiseStone(Call& call)
{
    Player& player = call.Who();
    const int id = call.Int("propId");
    const DataProps& row = Need(Rules::Find<TableProps>(id));
    auto& stones = player.State<StonePouch>().stones;
    // A type other than 0 asks for a level. With 0, a stone that he has gains a star, and one that
    // he lacks is made.
    if (call.Int("type") != 0) {
        Require(stones.contains(id));
        const DataMagicStoneLevel& next = Need(Rules::Find<TableMagicStoneLevel>(stones[id].level + 1));
        Require(stones[id].stars >= next.RequireStars);
        Rewards::Take(player, { { GameDefines::MagicCrystalItemId, CrystalsForLevel(next, row.quality) } });
        ++stones[id].level;
    } else if (stones.contains(id)) {
        // The costs are indexed by the present stars, and their number is the highest star: with 6
        // entries, a stone of 1 star pays consume[1] and one of 6 stars cannot rise.
        Require(stones[id].stars < std::ssize(row.consume));
        Rewards::Take(player, { { row.compound_itemId.at(0), row.consume[static_cast<size_t>(stones[id].stars)] } });
        ++stones[id].stars;
    } else {
        Rewards::Take(player, { { row.compound_itemId.at(0), row.compound_itemId.at(1) } });
        stones.try_emplace(id);
    }
    return OwnStones(player);
}

// The item, count and times describe a search; they stay 0 in answers to other requests.
ActionParam TrailOf(Player& player, int item = 0, int count = 0, int times = 0)
{
    const MapTrail& trail = player.State<MapTrail>();
    return { { "function", static_cast<int>(TreasureMaps::Info) }, { "map", trail.map }, { "lastBuy", trail.lastBuy },
        { "bought", trail.bought }, { "RewardID", item }, { "count", count }, { "time", times },
        { "found", trail.found }, { "gifts", trail.gifts } };
}

/// The tutorial's two searches are free, and together bring the pieces of the first stone.
ActionParam SearchGuided(Player& player)
{
    const Ints& recipe = Rules::Rows<TableProps>().front().compound_itemId;
    // Rounded up so that two searches cover an odd recipe: for 25 pieces each brings 13, together
    // 26.
    const int half = (recipe.at(1) + 1) / 2;
    Rewards::Give(player, { { recipe[0], half } });
    ++player.State<MapTrail>().found;
    return TrailOf(player, recipe[0], half, 1);
}

/// A search leads on to the next map or back to the first.
ActionParam SearchMap(Call& call)
{
    constexpr int kOnwardPercent = 50, kDoublePercent = 15;
    Player& player = call.Who();
    MapTrail& trail = player.State<MapTrail>();
    // The insert stands last in the condition, so a step is marked as used only when the request
    // is a guided one. Asking for the same step again falls through to a paid search.
    if (const int step = call.Value(3);
        call.Value(2) > 0 && (step == 1 || step == 2) && trail.guided.insert(step).second) {
        return SearchGuided(player);
    }
    const auto rows = Rules::Rows<TableMagicStoneMapRewards>();
    Ints weights;
    for (const DataMagicStoneMapRewards& row : rows) {
        // The table counts maps from 1, the trail from 0. Rows of other maps get weight 0 and keep
        // their place, so that the drawn index fits the rows.
        weights.push_back(row.Map == trail.map + 1 ? 1 : 0);
    }
    Rewards::Take(player,
        { { TreasureMaps::kMagicCoin, Rules::Setting(TreasureMaps::kSearchPrices, static_cast<size_t>(trail.map)) } });
    const Ints& reward = rows[call.realm.DrawByWeight(weights)].Reward;
    const int times = call.realm.Draw(1, 100) <= kDoublePercent ? 2 : 1;
    const Rewards::Items goods = Rewards::FromTable({ reward }, times);
    Rewards::Give(player, goods);
    trail.found += Need(Rules::Find<TableItem>(reward[0])).itemtype == TreasureMaps::kStoneItemType;
    // Moves only after the price and the weights have been read for the present map. The last map
    // leads to 0 either way: with 5 maps, (4 + 1) % 5 = 0.
    trail.map = call.realm.Draw(1, 100) <= kOnwardPercent ? (trail.map + 1) % TreasureMaps::kCount : 0;
    return TrailOf(player, reward[0], goods.Get(reward[0]), times);
}

ActionParam BuyMapCoins(Call& call)
{
    Player& player = call.Who();
    MapTrail& trail = player.State<MapTrail>();
    const int count = call.Value(2);
    // An earlier day's count lapses here, so no daily reset is needed. With a limit of 50 and 40
    // bought today, 10 more pass and the next 10 are refused.
    const int bought = trail.lastBuy.Date() == ServerTime::Now().Date() ? trail.bought : 0;
    Require((count == TreasureMaps::kFewCoins || count == TreasureMaps::kManyCoins)
        && bought + count <= Rules::Setting(TreasureMaps::kDailyCoins));
    // The comparison serves as the index: 0 is the price of the small purchase, 1 that of the
    // large one.
    Rewards::Take(player,
        { { Rewards::kPaidDiamonds, Rules::Setting(TreasureMaps::kCoinPrices, count == TreasureMaps::kManyCoins) } });
    trail.lastBuy = ServerTime::Now();
    trail.bought = bought + count;
    Rewards::Present(call, { { TreasureMaps::kMagicCoin, count } });
    return TrailOf(player);
}

ActionParam SkipMaps(Call& call)
{
    Player& player = call.Who();
    Require(player.State<MapTrail>().map < TreasureMaps::kSkipGoal);
    // The grade's free use is tried first, and a golden coin is taken only without one. The map
    // check above comes earlier, so a refused skip costs neither.
    if (!GradeRights::TryUse(player, GradeType::MagicFindFreeFour)) {
        Rewards::Take(player, { { TreasureMaps::kGoldenCoin, 1 } });
    }
    player.State<MapTrail>().map = TreasureMaps::kSkipGoal;
    return TrailOf(player);
}

ActionParam TakeMapGift(Call& call)
{
    MapTrail& trail = call.Who().State<MapTrail>();
    // The stones found are compared, not spent, so the bar rises with each gift: at 10 for a gift,
    // the first needs 10 and the second 20.
    Require(trail.found >= (trail.gifts + 1) * Rules::Setting(TreasureMaps::kStonesForGift));
    ++trail.gifts;
    Rewards::Present(call,
        Rewards::FromTable({ { Rules::Setting(TreasureMaps::kGift, 0), Rules::Setting(TreasureMaps::kGift, 1) } }));
    return TrailOf(call.Who());
}

/// Four stones, none in a slot yet, and pieces of these and of the next few.
void GiveVeteranStones(Player& player)
{
    constexpr size_t kOwned = 4, kWithPieces = 8;
    constexpr int kPieces = 30;
    const auto rows = Rules::Rows<TableProps>();
    for (size_t i = 0; i < std::min(kWithPieces, rows.size()); ++i) {
        Rewards::Give(player, { { rows[i].compound_itemId.at(0), kPieces } });
        if (i < kOwned) {
            // The owned stones get 1, 1, 2 and 3 stars, since index 0 is lifted to the first star.
            player.State<StonePouch>().stones[static_cast<int>(rows[i].id)].stars
                = std::max(kFirstStar, static_cast<int>(i));
        }
    }
}

}

void AddMagicStoneAnswers(Answers& answers)
{
    constexpr int kCoinTotalCode = 1026;
    answers.Add(2180, SaveStonePlans);
    answers.Add(2181, RaiseStone);
    // Requests under 3403 are told apart by their function, so each function has its own handler.
    answers.Add(3403, TreasureMaps::Info, [](Call& call) { return TrailOf(call.Who()); });
    answers.Add(3403, TreasureMaps::Find, SearchMap);
    answers.Add(3403, TreasureMaps::BuyCoin, BuyMapCoins);
    answers.Add(3403, TreasureMaps::UseGoldenCoin, SkipMaps);
    answers.Add(3403, TreasureMaps::TakeGift, TakeMapGift);
    answers.goodsOfItem[TreasureMaps::kMagicCoin] = Rewards::Currency("magicCoin", kCoinTotalCode);
    answers.goodsOfType[TreasureMaps::kStoneItemType] = Rewards::Stacked();
    answers.onLogin += [](Player& player) {
        for (auto& [id, stone] : player.State<StonePouch>().stones) {
            stone.stars = std::max(stone.stars, kFirstStar); // older ones began without
        }
    };
    answers.onTell += [](Player& player) {
        player.Push(2181, OwnStones(player));
        player.Push(2180, OwnStonePlans(player));
    };
    answers.onVeteran += GiveVeteranStones;
}
