/*
 * Lets a player raise the units he owns and take them apart again, and raises the grade of his
 * team. A request about a unit first builds a GrowingUnit, which finds the record; the handler
 * then checks its own conditions, takes any price, changes the record and pushes it. A GrowingUnit
 * holds a reference into the player's list, which is good only until something adds units, so a
 * handler that needs the record after telling a deed looks it up again.
 */
#include "families/UnitGrowthAnswers.h"
#include "features/shops/stores/ShopPrices.h"
#include "settings/Animals.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/room/Units.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitGroupTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kToHero = 10000;

/// An owned unit that a request names, with what its table says.
struct GrowingUnit {
    // Above 0 means an animal. LevelUnitUp passes a Units::Kind here, so Animal must stay above 0
    // and Board must not.
    GrowingUnit(Player& player, int isActor, int type)
        : player(player)
        , kind(isActor > 0 ? Units::Animal : Units::Board)
        , type(type)
        , record(Need(Units::Find(player, kind, type)))
    {
        Require(kind == Units::Animal || type != Units::kPlainBoard);
    }

    // The caller passes a generic lambda because animals and boards have different row types. The
    // form may differ from the unit's own type: MakeHero asks for the row of the hero to be.
    template <class Read> int FromRow(int form, Read read) const
    {
        return kind == Units::Animal ? read(Need(Rules::Find<TableAnimals>(form)))
                                     : read(Need(Rules::Find<TableBoards>(form)));
    }
    int Quality() const
    {
        return FromRow(type, [](const auto& row) { return row.quality; });
    }
    bool IsHero() const { return type >= Units::kFirstHero; }
    int Value(std::string_view name) const { return NumberOf(record, name); }
    int PieceItem() const { return EShopItemType::PieceItem(kind == Units::Animal, type); }
    void TakePieces(int count) const { Rewards::Take(player, { { PieceItem(), count } }); }
    void Push() const { Units::Push(player, kind, record); }

    Player& player;
    // Must be declared before record: members are initialised in this order, and the lookup for
    // record reads kind.
    const Units::Kind kind;
    const int type;
    ActionParam& record;
};

Maybe<const DataStarPower> StarRow(int star)
{
    // Null when the table has no such star, which callers use: past the last star GainStar stops
    // and RaiseAbility may begin.
    return Rules::First<TableStarPower>([=](const DataStarPower& row) { return static_cast<int>(row.star) == star; });
}

int HighestLevel(const GrowingUnit& unit)
{
    constexpr int kLevelLimits = 30011;
    const Maybe<const DataStarPower> star = StarRow(unit.Value("star"));
    // Where no row fits the star, the limit comes from a setting, at index 0 for a plain unit and
    // 1 for a hero.
    return star ? star->limitLevel : Rules::Setting(kLevelLimits, unit.IsHero());
}

/// As many as he can pay for, up to `most`; refuses when that is none. Gives the level before.
int GainLevels(const GrowingUnit& unit, int most)
{
    // A hero is priced one quality lower than its row says: quality 5 reads the costs of 4.
    const int quality = unit.Quality() - unit.IsHero();
    const int before = unit.Value("level"), last = std::min(HighestLevel(unit), before + most);
    int level = before, stock = unit.Value("pieceCount"), gold = 0, experience = 0;
    // Each turn prices the step from level to level + 1. Nothing is taken yet, so gold is tested
    // as a running total: with 250 gold and prices of 100, 120 and 150 the totals are 100, 220 and
    // 370, and it stops after two levels. Pieces are counted down in stock instead.
    for (; level < last; ++level) {
        const DataUnitLevel& row = Need(Rules::Find<TableUnitLevel>(level));
        const int pieces = row.UnitCostFor(quality).at(1), price = row.BananaCostFor(quality);
        if (pieces > stock || !Rewards::Has(unit.player, Rewards::FromTable({ { Rewards::kGold, gold + price } }))) {
            break;
        }
        stock -= pieces;
        gold += price;
        experience += row.ExpAwardFor(quality);
    }
    // Stands before the payment, so a unit at its limit or a level out of reach costs nothing.
    Require(level > before);
    Rewards::Take(unit.player, Rewards::FromTable({ { Rewards::kGold, gold } }));
    unit.record.Set("level", level);
    unit.record.Set("pieceCount", stock);
    // Listeners to the deed below may add units, so the record is finished and pushed before that
    // and isn't touched again.
    unit.Push();
    Rewards::Give(unit.player, { { Rewards::kExperience, experience } });
    unit.player.Did(Deeds::kUnitLevelled, level - before, unit.type);
    return before;
}

