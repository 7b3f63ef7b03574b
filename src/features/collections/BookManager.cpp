/*
 * Turns the honor levels kept on the player's animals and boards into attribute sums, book
 * progress and red points. An entry's item leads through its item type to the unit's record, and
 * BookStanding carries what was found there: the entry's level and the growth that limits it. The
 * sums and the progress also work on units passed in, so another player's can be measured, while
 * the raising checks read the player's own units and break stones.
 */
#include "features/collections/BookManager.h"

#include "core/player/PlayerUnits.h"
#include "settings/ItemSettings.h"
#include "settings/UnitSettings.h"
#include "tables/collections/BookTables.h"
#include "tables/room/ItemTables.h"
#include "util/DataCache.h"
#include "util/Witness.h"
#include "util/goods/Items.h"

namespace {

// The defaults stand for a unit that isn't there.
struct BookStanding {
    int level = 0;
    int step = -1;
};

/// A unit that has become a hero keeps its entry in the unit book.
template <class Units> BookStanding BookStandingIn(const Units& units, int typeId)
{
    const bool isHero = typeId > GameDefines::_infiniteID;
    // An ordinary id that is missing is tried again as its hero, moved by kHeroOffset. A hero id
    // is looked up as it stands.
    const auto unit = units.Find(isHero || units.Contains(typeId) ? typeId : typeId + kHeroOffset);
    if (!unit) {
        return {};
    }
    // The id asked for decides, not the record found: an ordinary entry reads slot 0 and the
    // unit's level even from a hero's record.
    return { (*unit)->HonorLevel[isHero ? 1 : 0], isHero ? (*unit)->star : (*unit)->level };
}

BookStanding BookStandingOf(int itemId, const BookManager::Animals& animals, const BookManager::Boards& boards)
{
    constexpr int kAnimalItem = 2, kBoardItem = 3;
    const auto item = TableItem::Instance().GetData(itemId);
    const int type = item ? item->itemtype : 0;
    return type == kAnimalItem ? BookStandingIn(animals, item->itemId)
        : type == kBoardItem   ? BookStandingIn(boards, item->itemId)
                               : BookStanding();
}

BookStanding OwnBookStanding(int itemId)
{
    return BookStandingOf(itemId, PlayerUnits::Instance()._newActorDic, PlayerUnits::Instance()._newBoardDic);
}

}

Dict<int, int> BookManager::GetHonorAttributeDic()
{
    return GetHonorAttributeDic(PlayerUnits::Instance()._newActorDic, PlayerUnits::Instance()._newBoardDic);
}

Dict<int, int> BookManager::GetHonorAttributeDic(const Animals& animals, const Boards& boards)
{
    const TableBook& table = TableBook::Instance();
    Dict<int, int> sum;
    for (const auto& [itemId, levels] : table.Entries()) {
        if (const int level = BookStandingOf(itemId, animals, boards).level; level > 0) {
            // Level n sits at index n - 1, and a level beyond the table uses the last row: level 7
            // of 5 rows reads index 4. Lower levels aren't added, so a row must hold the full
            // value for its level.
            const DataBook& row = *levels[std::min(static_cast<size_t>(level), levels.size()) - 1];
            sum[row.valueType] += row.value;
        }
    }
    return sum;
}

std::pair<float, float> BookManager::GetBookHonorPorgress()
{
    return GetBookHonorPorgress(PlayerUnits::Instance()._newActorDic, PlayerUnits::Instance()._newBoardDic);
}

std::pair<float, float> BookManager::GetBookHonorPorgress(const Animals& animals, const Boards& boards)
{
    const auto share = [&](size_t book) {
        float total = 0, reached = 0;
        for (const auto& [itemId, levels] : TableBook::Instance().Entries()) {
            // Counts the levels that can be reached, not the entries. Ten entries of five levels
            // make 50, so 20 levels reached give 0.4.
            total += (levels[0]->type == kUnitBook) == (book == 0) ? static_cast<float>(levels.size()) : 0;
        }
        for (const auto& [type, animal] : animals) {
            reached += static_cast<float>(animal->HonorLevel[book]);
        }
        for (const auto& [type, board] : boards) {
            reached += static_cast<float>(board->HonorLevel[book]);
        }
        // A book without entries counts as 0, and levels beyond the table can't push the share
        // over 1.
        return total > 0 ? std::min(reached / total, 1.f) : 0;
    };
    return { share(0), share(1) };
}

int BookManager::GetBookNowLevelByItemId(int itemId) { return std::max(OwnBookStanding(itemId).level, 0); }

int BookManager::GetCurrentStepByItemId(int itemId) { return OwnBookStanding(itemId).step; }

bool BookManager::HasGrownEnough(int itemId)
{
    const BookStanding standing = OwnBookStanding(itemId);
    return standing.level < TableBook::Instance().GetCanMaxLevel(itemId, standing.step);
}

bool BookManager::CanRaise(int itemId)
{
    const auto next = TableBook::Instance().GetDataByItemIdAndHonorLevel(itemId, GetBookNowLevelByItemId(itemId) + 1);
    // There is no next row past the last level or for an unknown item, so `next` must be tested
    // before its cost is read.
    return next && HasGrownEnough(itemId)
        && Util::GetGoodCountByItemId(GameDefines::BreakStoneId) >= next->breakStoneNeed;
}

std::array<bool, 2> BookManager::GetRedPointArr()
{
    // The type of an entry's first row decides its book.
    const auto hasNews = [this](Book book) {
        return std::ranges::any_of(TableBook::Instance().Entries(),
            [&](const auto& entry) { return entry.value[0]->type == book && CanRaise(entry.key); });
    };
    return { hasNews(kUnitBook), hasNews(kHeroBook) };
}

bool BookManager::IsCanBookRedNotice()
{
    return DataCache::Ask(RedPointType::Book, [this] {
        return Witness::Any(TableBook::Instance().Entries(), [this](const auto& entry) { return CanRaise(entry.key); });
    });
}
