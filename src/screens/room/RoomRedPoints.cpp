#include "screens/room/RoomRedPoints.h"

#include "core/player/PlayerData.h"
#include "core/player/UnitData.h"
#include "features/collections/BadgeManager.h"
#include "screens/room/equipment/EquipmentPage.h"
#include "util/RedPoints.h"

bool RoomRedPoints::Badges(const RoomUnit& unit)
{
    const Ptr<NewActorData> animal = unit.isAnimal ? PlayerData::Instance()._newActorDic.Get(unit.typeId) : nullptr;
    return animal && BadgeManager::MainRoomNotice({ animal });
}

bool RoomRedPoints::LevelTab(const RoomUnit& unit) { return unit.CanUpgrade() || Badges(unit); }

bool RoomRedPoints::EquipmentTab(const RoomUnit& unit)
{
    constexpr int kParts = 4;
    const Ptr<NewUnitData> owned = unit.Owned();
    if (!owned || unit.IsPlainBoard()) {
        return false;
    }
    const GoodList& worn = *owned->equipList;
    if (std::ranges::any_of(worn, EquipmentPage::CheckEquipStrongRedPoint)) {
        return true;
    }
    for (int part = 1; part <= kParts; ++part) {
        if (EquipmentPage::CheckEquipWearRedPoint(unit.isAnimal ? part : part + kParts, worn)) {
            return true;
        }
    }
    return Util::IsShowUnitEquipBreakRedPoint(*owned);
}

bool RoomRedPoints::GrowthTab(const RoomUnit& unit)
{
    return unit.IsHero() && unit.AtTopStar() ? Util::CanObjAbility(unit.isAnimal, unit.typeId, -1) : unit.CanGrow();
}
