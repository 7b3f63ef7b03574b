/*
 * Holds the formations of the two sides of a battle and answers questions about them. The average
 * level is summed over the animals and boards of a side and then kept in a field, so later calls
 * cost nothing until that field is reset. The ids of the animals come from the running battle
 * instead, and are blank without one.
 */
#include "core/player/PlayerBattle.h"
#include "battle/flow/GameManager.h"
#include "core/player/FormationData.h"
#include "tables/room/UnitTables.h"
#include "util/room/FormationJson.h"
#include "util/room/UnitPower.h"

namespace {

template <class Table, class Unit> float SumLevels(const Dict<int, Ptr<Unit>>& places)
{
    float sum = 0;
    for (const auto& [position, unit] : places) {
        const auto row = Table::Instance().GetData(unit->typeId);
        // A unit of level 5 whose quality adds 3 counts as 8. One that the table lacks counts with
        // its bare level.
        sum += static_cast<float>(unit->level + (row ? Util::GetQualityLevelAdd(row->quality) : 0));
    }
    return sum;
}

/// Worked out once for each battle; setting up a side resets `cache` to -1.
float AverageLevel(const FormationData& formation, float& cache)
{
    // Animals and boards weigh the same: levels that sum to 30 over 4 units give 7.5.
    const size_t units = formation.actorsDic.Size() + formation.boardsDic.Size();
    // Both the initial 0 and the reset value mean that nothing is worked out yet. An empty side
    // leaves the cache alone, which avoids a division by zero.
    if (cache <= 0 && units > 0) {
        cache = (SumLevels<TableAnimals>(formation.actorsDic) + SumLevels<TableBoards>(formation.boardsDic))
            / static_cast<float>(units);
    }
    return std::max(cache, 0.0f);
}

}

// Starts with empty formations instead of null, since the getters for tree and level dereference
// them unchecked.
PlayerBattle::PlayerBattle()
    : _leftFormation(MakePtr<FormationData>())
    , _rightFormation(MakePtr<FormationData>())
    , enemyFormation(MakePtr<FormationData>())
{
}

void PlayerBattle::SetEnemyInfo(const std::string& str_formation)
{
    enemyFormation = Util::GetJosnToFormationData(str_formation);
}

void PlayerBattle::SetEnemyInfo(Ptr<FormationData> formation) { enemyFormation = std::move(formation); }
int PlayerBattle::GetLeftTreeID() const { return _leftFormation->formationID; }
int PlayerBattle::GetRightTreeID() const { return _rightFormation->formationID; }
float PlayerBattle::GetLeftAverageLevel() { return AverageLevel(*_leftFormation, _leftAverageLevel); }
float PlayerBattle::GetRightAverageLevel() { return AverageLevel(*_rightFormation, _rightAverageLevel); }

std::string PlayerBattle::GetAnimalsID(bool isLeftTree) const
{
    // The result has six places whatever the battle holds. Ids 7 and 9 give `7,9,,,,`, and no
    // battle gives five commas.
    std::vector<std::string> slots(6);
    const Maybe<GameManager> battle = GameManager::Instance();
    const std::vector<int> ids = battle ? battle->GetAnimalRealIDs(isLeftTree) : std::vector<int>();
    // Ids beyond the sixth are dropped, so the copy can't run past `slots`.
    std::transform(ids.begin(), ids.begin() + std::min(ids.size(), slots.size()), slots.begin(), ToText<int>);
    return Text::Join(slots, ",");
}
