/*
 * Picks the unit and the tab with which the room opens when another screen asks for a way to grow.
 * RoomSkip::For turns the type asked for into a tab and a row of candidates. These come from
 * FirstOfKind, which walks the units of the plan with one of the tests, and SkipTo takes the first
 * candidate that holds a unit.
 */
#include "screens/room/RoomSkip.h"

#include "core/player/UnitData.h"
#include "features/room/EquipNotices.h"
#include "features/room/UnitNotices.h"
#include "screens/room/formation/RoomPlan.h"
#include "screens/room/unit/UnitDetail.h"

namespace {

bool CanRise(const RoomUnit& unit, const NewUnitData& owned)
{
    return Util::CanUpgrade(unit.typeId, owned.level, unit.isAnimal);
}

bool CanGainStarOrForm(const RoomUnit& unit, const NewUnitData&) { return unit.CanGrow(); }

bool HasSomethingToWear(const RoomUnit& unit, const NewUnitData& owned)
{
    constexpr int kParts = 4;
    // A unit that can't be equipped ends the loop before its first part, and the answer is false.
    for (int part = 1; part <= kParts && owned.IsCanEquip(); ++part) {
        // The parts of boards follow those of animals: 1 to 4 for an animal, 5 to 8 for a board.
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

using Found = std::optional<RoomUnit>;

// The order of RoomPlan::Units() decides between several matches. The test runs last, once the
// record is known to exist, so it may take it by reference.
Found FirstOfKind(bool animals, bool (*test)(const RoomUnit&, const NewUnitData&))
{
    for (const RoomUnit& unit : RoomPlan::Units()) {
        if (const Ptr<NewUnitData> owned = unit.Owned(); owned && unit.isAnimal == animals && test(unit, *owned)) {
            return unit;
        }
    }
    return {};
}

Found GetFormationActorLevel() { return FirstOfKind(true, CanRise); }
Found GetFormationBoardLevel() { return FirstOfKind(false, CanRise); }
Found GetFormationActorStarOrChange() { return FirstOfKind(true, CanGainStarOrForm); }
Found GetFormationBoardStarOrChange() { return FirstOfKind(false, CanGainStarOrForm); }
Found GetFormationActorEquipWear() { return FirstOfKind(true, HasSomethingToWear); }
Found GetFormationBoardEquipWear() { return FirstOfKind(false, HasSomethingToWear); }
Found GetFormationActorEquipStrong() { return FirstOfKind(true, HasSomethingToStrengthen); }
Found GetFormationBoardEquipStrong() { return FirstOfKind(false, HasSomethingToStrengthen); }

// Runs to the end on purpose of the last match; the animal needn't be able to grow.
Found LastAnimal()
{
    Found last;
    for (const RoomUnit& unit : RoomPlan::Units()) {
        if (unit.isAnimal) {
            last = unit;
        }
    }
    return last;
}

/// To the first of the candidates that is there.
std::optional<RoomSkip> SkipTo(int tab, std::initializer_list<Found> candidates)
{
    // The candidates are all worked out before this call, so their order sets the preference but
    // saves no search.
    const auto found = std::ranges::find_if(candidates, [](const Found& each) { return each.has_value(); });
    return found == candidates.end() ? std::nullopt : std::optional(RoomSkip { **found, tab });
}

}

std::optional<RoomSkip> RoomSkip::For(const UISkipToMyRoomParam& param)
{
    switch (param.type) {
    case TobeStrongType::Level:
        // Should no unit be able to rise, the last animal still gives the level tab something to
        // show.
        return SkipTo(UnitDetail::kLevelTab, { GetFormationActorLevel(), GetFormationBoardLevel(), LastAnimal() });
    case TobeStrongType::Star:
        return SkipTo(UnitDetail::kGrowthTab, { GetFormationActorStarOrChange(), GetFormationBoardStarOrChange() });
    case TobeStrongType::EquipGet:
        return SkipTo(UnitDetail::kEquipmentTab, { GetFormationActorEquipWear(), GetFormationBoardEquipWear() });
    case TobeStrongType::EquipStrong:
        return SkipTo(UnitDetail::kEquipmentTab, { GetFormationActorEquipStrong(), GetFormationBoardEquipStrong() });
    case TobeStrongType::OnlyCheckInfo:
        // The unit comes from the parameter here, as an animal, and needn't stand in the
        // formation; it only has to be owned.
        if (const RoomUnit animal { param.typeId, true }; animal.Owned()) {
            return RoomSkip { animal, UnitDetail::kLevelTab };
        }
        return {};
    default:
        return {};
    }
}
