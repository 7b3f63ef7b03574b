#include "families/OwnedUnitAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/room/Units.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitTables.h"

#include <nlohmann/json.hpp>

namespace {

constexpr int kEvolvedOffset = 10000;

std::string_view ListOfUnits(Units::Kind kind) { return kind == Units::Animal ? Units::kAnimals : Units::kBoards; }

Maybe<ActionParam> InEitherForm(Player& player, Units::Kind kind, int type)
{
    const Maybe<ActionParam> unit = Units::Find(player, kind, type);
    return unit ? unit : Units::Find(player, kind, type + kEvolvedOffset);
}

void AddPiecesTo(Player& player, Units::Kind kind, ActionParam& unit, int amount)
{
    unit.Set("pieceCount", NumberOf(unit, "pieceCount") + amount);
    Units::Push(player, kind, unit);
}

int PiecesOfUnit(const DataAnimals& row) { return row.combine_need_num.empty() ? 0 : row.combine_need_num[0]; }
int PiecesOfUnit(const DataBoards& row) { return row.combine_need_num; }

/// A unit that he has already adds to the stock that its levels use up.
template <class Table> GoodsKind WholeUnits(Units::Kind kind)
{
    return { [=](Player& player, const DataItem& item, int amount) {
        const auto row = Rules::Find<Table>(item.itemId);
        const int pieces = row ? PiecesOfUnit(*row) : 0;
        const Maybe<ActionParam> owned = InEitherForm(player, kind, item.itemId);
        AddPiecesTo(player, kind, owned ? *owned : Units::Add(player, kind, item.itemId), pieces * (amount - !owned));
    } };
}

}

Maybe<ActionParam> Units::Find(Player& player, Kind kind, int type)
{
    return player.Record(ListOfUnits(kind), "typeId", type);
}

ActionParam& Units::Add(Player& player, Kind kind, int type)
{
    if (const Maybe<ActionParam> owned = Find(player, kind, type)) {
        return *owned;
    }
    ActionParam unit { { "typeId", type }, { "level", 1 }, { "star", 0 }, { "pieceCount", 0 }, { "honor", "0,0" } };
    if (kind == Animal) {
        // It has been at work for a while, so that there is something to collect at once.
        constexpr int kAtWork = 10, kThirstyIn = 120; // minutes
        unit.Set("earnsSince", ServerTime::Now().AddMinutes(-kAtWork).Ticks());
        unit.Set("waterRequestTime", ServerTime::Now().AddMinutes(kThirstyIn).Ticks());
    }
    return player.Records(ListOfUnits(kind)).emplace_back(std::move(unit));
}

void Units::Push(const Player& player, Kind kind, const ActionParam& unit)
{
    player.Push(kind == Animal ? 2005 : 2006, { { "Children_1", ActionParam::List { unit } } });
}

std::vector<Units::Hung> Units::InFormation(const Player& player, Kind kind)
{
    const auto formation = nlohmann::json::parse(player.Formation(), nullptr, false);
    const char* list = kind == Animal ? "actorList" : "boardList";
    std::vector<Hung> units;
    for (const auto& unit : formation.contains(list) ? formation[list] : nlohmann::json::array()) {
        units.push_back({ unit.value("TypeID", 0), unit.value("Level", 0), unit.value("Star", 0) });
    }
    return units;
}

void AddOwnedUnitAnswers(Answers& answers)
{
    enum ItemType { WholeAnimal = 2, WholeBoard = 3 };
    answers.goodsOfType[WholeAnimal] = WholeUnits<TableAnimals>(Units::Animal);
    answers.goodsOfType[WholeBoard] = WholeUnits<TableBoards>(Units::Board);
}
