/*
 * Finds the player's unit under its base or hero id and works out the pieces for its next step.
 * The ids drive the choice: a hero's id is its base id plus 10000.
 */
#include "features/room/PieceUse.h"

#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitPieces.h"

namespace {

constexpr int kHeroForm = 10000;

template <class Units> Maybe<const NewUnitData> InEitherForm(const Units& units, int id)
{
    // The id as given wins; the hero's is the fallback. Asked for 10007, it also finds 20007.
    const auto unit = units.Get(id, units.Get(id + kHeroForm));
    return unit ? &*unit : nullptr;
}

template <class Table> int NeededFrom(const Table& table, int id, Maybe<const NewUnitData> owned)
{
    if (!owned) {
        const auto row = table.GetData(id);
        return row ? PiecesToCombine(*row) : 1;
    }
    // Base and hero ids both lead to the hero's: 10007 and 20007 give 20007. If the owned id
    // differs from it, the unit is still in its base form.
    const int heroId = owned->typeId % kHeroForm + 2 * kHeroForm;
    const auto hero = table.GetData(heroId);
    if (!hero || owned->typeId != heroId) {
        // Without a hero row there is nothing to turn into, hence 0.
        return hero ? PiecesToCombine(*hero) : 0;
    }
    const TableStarPower& stars = TableStarPower::Instance();
    // The cost is that of the star to come, so a hero with 2 stars asks for the third.
    return stars.GetStarCost(std::min(owned->star + 1, static_cast<int>(stars.Count())), hero->quality);
}

}

Maybe<const NewUnitData> OwnedInEitherForm(int unit, bool isAnimal)
{
    const PlayerUnits& player = PlayerUnits::Instance();
    return isAnimal ? InEitherForm(player._newActorDic, unit) : InEitherForm(player._newBoardDic, unit);
}

int PiecesForNextStep(int unit, bool isAnimal)
{
    const auto owned = OwnedInEitherForm(unit, isAnimal);
    return isAnimal ? NeededFrom(TableAnimals::Instance(), unit, owned)
                    : NeededFrom(TableBoards::Instance(), unit, owned);
}
