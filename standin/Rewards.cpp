/*
 * Gives, takes and counts goods by item id, whatever they are kept as. Each item leads to a
 * `GoodsKind`, whose functions know how its amount is read and changed, so callers treat
 * currencies and stacks alike. Taking checks the whole list before it changes anything; giving
 * lays what fits into the bag and sends the rest by letter. Both end in `ChangeGoods`, which also
 * records the deed.
 */
#include "standin/Rewards.h"

#include "standin/Rules.h"
#include "standin/items/Stacks.h"
#include "standin/items/bag/BagCells.h"
#include "standin/items/bag/Gear.h"
#include "standin/social/chat/Mail.h"
#include "tables/room/ItemTables.h"

namespace {

// The kind for this very item goes before the one for its type; what has neither is kept in
// stacks.
const GoodsKind& KindOf(const Player& player, const DataItem& item)
{
    static const GoodsKind kStacked = Rewards::Stacked();
    const Answers& answers = player.realm.answers;
    if (const auto kind = answers.goodsOfItem.Find(static_cast<int>(item.id))) {
        return *kind;
    }
    const auto kind = answers.goodsOfType.Find(item.itemtype);
    return kind ? *kind : kStacked;
}

// A negative amount spends. The deed is recorded with the bare number, its kind telling the
// direction, so callers leave out 0, which would count as spending.
void ChangeGoods(Player& player, int id, int amount)
{
    const Maybe<const DataItem> item = Rules::Find<TableItem>(id);
    if (!item) {
        Log::Warning("Stand-in: there is no item {0}", id);
        return;
    }
    KindOf(player, *item).change(player, *item, amount);
    player.Did(amount > 0 ? Deeds::kGained : Deeds::kSpent, std::abs(amount), id);
}

}

Rewards::Items Rewards::FromTable(const IntLists& awards, int times)
{
    constexpr int kGoldRate = 20030; // a setting
    Items items;
    for (const Ints& award : awards) {
        if (award.size() >= 2 && award[1] > 0) {
            const double rate = award[0] == kGold ? Rules::Setting(kGoldRate) : 1;
            // Rows of the same item add up: two rows of 5 with `times` 2 make 20. The sum is a
            // double so that the range is checked before the cast, which cuts off fractions: 3
            // gold at a rate of 1.5 give 4.
            const double amount = items.Get(award[0]) + rate * award[1] * times;
            Require(amount >= 0 && amount <= INT32_MAX);
            items[award[0]] = static_cast<int>(amount);
        }
    }
    return items;
}

void Rewards::Add(Items& all, const Items& more)
{
    for (const auto& [item, amount] : more) {
        all[item] += amount;
    }
}

ActionParam::List Rewards::Listed(const Items& items, ActionParam::Name id, ActionParam::Name count)
{
    ActionParam::List records;
    for (const auto& [item, amount] : items) {
        records.push_back({ { id, item }, { count, amount } });
    }
    return records;
}

Rewards::Items Rewards::AsShown(Items items)
{
    // Merged only when both are there: 60 paid and 6 free show as 66 paid, while free ones alone
    // stay as they are. `items` is a copy, so what is really given doesn't change.
    if (const int free = items.Get(kFreeDiamonds); free > 0 && items.Contains(kPaidDiamonds)) {
        items[kPaidDiamonds] += free;
        items.Remove(kFreeDiamonds);
    }
    return items;
}

ActionParam Rewards::InPopUp(const Items& items) { return { { "Children_1", Listed(AsShown(items)) } }; }

int64_t Rewards::Count(Player& player, int id)
{
    const Maybe<const DataItem> item = Rules::Find<TableItem>(id);
    // An unknown item, or a kind that can't be counted, gives 0, so `Has` is false for any amount
    // of it above 0.
    return item && KindOf(player, *item).count ? KindOf(player, *item).count(player, *item) : 0;
}

