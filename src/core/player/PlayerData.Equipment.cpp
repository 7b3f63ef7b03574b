/*
 * Answers what a player can do with equipment: which free item a unit could put on, whether an
 * item can be strengthened, and how many units of a kind there are. The three wear questions share
 * one search, so they agree on the same item as long as `goodList` and the worn list don't change
 * in between. Nothing here alters the player; the methods only look things up or build new
 * objects.
 */
#include "core/player/PlayerData.h"
#include "core/player/FormationData.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"

namespace {

/// The first part that the unit doesn't wear and that nobody else wears either, as the free item itself.
Ptr<GoodData> FindFreeEquip(const PlayerData& player, bool isActor, const GoodList& wearList)
{
    // Animals wear parts 1 to 4 and boards 5 to 8. For an animal that wears 1 and 3, the search
    // looks at part 2 and then at part 4.
    const int firstPart = isActor ? 1 : 5;
    for (int part = firstPart; part < firstPart + 4; ++part) {
        const auto isPart = [=](const auto& good) { return good->part() == part; };
        if (std::any_of(wearList.begin(), wearList.end(), isPart)) {
            continue;
        }
        // Among several free items of a part the first in `goodList` wins, whatever its strength.
        for (const auto& good : player.GetEquipListByPart(GameDefines::DataEquipType, part)) {
            if (good->unitTypeId == 0) {
                return good;
            }
        }
    }
    return nullptr;
}

template <class Places> int CountFirstLevels(const Places& places, int typeId)
{
    // Both conditions must hold: a unit of that type at level 2 isn't counted.
    return static_cast<int>(std::count_if(places.begin(), places.end(),
        [=](const auto& place) { return place.value->typeId == typeId && place.value->level == 1; }));
}

}

std::vector<Ptr<GoodData>> PlayerData::GetEquipListByPart(int type, int part) const
{
    // A new list on each call, in the order of `goodList`, with worn items among the free ones.
    // The items themselves are shared with the player.
    GoodList found;
    std::copy_if(goodList.begin(), goodList.end(), std::back_inserter(found),
        [=](const auto& good) { return good->type() == type && good->part() == part; });
    return found;
}

bool PlayerData::UnitCanWearEquip(bool isActor, const std::vector<Ptr<GoodData>>& wearList) const
{
    return FindFreeEquip(*this, isActor, wearList) != nullptr;
}

int PlayerData::UnitWearEquipPart(bool isActor, const std::vector<Ptr<GoodData>>& wearList) const
{
    const auto good = FindFreeEquip(*this, isActor, wearList);
    // Parts start at 1, so 0 can stand for no part.
    return good ? good->part() : 0;
}

int PlayerData::UnitWearEquipChoose(bool isActor, const std::vector<Ptr<GoodData>>& wearList) const
{
    const auto good = FindFreeEquip(*this, isActor, wearList);
    // Gives the item's own id, not the id of its kind in `itemId`; 0 when there is nothing to put
    // on.
    return good ? good->uid : 0;
}

bool PlayerData::CanStrongEquip(const Ptr<GoodData>& equip) const
{
    // An item may not rise above the player's level: at level 10 an item of 9 can still go to 10,
    // but one of 10 can't go on.
    if (!equip || !TableEquipment::Instance().GetData(equip->eItemId()) || equip->strongLevel >= Level) {
        return false;
    }
    // The first cost is in strengthening stones, the second in money.
    const auto upgrade = TableEquipmentUpgrade::Instance().GetData(equip->strongLevel + 1);
    // There is no row beyond the highest level. The sizes are checked before the costs are read by
    // index below.
    if (!upgrade || upgrade->costList.size() < 2 || upgrade->costList[0].size() < 2
        || upgrade->costList[1].size() < 2) {
        return false;
    }
    // Entry 1 of each cost is the amount. Having exactly that much is enough, but both must be
    // met.
    return upgrade->costList[0][1] <= StrongStone() && upgrade->costList[1][1] <= Money;
}

Ptr<GoodData> PlayerData::CopyEquipData(const GoodData& goodData) const
{
    // Only these four fields carry over. Who wears the original isn't among them, so the copy
    // doesn't count as worn by that unit.
    auto copy = MakePtr<GoodData>();
    copy->uid = goodData.uid;
    copy->itemId = goodData.itemId;
    copy->breakLevel = goodData.breakLevel;
    copy->strongLevel = goodData.strongLevel;
    return copy;
}

int PlayerData::GetSumCountsLevel1(int id, bool isActor) const
{
    // The number of pieces held for the unit, not of finished units.
    return isActor ? GetAnimalPieceCount(id) : GetBoardPieceCount(id);
}

int PlayerData::GetObjOwnCountsInformation(int id, bool isActor) const
{
    // Counts places in the selected formation, not everything owned. It needs a formation to be
    // selected.
    const auto formation = GetCurrentPlayerFormation();
    return isActor ? CountFirstLevels(formation->actorsDic, id) : CountFirstLevels(formation->boardsDic, id);
}
