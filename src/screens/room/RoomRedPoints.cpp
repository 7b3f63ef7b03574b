/*
 * Tells whether an owned unit has something to do in its badges, level, equipment or growth, by
 * putting the player's records to the shared notice rules. It keeps no state, so each call asks
 * anew.
 */
#include "screens/room/RoomRedPoints.h"

#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "features/collections/BadgeManager.h"
#include "features/items/GoodRules.h"
#include "features/room/EquipNotices.h"
#include "features/room/UnitNotices.h"
#include "screens/room/equipment/EquipmentPage.h"
#include "settings/UnitSettings.h"

namespace {

bool CanImproveEquipment(const NewUnitData& unit, int firstPart)
{
    const GoodList& worn = *unit.equipList;
    const auto canWear = [&](int part) { return EquipmentPage::CheckEquipWearRedPoint(part, worn); };
    // The end of `iota` is excluded: an animal tries parts 1 to kPartsPerUnit, a board as many
    // right after them. The checks stop at the first hit.
    return std::ranges::any_of(worn, EquipmentPage::CheckEquipStrongRedPoint)
        || std::ranges::any_of(std::views::iota(firstPart, firstPart + GoodRules::kPartsPerUnit), canWear)
        || Util::IsShowUnitEquipBreakRedPoint(unit);
}

bool CheckTableActorRedPoint(const NewUnitData& animal) { return CanImproveEquipment(animal, 1); }

bool CheckTableBoardRedPoint(const NewUnitData& board)
{
    return board.typeId != GameDefines::OriginalBoardId && CanImproveEquipment(board, GoodRules::kPartsPerUnit + 1);
}

}

bool RoomRedPoints::Badges(const RoomUnit& unit)
{
    // A board, or an animal that isn't owned, gives null here and so no notice.
    const Ptr<NewActorData> animal = unit.isAnimal ? PlayerUnits::Instance()._newActorDic.Get(unit.typeId) : nullptr;
    return animal && BadgeManager::MainRoomNotice({ animal });
}

bool RoomRedPoints::LevelTab(const RoomUnit& unit) { return unit.CanUpgrade() || Badges(unit); }

bool RoomRedPoints::EquipmentTab(const RoomUnit& unit)
{
    const Ptr<NewUnitData> owned = unit.Owned();
    return owned && (unit.isAnimal ? CheckTableActorRedPoint(*owned) : CheckTableBoardRedPoint(*owned));
}

bool RoomRedPoints::GrowthTab(const RoomUnit& unit)
{
    // A hero at its last star has no star left to gain, so its ability is asked about instead.
    return unit.IsHero() && unit.AtTopStar() ? Util::CanObjAbility(unit.isAnimal, unit.typeId, -1) : unit.CanGrow();
}
