/*
 * Lists what can be spent on badges and what comes back from them. Items from the bag become Badge
 * entries of level 0, one per unit, so that screens can treat them like real badges; spare badges
 * come from BadgeManager::Unworn. Usage turns a choice of such entries back into counts.
 * OfBreaking and OfReverting return the goods as lists of an item id and a count.
 */
#include "features/collections/badges/BadgeMaterials.h"

#include "features/collections/BadgeManager.h"
#include "tables/ClientConfigTables.h"
#include "tables/collections/BadgeTables.h"
#include "tables/room/ItemTables.h"
#include "util/goods/Items.h"
#include "util/text/ServerText.h"

namespace BadgeMaterials {
namespace {

    using MaterialItems = std::vector<const DataItem*>;

    const DataBadgeInfo& RowOf(const DataItem* item) { return *TableBadgeInfo::Instance().GetData(item->itemId); }

    MaterialItems OfType(int type)
    {
        MaterialItems items = TableItem::Instance().GetItemListByType(type);
        // RowOf dereferences the badge row untested, so items without one must be dropped here.
        std::erase_if(
            items, [](const DataItem* item) { return !TableBadgeInfo::Instance().ContainsKey(item->itemId); });
        return items;
    }

    constexpr int kMostOfOne = 999; // nobody scrolls further

    BadgeList UnitsOf(const MaterialItems& items)
    {
        BadgeList units;
        for (const DataItem* item : items) {
            const auto id = static_cast<int>(item->id);
            const int count = std::clamp(Util::GetGoodCountByItemId(id), 0, kMostOfOne);
            // OfItem runs once per item, so the units of one item all point to the same Badge, and
            // changing one changes the others.
            units.insert(units.end(), static_cast<size_t>(count), Badge::OfItem(id, item->itemId));
        }
        return units;
    }

    BadgeList Joined(BadgeList first, const BadgeList& second)
    {
        first.insert(first.end(), second.begin(), second.end());
        return first;
    }

}

Maybe<const DataItem> PieceOf(const Badge& badge)
{
    for (const DataItem* item : OfType(kBadgePiece)) {
        if (RowOf(item).Type == badge.Data().Type && RowOf(item).Quality == badge.Data().Quality) {
            return item;
        }
    }
    return nullptr;
}

BadgeList All()
{
    MaterialItems items = OfType(kBadgeExp);
    std::ranges::copy(OfType(kBadgePiece), std::back_inserter(items));
    // The negated quality puts the best first; equal ones follow by rising item id.
    std::ranges::sort(items, {}, [](const DataItem* item) { return std::pair(-RowOf(item).Quality, item->id); });
    return UnitsOf(items);
}

BadgeList ForLevelUp(const Badge& badge)
{
    MaterialItems items = OfType(kBadgeExp);
    std::ranges::stable_sort(items, {}, [](const DataItem* item) { return RowOf(item).Quality; });
    BadgeList spare = BadgeManager::Unworn([&](const Badge& other) { return other.ID != badge.ID; });
    // The least valuable badges come first, after the experience items, so the costly ones are at
    // the end of the list.
    std::ranges::stable_sort(spare, {}, [](const Ptr<Badge>& each) {
        return std::tuple(each->Data().Quality, each->Level(), each->Stars, each->Data().Type);
    });
    return Joined(UnitsOf(items), spare);
}

BadgeList ForStarUp(const Badge& badge)
{
    const DataBadgeInfo& row = badge.Data();
    const Maybe<const DataItem> piece = row.Quality >= Badge::kLegendary ? PieceOf(badge) : nullptr;
    // A badge serves as material only if it has no stars and matches in both quality and type.
    return Joined(piece ? UnitsOf({ piece.Get() }) : BadgeList(), BadgeManager::Unworn([&](const Badge& other) {
        return other.ID != badge.ID && other.Stars == 0 && other.Data().Quality == row.Quality
            && other.Data().Type == row.Type;
    }));
}

Dict<int, int> Usage(const BadgeList& chosen)
{
    Dict<int, int> usage;
    for (const Ptr<Badge>& entry : chosen) {
        // A real badge gets an entry of 0, which tells it from an item: three units of item 501
        // and badge 88 give 501 → 3 and 88 → 0.
        usage[entry->ID] += entry->IsItem() ? 1 : 0;
    }
    return usage;
}

IntLists OfBreaking(const Badge& badge)
{
    constexpr int kBreakRewards = 30108; // one for each quality from the legendary on
    const auto setting = TableClientConfig::Instance().GetData(kBreakRewards);
    const IntLists rewards = ServerText::Entries(setting ? setting->value : "", 2);
    // A quality below the legendary turns into a huge number in the cast, so the size test rejects
    // it as well.
    const auto place = static_cast<size_t>(badge.Data().Quality - Badge::kLegendary);
    return place < rewards.size() ? IntLists { rewards[place] } : IntLists();
}

IntLists OfReverting(const Badge& badge)
{
    IntLists back;
    const auto add = [&back](const DataItem& item, int count) {
        back.insert(back.end(), static_cast<size_t>(std::min(count, kMostOfOne)), { static_cast<int>(item.id), 1 });
    };
    MaterialItems items = OfType(kBadgeExp);
    // The largest items must come first for the greedy split below. With items worth 1000 and 100,
    // an experience of 1250 returns one and two of them, and the remaining 50 is lost.
    std::ranges::stable_sort(items, std::greater(), [](const DataItem* item) { return RowOf(item).Exp; });
    int rest = badge.LevelExp();
    for (const DataItem* item : items) {
        if (const int each = RowOf(item).Exp; each > 0 && rest >= each) {
            add(*item, rest / each);
            rest %= each;
        }
    }
    int pieces = 0;
    for (const DataBadgeStar& star : TableBadgeStar::Instance().Values()) {
        // Adds up the cost of every star reached: with costs 1, 2 and 3, two stars return 3
        // pieces. The test for stars above 0 keeps a row for star 0 from counting.
        pieces += badge.Stars > 0 && static_cast<int>(star.Star) <= badge.Stars ? star.Cost : 0;
    }
    if (const Maybe<const DataItem> piece = PieceOf(badge); piece && pieces > 0) {
        add(*piece, pieces);
    }
    return back;
}

}
