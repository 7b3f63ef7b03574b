/*
 * Works out what the beast screen shows by joining the owned beasts, the piece counts of the bag
 * and the beast tables. Nothing is stored, so a result holds only for the moment of the call. The
 * two listings sort by tuples in which smaller comes first, so a field that should fall is
 * negated. SparePieces and YieldOf belong together: entries come out with nothing selected, and
 * YieldOf counts what has been selected in them since.
 */
#include "features/collections/beasts/BeastShelf.h"

#include "features/collections/BeastManager.h"
#include "settings/UnitSettings.h"
#include "tables/collections/BeastTables.h"
#include "tables/room/ItemTables.h"
#include "util/goods/Items.h"

namespace {

bool SortBeastPiece(const BeastPieceInfo& a, const BeastPieceInfo& b)
{
    // The lower colour comes first, then the lower item id; an item without a row ranks as colour
    // 0.
    const auto rank = [](const BeastPieceInfo& piece) {
        const auto item = TableItem::Instance().GetData(piece.itemId);
        return std::pair(item ? item->itemColor : 0, piece.itemId);
    };
    return rank(a) < rank(b);
}

}

int BeastShelf::Pieces(int typeId) { return Util::GetGoodCountByItemId(Beasts::PieceOf(typeId)); }

int BeastShelf::MaxLevel() { return static_cast<int>(TableBeastLevel::Instance().Values().size()); }

bool BeastShelf::IsAtTopStar(const BeastInfo& beast) { return beast.star >= TableBeastStar::Instance().GetMaxStar(); }

std::vector<const DataBeastDetail*> BeastShelf::Kinds()
{
    enum Section { Placed, Idle, Makeable, Missing };
    const BeastManager& beasts = BeastManager::Instance();
    std::vector<const DataBeastDetail*> kinds;
    for (const DataBeastDetail& kind : TableBeastDetail::Instance().Values()) {
        const int typeId = static_cast<int>(kind.typeId);
        if (!kind.noHaveHide || beasts.GetBeastInfo(typeId) || Pieces(typeId) > 0) {
            kinds.push_back(&kind);
        }
    }
    // The sections sort in the order of their enum. The type id comes last and settles ties, which
    // this sort would otherwise leave in no fixed order.
    std::ranges::sort(kinds, {}, [&](const DataBeastDetail* kind) {
        const int typeId = static_cast<int>(kind->typeId);
        if (const Ptr<BeastInfo> owned = beasts.GetBeastInfo(typeId)) {
            return std::tuple(owned->battleStatus > Beasts::kIdle ? Placed : Idle, owned->battleStatus,
                owned->battleSubId, -kind->quality, typeId);
        }
        return std::tuple(Pieces(typeId) >= kind->makeNeed ? Makeable : Missing, 0, 0, -kind->quality, typeId);
    });
    return kinds;
}

std::vector<Ptr<BeastInfo>> BeastShelf::Candidates(int status, int subId)
{
    const TableBeastDetail& kinds = TableBeastDetail::Instance();
    std::vector<Ptr<BeastInfo>> candidates = BeastManager::Instance().beastInfoList;
    // Beasts without a row have to go here, because the sort below reads their quality unchecked.
    std::erase_if(candidates, [&](const Ptr<BeastInfo>& beast) {
        return (beast->battleStatus == status && beast->battleSubId == subId) || !kinds.ContainsKey(beast->typeId);
    });
    std::ranges::sort(candidates, {}, [&](const Ptr<BeastInfo>& beast) {
        // An idle beast counts as slot 0, so a slot number left in its record can't affect the
        // order.
        return std::tuple(beast->battleStatus, beast->battleStatus > Beasts::kIdle ? beast->battleSubId : 0,
            -kinds.GetData(beast->typeId)->quality, -beast->star, beast->typeId);
    });
    return candidates;
}

bool BeastShelf::CanLevel20(const BeastInfo& beast)
{
    constexpr int kLevels = 20;
    // Past the end of the level table there is no goal, and the answer is no. With needExp 5000
    // and exp 1200 the food must be worth 3800.
    const auto goal = TableBeastLevel::Instance().GetData(beast.level + kLevels);
    int64_t atHand = 0;
    for (const Ints& food : GameDefines::BeastExpGetParam) {
        atHand += int64_t { Util::GetGoodCountByItemId(food.at(0)) } * food.at(1);
    }
    return goal && atHand >= goal->needExp - beast.exp;
}

bool BeastShelf::HasFood()
{
    return std::ranges::any_of(
        GameDefines::BeastExpGetParam, [](const Ints& food) { return Util::GetGoodCountByItemId(food.at(0)) > 0; });
}

std::vector<BeastPieceInfo> BeastShelf::SparePieces()
{
    std::vector<BeastPieceInfo> spare;
    for (const auto& beast : BeastManager::Instance().beastInfoList) {
        if (IsAtTopStar(*beast) && Pieces(beast->typeId) > 0) {
            spare.push_back({ Beasts::PieceOf(beast->typeId), Pieces(beast->typeId) });
        }
    }
    std::ranges::sort(spare, SortBeastPiece);
    return spare;
}

BeastShelf::Yield BeastShelf::YieldOf(const std::vector<BeastPieceInfo>& pieces)
{
    const IntLists& foods = GameDefines::BeastExpGetParam;
    if (foods.empty()) {
        return {};
    }
    int total = 0;
    for (const BeastPieceInfo& piece : pieces) {
        if (const auto kind = TableBeastDetail::Instance().GetData(piece.itemId - Beasts::kPieceOffset)) {
            total += kind->returnNum * piece.selectCount;
        }
    }
    // Counts in units of the first food and tries the others from the last. With foods worth 10,
    // 50 and 100 the ratios are 5 and 10: a total of 30 gives 3 of the third, 15 gives 3 of the
    // second, 7 gives 7 of the first. The test of the ratio also keeps the modulo from dividing by
    // zero.
    for (size_t i = foods.size() - 1; i > 0 && total > 0; --i) {
        if (const int ratio = foods[i].at(1) / std::max(foods[0].at(1), 1); ratio > 0 && total % ratio == 0) {
            return { foods[i][0], total / ratio };
        }
    }
    return { foods[0].at(0), total };
}
