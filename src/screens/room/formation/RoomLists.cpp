/*
 * Builds the room's lists of units and pieces, and counts how many of a tab's units are collected.
 * The tables say what can be had and the player's records what is owned; nothing is kept between
 * calls, so a list goes stale once the player's records change. Owned comes unsorted and is meant
 * to pass through Sort, while Locked and Pieces come ordered. All orders run through SortBy with
 * the smallest key first, so a value that should lead when it is high is negated, and a condition
 * that should lead is written so that it gives false.
 */
#include "screens/room/formation/RoomLists.h"

#include "core/player/PlayerBag.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "features/shops/stores/ShopPrices.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "util/LogManager.h"

namespace RoomLists {
namespace {

    enum UnlockType { kEarlyBoard = 4, kLateBoard = 5, kNeverListed = 6 };

    // Null and Peieces match neither kind, so Owned and Locked are empty and Count gives 0 of 0
    // for them.
    bool Lists(SelecteType tab, bool animals)
    {
        return tab == SelecteType::All || tab == (animals ? SelecteType::Animals : SelecteType::Boards);
    }

    /// The base form of each unit that can be had.
    std::vector<RoomUnit> Obtainable(SelecteType tab)
    {
        std::vector<RoomUnit> units;
        const auto add = [&](const auto& table, bool animals) {
            for (const auto& row : table.Values()) {
                // A unit may have several rows, one for each form. Keeping only the row that is
                // its own base lets each unit count once in Locked and in the total of Count.
                const RoomUnit unit { static_cast<int>(row.id), animals };
                if (Lists(tab, animals) && unit == unit.Base() && row.unlock_type != kNeverListed
                    && !unit.IsPlainBoard()) {
                    units.push_back(unit);
                }
            }
        };
        add(TableAnimals::Instance(), true);
        add(TableBoards::Instance(), false);
        return units;
    }

    /// By ascending keys, each worked out once.
    template <class T, class Key> void SortBy(std::vector<T>& list, Key key)
    {
        // The type of the key is taken from list[0] without evaluating it, so an empty list is
        // fine. Only the keys are compared, never the elements, and equal keys keep their former
        // order.
        std::vector<std::pair<decltype(key(list[0])), T>> keyed;
        for (const T& each : list) {
            keyed.emplace_back(key(each), each);
        }
        std::ranges::stable_sort(keyed, [](const auto& a, const auto& b) { return a.first < b.first; });
        std::ranges::transform(keyed, list.begin(), [](const auto& each) { return each.second; });
    }

    int Rank(const RoomUnit& unit, Order order)
    {
        switch (order) {
        case Order::Quality:
            return -unit.Row().quality;
        case Order::CanLevel:
            // False sorts before true, so the units that can be upgraded lead.
            return !unit.CanUpgrade();
        case Order::UnitType:
            // Gives 0 for an animal, 1 for a board, 2 for a hero animal and 3 for a hero board, so
            // heroes close the list.
            return 2 * unit.IsHero() + !unit.isAnimal;
        default:
            return 0;
        }
    }

}

std::vector<RoomUnit> Owned(SelecteType tab)
{
    std::vector<RoomUnit> units;
    const auto add = [&](const auto& owned, bool animals, std::string_view unknown) {
        for (const auto& [typeId, record] : owned) {
            const RoomUnit unit { typeId, animals };
            // A record without a table row is logged whatever the tab, and left out, since the
            // list could not draw it.
            if (!unit.Row().exists) {
                LogManager::LogError(unknown, PlayerProfile::Instance().ID, typeId);
            } else if (Lists(tab, animals) && !unit.IsPlainBoard() && !unit.InFormation()) {
                units.push_back(unit);
            }
        }
    };
    add(PlayerUnits::Instance()._newActorDic, true, "#####Big Bug!User:{0} Has a worng animalId :{1}");
    add(PlayerUnits::Instance()._newBoardDic, false, "#####Big Bug!User:{0} Has a worng boardId :{1}");
    return units;
}

void Sort(std::vector<RoomUnit>& units, Order order)
{
    // Power, highest first, decides between equal ranks. Order::Power gives every unit rank 0, so
    // there it decides alone.
    SortBy(units, [order](const RoomUnit& unit) { return std::pair(Rank(unit, order), -unit.Power()); });
}

std::vector<RoomUnit> Locked(SelecteType tab)
{
    std::vector<RoomUnit> units = Obtainable(tab);
    // The list holds base forms, but the player may own a later one, so ownership is asked of the
    // current form.
    std::erase_if(units, [](const RoomUnit& unit) { return static_cast<bool>(unit.Current().Owned()); });
    SortBy(units, [group = PlayerScores::Instance().Group()](const RoomUnit& unit) {
        constexpr int kAfterBoards = 2;
        const RoomUnitRow row = unit.Row();
        if (!unit.isAnimal && (row.unlockType == kEarlyBoard || row.unlockType == kLateBoard)) {
            // With group 3, an animal of group 2 gets (0, 0, 2) and a board of group 4 gets (1, 1,
            // 4). An early board's (0, 2, 0) falls behind all that the group allows but before the
            // rest; a late board's (1, 2, 0) comes at the very end.
            return std::tuple(row.unlockType == kLateBoard, kAfterBoards, 0);
        }
        return std::tuple(row.unlockGroup > group, unit.isAnimal ? 0 : 1, row.unlockGroup);
    });
    return units;
}

std::vector<Piece> Pieces()
{
    std::vector<Piece> pieces;
    for (const Ptr<GoodData>& good : PlayerBag::Instance().goodList) {
        const auto item = TableItem::Instance()[good->itemId];
        if (!item || !EShopItemType::IsPieces(item->itemtype)) {
            continue;
        }
        const RoomUnit unit = RoomUnit { item->itemId, EShopItemType::IsAnimal(item->itemtype) }.Current();
        // Pieces of a unit at its top star have nothing left to grow, so they are not listed.
        if (!unit.Row().exists || unit.IsPlainBoard() || unit.AtTopStar()) {
            continue;
        }
        pieces.push_back({ good->itemId, unit, good->count, unit.PiecesToGrow(), item->itemColor });
    }
    // 30 pieces of 20 needed with colour 2 give (0, -2) and precede 10 of 20 with colour 5, which
    // give (1, -5). Within each half the higher colour leads.
    SortBy(pieces, [](const Piece& piece) { return std::pair(piece.count < piece.need, -piece.colour); });
    return pieces;
}

Collection Count(SelecteType tab)
{
    const std::vector<RoomUnit> all = Obtainable(tab);
    const auto owned = std::ranges::count_if(all, [](const RoomUnit& unit) { return !!unit.Current().Owned(); });
    return { static_cast<int>(owned), static_cast<int>(all.size()) };
}

}
