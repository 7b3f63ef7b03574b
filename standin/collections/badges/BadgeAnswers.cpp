/*
 * Answers the requests about badges: drawing, buying, wearing, raising, reverting and breaking
 * them. Badges lie in the player's BadgeBox by id, each with its table id, exp, stars and wearer.
 * A handler first checks the request with Require or Need, then changes the box, and tells the
 * client by PushBadges, by its reply or by both. Items and coins go through Rewards, and
 * AddBadgeAnswers registers how the badge items and both coins are kept there.
 */
#include "families/BadgeAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/collections/badges/BadgeBox.h"
#include "standin/room/Units.h"
#include "standin/shops/stores/Stores.h"
#include "tables/ClientConfigTables.h"
#include "tables/collections/BadgeTables.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kBadgeService = 3413;
// These numbers go to the client and arrive from it, from Info as 0 to Settings as 11, so a new
// entry in the middle would shift those behind it.
enum BadgeFunction { Info, Random, Wear, Buy, WorldMsg, Coins, UpLevel, UpStars, Revert, Break, SyncBadges, Settings };
// Compared with `itemtype` of item rows. For all three the row's `itemId` is the id of a badge
// row.
enum BadgeItemType { WholeBadge = 109, BadgeExp = 115, BadgePiece = 116 };
constexpr int kBreakRewards = 30108, kDailyDraws = 30113, kDrawCosts = 30114; // settings
constexpr int kMoonCoin = 112001, kSunCoin = 113001;
constexpr int kLegendary = 5;
constexpr int kMostEntries = 16; // of a request's list

using HeldBadge = BadgeBox::Held;

const DataBadgeInfo& BadgeRow(int tableId)
{
    return Need(Rules::First<TableBadgeInfo>([=](const auto& row) { return static_cast<int>(row.Id) == tableId; }));
}

// The reference leads into the box, so changes through it are kept. The check comes first because
// indexing with an unknown id would create a badge.
HeldBadge& OwnedBadge(Player& player, int id)
{
    auto& badges = player.State<BadgeBox>().badges;
    Require(badges.contains(id));
    return badges[id];
}

/// One entry of a setting that lists "item,count".
Rewards::Items SettingEntry(int id, size_t place)
{
    const IntLists entries = ServerText::Entries(Need(Rules::Find<TableClientConfig>(id)).value, 2);
    // `place` counts from 0; a setting with too few entries refuses the request.
    Require(place < entries.size());
    return Rewards::FromTable({ entries[place] });
}

/// An id that he doesn't have any more goes out with table id 0.
void PushBadges(Player& player, const std::vector<int>& ids)
{
    const auto& badges = player.State<BadgeBox>().badges;
    ActionParam::List records;
    for (const int id : ids) {
        const HeldBadge badge = badges.contains(id) ? badges.at(id) : HeldBadge();
        records.push_back(
            { { "ID", id }, { "TableID", badge.tableId }, { "LevelExp", badge.exp }, { "Stars", badge.stars } });
    }
    player.Push(kBadgeService, { { "function", SyncBadges }, { "badges", records } });
}

// The id stays in `gone` so that PushAllBadges can still report the loss. Nothing is pushed here:
// callers do that afterwards.
void DropBadge(Player& player, int id)
{
    BadgeBox& box = player.State<BadgeBox>();
    box.badges.erase(id);
    box.gone.push_back(id);
}

int AddBadge(Player& player, HeldBadge badge)
{
    BadgeBox& box = player.State<BadgeBox>();
    // Counting up before use gives each badge a new id, so one listed in `gone` isn't dealt out
    // again.
    box.badges[++box.lastId] = badge;
    return box.lastId;
}

/// Each of `animals` is listed even when it wears nothing.
ActionParam::List WornList(Player& player, const std::set<int>& animals)
{
    std::map<int, ActionParam::List> byAnimal;
    for (const int animal : animals) {
        // Indexing alone creates the empty list, by which the client learns that this animal wears
        // nothing now.
        byAnimal[animal];
    }
    for (const auto& [id, badge] : player.State<BadgeBox>().badges) {
        byAnimal[badge.wearer].push_back({ { "id", id } });
    }
    // Badges that nobody wears were gathered under 0, and `animals` may hold 0 as well. Animals
    // outside `animals` stay in the result if they wear something.
    byAnimal.erase(0);
    ActionParam::List worn;
    for (const auto& [animal, ids] : byAnimal) {
        worn.push_back({ { "key", animal }, { "ids", ids } });
    }
    return worn;
}

