#include "screens/room/RoomSkip.h"

#include "core/player/PlayerData.h"
#include "core/player/UnitData.h"
#include "screens/room/formation/RoomPlan.h"
#include "screens/room/unit/UnitDetail.h"
#include "util/RedPoints.h"

namespace {

bool CanPayLevel(const RoomUnit& unit, const NewUnitData& owned)
{
    const UnitLevelCost cost = unit.LevelCost();
    return PlayerData::Instance().Money >= cost.gold && owned.pieceCount >= cost.stock;
}

bool CanGainStarOrForm(const RoomUnit& unit, const NewUnitData&) { return unit.CanGrow(); }

bool HasSomethingToWear(const RoomUnit& unit, const NewUnitData& owned)
{
    constexpr int kParts = 4;
    for (int part = 1; part <= kParts && owned.IsCanEquip(); ++part) {
        if (Util::CheckEquipWear(unit.isAnimal ? part : part + kParts, *owned.equipList)) {
            return true;
        }
    }
    return false;
}

bool HasSomethingToStrengthen(const RoomUnit&, const NewUnitData& owned)
{
    return owned.IsCanEquip() && std::ranges::any_of(*owned.equipList, Util::CanStrongEquip);
}

std::optional<RoomSkip> SkipToFirst(bool (*test)(const RoomUnit&, const NewUnitData&), int tab)
{
    for (const RoomUnit& unit : RoomPlan::Units()) {
        if (const Ptr<NewUnitData> owned = unit.Owned(); owned && test(unit, *owned)) {
            return RoomSkip { unit, tab };
        }
    }
    return {};
}

std::optional<RoomSkip> SkipToLastAnimal()
{
    std::optional<RoomSkip> last;
    for (const RoomUnit& unit : RoomPlan::Units()) {
        if (unit.isAnimal) {
            last = RoomSkip { unit, UnitDetail::kLevelTab };
        }
    }
    return last;
}

}

std::optional<RoomSkip> RoomSkip::For(const UISkipToMyRoomParam& param)
{
    switch (param.type) {
    case TobeStrongType::Level:
        if (const std::optional<RoomSkip> found = SkipToFirst(CanPayLevel, UnitDetail::kLevelTab)) {
            return found;
        }
        return SkipToLastAnimal();
    case TobeStrongType::Star:
        return SkipToFirst(CanGainStarOrForm, UnitDetail::kGrowthTab);
    case TobeStrongType::EquipGet:
        return SkipToFirst(HasSomethingToWear, UnitDetail::kEquipmentTab);
    case TobeStrongType::EquipStrong:
        return SkipToFirst(HasSomethingToStrengthen, UnitDetail::kEquipmentTab);
    case TobeStrongType::OnlyCheckInfo:
        if (const RoomUnit animal { param.typeId, true }; animal.Owned()) {
            return RoomSkip { animal, UnitDetail::kLevelTab };
        }
        return {};
    default:
        return {};
    }
}
