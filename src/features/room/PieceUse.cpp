#include "features/room/PieceUse.h"

#include "base/Format.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitPieces.h"
#include "util/text/FixedText.h"

namespace {

constexpr int kHeroForm = 10000;

template <class Units> Maybe<const NewUnitData> InEitherForm(const Units& units, int id)
{
    const auto unit = units.Get(id, units.Get(id + kHeroForm));
    return unit ? &*unit : nullptr;
}

template <class Table> PieceUse UseOf(const Table& table, int id, Maybe<const NewUnitData> owned)
{
    if (!owned) {
        const auto row = table.GetData(id);
        return { PieceUse::Make, row ? PiecesToCombine(*row) : 1 };
    }
    const int heroId = owned->typeId % kHeroForm + 2 * kHeroForm;
    const auto hero = table.GetData(heroId);
    if (!hero) {
        return {};
    }
    if (owned->typeId != heroId) {
        return { PieceUse::MakeHero, PiecesToCombine(*hero) };
    }
    const TableStarPower& stars = TableStarPower::Instance();
    const int next = owned->star + 1;
    return stars.GetData(next) ? PieceUse { PieceUse::AddStar, stars.GetStarCost(next, hero->quality), next }
                               : PieceUse {};
}

}

Maybe<const NewUnitData> OwnedInEitherForm(int unit, bool isAnimal)
{
    const PlayerUnits& player = PlayerUnits::Instance();
    return isAnimal ? InEitherForm(player._newActorDic, unit) : InEitherForm(player._newBoardDic, unit);
}

PieceUse PieceUse::Of(int unit, bool isAnimal)
{
    const auto owned = OwnedInEitherForm(unit, isAnimal);
    return isAnimal ? UseOf(TableAnimals::Instance(), unit, owned) : UseOf(TableBoards::Instance(), unit, owned);
}

std::string PieceUse::Describe() const
{
    switch (step) {
    case Make:
        return {};
    case MakeHero:
        return Format(Util::FixedText("{0}张让它变成英雄：等级上限更高，还会新技能。"), needed);
    case AddStar:
        return Format(Util::FixedText("{0}张让它升到{1}星，变得更强。"), needed, star);
    case Nothing:
        break;
    }
    return Util::FixedText("它已经满星，不再需要碎片。");
}
