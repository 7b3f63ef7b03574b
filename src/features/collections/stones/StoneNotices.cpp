/*
 * Answers yes or no to hints about the magic stones, from the player's prop data, the bag's counts
 * and the tables. The first three questions go through DataCache, each under a red point type of
 * its own and with its check handed over as a function; the other two are worked out at each call.
 * IsCanStarProp looks at pieces alone and over the owned stones, whereas IsCanLevelStone looks at
 * those in battle and accepts either a star or a level.
 */
#include "features/collections/stones/StoneNotices.h"

#include "core/player/PlayerBag.h"
#include "core/player/PropRecords.h"
#include "features/home/NoticeTerms.h"
#include "settings/ItemSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/MagicStoneTables.h"
#include "util/DataCache.h"
#include "util/goods/Items.h"
#include "util/room/Gems.h"

namespace {

Maybe<const DataProps> Prop(int id) { return TableProps::Instance()[static_cast<uint32_t>(id)]; }

/// What the next star of a magic stone costs of its own kind, when there is one.
bool HasStonesForStar(const PropInfo& stone, const DataProps& row)
{
    const auto star = static_cast<size_t>(stone.stars);
    // Comparing as unsigned also rejects a negative star count, and the bound guards the index
    // that follows.
    return star < row.consume.size() && Util::GetGoodCountByItemId(row.compound_itemId.at(0)) >= row.consume[star];
}

bool CanImprove(const PropInfo& stone)
{
    const auto row = Prop(stone.propId);
    if (!row) {
        return false;
    }
    const int crystals = Util::GetGoodCountByItemId(GameDefines::MagicCrystalItemId);
    const auto star = static_cast<size_t>(stone.stars);
    // A star takes both pieces and crystals; when either falls short, a level may still be within
    // reach.
    if (HasStonesForStar(stone, *row) && star < row->magicCrystal.size() && crystals >= row->magicCrystal[star]) {
        return true;
    }
    const TableMagicStoneLevel& levels = TableMagicStoneLevel::Instance();
    return crystals >= levels.GetCost(row->quality, stone.level + 1)
        && stone.stars >= levels.GetNeedStars(stone.level + 1);
}

int PropQuality(int id)
{
    const auto row = TableProps::Instance()[static_cast<uint32_t>(id)];
    return row ? row->quality : 0;
}

}

namespace Util {

bool IsCanMakeStone()
{
    return DataCache::Ask(RedPointType::MakeStone, [] {
        const auto& rows = TableProps::Instance().Values();
        return Witness::Any(rows, [](const DataProps& row) {
            return !PlayerBag::Instance().myPropData->IsContains(static_cast<int>(row.id))
                && row.compound_itemId.size() > 1
                && GetGoodCountByItemId(row.compound_itemId[0]) >= row.compound_itemId[1];
        });
    });
}

bool IsCanStarProp()
{
    return DataCache::Ask(RedPointType::StarProp, [] {
        const auto& stones = PlayerBag::Instance().myPropData->ownPropList;
        return Witness::Any(stones, [](const Ptr<PropInfo>& stone) {
            const auto row = Prop(stone->propId);
            return row && HasStonesForStar(*stone, *row);
        });
    });
}

bool IsCanLevelStone()
{
    return DataCache::Ask(RedPointType::LevelStone, [] {
        const auto& props = PlayerBag::Instance().myPropData;
        // A current map number beyond the maps held ends the check before the battle list is read.
        if (static_cast<int>(props->Map.size()) < props->curMapID) {
            return false;
        }
        const auto stones = props->GetBattleList();
        return Witness::Any(stones, [](const Ptr<PropInfo>& stone) { return CanImprove(*stone); });
    });
}

bool HasUnusedStones()
{
    const auto& stones = PlayerBag::Instance().myPropData;
    return stones && !stones->ownPropList.empty() && stones->GetBattleList().empty();
}

bool CheckBetterMagicStone()
{
    const auto inBattle = PlayerBag::Instance().myPropData->GetBattleList();
    std::vector<int> rest;
    for (const auto& stone : PlayerBag::Instance().myPropData->ownPropList) {
        rest.push_back(stone->propId);
    }
    for (const auto& stone : inBattle) {
        // Takes out one entry for each placed stone: owning 3, 5 and 8 with 5 placed leaves 3 and
        // 8.
        if (const auto place = std::find(rest.begin(), rest.end(), stone->propId); place != rest.end()) {
            rest.erase(place);
        }
    }
    if (rest.empty()) {
        return false;
    }
    // The smallest element counts as the best, which relies on SortPropByQuality putting better
    // stones first. The list can't be empty here, so the iterator may be dereferenced.
    const int best = PropQuality(*std::min_element(rest.begin(), rest.end(), SortPropByQuality));
    // Equal quality isn't better: a best of 4 beats a placed 3, but not a placed 4.
    return std::any_of(
        inBattle.begin(), inBattle.end(), [=](const auto& stone) { return PropQuality(stone->propId) < best; });
}

}