ActionParam LevelUnitUp(Call& call)
{
    constexpr int kQuick = 2157, kAllLevels = 100;
    const GrowingUnit unit(call.Who(), call.Int("is_actor"), call.Int("type_id"));
    const int before = GainLevels(unit, call.action == kQuick ? kAllLevels : 1);
    const GrowingUnit grown(unit.player, unit.kind, unit.type); // who heard of the deed may have given him units
    return { { "is_actor", call.Int("is_actor") }, { "type_id", unit.type }, { "old_level", before },
        { "new_level", grown.Value("level") } };
}

int PiecesToBecome(const DataAnimals& hero) { return hero.combine_need_num.at(0); }
int PiecesToBecome(const DataBoards& hero) { return hero.combine_need_num; }

ActionParam MakeHero(Call& call)
{
    const GrowingUnit unit(call.Who(), call.Int("isActor"), call.Int("typeid"));
    Require(!unit.IsHero());
    // The price comes from the hero's row but is paid in pieces of the plain unit, since PieceItem
    // goes by unit.type.
    unit.TakePieces(unit.FromRow(unit.type + kToHero, [](const auto& row) { return PiecesToBecome(row); }));
    Units::Evolve(unit.player, unit.kind, unit.record);
    return {};
}

ActionParam GainStar(Call& call)
{
    constexpr int kLowestLevel = 2;
    const GrowingUnit unit(call.Who(), call.Int("isActor"), call.Int("typeID"));
    const DataStarPower& next = Need(StarRow(unit.Value("star") + 1));
    Require(unit.IsHero() && unit.Value("level") >= kLowestLevel);
    unit.TakePieces(next.PiecesFor(unit.Quality()));
    unit.record.Set("star", static_cast<int>(next.star));
    unit.Push();
    unit.player.Did(Deeds::kUnitStarred, 1, unit.type);
    return {};
}

ActionParam ExchangeSouls(Call& call)
{
    const GrowingUnit unit(call.Who(), call.Int("isActor"), call.Int("typeId"));
    const int count = call.Int("count");
    Require(count > 0);
    Rewards::Take(unit.player, { { unit.FromRow(unit.type, [](const auto& row) { return row.soulId; }), count } });
    // Souls become stock one for one: 5 souls on a stock of 2 give 7. ResolveStock is the way
    // back.
    unit.record.Set("pieceCount", unit.Value("pieceCount") + count);
    unit.Push();
    return {};
}

constexpr const char* kFreeAnimalsTaken = "today_get_free_animal_counts";

/// One of the first animal a day.
ActionParam GiveFreeAnimal(Call& call)
{
    Player& player = call.Who();
    // With isOK at 0 the request only asks: nothing is given, and the answer tells today's count.
    const bool given = call.Int("isOK") > 0 && player.Int(kFreeAnimalsTaken) == 0;
    if (given) {
        player.Set(kFreeAnimalsTaken, 1);
        Rewards::Give(player, { { Animals::Item(Species::Sheep), 1 } });
    }
    return { { "success", given ? 1 : 0 }, { "today_get_free_animal_counts", player.Int(kFreeAnimalsTaken) } };
}

// --- taking apart