bool Rewards::Has(Player& player, const Items& items)
{
    // A negative amount fails here, as taking it would otherwise give goods. An empty list passes.
    return std::ranges::all_of(
        items, [&](const Items::Entry& each) { return each.value >= 0 && each.value <= Count(player, each.key); });
}

bool Rewards::TryTake(Player& player, const Items& items)
{
    // All or nothing: with enough of the first item but not of the second, neither is touched.
    if (!Has(player, items)) {
        return false;
    }
    for (const auto& [id, amount] : items) {
        if (amount > 0) {
            ChangeGoods(player, id, -amount);
        }
    }
    return true;
}

void Rewards::Take(Player& player, const Items& items) { Require(TryTake(player, items)); }

void Rewards::Give(Player& player, const Items& items)
{
    BagCells cells(player);
    Items waiting;
    for (const auto& [id, amount] : items) {
        const int fits = amount > 0 ? cells.Lay(id, amount) : 0;
        if (fits > 0) {
            ChangeGoods(player, id, fits);
        }
        // Of 10 pieces with room for 7, 3 wait for the letter. Amounts of 0 or less lay nothing
        // and leave nothing waiting.
        if (fits < amount) {
            waiting[id] = amount - fits;
        }
    }
    if (!waiting.Empty()) {
        SendByLetter(player, waiting);
    }
}

/// As a letter is taken whole, each holds only a few pieces of gear.
void Rewards::SendByLetter(Player& player, const Items& items)
{
    constexpr int kMostPieces = 3;
    const auto send = [&](const Items& some) {
        Mail::Send(player,
            { .title = "背包满了",
                .text = "这些放不下，先替你收在信里。\n分解旧装备或增加格子，就能领取。",
                .items = some });
    };
    Items letter;
    int pieces = 0;
    for (const auto& [id, amount] : items) {
        const auto item = Rules::Find<TableItem>(id);
        if (!item || item->itemtype != Gear::kItemType) {
            letter[id] = amount;
            continue;
        }
        for (int i = 0; i < amount; ++i) {
            // Gear counts by the piece, across different items: 7 pieces make letters of 3, 3 and
            // 1. The piece that is too many opens the next letter, so `pieces` starts again at 1.
            // Other goods don't count and go whole into the current letter.
            if (++pieces > kMostPieces) {
                send(std::exchange(letter, {}));
                pieces = 1;
            }
            ++letter[id];
        }
    }
    send(letter);
}

void Rewards::Present(Call& call, const Items& items)
{
    Give(call.Who(), items);
    // Shown after the reply, and with all items, also those that went into a letter.
    call.PushAfter(2031, InPopUp(items));
}

GoodsKind Rewards::Currency(std::string total, int code)
{
    // The functions outlive this call and so hold copies of `total` and `code`. `tell` comes after
    // `Add` in `change`, so the client gets the new total.
    const auto tell = [=](const Player& player) {
        player.Push(2004, { { "currency_type", code }, { "value", player.Number(total) } });
    };
    const auto change = [=](Player& player, const DataItem&, int amount) {
        player.Add(total, amount);
        tell(player);
    };
    return { change, [=](Player& player, const DataItem&) { return player.Number(total); }, tell };
}

GoodsKind Rewards::Stacked()
{
    return { [](Player& player, const DataItem& item, int amount) {
                Stacks::Change(player, static_cast<int>(item.id), amount);
            },
        [](Player& player, const DataItem& item) { return Stacks::Total(player, static_cast<int>(item.id)); } };
}

// With `lastUid` 0 and 12 stacks the next is 13; with `lastUid` 20 and 5 stacks it is 21. Numbers
// of stacks that are gone thus don't come back.
int Rewards::NextUid(Player& player)
{
    // An older save has numbered its stacks without counting them here.
    const int64_t uid = std::max<int64_t>(player.Number("lastUid"), std::ssize(player.List("goods"))) + 1;
    player.Set("lastUid", uid);
    return static_cast<int>(uid);
}
