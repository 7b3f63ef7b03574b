// Wearing, strengthening and washing.

#include "families/GearAnswers.h"
#include "standin/Rules.h"
#include "standin/items/bag/Gear.h"
#include "standin/room/Units.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "tables/room/ItemTables.h"
#include "util/text/ServerText.h"

namespace {

using Gear::Piece;

void GiveGear(Player& player, const DataItem& item, int amount)
{
    ActionParam::List records;
    for (int i = 0; i < amount; ++i) {
        records.push_back(Gear::Record(Gear::Add(player, static_cast<int>(item.id)), Gear::New));
    }
    player.Push(2305, { { "Children_1", records } });
}

/// A record changes one thing of a piece that the client knows. The snapshot has named what the units wear before the
/// client knew the pieces, so the wearers follow once more.
void PushAllGear(Player& player)
{
    // First what to forget, then what he has, and the wearers last, since they refer to pieces by
    // uid.
    player.Push(2307, { { "removeList", ServerText::Joined(Gear::Gone(player)) } });
    ActionParam::List records;
    for (const Piece& piece : Gear::All(player)) {
        records.push_back(Gear::Record(piece, Gear::WashKept));
        records.push_back(Gear::Record(piece, Gear::Gems));
        // An offer not yet kept or dropped is told again, so that he can still decide.
        if (!piece.washed.empty()) {
            records.push_back(Gear::Record(piece, Gear::Washed));
        }
    }
    player.Push(2305, { { "Children_1", records } });
    player.Push(2005, { { "Children_1", player.List(Units::kAnimals) } }); // they wear what the client knows only now
    player.Push(2006, { { "Children_1", player.List(Units::kBoards) } });
}

/// The first two of his animals wear a set.
void DressVeteran(Player& veteran)
{
    constexpr int kSet = 16300, kPartsOfAnimals = 4;
    std::map<int, std::vector<int>> pieces; // by item
    for (const Piece& piece : Gear::All(veteran)) {
        pieces[piece.itemId].push_back(piece.uid);
    }
    for (const size_t animal : { 0, 1 }) {
        std::vector<int> worn;
        for (int part = 1; part <= kPartsOfAnimals; ++part) {
            // Items 16301 to 16304; the first animal gets the first copy of each, the second the
            // second. GiveVeteranGear must therefore make at least two pieces of each for quality
            // 3, or at() throws.
            worn.push_back(pieces[kSet + part].at(animal));
        }
        veteran.Records(Units::kAnimals).at(animal).Set("equips", ServerText::Joined(worn));
    }
}

void GiveVeteranGear(Player& veteran)
{
    constexpr int kItemOffset = 16000, kParts = 8;
    constexpr int kCopies[] = { 1, 1, 2, 3, 1 }; // by quality
    for (int quality = 1; const int copies : kCopies) {
        for (int i = 0; i < copies * kParts; ++i) {
            // Quality 3 has 2 copies of 8 parts, so i runs from 0 to 15 and yields 16301 to 16308
            // twice.
            Gear::Add(veteran, kItemOffset + quality * 100 + i % kParts + 1);
        }
        ++quality;
    }
    DressVeteran(veteran);
}

/// A piece that takes another's place takes its strengthening too, and leaves it its own.
void HandOnStrength(Player& player, Piece& coming, const std::vector<int>& before)
{
    for (const int uid : before) {
        Piece& going = Gear::Get(player, uid);
        // An old piece at 12 and a new one at 3 trade levels; a new one at 15 keeps its own. A
        // piece that stays on meets itself here with equal levels, so nothing happens.
        if (going.Row().type == coming.Row().type && going.strongLevel > coming.strongLevel) {
            std::swap(going.strongLevel, coming.strongLevel);
            Gear::Push(player, going, Gear::Strengthened);
            Gear::Push(player, coming, Gear::Strengthened);
        }
    }
}

// The client sends the complete outfit of one unit, so a piece left out of it comes off. All of
// the outfit is checked before the first strength is handed on.
ActionParam WearGear(Call& call)
{
    constexpr int kBoardOffset = 50000, kLastAnimalPart = 4;
    Player& player = call.Who();
    // Boards are asked for with 50000 added: 50012 means board 12, 12 means animal 12.
    const Units::Kind kind = call.Int("typeID") < kBoardOffset ? Units::Animal : Units::Board;
    ActionParam& unit = Need(Units::Find(player, kind, call.Int("typeID") - (kind == Units::Board ? kBoardOffset : 0)));
    const std::vector<int> before = ServerText::Numbers(unit.Get<std::string>("equips"));
    const std::vector<int> after = ServerText::Numbers(call.Text("equipStr"));
    const std::set<int> worn = Gear::WornUids(player);
    std::set<int> parts;
    for (const int uid : after) {
        const int part = Gear::Get(player, uid).Row().type;
        // One piece for each part; parts up to 4 belong to animals, higher ones to boards.
        Require(parts.insert(part).second && (part <= kLastAnimalPart) == (kind == Units::Animal));
        // A piece already worn may be named only by the unit that wears it.
        Require(!worn.contains(uid) || std::ranges::count(before, uid) > 0);
    }
    for (const int uid : after) {
        HandOnStrength(player, Gear::Get(player, uid), before);
    }
    unit.Set("equips", ServerText::Joined(after));
    Units::Push(player, kind, unit);
    return {};
}

/// Nothing for a level beyond the player's or the table's.
std::optional<Rewards::Items> PriceOfStrength(const Player& player, int from, int to)
{
    IntLists costs;
    // From 3 to 5 this adds up the costs of levels 4 and 5. When the target isn't above the start,
    // the loop doesn't run and the price is empty, not nullopt.
    for (int level = from + 1; level <= to; ++level) {
        const auto row = Rules::First<TableEquipmentUpgrade>(
            [=](const DataEquipmentUpgrade& each) { return static_cast<int>(each.level) == level; });
        if (!row || level > player.Level()) {
            return std::nullopt;
        }
        costs.insert(costs.end(), row->costList.begin(), row->costList.end());
    }
    return Rewards::FromTable(costs);
}

ActionParam TellStrengthened(Call& call, const std::set<int>& uids, int levels, Gear::Change change)
{
    ActionParam::List records;
    for (const int uid : uids) {
        records.push_back(Gear::Record(Gear::Get(call.Who(), uid), change));
    }
    call.Who().Did(Deeds::kEquipmentStrengthened, levels);
    call.PushAfter(2624, { { "Children_1", records } });
    return { { "Children_1", records } };
}

ActionParam StrengthenTo(Call& call, Piece& piece, int level, Gear::Change change)
{
    const auto price = PriceOfStrength(call.Who(), piece.strongLevel, level);
    // The price alone wouldn't stop a level at or below the present one, as that comes out free.
    Require(price && level > piece.strongLevel);
    Rewards::Take(call.Who(), *price);
    // exchange returns the old level: from 5 to 8 counts 3 levels.
    const int levels = level - std::exchange(piece.strongLevel, level);
    return TellStrengthened(call, { piece.uid }, levels, change);
}

/// Always the weakest piece, for as long as he can pay.
ActionParam StrengthenAll(Call& call)
{
    Player& player = call.Who();
    // The steps are tried on a copy of the levels; pieces and purse stay as they are until the
    // whole bill is known. A uid named twice counts once.
    std::map<int, int> levels;
    for (const int uid : ServerText::Numbers(call.Text("washStr"))) {
        levels[uid] = Gear::Get(player, uid).strongLevel;
    }
    Require(!levels.empty());
    Rewards::Items bill;
    std::set<int> raised;
    int steps = 0;
    for (;; ++steps) {
        // Among equals the lowest uid is raised, since min_element takes the first and the map is
        // ordered by uid.
        auto& [uid, level] = *std::ranges::min_element(levels, {}, [](const auto& each) { return each.second; });
        std::optional<Rewards::Items> total = PriceOfStrength(player, level, level + 1);
        // When the weakest has reached the player's level, the others have as well, so the search
        // ends.
        if (!total) {
            break;
        }
        for (const auto& [item, amount] : bill) {
            (*total)[item] += amount;
        }
        // Checks the whole bill with this step in it. Only a step that can be paid replaces the
        // bill, so what is taken at the end is covered.
        if (!Rewards::Has(player, *total)) {
            break;
        }
        bill = *total;
        ++level;
        raised.insert(uid);
    }
    Require(steps > 0);
    Rewards::Take(player, bill);
    for (const auto& [uid, level] : levels) {
        Gear::Get(player, uid).strongLevel = level;
    }
    return TellStrengthened(call, raised, steps, Gear::AllStrengthened);
}

Rewards::Items PriceOfWash(int way, size_t locks)
{
    constexpr int kPaidWith[] = { Rewards::kGold, Rewards::kPaidDiamonds, Gear::kWashStone };
    constexpr int kFirstSetting = 10143;
    Require(way >= 1 && way <= std::ssize(kPaidWith));
    // Ways 1 to 3 read settings 10143 to 10145; the number of locked rolls picks the amount.
    return Rewards::FromTable({ { kPaidWith[way - 1], Rules::Setting(kFirstSetting + way - 1, locks) } });
}

void WashPiece(Call& call, Piece& piece)
{
    Player& player = call.Who();
    const std::vector<int> named = ServerText::Numbers(call.Text("washStr"));
    const std::set<int> locked(named.begin(), named.end());
    // At least one roll must stay open to the wash; a piece without rolls is refused here too.
    Require(locked.size() < piece.rolls.size());
    const Rewards::Items price = PriceOfWash(call.Int("washCostType"), locked.size());
    if (call.Int("isGuiding") == 0 || player.Total(Deeds::kEquipmentWashed) > 0) { // the lesson's wash is free
        Rewards::Take(player, price);
    }
    piece.washed.clear();
    std::vector<Gear::Roll> taken;
    // Locked rolls are gathered before any draw. With the third one locked, a new first roll would
    // otherwise be able to repeat its attribute.
    for (int place = 1; Gear::Roll & roll : piece.rolls) {
        roll.locked = locked.contains(place++);
        if (roll.locked) {
            taken.push_back(roll);
        }
    }
    for (const Gear::Roll& roll : piece.rolls) {
        if (!roll.locked) {
            taken.push_back(Gear::DrawRoll(call.realm, piece.Row(), taken));
        }
        // The offer keeps each roll's place: locked ones are copied, the rest are the draw just
        // made. The piece's own rolls stay in force until the offer is kept.
        piece.washed.push_back(roll.locked ? roll : taken.back());
    }
    player.Did(Deeds::kEquipmentWashed);
}

ActionParam ChangeGear(Call& call)
{
    const int asked = call.Int("actionType");
    // This one names its pieces in "washStr", so it is handled before "keyID" is looked up.
    if (asked == Gear::AllStrengthened) {
        return StrengthenAll(call);
    }
    Piece& piece = Gear::Get(call.Who(), call.Int("keyID"));
    switch (asked) {
    case Gear::Strengthened:
        return StrengthenTo(call, piece, piece.strongLevel + 1, Gear::Strengthened);
    case Gear::StrengthenedTo:
        return StrengthenTo(call, piece, call.Int("washStr"), Gear::StrengthenedTo);
    case Gear::Washed:
        WashPiece(call, piece);
        break;
    case Gear::WashKept:
        // Without an offer the exchange would wipe the rolls.
        Require(!piece.washed.empty());
        piece.rolls = std::exchange(piece.washed, {});
        break;
    case Gear::WashDropped:
        piece.washed.clear();
        break;
    default:
        throw Refusal();
    }
    return { { "Children_1", ActionParam::List { Gear::Record(piece, static_cast<Gear::Change>(asked)) } } };
}

/// "uid;1,0,0%uid;…"
ActionParam KeepLocks(Call& call)
{
    for (const std::string& entry : Text::Split(call.Text("lockStr"), "%", true)) {
        const std::vector<std::string> halves = Text::Split(entry, ";");
        Require(halves.size() == 2);
        Piece& piece = Gear::Get(call.Who(), NumberOr(halves[0]));
        const std::vector<int> flags = ServerText::Numbers(halves[1]);
        // Surplus flags are ignored, and rolls without a flag keep their lock.
        for (size_t i = 0; i < std::min(flags.size(), piece.rolls.size()); ++i) {
            piece.rolls[i].locked = flags[i] == 1;
        }
    }
    return {};
}

}

void AddGearAnswers(Answers& answers)
{
    // Goods of this item type become single pieces with their own uids and rolls.
    answers.goodsOfType[Gear::kItemType] = { GiveGear };
    answers.onVeteran += GiveVeteranGear;
    answers.onLogin += [](Player& player) { Gear::Gone(player).clear(); };
    answers.onTell += PushAllGear;
    answers.Add(2304, WearGear);
    answers.Add(2305, ChangeGear);
    answers.Add(2406, KeepLocks);
    answers.Accept({ 2632 });
}
