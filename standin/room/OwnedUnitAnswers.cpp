/*
 * Keeps the player's animals and boards: finds, adds and evolves their records, and sums the bare
 * power of a formation. A record is found by its typeId, and a hero is the same record with
 * kHeroOffset added to that, so a lookup must choose whether either form will do. Whole units
 * arrive through goodsOfType. Pieces become a unit through JoinPieces, which runs at login for the
 * whole item table and after a gain for the item gained.
 */
#include "families/OwnedUnitAnswers.h"
#include "base/Json.h"
#include "core/player/UnitData.h"
#include "features/shops/stores/ShopPrices.h"
#include "settings/UnitSettings.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/collections/badges/BadgeBox.h"
#include "standin/home/Yard.h"
#include "standin/room/Units.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitPieces.h"
#include "util/room/PowerFormula.h"
#include "util/room/UnitPower.h"

#include <nlohmann/json.hpp>

#include <cmath>

namespace {

std::string_view ListOfUnits(Units::Kind kind) { return kind == Units::Animal ? Units::kAnimals : Units::kBoards; }

/// The first one joins him, or makes his plain unit the hero that it is. Each further plain
/// one is a copy for its next level, as in chests; a hero's pieces go to the bag, for its stars.
template <class Table> GoodsKind WholeUnits(Units::Kind kind)
{
    return { [=](Player& player, const DataItem& item, int amount) {
        const int type = item.itemId;
        const bool isHero = type >= GameDefines::_hero_id_min;
        const auto row = Rules::Find<Table>(type);
        const Maybe<ActionParam> owned = Units::FindInEitherForm(player, kind, type);
        const Maybe<ActionParam> plain = isHero ? Units::Find(player, kind, type - kHeroOffset) : nullptr;
        // The bool counts as 1, so one of the amount is used up as the unit itself: 3 given to a
        // player without it leave 2 copies, and 3 given to an owner stay 3.
        const int copies = amount - !owned;
        // Must come before Units::Add: Evolve changes the plain record's type in place, so Add
        // then finds that record and returns it with its level and stars. The other way round he
        // would hold the plain unit and the hero as two records.
        if (plain && !owned) {
            Units::Evolve(player, kind, *plain);
        }
        ActionParam& unit = owned ? *owned : Units::Add(player, kind, type);
        if (!isHero) {
            unit.Set("pieceCount", NumberOf(unit, "pieceCount") + copies);
        }
        Units::Push(player, kind, unit);
        if (!owned && kind == Units::Animal) {
            Yard::SettleIn(player);
        }
        if (isHero) {
            // With 2 copies and 40 pieces to combine, 80 pieces go to the bag. A type without a
            // table row gives 0.
            const int pieces = (row ? PiecesToCombine(*row) : 0) * copies;
            Rewards::Give(player, { { EShopItemType::PieceItem(kind == Units::Animal, type), pieces } });
        }
    } };
}

// Values of itemtype in the item table. The first two also index goodsOfType below, so they must
// match the table's data.
enum ItemType { WholeAnimal = 2, WholeBoard = 3, PieceOfAnimal = 18, PieceOfBoard = 26 };

/// Pieces enough for a unit that he lacks become that unit: no button does it.
template <class Table> void JoinPieces(Player& player, Units::Kind kind, const DataItem& piece)
{
    const auto row = Rules::Find<Table>(piece.itemId);
    const int need = row ? PiecesToCombine(*row) : 0, id = static_cast<int>(piece.id);
    // The order of the tests matters: TryTake comes last because it takes the pieces, and a need
    // of 0, as for a missing row, must not give a unit for nothing. With 25 pieces and a need of
    // 10 he keeps 15.
    if (need > 0 && !Units::FindInEitherForm(player, kind, piece.itemId)
        && Rewards::TryTake(player, { { id, need } })) {
        Units::Push(player, kind, Units::Add(player, kind, piece.itemId));
        if (kind == Units::Animal) {
            Yard::SettleIn(player);
        }
        constexpr double kAfterThePieces = 2.2; // seconds: a battle's result shows its stars first
        player.realm.After(kAfterThePieces,
            [&player, whole = row->item_id] { player.Push(2031, Rewards::InPopUp({ { whole, 1 } })); });
    }
}

void JoinPieces(Player& player, const DataItem& piece)
{
    if (piece.itemtype == PieceOfAnimal) {
        JoinPieces<TableAnimals>(player, Units::Animal, piece);
    } else if (piece.itemtype == PieceOfBoard) {
        JoinPieces<TableBoards>(player, Units::Board, piece);
    }
}

void JoinAllPieces(Player& player)
{
    for (const DataItem& item : Rules::Rows<TableItem>()) {
        JoinPieces(player, item);
    }
}

nlohmann::json ReadFormation(const Player& player) { return ReadJson<nlohmann::json>(player.Formation()); }

std::vector<Units::Hung> ListedIn(const nlohmann::json& formation, Units::Kind kind)
{
    const auto list = formation.find(kind == Units::Animal ? "actorList" : "boardList");
    std::vector<Units::Hung> units;
    // A formation without the list, or one that isn't an object at all, counts as an empty team.
    for (const auto& unit : list == formation.end() ? nlohmann::json::array() : *list) {
        units.push_back({ unit.value("TypeID", 0), unit.value("Level", 0), unit.value("Star", 0) });
    }
    return units;
}

template <class Table> void AddBarePower(float& sum, const std::vector<Units::Hung>& units)
{
    for (const Units::Hung& unit : units) {
        const auto row = Rules::Find<Table>(unit.type);
        const auto level = Rules::Find<TableAccordPower>(unit.level + Util::GetQualityLevelAdd(row ? row->quality : 0));
        const auto broken
            = Rules::First<TableLevelBreak>([&](const DataLevelBreak& each) { return each.unitLevel < unit.level; });
        const float value = (level ? level->value : 0) + (broken ? broken->attribute : 0);
        sum += PowerFormula::OfUnit(true, 0, PowerFormula::OfLevel(value, 1), [](int) { return 0.f; });
    }
}

}

