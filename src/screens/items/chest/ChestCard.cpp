/*
 * Turns a chest result, which holds ids and amounts, into cards that carry all a screen needs, and
 * puts them in order. CardsOf looks the ids up in the tables, CardGroups splits the cards into
 * pieces, ordinary units and heroes, and each list function joins those groups in its own order.
 * RecruitTitle works on the finished list of copies, not on the result.
 */
#include "screens/items/chest/ChestCard.h"

#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "features/shops/stores/ShopPrices.h"
#include "screens/items/UI_ChestGet.h"
#include "settings/UnitSettings.h"
#include "tables/room/UnitTables.h"
#include "util/Shortcuts.h"
#include "util/goods/Items.h"

namespace {

using Cards = std::vector<ChestCard>;

// The table type settles at compile time whether these are boards, so both row types must have the
// same field names.
template <class Table> Cards CardsOf(const Dict<int, int>& amounts, bool isPieces)
{
    constexpr bool kIsBoard = std::is_same_v<Table, TableBoards>;
    Cards cards;
    for (const auto& [id, count] : amounts) {
        const auto row = Table::Instance().GetData(static_cast<uint32_t>(id));
        if (!row) {
            Log::Error("{0}{1}", kIsBoard ? "boardID不存在：" : "No such animal: ", id);
            continue;
        }
        cards.push_back({ .typeId = id,
            .count = count,
            .isBoard = kIsBoard,
            .isPieces = isPieces,
            .quality = row->quality,
            .nameId = isPieces ? row->piece_name_id : row->name_id,
            .itemId = isPieces ? EShopItemType::PieceItem(!kIsBoard, id) : row->item_id,
            .icon = isPieces ? row->piece_icon : row->battle_icon });
    }
    return cards;
}

Cards Joined(std::initializer_list<Cards> parts)
{
    Cards all;
    for (const Cards& part : parts) {
        all.insert(all.end(), part.begin(), part.end());
    }
    return all;
}

template <class Order> Cards ByQuality(Cards cards, Order order)
{
    // The sort has to be stable: cards of equal quality keep their order, which leaves animals
    // before boards.
    std::ranges::stable_sort(cards, order, &ChestCard::quality);
    return cards;
}

/// At each step the better of the lowest animal and the lowest board.
Cards InTurns(const Cards& units)
{
    // Both halves stay sorted upwards, because the partition is stable too. Animals of quality 2
    // and 5 with boards of 3 and 4 come out as 3, 4, 2, 5: the 2 loses to each board in turn, and
    // the 5 has to wait behind it.
    Cards animals = ByQuality(units, std::less()), boards;
    const auto firstBoard = std::ranges::stable_partition(animals, std::not_fn(&ChestCard::isBoard)).begin();
    boards.assign(firstBoard, animals.end());
    animals.erase(firstBoard, animals.end());
    Cards all;
    for (auto animal = animals.begin(), board = boards.begin(); animal != animals.end() || board != boards.end();) {
        // A tie goes to the animal. With the boards used up, the loop condition guarantees that an
        // animal is left to take.
        const bool isAnimal = board == boards.end() || (animal != animals.end() && animal->quality >= board->quality);
        all.push_back(isAnimal ? *animal++ : *board++);
    }
    return all;
}

/// A result in its groups; in each, animals stand before boards.
struct CardGroups {
    explicit CardGroups(const OpenUIChestGetParam& result)
        : animalPieces(CardsOf<TableAnimals>(result.animalPeiceDic, true))
        , boardPieces(CardsOf<TableBoards>(result.boardPieceDic, true))
    {
        for (const ChestCard& card :
            Joined({ CardsOf<TableAnimals>(result.animalDic, false), CardsOf<TableBoards>(result.boardDic, false) })) {
            (card.IsHero() ? heroes : units).push_back(card);
        }
    }

    Cards animalPieces, boardPieces, units, heroes;
};

}

bool IsPastGuideStep(int step) { return !Util::IsGuiding() || PlayerTutorial::Instance().isNewbeeFinished(step); }

