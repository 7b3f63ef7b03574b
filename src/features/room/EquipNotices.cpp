/*
 * Finds what the player can do with equipment: wear a better piece, strengthen, wash or break
 * through one, or inlay a better gem. The checks for the whole formation run the checks for single
 * pieces over the units that stand in it, and stop at the first hit. Strengthening and
 * break-through go through `DataCache`, while the wear and wash checks are worked out at each
 * call. Costs are compared with the bag and the wallet, and nothing is spent or changed here.
 */
#include "features/room/EquipNotices.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "features/UnLockType.h"
#include "features/home/NoticeTerms.h"
#include "features/room/UnitNotices.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "util/DataCache.h"
#include "util/Witness.h"
#include "util/goods/Items.h"
#include "util/room/Gems.h"

#include <algorithm>

namespace {

// Animals wear the parts 1 to 4, boards 5 to 8. `LacksEquip` and `IsEnoughBreakWear` both rest on
// this split.
constexpr int kFirstPartOfBoards = 5;

/// Whether a unit of the formation that may wear equipment passes.
template <class Units, class F> bool AnyWearer(const Units& units, F test)
{
    return std::any_of(
        units.begin(), units.end(), [&](const auto& place) { return place.value->IsCanEquip() && test(*place.value); });
}

// True also when a place is filled but a better free piece is there, since `CheckEquipWear` covers
// both cases. It looks at four parts in a row from `firstPart`.
bool LacksEquip(const NewUnitData& unit, int firstPart)
{
    for (int part = firstPart; part < firstPart + 4; ++part) {
        if (Util::CheckEquipWear(part, *unit.equipList)) {
            return true;
        }
    }
    return false;
}

/// How many pieces like this one are worn by all owned units of a kind.
template <class Units> int CountWorn(const Units& units, const GoodData& equip)
{
    int count = 0;
    for (const auto& [typeId, unit] : units) {
        for (const auto& worn : *unit->equipList) {
            // The comparison adds 1 or 0. A piece of higher quality counts too, whatever its item.
            count += worn->part() == equip.part() && worn->Quality() >= equip.Quality();
        }
    }
    return count;
}

}