Maybe<ActionParam> Units::Find(Player& player, Kind kind, int type)
{
    return player.Record(ListOfUnits(kind), "typeId", type);
}

Maybe<ActionParam> Units::FindInEitherForm(Player& player, Kind kind, int type)
{
    const Maybe<ActionParam> unit = Find(player, kind, type);
    // Only a plain type can find its other form: for a hero's type the second lookup goes one
    // offset higher still, so owning the plain unit doesn't count.
    return unit ? unit : Find(player, kind, type + kHeroOffset);
}

// A plain type carries the offset once and a hero's twice, so with offset h both h + 5 and 2h + 5
// give h + 5.
int Units::PlainForm(int type) { return type % kHeroOffset + kHeroOffset; }

ActionParam& Units::Add(Player& player, Kind kind, int type)
{
    // An owned unit is returned unchanged, so adding twice makes no second record.
    if (const Maybe<ActionParam> owned = Find(player, kind, type)) {
        return *owned;
    }
    ActionParam unit { { "typeId", type }, { "level", 1 }, { "star", 0 }, { "pieceCount", 0 }, { "honor", "0,0" } };
    if (kind == Animal) {
        constexpr int kThirstyIn = 120; // minutes
        unit.Set("earnsSince", ServerTime::Now().Ticks());
        unit.Set("waterRequestTime", ServerTime::Now().AddMinutes(kThirstyIn).Ticks());
    }
    return player.Records(ListOfUnits(kind)).emplace_back(std::move(unit));
}

void Units::Push(const Player& player, Kind kind, const ActionParam& unit)
{
    player.Push(kind == Animal ? 2005 : 2006, { { "Children_1", ActionParam::List { unit } } });
}

void Units::Evolve(Player& player, Kind kind, ActionParam& unit)
{
    // Read before the type changes, since the yard needs both the old and the new type.
    const int plain = NumberOf(unit, "typeId");
    unit.Set("typeId", plain + kHeroOffset);
    BadgeBox::FollowHeroes(player);
    Push(player, kind, unit);
    if (kind == Animal) {
        Yard::FollowPaces(player); // they are told by type
        Yard::PassOnWish(player, plain, plain + kHeroOffset);
    }
}

std::vector<Units::Hung> Units::InFormation(const Player& player, Kind kind)
{
    return ListedIn(ReadFormation(player), kind);
}

int Units::BarePower(const Player& player)
{
    const nlohmann::json formation = ReadFormation(player);
    float sum = 0;
    AddBarePower<TableAnimals>(sum, ListedIn(formation, Animal));
    AddBarePower<TableBoards>(sum, ListedIn(formation, Board));
    // Rounded up once, after both lists: 10.4 and 10.4 give 21, where rounding each would give 22.
    return ToInt(std::ceil(sum));
}

void AddOwnedUnitAnswers(Answers& answers)
{
    answers.goodsOfType[WholeAnimal] = WholeUnits<TableAnimals>(Units::Animal);
    answers.goodsOfType[WholeBoard] = WholeUnits<TableBoards>(Units::Board);
    answers.onLogin += JoinAllPieces;
    answers.OnDeed(Deeds::kGained) += [](Player& player, int, int item) {
        if (const auto row = Rules::Find<TableItem>(item)) {
            JoinPieces(player, *row);
        }
    };
}