// An animal wears at most one badge of each type; FollowHeroes asks here before it moves one over.
bool Wears(Player& player, int animal, int type)
{
    return std::ranges::any_of(player.State<BadgeBox>().badges, [=](const auto& entry) {
        return entry.second.wearer == animal && BadgeRow(entry.second.tableId).Type == type;
    });
}

ActionParam::List BoughtList(Player& player)
{
    ActionParam::List bought;
    for (const DataBadgeShop& offer : Rules::Rows<TableBadgeShop>()) {
        bought.push_back({ { "id", static_cast<int>(offer.ID) },
            { "count", Stores::Bought(player, Stores::kBadges, offer.ID, offer.Limit) } });
    }
    return bought;
}

ActionParam BadgeOverview(Player& player)
{
    const BadgeBox& box = player.State<BadgeBox>();
    std::set<int> animals;
    for (const ActionParam& animal : player.List(Units::kAnimals)) {
        animals.insert(NumberOf(animal, "typeId"));
    }
    return { { "function", Info }, { "RandPoolCount", box.drawsToday }, { "UpLevelSetting", box.setting },
        { "worn", WornList(player, animals) }, { "shop", BoughtList(player) } };
}

/// A client that was away may still have those that are gone.
void PushAllBadges(Player& player)
{
    const BadgeBox& box = player.State<BadgeBox>();
    std::vector<int> ids = box.gone;
    for (const auto& [id, badge] : box.badges) {
        ids.push_back(id);
    }
    PushBadges(player, ids);
}

ActionParam TellBadges(Call& call)
{
    BadgeBox::FollowHeroes(call.Who()); // of saves in which they didn't
    PushAllBadges(call.Who());
    return BadgeOverview(call.Who());
}

// --- getting

const DataBadgeChest& DrawOneBadge(Realm& realm, int leastQuality)
{
    const Dict<int, int> chances { { 3, 55 }, { 4, 32 }, { kLegendary, 11 }, { 6, 2 } }; // by quality
    const auto pool = Rules::Rows<TableBadgeChest>();
    std::vector<int> weights;
    for (const DataBadgeChest& row : pool) {
        // Rows of too low a quality get weight 0 instead of being left out, so that the drawn
        // index still fits `pool`. The weight belongs to each row: two rows of quality 5 weigh 11
        // each. With `leastQuality` 5 only the weights 11 and 2 remain.
        weights.push_back(row.Quality >= leastQuality ? chances.Get(row.Quality) : 0);
    }
    return pool[realm.DrawByWeight(weights)];
}

/// The last of ten is legendary or better.
ActionParam DrawBadges(Call& call)
{
    constexpr int kMany = 10;
    Player& player = call.Who();
    BadgeBox& box = player.State<BadgeBox>();
    const int count = call.Value(2);
    // The whole draw has to fit into the day's limit: with 45 of 50 used, ten are refused but one
    // is still allowed.
    Require((count == 1 || count == kMany) && box.drawsToday + count <= Rules::Setting(kDailyDraws));
    // Entry 0 is the price of one draw, entry 1 that of ten. It is paid before anything is given.
    Rewards::Take(player, SettingEntry(kDrawCosts, count > 1 ? 1 : 0));
    box.drawsToday += count;
    std::string result;
    for (int i = 1; i <= count; ++i) {
        // A single draw never reaches the tenth turn, so it has no lower bound on quality.
        const DataBadgeChest& drawn = DrawOneBadge(call.realm, i == kMany ? kLegendary : 0);
        Rewards::Give(player, { { drawn.ItemID, 1 } });
        // Builds a list such as "7,1;9,1": item and count, with a semicolon before each entry but
        // the first.
        result += Format("{0}{1},1", i > 1 ? ";" : "", drawn.ItemID);
        if (drawn.Quality >= kLegendary) {
            call.realm.PushToAll(kBadgeService,
                { { "function", WorldMsg }, { "name", player.Name() },
                    { "TableID", Need(Rules::Find<TableItem>(drawn.ItemID)).itemId } });
        }
    }
    player.Did(Deeds::kBadgeDrawn, count);
    return { { "RandPoolCount", box.drawsToday }, { "result", result } };
}

ActionParam BuyBadgeOffer(Call& call)
{
    const auto& offer = Need(
        Rules::First<TableBadgeShop>([id = call.Value(2)](const auto& row) { return static_cast<int>(row.ID) == id; }));
    Stores::SellRow(call, Stores::kBadges, offer.ID, offer.Limit, { { offer.ItemID, 1 } }, { offer.Cost }, 1);
    return { { "shop", BoughtList(call.Who()) } };
}