/// A hero loses its last star and gets back the pieces that it cost.
ActionParam ResolveHero(Call& call)
{
    const GrowingUnit unit(call.Who(), call.Int("isActor"), call.Int("typeid"));
    // The row of the present star is the one that GainStar charged for it: a hero at star 3 gets
    // back the pieces of row 3 and drops to 2.
    const DataStarPower& last = Need(StarRow(unit.Value("star")));
    const Rewards::Items pieces { { unit.PieceItem(), last.PiecesFor(unit.Quality()) } };
    unit.record.Set("star", unit.Value("star") - 1);
    unit.Push();
    Rewards::Present(call, pieces);
    return {};
}

/// One of a unit's stock becomes a soul.
ActionParam ResolveStock(Call& call)
{
    const GrowingUnit unit(call.Who(), call.Int("is_actor"), call.Int("type_id"));
    Require(unit.Value("pieceCount") > 0);
    const Rewards::Items souls { { unit.FromRow(unit.type, [](const auto& row) { return row.soulId; }), 1 } };
    unit.record.Set("pieceCount", unit.Value("pieceCount") - 1);
    unit.Push();
    Rewards::Present(call, souls);
    return { { "keyID", call.Text("key_id") } };
}

/// Stars earn no awards here, so the first is always the next.
ActionParam TellStarAward(Call&) { return { { "awardLevel", 1 } }; }

// --- abilities

Maybe<const DataUnitExtraAbility_Level> AbilityLevelRow(int id)
{
    // The levels kept for a unit are BreakIDs, not heights; the height is the row's Level.
    return Rules::First<TableUnitExtraAbility_Level>(
        [=](const auto& row) { return static_cast<int>(row.BreakID) == id; });
}

void KeepAbilities(const GrowingUnit& unit, std::string_view list, const std::vector<int>& levels)
{
    if (!unit.player.Record(list, "typeId", unit.type)) {
        unit.player.Records(list).push_back({ { "kind", static_cast<int>(unit.kind) }, { "typeId", unit.type } });
    }
    unit.player.Record(list, "typeId", unit.type)
        ->Set("levels", Format("{0},{1},{2}", levels[0], levels[1], levels[2]));
}

ActionParam AbilitiesOf(const ActionParam& kept)
{
    ActionParam::List levels;
    for (const int id : ServerText::Numbers(kept.Get<std::string>("levels"))) {
        levels.push_back({ { "level", id } });
    }
    return { { "isActor", NumberOf(kept, "kind") }, { "typeId", NumberOf(kept, "typeId") }, { "levels", levels } };
}

ActionParam RaiseAbility(Call& call)
{
    constexpr int kPositions = 3;
    const GrowingUnit unit(call.Who(), call.Int("isActor"), call.Int("typeId"));
    const int position = call.Int("pos");
    // Abilities open to a hero whose next star has no row, that is, one with its stars complete.
    Require(unit.IsHero() && !StarRow(unit.Value("star") + 1) && position >= 1 && position <= kPositions);
    const std::string_view list = unit.kind == Units::Animal ? "actorAbilities" : "boardAbilities";
    const Maybe<ActionParam> kept = unit.player.Record(list, "typeId", unit.type);
    std::vector<int> levels = kept ? ServerText::Numbers(kept->Get<std::string>("levels")) : std::vector<int>();
    levels.resize(kPositions);

    int& raised = levels[static_cast<size_t>(position - 1)];
    // From a raised position the next row has the BreakID one higher: 12 leads to 13. From 0, a
    // position not raised yet, it is the first row for this position and kind.
    const auto& next = Need(
        raised > 0 ? AbilityLevelRow(raised + 1) : Rules::First<TableUnitExtraAbility_Level>([&](const auto& row) {
            return row.Pos == position && (row.Type == 1) == (unit.kind == Units::Animal);
        }));
    // The three positions must rise together: with a LevelRequest of 2, Levels of 2, 2 and 1 are
    // refused. An unraised position counts as 0.
    for (const int id : levels) {
        Require((id > 0 ? Need(AbilityLevelRow(id)).Level : 0) >= next.LevelRequest);
    }
    unit.TakePieces(next.CostPiece);
    raised = static_cast<int>(next.BreakID);
    KeepAbilities(unit, list, levels);
    unit.player.Did(Deeds::kAbilityRaised, 1, unit.type);
    return AbilitiesOf(*unit.player.Record(list, "typeId", unit.type));
}