namespace Util {

bool IsUnitEquipStrong()
{
    return DataCache::Ask(RedPointType::UnitEquipStrong, [] {
        // `AnyInFormation` takes a plain function pointer, so this lambda must not capture
        // anything.
        return AnyInFormation([](const NewUnitData& unit, bool) {
            return unit.IsCanEquip() && Witness::Any(*unit.equipList, CanStrongEquip);
        });
    });
}

bool IsShowEquipBreakRedPoint()
{
    return DataCache::Ask(RedPointType::EquipBreak, [] {
        return AnyInFormation([](const NewUnitData& unit, bool) { return IsShowUnitEquipBreakRedPoint(unit); });
    });
}

bool IsUnitEquipGet()
{
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    return AnyWearer(formation->actorsDic, [](const NewUnitData& unit) {
        return LacksEquip(unit, 1);
    }) || AnyWearer(formation->boardsDic, [](const NewUnitData& unit) { return LacksEquip(unit, kFirstPartOfBoards); });
}

bool IsUnitEquipWash()
{
    const auto wearsWashable = [](const NewUnitData& unit) {
        return std::any_of(
            unit.equipList->begin(), unit.equipList->end(), [](const auto& equip) { return CheckEquipWash(*equip); });
    };
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    return AnyWearer(formation->actorsDic, wearsWashable) || AnyWearer(formation->boardsDic, wearsWashable);
}

// An empty place needs only a free piece. A filled one needs a free piece with a strictly higher
// score, so an equal one raises no notice.
bool CheckEquipWear(int part, const GoodList& wearList)
{
    const GoodList candidates = PlayerBag::Instance().GetEquipListByPart(GameDefines::DataEquipType, part);
    const auto isFree = [](const Ptr<GoodData>& equip) { return equip->unitTypeId == 0; };
    const auto worn = std::find_if(
        wearList.begin(), wearList.end(), [=](const Ptr<GoodData>& equip) { return equip->part() == part; });
    if (worn == wearList.end()) {
        return std::any_of(candidates.begin(), candidates.end(), isFree);
    }
    // Only the first candidate is compared, so the answer depends on the order in which the bag
    // lists the part. If a unit wears that first one, the result is false.
    return !candidates.empty() && isFree(candidates.front()) && (*worn)->score < candidates.front()->score;
}

bool CanStrongEquip(const Ptr<GoodData>& equip)
{
    // A piece can't be stronger than the player's level: at strength 7 he has to be level 8 or
    // more for the next step.
    if (!equip || !equip->Equipment() || equip->strongLevel >= PlayerLevel::Instance().Level) {
        return false;
    }
    const auto next = TableEquipmentUpgrade::Instance()[static_cast<uint32_t>(equip->strongLevel + 1)];
    // The first entry of `costList` is paid in stones and the second in money, with the amount at
    // index 1 of each. The size test comes first because both entries are read.
    return next && next->costList.size() > 1 && PlayerBag::Instance().StrongStone() >= next->costList[0].at(1)
        && PlayerWallet::Instance().Money >= next->costList[1].at(1);
}

bool CheckEquipWash(const GoodData& equip)
{
    const Ints& costs = GameDefines::EquipWashStoneCost;
    // A piece without base properties has nothing to wash, and without a configured cost the
    // answer is no.
    return !equip.baseProperty.empty() && !costs.empty() && PlayerBag::Instance().WashStone() >= costs[0];
}

bool IsShowUnitEquipBreakRedPoint(const NewUnitData& unit)
{
    if (!IsUnlockFunction(UnLockType::EquipBreak)) {
        return false;
    }
    const TableEquipBreak& breaks = TableEquipBreak::Instance();
    return Witness::Any(*unit.equipList, [&](const Ptr<GoodData>& equip) {
        const auto row = equip->Equipment();
        // The cheap table tests come first; the last two walk through all owned units and the
        // whole bag. The test of `row` has to lead, since the others read it.
        return row && row->quality >= breaks.GetFirstCostQuality()
            && breaks.GetGetNextBreakData(row->quality, equip->breakLevel) && IsEnoughBreakWear(*equip)
            && IsEnoughBreakCost(*equip);
    });
}

// More than 5 means six animals, more than 4 means five boards. All owned units count here, also
// those outside the formation.
bool IsEnoughBreakWear(const GoodData& equip)
{
    return equip.part() < kFirstPartOfBoards ? CountWorn(PlayerUnits::Instance()._newActorDic, equip) > 5
                                             : CountWorn(PlayerUnits::Instance()._newBoardDic, equip) > 4;
}

bool IsEnoughBreakCost(const GoodData& equip)
{
    return static_cast<int>(GetBreakEquipList(equip).size())
        >= TableEquipBreak::Instance().GetCostByQualityAndBreakLevel(equip.Quality(), equip.breakLevel);
}

GoodList GetBreakEquipList(const GoodData& equip)
{
    GoodList same;
    for (const auto& good : PlayerBag::Instance().goodList) {
        // Material has to be the same item at the same break level. Worn pieces are left out, so a
        // break-through can't strip another unit.
        if (good->itemId == equip.itemId && good->type() == GameDefines::DataEquipType && good->unitTypeId < 1
            && good->breakLevel == equip.breakLevel) {
            same.push_back(good);
        }
    }
    return same;
}

bool GetShowGemRed(int id, const GoodList& canInlayGemList)
{
    if (id < 1) {
        return !canInlayGemList.empty();
    }
    const auto inlaid = TableGemProperty::Instance()[static_cast<uint32_t>(id)];
    // A gem id without a row gives an empty list, so the lambda below never reads a null `inlaid`.
    const auto gems = inlaid ? GetDataGemPropertyByGrade(inlaid->property_type, canInlayGemList)
                             : std::vector<const DataGemProperty*>();
    // Only gems of the same property compete, and an equal grade is no improvement.
    return std::any_of(gems.begin(), gems.end(), [&](const auto* gem) { return gem->grade > inlaid->grade; });
}

}
