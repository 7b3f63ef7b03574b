/*
 * Keeps each player's pieces of equipment and answers what they are worth, who wears them and how
 * the client sees them. The pieces lie in a vector in the player's state; Get and Add hand out
 * references into it, which a later Add or Remove can invalidate. What a piece is made of comes
 * from the tables by way of Row and BreakState. Add and Remove send no record of the piece; that
 * is left to the caller, with Record or Push.
 */
#include "standin/items/bag/Gear.h"

#include "standin/Rules.h"
#include "standin/room/Units.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "tables/room/ItemTables.h"
#include "util/text/ServerText.h"

namespace {

struct OwnedGear {
    static constexpr auto kSavedAs = "gear";
    void Keep(Keeper& keep) { keep(pieces); }
    std::vector<Gear::Piece> pieces;
    std::vector<int> gone; // not saved: no client outlives the server's session
};

// Each roll becomes attribute, share and place, counted from 1: attribute 7 at 55 percent in front
// gives "7,0.55,1;".
std::string RollsText(const std::vector<Gear::Roll>& rolls)
{
    std::string text;
    for (int place = 1; const Gear::Roll& roll : rolls) {
        text += Format("{0},{1},{2};", roll.attribute, static_cast<float>(roll.percent) / 100, place++);
    }
    return text;
}

float MainValue(const Gear::Piece& piece)
{
    const float strength = Need(Rules::Find<TableEquipmentUpgrade>(piece.strongLevel)).value;
    // With a rarity of 2, a base of 100 and 30 from strengthening this gives 2 * (30 + 100) = 260.
    return Need(piece.BreakState()).valueRarity * (strength + static_cast<float>(piece.Row().main_Base.at(1)));
}

}

const DataEquipment& Gear::Piece::Row() const
{
    // Two steps: the piece names an item, and that item's own itemId is the equipId of the
    // equipment row.
    const int id = Need(Rules::Find<TableItem>(itemId)).itemId;
    return Need(Rules::First<TableEquipment>([=](const auto& row) { return static_cast<int>(row.equipId) == id; }));
}

Maybe<const DataEquipBreak> Gear::Piece::BreakState() const
{
    return Rules::First<TableEquipBreak>([this, quality = Row().quality](const DataEquipBreak& row) {
        return row.quality == quality && row.breakLevel == breakLevel;
    });
}

std::vector<Gear::Piece>& Gear::All(Player& player) { return player.State<OwnedGear>().pieces; }
const std::vector<Gear::Piece>& Gear::All(const Player& player) { return player.State<OwnedGear>().pieces; }

std::vector<int>& Gear::Gone(Player& player) { return player.State<OwnedGear>().gone; }

Gear::Piece& Gear::Get(Player& player, int uid)
{
    const auto found = std::ranges::find(All(player), uid, &Piece::uid);
    Require(found != All(player).end());
    return *found;
}

Gear::Piece& Gear::Add(Player& player, int itemId)
{
    constexpr size_t kGemSlots = 4;
    Piece piece;
    piece.uid = Rewards::NextUid(player);
    piece.itemId = itemId;
    piece.gems.resize(kGemSlots);
    const DataEquipment& row = piece.Row();
    for (int i = 0; i < row.extra_Num; ++i) {
        // Each draw sees the rolls before it, so no attribute comes twice on a piece.
        piece.rolls.push_back(DrawRoll(player.realm, row, piece.rolls));
    }
    return All(player).emplace_back(std::move(piece));
}

// Doesn't touch the units' "equips", so callers must rule out worn pieces first; otherwise a unit
// would go on naming a uid that Get refuses.
void Gear::Remove(Player& player, int uid)
{
    // A copy, because the erase destroys the piece these gems belong to.
    const std::vector<int> gems = Get(player, uid).gems;
    std::erase_if(All(player), [=](const Piece& piece) { return piece.uid == uid; });
    Gone(player).push_back(uid);
    for (const int gem : gems) {
        if (gem != 0) {
            Rewards::Stacked().change(player, Need(Rules::Find<TableItem>(GemItem(gem))), 1);
        }
    }
}

Gear::Roll Gear::DrawRoll(Realm& realm, const DataEquipment& row, const std::vector<Roll>& beside)
{
    constexpr int kWorst = 10, kBest = 100;
    std::vector<int> free;
    for (const Ints& choice : row.other_Value) {
        const bool given = (!row.main_Base.empty() && row.main_Base[0] == choice.at(0))
            || std::ranges::count(beside, choice[0], &Roll::attribute) > 0;
        if (!given) {
            free.push_back(choice[0]);
        }
    }
    // Without a free attribute the upper bound of the draw would be -1.
    Require(!free.empty());
    const int place = realm.Draw(0, static_cast<int>(free.size()) - 1);
    return { .attribute = free[static_cast<size_t>(place)], .percent = realm.Draw(kWorst, kBest) };
}

std::set<int> Gear::WornUids(const Player& player)
{
    std::set<int> worn;
    for (const std::string_view list : { Units::kAnimals, Units::kBoards }) {
        for (const ActionParam& unit : player.List(list)) {
            const std::vector<int> uids = ServerText::Numbers(unit.Get<std::string>("equips"));
            worn.insert(uids.begin(), uids.end());
        }
    }
    return worn;
}

float Gear::WornByTeam(Player& player)
{
    constexpr int kPartsOfUnit = 4;
    float sum = 0;
    int parts = 0;
    for (const Units::Kind kind : { Units::Animal, Units::Board }) {
        for (const Units::Hung& hung : Units::InFormation(player, kind)) {
            // Every unit in formation counts four parts, dressed or not: two units whose pieces
            // add up to 800 give 800 / 8 = 100.
            parts += kPartsOfUnit;
            const Maybe<ActionParam> unit = Units::FindInEitherForm(player, kind, hung.type);
            for (const int uid : ServerText::Numbers(unit ? unit->Get<std::string>("equips") : "")) {
                sum += MainValue(Get(player, uid));
            }
        }
    }
    // An empty formation gives 0 instead of dividing by 0.
    return sum / static_cast<float>(std::max(parts, 1));
}

int Gear::GemItem(int gemId)
{
    // Slots hold an item row's itemId; this goes back to the row's id, by which items are found,
    // looking at gems alone.
    const auto isGem = [=](const DataItem& item) { return item.itemtype == kGemType && item.itemId == gemId; };
    return static_cast<int>(Need(Rules::First<TableItem>(isGem)).id);
}

ActionParam Gear::Record(const Piece& piece, Change change)
{
    std::vector<int> locks;
    std::ranges::transform(piece.rolls, std::back_inserter(locks), &Roll::locked);
    // The record always carries the whole piece; attrType says which change it is meant for.
    return { { "uid", piece.uid }, { "itemId", piece.itemId }, { "strongLevel", piece.strongLevel },
        { "breakLevel", piece.breakLevel }, { "attrType", static_cast<int>(change) },
        { "base", RollsText(piece.rolls) }, { "wash", RollsText(piece.washed) }, { "locks", ServerText::Joined(locks) },
        { "gems", ServerText::Joined(piece.gems) } };
}

void Gear::Push(const Player& player, const Piece& piece, Change change)
{
    player.Push(2305, { { "Children_1", ActionParam::List { Record(piece, change) } } });
}
