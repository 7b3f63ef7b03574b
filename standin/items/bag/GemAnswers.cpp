// Inlaying and compounding gems, and the blessings that help with it.

#include "families/GemAnswers.h"
#include "standin/Rules.h"
#include "standin/items/bag/Gear.h"
#include "tables/ClientConfigTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "util/text/ServerText.h"

namespace {

// Answers requests to set gems into gear, to compound two equal gems into one of the next grade,
// and to buy, open or close blessings. The blessings are saved state that two answers share:
// ChangeBlessing decides which kind is open, and CompoundGems spends it attempt by attempt. Both
// end by telling the client the new state through PushBlessings. Gems live either as items in the
// bag or as ids in a piece's slots, and a change to one side has to be matched on the other.
constexpr int kBlessingKinds = 3;

struct GemBlessings {
    static constexpr auto kSavedAs = "gemBlessings";
    void Keep(Keeper& keep) { keep(uses, open); }
    std::map<int, int> uses; // by kind
    // The kind that is open, 0 for none, so at most one helps at a time. An open kind has uses
    // left: opening requires them, and spending the last one closes it.
    int open = 0;
};

/// The parts of a setting, between its semicolons.
std::vector<std::string> GemSetting(int id) { return Text::Split(Need(Rules::Find<TableClientConfig>(id)).value, ";"); }

struct BlessingTerms {
    explicit BlessingTerms(int kind)
    {
        constexpr int kFirstSetting = 20016;
        // Each kind has a setting of its own: kind 1 reads 20016, kind 3 reads 20018.
        const std::vector<std::string> parts = GemSetting(kFirstSetting + kind - 1);
        grades = ServerText::Numbers(parts.at(0));
        bonus = NumberOr<double>(parts.at(1));
        uses = NumberOr(parts.at(2));
        price = ServerText::Numbers(parts.at(3));
    }
    Ints grades, price;
    double bonus = 0;
    int uses = 0;
};

void PushBlessings(Player& player)
{
    GemBlessings& blessings = player.State<GemBlessings>();
    std::vector<std::string> entries;
    for (int kind = 1; kind <= kBlessingKinds; ++kind) {
        entries.push_back(ServerText::Joined(std::vector<int> { blessings.uses[kind], blessings.open == kind }));
    }
    player.Push(2439, { { "wishes", Text::Join(entries, ";") } });
}

ActionParam ChangeBlessing(Call& call)
{
    enum Wish { Buy = 1, Open, Close };
    Player& player = call.Who();
    GemBlessings& blessings = player.State<GemBlessings>();
    const int kind = call.Int("wishType"), wish = call.Int("subType");
    Require(kind >= 1 && kind <= kBlessingKinds && wish >= Buy && wish <= Close);
    // Buying needs the kind to be used up, the other wishes need uses left. With 5 left, Buy gives
    // true != true and is refused, while Open gives true != false and passes.
    Require((blessings.uses[kind] > 0) != (wish == Buy));
    if (wish == Buy) {
        const BlessingTerms terms(kind);
        Rewards::Take(player, Rewards::FromTable({ terms.price }));
        blessings.uses[kind] = terms.uses;
    } else if (wish == Open || blessings.open == kind) {
        blessings.open = wish == Open ? kind : 0;
    }
    PushBlessings(player);
    return {};
}

// Looks the grade up among entries of the form "grade,chance". A grade that isn't listed gets 1,
// which is certain success.
double ChanceOfGrade(int grade)
{
    constexpr int kOdds = 20015;
    for (const std::string& entry : GemSetting(kOdds)) {
        if (const auto pair = Text::Split(entry, ","); NumberOr(pair.at(0)) == grade) {
            return NumberOr<double>(pair.at(1));
        }
    }
    return 1;
}

/// One attempt; it uses up a blessing that helps.
bool CompoundSucceeds(Player& player, int grade)
{
    double chance = ChanceOfGrade(grade);
    if (GemBlessings& blessings = player.State<GemBlessings>(); blessings.open != 0) {
        // A blessing that doesn't list this grade is neither added nor spent. One that does loses
        // a use whatever the draw brings.
        if (const BlessingTerms terms(blessings.open); std::ranges::count(terms.grades, grade) > 0) {
            chance += terms.bonus;
            if (--blessings.uses[blessings.open] == 0) {
                blessings.open = 0;
            }
        }
    }
    // The rounding matters: 0.29 * 100 comes out a little under 29 in floating point, and a draw
    // of 29 would then fail.
    return player.realm.Draw(1, 100) <= std::round(chance * 100);
}

/// A failure costs one of the two gems. One that is inlaid stays, and takes the first success.
ActionParam CompoundGems(Call& call)
{
    constexpr int kAll = 1;
    Player& player = call.Who();
    const DataItem& item = Need(Rules::Find<TableItem>(call.Int("itemId")));
    Require(item.itemtype == Gear::kGemType);
    const DataGemProperty& gem = Need(Rules::Find<TableGemProperty>(item.itemId));
    const DataGemProperty& next = Need(Rules::First<TableGemProperty>(
        [&](const auto& row) { return row.property_type == gem.property_type && row.grade == gem.grade + 1; }));
    Gear::Piece* const piece = call.Int("equipUId") != 0 ? &Gear::Get(player, call.Int("equipUId")) : nullptr;
    Require(!piece || std::ranges::count(piece->gems, item.itemId) > 0);

    // The bag counts gems by item id, while a piece's slots hold ids of TableGemProperty. That is
    // why item.id is used here and item.itemId when the slots are searched.
    const int itemId = static_cast<int>(item.id), nextId = Gear::GemItem(static_cast<int>(next.id));
    const auto owned = static_cast<int>(Rewards::Count(player, itemId));
    bool inlaid = piece != nullptr;
    int left = owned, made = 0, successes = 0, failures = 0;
    Require(left + inlaid >= 2);
    // The reference sees CompoundSucceeds close the blessing, while the copy below keeps what was
    // open at the start. The loop ends once they differ.
    const int& blessing = player.State<GemBlessings>().open;
    const int opened = blessing;
    do {
        // Each attempt costs one gem of the bag, and a success without an inlaid gem costs a
        // second. From 5, success, failure, success leaves 3, 2, 0 and makes 2. The inlaid gem
        // isn't part of left, so left is at least 1 here.
        --left;
        if (!CompoundSucceeds(player, next.grade)) {
            ++failures;
        } else if (++successes; std::exchange(inlaid, false)) {
            *std::ranges::find(piece->gems, item.itemId) = static_cast<int>(next.id);
            Gear::Push(player, *piece, Gear::Gems);
        } else {
            --left;
            ++made;
        }
    } while (call.Int("makeType") == kAll && left + inlaid >= 2 && blessing == opened); // never at worse odds

    Rewards::Take(player, { { itemId, owned - left } });
    Rewards::Give(player, { { nextId, made } });
    PushBlessings(player);
    return { { "succeedNum", successes }, { "failNum", failures }, { "itemId", successes > 0 ? nextId : itemId } };
}

/// Moving a gem is neither a gain nor a loss.
void MoveGemToBag(Player& player, int gem, int amount)
{
    if (gem != 0) {
        Rewards::Stacked().change(player, Need(Rules::Find<TableItem>(Gear::GemItem(gem))), amount);
    }
}

ActionParam SetGemInSlot(Call& call)
{
    enum Way { Inlay = 1, TakeOut, Replace };
    constexpr int kSlotLevels = 20023, kLastAnimalPart = 4, kBoardGem = 1, kAnimalGem = 2;
    Player& player = call.Who();
    Gear::Piece& piece = Gear::Get(player, call.Int("equipUid"));
    const auto slot = static_cast<size_t>(call.Int("index"));
    const int way = call.Int("wearType");
    // A gem id of 0 is an empty slot. Inlay goes from 0 to the first gem, TakeOut from the first
    // gem to 0, Replace from the first to the second.
    const int going = way == Inlay ? 0 : call.Int("firstGemId");
    const int coming = way == TakeOut ? 0 : call.Int(way == Inlay ? "firstGemId" : "secondGemId");
    // A negative index turns into a huge slot and fails the size check, which must stand before
    // the slot is read.
    Require(way >= Inlay && way <= Replace && slot < piece.gems.size() && piece.gems[slot] == going);
    if (coming != 0) {
        const int kind = piece.Row().type <= kLastAnimalPart ? kAnimalGem : kBoardGem;
        Require(Need(Rules::Find<TableGemProperty>(coming)).kind == kind);
        Require(piece.strongLevel >= Rules::Setting(kSlotLevels, slot));
        Require(Rewards::Count(player, Gear::GemItem(coming)) > 0);
    }
    MoveGemToBag(player, coming, -1);
    MoveGemToBag(player, going, 1);
    piece.gems[slot] = coming;
    Gear::Push(player, piece, Gear::Gems);
    return {};
}

ActionParam HandGemsOn(Call& call)
{
    Gear::Piece& from = Gear::Get(call.Who(), call.Int("equipUid"));
    Gear::Piece& to = Gear::Get(call.Who(), call.Int("replaceEquipUid"));
    Require(from.Row().type == to.Row().type);
    // A swap, so the gems of the second piece land in the first instead of being lost.
    std::swap(from.gems, to.gems);
    Gear::Push(call.Who(), from, Gear::Gems);
    Gear::Push(call.Who(), to, Gear::Gems);
    return {};
}

}

void AddGemAnswers(Answers& answers)
{
    answers.onTell += PushBlessings;
    answers.Add(2437, SetGemInSlot);
    answers.Add(2438, CompoundGems);
    answers.Add(2440, ChangeBlessing);
    answers.Add(2479, HandGemsOn);
}
