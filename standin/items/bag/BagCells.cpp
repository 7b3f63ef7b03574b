/*
 * Works out how many goods still fit into a player's bag. An item is assigned to a tab by its
 * type, and the tab's free cells are counted on first use, kept in _free and reduced as goods are
 * laid. The bag itself isn't changed, so the counts are good only until his goods or pieces
 * change.
 */
#include "standin/items/bag/BagCells.h"

#include "standin/Rules.h"
#include "standin/items/Stacks.h"
#include "standin/items/bag/Gear.h"
#include "tables/room/ItemTables.h"

size_t BagCells::TabOf(int id) const
{
    constexpr int kConsumables = 10165, kMaterials = 10156; // settings: their types
    const auto item = Rules::Find<TableItem>(id);
    if (!item || _player.IsInvented() || _player.realm.answers.goodsOfItem.Contains(id)) {
        return kTabs;
    }
    const std::array<std::vector<int>, kTabs> types { { { Gear::kItemType }, { Gear::kGemType },
        Rules::Settings(kConsumables), Rules::Settings(kMaterials) } };
    const auto tab = std::ranges::find_if(
        types, [&](const std::vector<int>& each) { return std::ranges::count(each, item->itemtype) > 0; });
    // A type that no tab lists ends the search at types.end(), and that distance is kTabs too.
    return static_cast<size_t>(tab - types.begin());
}

int& BagCells::FreeIn(size_t tab)
{
    std::optional<int>& free = _free.at(tab);
    if (!free) {
        const auto used = tab == 0
            ? std::ssize(Gear::All(_player))
            : std::ranges::count_if(_player.List("goods"), [&](const ActionParam& stack) {
                  return NumberOf(stack, "Counts") > 0 && TabOf(NumberOf(stack, "ItemID")) == tab;
              });
        // Someone over his limit has 0 free, not a negative number.
        free = std::max(_player.Int(kOwned[tab]) - static_cast<int>(used), 0);
    }
    return *free;
}

int BagCells::Lay(int item, int amount)
{
    const size_t tab = TabOf(item);
    if (tab == 0) {
        const int fits = std::min(FreeIn(tab), amount);
        FreeIn(tab) -= fits;
        return fits;
    }
    // A kind he already holds needs no new cell, whatever the amount.
    return Stacks::Total(_player, item) > 0 || LayStack(item) ? amount : 0;
}

bool BagCells::LayStack(int item)
{
    const size_t tab = TabOf(item);
    if (tab == kTabs) {
        return true;
    }
    const bool fits = FreeIn(tab) > 0;
    FreeIn(tab) -= fits;
    return fits;
}

bool BagCells::LayAll(const Rewards::Items& items)
{
    // Lay reduces _free even when a later item fails, so the counts are put back.
    const auto before = _free;
    const bool fit
        = std::ranges::all_of(items, [&](const auto& each) { return Lay(each.key, each.value) == each.value; });
    if (!fit) {
        _free = before;
    }
    return fit;
}