ActionParam NoteAbilitiesSeen(Call& call)
{
    const GrowingUnit unit(call.Who(), call.Int("isActor"), call.Int("typeId"));
    const std::string_view list = unit.kind == Units::Animal ? "actorAbilityFlags" : "boardAbilityFlags";
    if (!unit.player.Record(list, "id", unit.type)) {
        unit.player.Records(list).push_back({ { "id", unit.type } });
    }
    return { { "isActor", call.Int("isActor") }, { "flags", unit.player.List(list) } };
}

// --- the team's grade

struct TeamGrade {
    static constexpr auto kSavedAs = "teamGrade";
    void Keep(Keeper& keep) { keep(grade, rewarded); }
    // The second is the grade at which an award was last taken; it never passes the first.
    int grade = 0, rewarded = 0;
};

int UnitsFromLevel(const Player& player, int level)
{
    const auto reached = [level](const ActionParam& unit) { return NumberOf(unit, "level") >= level; };
    return static_cast<int>(std::ranges::count_if(player.List(Units::kAnimals), reached)
        + std::ranges::count_if(player.List(Units::kBoards), reached));
}

ActionParam ChangeTeamGrade(Call& call)
{
    constexpr int kRaise = 1;
    Player& player = call.Who();
    TeamGrade& team = player.State<TeamGrade>();
    if (call.Int("type") == kRaise) {
        // One grade at a time: from 2 the row of 3 is tested, for the team's power and for the
        // number of units, animals and boards together, at unitLevel or above.
        const DataPowerTeam& next = Need(Rules::Find<TablePowerTeam>(team.grade + 1));
        Require(player.Power() >= next.unitPower && UnitsFromLevel(player, next.unitLevel) >= next.unitCount);
        ++team.grade;
    } else {
        Require(team.rewarded < team.grade);
        Rewards::Present(call, Rewards::FromTable(Need(Rules::Find<TablePowerTeam>(team.grade)).award));
        team.rewarded = team.grade;
    }
    // The taken flag is also 1 at grade 0, where both numbers are 0 and there is no award to take.
    return { { "level", team.grade }, { "taken", team.rewarded == team.grade ? 1 : 0 } };
}

}

void AddUnitGrowthAnswers(Answers& answers)
{
    answers.ResetDaily({ kFreeAnimalsTaken });
    answers.Add(2039, GiveFreeAnimal);
    answers.Add(2131, LevelUnitUp);
    answers.Add(2141, ResolveStock);
    answers.Add(2157, LevelUnitUp);
    answers.Add(2186, GainStar);
    answers.Add(2187, TellStarAward);
    answers.Add(2189, MakeHero);
    answers.Add(2190, ResolveHero);
    answers.Add(2487, ExchangeSouls);
    answers.Add(2488, ChangeTeamGrade);
    answers.Add(6010, RaiseAbility);
    answers.Add(6011, NoteAbilitiesSeen);
    answers.onTell += [](Player& player) {
        for (const char* list : { "actorAbilities", "boardAbilities" }) {
            for (const ActionParam& kept : player.List(list)) {
                // Sent in the form of RaiseAbility's answer and under the same number, one message
                // per unit.
                player.Push(6010, AbilitiesOf(kept));
            }
        }
    };
    answers.onVeteran += [](Player& player) {
        constexpr std::string_view kHasHadEquipment = "13"; // a bit of the tutorial's flags
        const std::string flags = player.Text("newbeeFlagBit");
        // Flags are joined by semicolons: "3;7" becomes "3;7;13", and an empty text becomes "13"
        // without a leading semicolon.
        player.Set("newbeeFlagBit", (flags.empty() ? "" : flags + ";") + std::string(kHasHadEquipment));
    };
}
