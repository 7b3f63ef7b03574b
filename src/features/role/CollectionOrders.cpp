/*
 * Compares two stones, beasts or treasures by turning each into a tuple and comparing the tuples
 * field by field. The smaller tuple comes first, so values where more is better are negated.
 * Adding a criterion means placing it in the tuple at its rank of importance.
 */
#include "features/role/CollectionOrders.h"

#include "core/player/FormationData.h"
#include "core/player/PropRecords.h"
#include "features/BeastInfo.h"
#include "features/collections/stones/MagicStone.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/BeastTables.h"
#include "util/goods/ItemLook.h"

namespace {

template <class Key> int LeastFirst(const Key& a, const Key& b) { return a < b ? -1 : b < a ? 1 : 0; }

/// Those in battle, then those on watch, each by strength; then the resting by quality.
std::tuple<bool, int, float, int> BeastOrder(const BeastInfo& beast)
{
    constexpr int kInBattle = 1;
    const bool resting = beast.battleStatus < kInBattle;
    if (beast.battleStatus == 0) {
        const auto row = TableBeastDetail::Instance()[beast.typeId];
        // Quality 5 becomes -5 and so precedes quality 4; without a row the 0 falls behind both.
        // Equal qualities go by type id.
        return { resting, 0, row ? -static_cast<float>(row->quality) : 0, beast.typeId };
    }
    const auto level = TableBeastLevel::Instance()[beast.level];
    const auto ward = beast.battleStatus == kInBattle ? nullptr : TableBeastWards::Instance()[beast.battleSubId];
    const float strength
        = (1 + TableBeastStar::Instance().GetStarRatio(beast.typeId, beast.star)) * (level ? level->attrRatio : 0);
    // The status comes before strength, so a beast on watch never passes one in battle. With a
    // star ratio of 0.5, a level ratio of 2 and a ward factor of 0.5, the key is -(1.5 * 2 * 0.5)
    // = -1.5.
    return { resting, beast.battleStatus, -strength * (ward ? ward->addPercent : 1), 0 };
}

std::pair<float, int> PropOrder(const PropInfo& stone)
{
    constexpr int kLowestQuality = 3;
    constexpr float propQualityArr[] = { 16, 45, 120, 300, 400, 500, 600, 700, 800, 900 };
    const std::optional<MagicStone> look = MagicStone::Of(stone);
    // A quality below 3, or a stone without a look, wraps round to a huge index. The single
    // comparison below thus rejects both ends and keeps an empty look from being read. Quality 5
    // gives place 2 and weight 120.
    const auto place = static_cast<size_t>((look ? look->row.quality : 0) - kLowestQuality);
    return { place < std::size(propQualityArr) ? -look->Factor(stone.level) * propQualityArr[place] : 0, stone.propId };
}

auto TreasureOrder(const Treasure& treasure)
{
    // Colour decides first, then level, stars and progress, all highest first; the type id settles
    // ties, lowest first.
    return std::tuple(
        -Util::GetItemColor(treasure.typeID), -treasure.level, -treasure.star, -treasure.starProgress, treasure.typeID);
}

}

int CollectionOrders::SortProp(const PropInfo& a, const PropInfo& b) { return LeastFirst(PropOrder(a), PropOrder(b)); }

int CollectionOrders::SortBeast(const BeastInfo& a, const BeastInfo& b)
{
    return LeastFirst(BeastOrder(a), BeastOrder(b));
}

int CollectionOrders::SortTreasure(const Treasure& a, const Treasure& b)
{
    return LeastFirst(TreasureOrder(a), TreasureOrder(b));
}
