/*
 * Measures equipment by trying it on: power is worked out once with each of two sets, and the
 * difference is the gain, negative if the first set is worse. `GainFrom` builds the two sets for a
 * single piece and hands them to `Gain`.
 */
#include "features/room/EquipPower.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "features/items/GoodRules.h"
#include "util/room/UnitPower.h"

int EquipPower::Gain(const NewUnitData& unit, bool isAnimal, const GoodList& pieces, const GoodList& others)
{
    const Ptr<FormationData> team = PlayerUnits::Instance().GetCurrentPlayerFormation();
    Ptr<NewUnitData> hung;
    const auto find = [&](const auto& units) {
        for (const auto& [place, each] : units) {
            hung = each->typeId == unit.typeId ? each : hung;
        }
    };
    isAnimal ? find(team->actorsDic) : find(team->boardsDic);
    const auto powerWith = [&](const GoodList& worn) {
        if (hung) {
            // The pointer is swapped, not the list's content, because `pieces` or `others` may be
            // the very list that the unit wears.
            const Ptr<GoodList> before = std::exchange(hung->equipList, MakePtr<GoodList>(worn));
            const int power = PlayerPower::Instance().GetRoleFormationPower(*team, 0, false);
            // The unit is the live one of the formation, so its own list must be back before
            // anything else reads it.
            hung->equipList = before;
            return power;
        }
        // A unit outside the team is rebuilt from its type, level and star alone.
        NewUnitData alone;
        alone.typeId = unit.typeId;
        alone.level = unit.level;
        alone.star = unit.star;
        *alone.equipList = worn;
        return Util::GetObjPower_Int(alone, isAnimal, false, *team);
    };
    return powerWith(pieces) - powerWith(others);
}

int EquipPower::GainFrom(const NewUnitData& unit, bool isAnimal, const Ptr<GoodData>& piece)
{
    GoodList others = *unit.equipList;
    // It has to be found before the erase below takes it out of the list.
    const Ptr<GoodData> worn = GoodRules::GetEquipByPart(others, piece->part());
    std::erase_if(others, [&](const Ptr<GoodData>& each) { return each->part() == piece->part(); });
    GoodList with = others;
    with.push_back(MakePtr<GoodData>(*piece));
    // The strength is raised on a copy, so the player's piece stays as it is. A piece of strength
    // 3 in place of one of 8 is measured at 8.
    with.back()->strongLevel = std::max(piece->strongLevel, worn ? worn->strongLevel : 0);
    return Gain(unit, isAnimal, with, others);
}