// --- wearing

/// The pairs of a request, from its fourth value on.
std::vector<std::pair<int, int>> BadgePairs(const Call& call, int count)
{
    // The count comes from the client, so it is bounded before the loop. Pair i lies at values 4 +
    // 2i and 5 + 2i, the last possible one at 34 and 35.
    Require(count > 0 && count <= kMostEntries);
    std::vector<std::pair<int, int>> pairs;
    for (int i = 0; i < count; ++i) {
        pairs.emplace_back(call.Value(4 + 2 * i), call.Value(5 + 2 * i));
    }
    return pairs;
}

ActionParam WearBadges(Call& call)
{
    Player& player = call.Who();
    // Here value 3 counts single numbers, so 4 means two pairs; in FoodOf it counts the pairs
    // themselves.
    const auto pairs = BadgePairs(call, call.Value(3) / 2);
    // All pairs are checked before the second loop changes the first badge, so a refused request
    // leaves everything as it was. Animal 0 takes a badge off and needs no check; any other must
    // be owned and have the badge's career.
    for (const auto& [id, animal] : pairs) {
        const int career = BadgeRow(OwnedBadge(player, id).tableId).CareerType;
        Require(animal == 0
            || (Units::Find(player, Units::Animal, animal)
                && Need(Rules::Find<TableAnimals>(animal)).Career == career));
    }
    std::set<int> touched;
    for (const auto& [id, animal] : pairs) {
        HeldBadge& badge = OwnedBadge(player, id);
        for (auto& [otherId, other] : player.State<BadgeBox>().badges) {
            // Only another badge of the same type on the same animal has to make room.
            if (animal == 0 || other.wearer != animal || otherId == id
                || BadgeRow(other.tableId).Type != BadgeRow(badge.tableId).Type) {
                continue;
            }
            other.wearer = 0;
            // If value 2 asks for it, a badge without exp takes over that of the one it replaces:
            // 0 and 300 become 300 and 0. One that already has exp keeps its own, and so does the
            // other.
            if (call.Value(2) != 0 && badge.exp == 0) {
                std::swap(badge.exp, other.exp);
                PushBadges(player, { id, otherId });
            }
        }
        // Both the former and the new wearer are listed, so that an animal which lost its badge is
        // reported too.
        touched.insert({ std::exchange(badge.wearer, animal), animal });
    }
    return { { "worn", WornList(player, touched) } };
}

// --- raising

struct BadgeFood {
    std::vector<int> badges;
    Rewards::Items items;
    // A badge counts as one, items by their number; StarBadge compares this sum with the price.
    int units = 0;
    int64_t exp = 0;
};

/// What a request wants to feed a badge with. Refuses what isn't his to give, or what `suits` doesn't take.
BadgeFood FoodOf(Call& call, int itemType, const std::function<bool(const DataBadgeInfo&, int stars)>& suits)
{
    constexpr int kMostUnits = 99;
    BadgeFood food;
    for (const auto& [id, count] : BadgePairs(call, call.Value(3))) {
        Require(count >= 0 && count <= kMostUnits);
        // Count 0 marks the id as one of his own badges; a positive count marks it as an item id.
        if (count == 0) {
            const HeldBadge& badge = OwnedBadge(call.Who(), id);
            // A badge can't feed itself, can't be worn and can't be named twice, which would count
            // its exp double.
            Require(id != call.Value(2) && badge.wearer == 0 && std::ranges::count(food.badges, id) == 0
                && suits(BadgeRow(badge.tableId), badge.stars));
            food.badges.push_back(id);
            // A fed badge passes on its basic exp and all that was put into it.
            food.exp += BadgeRow(badge.tableId).Exp + badge.exp;
        } else {
            const DataItem& item = Need(Rules::Find<TableItem>(id));
            Require(item.itemtype == itemType && suits(BadgeRow(item.itemId), 0));
            // The same item may be named twice: the counts add up, and Take later asks for the
            // sum.
            food.items[id] += count;
            food.exp += BadgeRow(item.itemId).Exp * count;
        }
        // Two badges and an item with count 3 make 5 units.
        food.units += std::max(count, 1);
    }
    return food;
}

void EatBadgeFood(Player& player, const BadgeFood& food)
{
    // Items are taken first, so that a refusal there comes before any badge is dropped.
    Rewards::Take(player, food.items);
    for (const int id : food.badges) {
        DropBadge(player, id);
    }
    if (!food.badges.empty()) {
        // The dropped ids are no longer in the box, so this push reports them as gone.
        PushBadges(player, food.badges);
    }
}

