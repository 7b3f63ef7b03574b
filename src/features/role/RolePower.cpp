/*
 * Measures how much single parts of the hero's equipment add to the power of a formation. Own
 * builds the formation with all present bonuses, Of rates it, and Gain rates it twice with one
 * bonus exchanged. OfTreasure uses Gain to price one treasure.
 */
#include "features/role/RolePower.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "core/player/TreasureData.h"
#include "features/role/LeadManager.h"

int RolePower::Of(const FormationData& formation)
{
    return PlayerPower::Instance().GetRoleFormationPower(formation, PlayerLevel::Instance().Level, false);
}

FormationData RolePower::Own()
{
    const Ptr<FormationData> current = PlayerUnits::Instance().GetCurrentPlayerFormation();
    const TreasureData& treasures = TreasureData::Instance();
    // A copy, so the bonuses set below don't replace those of the current formation. Without a
    // current formation they go into an empty one.
    FormationData own = current ? *current : FormationData();
    own.leadAttributeDic = LeadManager::Instance().GetRoleAttributeDic();
    own.treasureDic = treasures.GetTreasureAttributeDic(treasures.TreasureDic, true);
    own.treasureSkillList = LeadManager::Instance().UpgradedSkills();
    return own;
}

int RolePower::Gain(
    FormationData formation, AttributeDic FormationData::* bonus, AttributeDic without, AttributeDic with)
{
    // Everything but this bonus stays the same in both ratings. If the power is 900 without and
    // 1000 with it, the gain is 100; a loss counts as 0.
    formation.*bonus = std::move(without);
    const int before = Of(formation);
    formation.*bonus = std::move(with);
    return std::max(Of(formation) - before, 0);
}

int RolePower::OfTreasure(
    const FormationData& formation, const std::vector<Ptr<Treasure>>& owned, const Treasure& treasure)
{
    const TreasureData& rules = TreasureData::Instance();
    AttributeDic others;
    for (const Ptr<Treasure>& other : owned) {
        // Leaves out the owned treasure of the same type, so the one passed in isn't counted
        // twice, and one at another level can be rated in its place.
        if (other->typeID != treasure.typeID) {
            AddAttributes(others, rules.GetTreasureAttributeDic(*other, true));
        }
    }
    AttributeDic all = others;
    AddAttributes(all, rules.GetTreasureAttributeDic(treasure, true));
    return Gain(formation, &FormationData::treasureDic, others, all);
}