// Pieces carry the id of their unit, so without the first test the pieces of a hero would count as
// a hero.
bool ChestCard::IsHero() const { return !isPieces && typeId > GameDefines::_infiniteID; }

// Expects the player's data to include this result already. Pieces are new if he holds exactly the
// amount just won. For a unit the first copy is not counted as a piece, so three copies of a new
// one match a pieceCount of 2.
bool ChestCard::IsNew() const
{
    if (isPieces) {
        return Util::GetGoodCountByItemId(itemId) == count;
    }
    const PlayerUnits& player = PlayerUnits::Instance();
    const auto isFirst = [this](const auto& unit) { return unit && unit->pieceCount == count - 1; };
    return isBoard ? isFirst(player._newBoardDic.Get(typeId)) : isFirst(player._newActorDic.Get(typeId));
}

Cards ChestCards::ForReveal(const OpenUIChestGetParam& result)
{
    const CardGroups all(result);
    return Joined({ ByQuality(all.units, std::less()), all.animalPieces, all.boardPieces, all.heroes });
}

Cards ChestCards::ForGrid(const OpenUIChestGetParam& result)
{
    const CardGroups all(result);
    return Joined({ all.heroes, all.animalPieces, all.boardPieces, ByQuality(all.units, std::greater()) });
}

Cards ChestCards::initAllItemVip(const OpenUIChestGetParam& result)
{
    constexpr int kMostCopies = 100; // whatever a server says
    CardGroups all(result);
    // Animals and boards are turned round separately, so animals still come first. Without a board
    // the iterator is the end, and the second reverse does nothing.
    const auto firstBoard = std::ranges::find_if(all.heroes, &ChestCard::isBoard);
    std::reverse(all.heroes.begin(), firstBoard);
    std::reverse(firstBoard, all.heroes.end());
    Cards copies;
    for (const ChestCard& card : Joined({ all.heroes, ByQuality(all.animalPieces, std::greater()),
             ByQuality(all.boardPieces, std::greater()), InTurns(all.units) })) {
        // The clamp comes before the cast, since a negative count would turn into a huge size. A
        // count of 250 gives 100 copies, and -1 gives none.
        copies.insert(copies.end(), static_cast<size_t>(std::clamp(card.count, 0, kMostCopies)), card);
    }
    return copies;
}

int ChestCards::RecruitTitle(int kind, const Cards& copies)
{
    constexpr int kSR = 4, kSSR = 5, kXR = 6;
    constexpr int kOneHero = 431089, kPlain = 431093;
    const auto heroes = std::ranges::count_if(copies, &ChestCard::IsHero);
    // Counts every copy of that quality, pieces and heroes included.
    const auto of = [&](int quality) { return std::ranges::count(copies, quality, &ChestCard::quality); };
    // The first rule that holds wins, so the order matters: two heroes without a single SR get
    // 431082, not 431084. A single recruit is settled by the second rule at the latest.
    const std::pair<bool, int> rules[] = {
        { kind == OpenUIChestGetParam::kPagedRecruits, kPlain },
        { kind == OpenUIChestGetParam::kOneRecruit, heroes == 1 ? kOneHero : kPlain },
        { heroes >= 4, 431080 },
        { heroes == 3, 431081 },
        { of(kSR) == 0, 431082 },
        { of(kXR) >= 5, 431083 },
        { heroes == 2, 431084 },
        { heroes == 0 && of(kXR) == 0 && of(kSSR) < 3, 431085 },
        { of(kSSR) == 0 && of(kXR) >= 1, 431086 },
        { of(kSR) >= 9, 431087 },
        { of(kSSR) >= 6, 431088 },
        { heroes == 1, kOneHero },
        { of(kSR) >= 8, 431090 },
        { of(kSSR) >= 5, 431091 },
        { of(kXR) >= 4, 431092 },
    };
    const auto first = std::ranges::find(rules, true, &std::pair<bool, int>::first);
    return first == std::end(rules) ? kPlain : first->second;
}