ActionParam LevelBadge(Call& call)
{
    Player& player = call.Who();
    HeldBadge& badge = OwnedBadge(player, call.Value(2));
    // The last row is taken as the highest level, so the table must be in rising order. A badge
    // that has reached its exp takes no more.
    Require(badge.exp < Rules::Rows<TableBadgeLevel>().back().Exp);
    const BadgeFood food = FoodOf(call, BadgeExp, [](const DataBadgeInfo&, int) { return true; });
    EatBadgeFood(player, food);
    // `badge` is still valid here because FoodOf refuses the raised badge as its own food. The sum
    // is made in 64 bits and capped, so it fits into an int. No level is stored, only exp.
    badge.exp = static_cast<int>(std::min<int64_t>(badge.exp + food.exp, INT32_MAX / 2));
    PushBadges(player, { call.Value(2) });
    return {};
}

ActionParam StarBadge(Call& call)
{
    Player& player = call.Who();
    HeldBadge& badge = OwnedBadge(player, call.Value(2));
    const DataBadgeInfo& own = BadgeRow(badge.tableId);
    // At the highest star there is no next row, and Need refuses.
    const auto& next = Need(
        Rules::First<TableBadgeStar>([&](const auto& row) { return static_cast<int>(row.Star) == badge.stars + 1; }));
    const BadgeFood food = FoodOf(call, BadgePiece, [&](const DataBadgeInfo& row, int stars) {
        // Only unraised badges of the same type and quality will do. Piece items are passed with 0
        // stars, so for them just the other two conditions count.
        return stars == 0 && row.Type == own.Type && row.Quality == own.Quality;
    });
    // The amount must match exactly: too much is refused as well as too little.
    Require(food.units == next.Cost);
    EatBadgeFood(player, food);
    ++badge.stars;
    PushBadges(player, { call.Value(2) });
    return {};
}

// Works out what raising has cost, as items to give back. Star costs add up over all rows reached:
// with costs 1, 2 and 3, a badge of 2 stars returns 3 pieces. Exp is changed into the largest exp
// items first.
Rewards::Items PutIntoBadge(const HeldBadge& badge)
{
    const DataBadgeInfo& own = BadgeRow(badge.tableId);
    int pieces = 0;
    for (const DataBadgeStar& star : Rules::Rows<TableBadgeStar>()) {
        pieces += static_cast<int>(star.Star) <= badge.stars ? star.Cost : 0;
    }
    Rewards::Items back;
    std::map<int, int, std::greater<>> itemByExp;
    for (const DataItem& item : Rules::Rows<TableItem>()) {
        if (item.itemtype == BadgeExp) {
            itemByExp[BadgeRow(item.itemId).Exp] = static_cast<int>(item.id);
        } else if (item.itemtype == BadgePiece && pieces > 0 && BadgeRow(item.itemId).Type == own.Type
            && BadgeRow(item.itemId).Quality == own.Quality) {
            // The exchange sets `pieces` to 0, so the first fitting item gets them all and later
            // ones nothing.
            back[static_cast<int>(item.id)] = std::exchange(pieces, 0);
        }
    }
    int rest = badge.exp;
    for (const auto& [each, item] : itemByExp) {
        // With items worth 100 and 50, exp 370 gives three and one; the remaining 20 is too small
        // for an item and isn't returned. The test for `each` above 0 prevents a division by zero.
        if (each > 0 && rest >= each) {
            back[item] = rest / each;
            rest %= each;
        }
    }
    return back;
}

ActionParam RevertBadge(Call& call)
{
    HeldBadge& badge = OwnedBadge(call.Who(), call.Value(2));
    Require(BadgeRow(badge.tableId).Quality >= kLegendary && (badge.exp > 0 || badge.stars > 0));
    // Must come before the reset, because PutIntoBadge reads the exp and stars. The wearer stays
    // as he is.
    Rewards::Present(call, PutIntoBadge(badge));
    badge.exp = badge.stars = 0;
    PushBadges(call.Who(), { call.Value(2) });
    return {};
}

ActionParam BreakBadge(Call& call)
{
    Player& player = call.Who();
    const HeldBadge badge = OwnedBadge(player, call.Value(2));
    const int quality = BadgeRow(badge.tableId).Quality;
    // Only a bare badge can be broken, so exp and stars have to be reverted first and are not lost
    // with it.
    Require(quality >= kLegendary && badge.exp == 0 && badge.stars == 0 && badge.wearer == 0);
    // Quality 5 takes entry 0 and 6 takes entry 1. A quality without an entry is refused before
    // the badge is dropped.
    Rewards::Present(call, SettingEntry(kBreakRewards, static_cast<size_t>(quality - kLegendary)));
    DropBadge(player, call.Value(2));
    PushBadges(player, { call.Value(2) });
    return {};
}

