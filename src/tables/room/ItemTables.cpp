/*
 * Indexes the item table and turns reward data into item rows with counts. OnInitialized builds a
 * list per type and an index by type and inner id, which other tables use to get from their own
 * ids to an item. Reward text is first split into number entries and then passed to the list
 * overloads, which look up the items and drop repeats.
 */
#include "tables/room/ItemTables.h"
#include "core/Manager.h"
#include "settings/EquipmentSettings.h"
#include "util/LogManager.h"

TableItem& TableItem::Instance() { return Singleton<TableItem>::Instance(); }

namespace {

template <class Reward> bool Holds(const std::vector<Reward>& rewards, int id)
{
    // Reads item without a check, so only rewards with a found item may enter the list.
    return std::ranges::any_of(rewards, [id](const Reward& reward) { return static_cast<int>(reward.item->id) == id; });
}

}

void TableItem::OnInitialized()
{
    _itemTypeList = GroupBy(&DataItem::itemtype);
    // Emptied first so that a repeated initialization keeps no pointers to earlier rows.
    _itemTypeCache.Clear();
    for (const DataItem& row : Values()) {
        // A later row with the same type and inner id replaces the earlier one.
        _itemTypeCache[row.itemtype].Set(row.itemId, &row);
    }
}

bool TableItem::IsEquip(int id) const
{
    const auto row = GetData(static_cast<uint32_t>(id));
    return row && row->itemtype == GameDefines::DataEquipType;
}

Maybe<const DataItem> TableItem::GetDataByItemTypeAndItemId(int itemType, int itemId) const
{
    const auto ofType = _itemTypeCache.Find(itemType);
    return ofType ? ofType->Get(itemId) : nullptr;
}

void TableItem::LogUnknown(int id) const { LogManager::LogError("{0}tableItem表没有此id或者重复填写相同Id", id); }

std::vector<TableItem::Reward> TableItem::GetItems(const IntLists& rewardList) const
{
    std::vector<Reward> rewards;
    for (const Ints& entry : rewardList) {
        // The first of repeated entries wins and counts aren't added: [[5, 2], [5, 3]] gives two
        // of item 5.
        if (entry.size() < 2 || Holds(rewards, entry[0])) {
            continue;
        }
        if (const auto item = GetData(static_cast<uint32_t>(entry[0]))) {
            rewards.push_back({ item, entry[1] });
        } else {
            LogUnknown(entry[0]);
        }
    }
    return rewards;
}

std::vector<TableItem::Reward> TableItem::GetItems(const Ints& rewardarr) const
{
    // A lone number is logged as malformed, while an empty list, an ordinary "no reward", passes
    // silently. An unknown id gives an empty result without a log line here.
    if (rewardarr.size() == 1) {
        LogManager::LogError("{0}格式不对", rewardarr[0]);
    }
    const auto item = rewardarr.size() >= 2 ? GetData(static_cast<uint32_t>(rewardarr[0])) : nullptr;
    return item ? std::vector<Reward> { { item, rewardarr[1] } } : std::vector<Reward>();
}

std::vector<TableItem::Reward> TableItem::GetItems(std::string_view rewardstr) const
{
    IntLists entries;
    for (std::string_view part : Text::SplitViews(rewardstr, ';')) {
        const std::vector<std::string_view> cells = Text::SplitViews(part, ',');
        // Skips parts with fewer than two cells, such as the empty one after a closing semicolon.
        if (cells.size() < 2) {
            continue;
        }
        const auto id = ParseNumber<int32_t>(cells[0]);
        const auto count = ParseNumber<int32_t>(cells[1]);
        if (!id || !count) {
            LogManager::LogError("Not a reward: {0}", rewardstr);
            // "7,5;8,x" yields nothing at all, not even the 5 of item 7.
            return {};
        }
        entries.push_back({ *id, *count });
    }
    return GetItems(entries);
}

std::vector<TableItem::RewardWithDiscount> TableItem::GetItemDiscounts(
    const IntLists& rewarddiscount, bool ignore) const
{
    std::vector<RewardWithDiscount> rewards;
    for (const Ints& entry : rewarddiscount) {
        const auto item = entry.size() >= 3 ? GetData(static_cast<uint32_t>(entry[0])) : nullptr;
        // With ignore set, the same item may appear several times, each with its own count and
        // percent; otherwise the first stays.
        if (item && (ignore || !Holds(rewards, entry[0]))) {
            rewards.push_back({ item, entry[1], entry[2] });
        }
    }
    return rewards;
}

std::vector<TableItem::RewardWithDiscount> TableItem::GetItemDiscounts(const Ints& rewardarr) const
{
    // Wraps the single entry in a list so that the same checks apply.
    return GetItemDiscounts(IntLists { rewardarr }, false);
}

std::vector<TableItem::RewardWithDiscount> TableItem::GetItemDiscounts(std::string_view rewardstr) const
{
    IntLists entries;
    for (std::string_view part : Text::SplitViews(rewardstr, ';')) {
        const std::vector<std::string_view> cells = Text::SplitViews(part, ',');
        if (cells.size() >= 3) {
            // Unlike GetItems, an unreadable cell takes NumberOr's fallback and the other entries
            // survive.
            entries.push_back({ NumberOr(cells[0]), NumberOr(cells[1]), NumberOr(cells[2]) });
        }
    }
    return GetItemDiscounts(entries, false);
}
