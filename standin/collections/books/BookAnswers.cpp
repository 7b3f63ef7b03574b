/*
 * Raises an entry of the unit book or the hero book by one level. RaiseBookEntry finds the
 * player's unit for the requested item, checks it against the row of the next level, takes the
 * stones if the row asks for them, and only then writes "honor" back and pushes the unit.
 */
#include "families/BookAnswers.h"
#include "settings/ItemSettings.h"
#include "settings/UnitSettings.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/room/Units.h"
#include "tables/collections/BookTables.h"
#include "tables/room/ItemTables.h"
#include "util/text/ServerText.h"

namespace {

/// A unit's "honor" holds its levels in the unit book and the hero book.
ActionParam RaiseBookEntry(Call& call)
{
    constexpr int kAnimalItem = 2, kToHero = 10000;
    Player& player = call.Who();
    const int itemId = call.Int("itemID");
    const DataItem& item = Need(Rules::Find<TableItem>(itemId));
    const Units::Kind kind = item.itemtype == kAnimalItem ? Units::Animal : Units::Board;
    const bool isHero = item.itemId > GameDefines::_infiniteID;
    // Without the plain unit, the entry is raised on its hero instead: item 12 is then sought as
    // 10012.
    const int type = isHero || Units::Find(player, kind, item.itemId) ? item.itemId : item.itemId + kToHero;
    ActionParam& unit = Need(Units::Find(player, kind, type));

    std::vector<int> levels = ServerText::Numbers(unit.Get<std::string>("honor"), ',', true);
    // Missing numbers are filled up with 0. Only this copy is raised before the checks, so a
    // refusal leaves the unit as it was.
    levels.resize(2);
    const int level = ++levels[isHero ? 1 : 0];
    const DataBook& row = Need(
        Rules::First<TableBook>([&](const DataBook& each) { return each.itemId == itemId && each.level == level; }));
    Require(NumberOf(unit, isHero ? "star" : "level") >= row.needParam);
    if (row.breakStoneNeed > 0) {
        Rewards::Take(player, { { GameDefines::BreakStoneId, row.breakStoneNeed } });
    }
    unit.Set("honor", Format("{0},{1}", levels[0], levels[1]));
    Units::Push(player, kind, unit);
    return { { "success", 1 }, { "itemID", itemId } };
}

}

void AddBookAnswers(Answers& answers) { answers.Add(2557, RaiseBookEntry); }