/// One badge of each kind up to the legendary, none of them worn, and something to raise them with.
void GiveVeteranBadges(Player& player)
{
    constexpr int kExpItems = 8, kPieces = 3, kCoins = 500;
    for (const DataItem& item : Rules::Rows<TableItem>()) {
        if (item.itemtype == WholeBadge && item.itemColor <= kLegendary) {
            AddBadge(player, { .tableId = item.itemId });
        } else if (item.itemtype == BadgeExp || item.itemtype == BadgePiece) {
            const auto wanted = item.itemtype == BadgeExp ? kExpItems : kPieces;
            // Changes by the difference, so the end is the wanted number whatever he held: 3 of 8
            // adds 5.
            Rewards::Stacked().change(player, item, wanted - static_cast<int>(Rewards::Stacked().count(player, item)));
        }
    }
    player.Set("badgeMoonCoins", kCoins);
    player.Set("badgeSunCoins", kCoins);
}

}

// When an animal is no longer found under its old type but exists in its other form, its badges
// move to the new type. If one of the same type is already worn there, the badge is taken off
// instead. Old and new type both go into the push, so the client also empties the old one. A
// wearer found in neither form stays as it was.
void BadgeBox::FollowHeroes(Player& player)
{
    std::set<int> touched;
    for (auto& [id, badge] : player.State<BadgeBox>().badges) {
        const bool left = badge.wearer > 0 && !Units::Find(player, Units::Animal, badge.wearer);
        if (const auto hero = left ? Units::FindInEitherForm(player, Units::Animal, badge.wearer) : nullptr) {
            const int type = NumberOf(*hero, "typeId");
            const int wearer = Wears(player, type, BadgeRow(badge.tableId).Type) ? 0 : type;
            touched.insert({ std::exchange(badge.wearer, wearer), type });
        }
    }
    if (!touched.empty()) {
        player.Push(kBadgeService, { { "function", Wear }, { "worn", WornList(player, touched) } });
    }
}

void AddBadgeAnswers(Answers& answers)
{
    answers.Add(kBadgeService, Info, TellBadges);
    answers.Add(kBadgeService, Random, DrawBadges);
    answers.Add(kBadgeService, Wear, WearBadges);
    answers.Add(kBadgeService, Buy, BuyBadgeOffer);
    answers.Add(kBadgeService, UpLevel, LevelBadge);
    answers.Add(kBadgeService, UpStars, StarBadge);
    answers.Add(kBadgeService, Revert, RevertBadge);
    answers.Add(kBadgeService, Break, BreakBadge);
    answers.Add(kBadgeService, Settings, [](Call& call) -> ActionParam {
        // Anything above 0 is stored and answered as 1, the rest as 0.
        return { { "UpLevelSetting", call.Who().State<BadgeBox>().setting = call.Value(2) > 0 ? 1 : 0 } };
    });
    // Each badge becomes an entry of its own with its own id, unlike exp items and pieces, which
    // are stacked. One push then covers them all.
    answers.goodsOfType[WholeBadge].change = [](Player& player, const DataItem& item, int amount) {
        std::vector<int> ids;
        for (int i = 0; i < amount; ++i) {
            ids.push_back(AddBadge(player, { .tableId = item.itemId }));
        }
        PushBadges(player, ids);
    };
    answers.goodsOfType[BadgeExp] = Rewards::Stacked();
    answers.goodsOfType[BadgePiece] = Rewards::Stacked();
    answers.goodsOfItem[kMoonCoin] = Rewards::Currency("badgeMoonCoins", kMoonCoin);
    answers.goodsOfItem[kSunCoin] = Rewards::Currency("badgeSunCoins", kSunCoin);
    answers.onVeteran += GiveVeteranBadges;
    answers.onNewDay += [](Player& player) { player.State<BadgeBox>().drawsToday = 0; };
    // Lost ids are remembered only until the next login.
    answers.onLogin += [](Player& player) { player.State<BadgeBox>().gone.clear(); };
    answers.onTellOpen += [](Player& player) {
        // The badges go out first, because the overview names worn ones only by their ids.
        PushAllBadges(player);
        player.Push(kBadgeService, BadgeOverview(player));
    };
}
