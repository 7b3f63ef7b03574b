// Selling, decomposing, using and opening what lies in the bag, and buying room for more.

#include "families/BagAnswers.h"
#include "settings/ItemSettings.h"
#include "standin/Rules.h"
#include "standin/items/bag/BagCells.h"
#include "standin/items/bag/Gear.h"
#include "tables/ClientConfigTables.h"
#include "tables/role/TreasureTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/GiftTables.h"
#include "util/text/ServerText.h"

namespace {

// What decomposing yields: the upgrade row of the piece's strong level gives breakDown_Return, and
// its break state adds resolveCount. A missing row counts as 0 instead of refusing the request.
int StonesOfPiece(const Gear::Piece& piece)
{
    const auto strong = Rules::First<TableEquipmentUpgrade>(
        [&](const auto& row) { return static_cast<int>(row.level) == piece.strongLevel; });
    const auto state = piece.BreakState();
    return (strong ? strong->breakDown_Return : 0) + (state ? state->resolveCount : 0);
}

// The three lists run in parallel. Kind 1 makes an id the uid of a piece to decompose, and its
// count goes unread; for other kinds it is an item to sell. The loop only checks and adds up, so a
// bad entry refuses the request before anything leaves the bag.
ActionParam SellOrDecompose(Call& call)
{
    Player& player = call.Who();
    const Ints ids = ServerText::Numbers(call.Text("UIDOrItemIDList"));
    const Ints counts = ServerText::Numbers(call.Text("countList")), kinds = ServerText::Numbers(call.Text("typeList"));
    Require(!ids.empty() && counts.size() == ids.size() && kinds.size() == ids.size());
    // Starting from the worn uids lets one insert refuse both a worn piece and one named twice.
    std::set<int> taken = Gear::WornUids(player);
    Ints pieces;
    Rewards::Items sold;
    int64_t gold = 0;
    int stones = 0;
    for (size_t i = 0; i < ids.size(); ++i) {
        if (kinds[i] == 1) {
            Require(taken.insert(ids[i]).second);
            stones += StonesOfPiece(Gear::Get(player, ids[i]));
            pieces.push_back(ids[i]);
        } else {
            const int price = Need(Rules::Find<TableItem>(ids[i])).salePrice;
            // Multiplied in 64 bits and checked in each round, so the sum can't wrap: 50,000 at
            // 50,000 gold each make 2,500,000,000, which is over INT32_MAX and refused.
            gold += int64_t(price) * counts[i];
            Require(price > 0 && counts[i] > 0 && !sold.Contains(ids[i]) && gold <= INT32_MAX);
            sold[ids[i]] = counts[i];
        }
    }
    Rewards::Take(player, sold);
    for (const int uid : pieces) {
        Gear::Remove(player, uid);
    }
    Rewards::Items proceeds;
    if (gold > 0) {
        proceeds[Rewards::kGold] = static_cast<int>(gold);
    }
    if (stones > 0) {
        proceeds[Gear::kWhetstone] = stones;
    }
    Rewards::Present(call, proceeds);
    return { { "removeList", ServerText::Joined(pieces) } };
}

// The "ret" of a reply. Known goes with the push that merely states the cells; the others answer a
// purchase.
enum CellsResult : int { Opened = 1, Known = 2, TooDear = -2, Full = -1 };

ActionParam CellsOf(const Player& player, CellsResult result)
{
    ActionParam reply { { "ret", static_cast<int>(result) } };
    for (const char* cells : BagCells::kOwned) {
        reply.Set(std::string(cells), player.Int(cells));
    }
    return reply;
}

// Cells are sold in steps of {total cells, price}. With {60, 10} and {70, 20} in the table and 60
// cells owned, the next step is 70 for 20 paid diamonds. The number stored is the new total, not
// an addition.
ActionParam BuyBagCells(Call& call)
{
    Player& player = call.Who();
    const int page = call.Int("targetType");
    Require(page >= 1 && page <= std::ssize(BagCells::kOwned));
    const IntLists& steps = Need(Rules::First<TableEquipmentTable_Bag>([=](const auto& row) {
        return static_cast<int>(row.type) == page;
    })).addGridInfo;
    // The first step above what he owns counts as the next, so the table has to list its totals in
    // ascending order.
    const auto step = std::ranges::find_if(
        steps, [&](const Ints& each) { return each.at(0) > player.Int(BagCells::kOwned[page - 1]); });
    if (step == steps.end()) {
        return CellsOf(player, Full);
    }
    Require(step->at(0) == call.Int("targetGridNum"));
    // A shortage is an ordinary outcome with its own ret, hence TryTake and a reply rather than a
    // refusal.
    if (!Rewards::TryTake(player, { { Rewards::kPaidDiamonds, step->at(1) } })) {
        return CellsOf(player, TooDear);
    }
    player.Set(BagCells::kOwned[page - 1], step->at(0));
    return CellsOf(player, Opened);
}

/// One of the entries for each time; one of four numbers ends with the bounds of its count.
IntLists DrawnFrom(Realm& realm, const IntLists& entries, int times)
{
    IntLists drawn;
    for (int i = 0; i < times && !entries.empty(); ++i) {
        const Ints& entry = entries[static_cast<size_t>(realm.Draw(0, static_cast<int>(entries.size()) - 1))];
        // {5, 1, 2, 4} gives item 5 with a count from 2 to 4, while {5, 3} gives exactly 3 of it.
        drawn.push_back({ entry.at(0), entry.size() >= 4 ? realm.Draw(entry[2], entry[3]) : entry.at(1) });
    }
    return drawn;
}

/// What finds no cell comes by mail.
void TradeIn(Call& call, int item, int count, const Rewards::Items& contents)
{
    // Refuses before taking: a count of 0 means too few scraps for one piece, and empty contents
    // would use up the item for nothing.
    Require(count > 0 && !contents.Empty());
    Rewards::Take(call.Who(), { { item, count } });
    Rewards::Present(call, contents);
}

int CountToUse(Call& call, int item, int asked)
{
    Require(asked > 0 && asked <= Rewards::Count(call.Who(), item));
    return asked;
}

/// Scraps make a piece, a box or a random piece holds one thing of its package, and all else the whole package.
ActionParam UseBagItem(Call& call)
{
    constexpr int kBox = 54;
    const int id = call.Int("itemId"), count = CountToUse(call, id, call.Int("count"));
    const DataItem& item = Need(Rules::Find<TableItem>(id));
    // The cost above 0 guards the division below; a row without one falls through to the next way
    // of using the item.
    if (const auto scrap = Rules::Find<TableEquipPiece>(id); scrap && scrap->composeCost > 0) {
        // Only whole pieces: 25 scraps at a cost of 10 make 2 and use up 20, the other 5 stay in
        // the bag.
        const int made = count / scrap->composeCost;
        TradeIn(call, id, made * scrap->composeCost, { { scrap->composeItemId, made } });
    } else if (const auto piece = Rules::Find<TableTreasurePiece>(id); piece && piece->composeCost > 0) {
        const int made = count / piece->composeCost;
        TradeIn(call, id, made * piece->composeCost, { { piece->composeItemId, made } });
    } else if (item.itemtype == kBox || item.itemtype == GameDefines::SummonItemType) {
        TradeIn(call, id, count, Rewards::FromTable(DrawnFrom(call.realm, item.packageIDs, count)));
    } else {
        TradeIn(call, id, count, Rewards::FromTable(item.packageIDs, count));
    }
    return { { "itemId", id } };
}

enum GiftWay { PickOne = 1, TakeAll = 2, RandomProp = 4, Everything = 5, PickLimited = 7, RandomLimited = 8 };

const DataSelectableGift& GiftRowOf(const DataItem& item)
{
    return Need(Rules::First<TableSelectableGift>([&](const auto& row) { return int(row.ID) == item.itemId; }));
}

/// How many of the item one opening takes.
int ItemsPerOpening(const DataItem& item, int way)
{
    constexpr int kLimits = 30023, kLowestQuality = 3;
    constexpr int kPropPieces[] = { 20, 30, 50, 80 };
    if (way == RandomProp) {
        // Quality 3 takes 20, 4 takes 30, 5 takes 50 and 6 takes 80; the clamp gives lower ones 20
        // and higher ones 80.
        return kPropPieces[std::clamp(item.itemColor - kLowestQuality, 0, 3)];
    }
    if (way != PickLimited && way != RandomLimited) {
        return 1;
    }
    // The comparison serves as the index: entry 0 for PickLimited, entry 1 for RandomLimited. The
    // second number of the entry is the amount.
    return ServerText::Entries(Need(Rules::Find<TableClientConfig>(kLimits)).value, 2).at(way == RandomLimited)[1];
}

ActionParam OpenChosenGift(Call& call)
{
    const int id = call.Value(2), packs = CountToUse(call, id, call.Value(3));
    const DataItem& item = Need(Rules::Find<TableItem>(id));
    const DataSelectableGift& gift = GiftRowOf(item);
    IntLists contents = gift.Items;
    if (gift.Type != TakeAll) {
        const Ints choice = ServerText::Numbers(call.TextValue(4));
        Require((gift.Type == PickOne || gift.Type == PickLimited) && !choice.empty());
        // Keeps the entry of the first item chosen, and just one if the gift lists it twice. A
        // choice the gift doesn't hold leaves nothing, which TradeIn refuses.
        std::erase_if(contents, [&](const Ints& entry) { return entry.at(0) != choice[0]; });
        contents.resize(std::min<size_t>(contents.size(), 1));
    }
    // Here the client counts openings, not items: 3 packs at 5 items each spend 15.
    const int64_t spent = int64_t(packs) * ItemsPerOpening(item, gift.Type);
    Require(spent <= INT32_MAX);
    TradeIn(call, id, static_cast<int>(spent), Rewards::FromTable(contents, packs));
    return { { "success", true } };
}

ActionParam OpenRandomGift(Call& call)
{
    const int id = call.Int("itemId");
    const DataItem& item = Need(Rules::Find<TableItem>(id));
    const DataSelectableGift& gift = GiftRowOf(item);
    Require(gift.Type != PickOne && gift.Type != PickLimited);
    // Here the client counts items: 70 of them at 20 an opening make 3 openings and spend 60. Too
    // few for one make 0, which TradeIn refuses.
    const int each = ItemsPerOpening(item, gift.Type), times = CountToUse(call, id, call.Int("itemCount")) / each;
    TradeIn(call, id, times * each,
        gift.Type == Everything ? Rewards::FromTable(gift.Items, times)
                                : Rewards::FromTable(DrawnFrom(call.realm, gift.Items, times)));
    return {};
}

}

void AddBagAnswers(Answers& answers)
{
    answers.Add(2307, SellOrDecompose);
    answers.Add(2308, BuyBagCells);
    // Tells the client his cells unasked, under the same number as the purchase.
    answers.onTell += [](Player& player) { player.Push(2308, CellsOf(player, Known)); };
    answers.Add(2436, OpenRandomGift);
    answers.Add(2486, UseBagItem);
    answers.Add(12410, UseBagItem);
    answers.Add(2550, 2, OpenChosenGift);
}
