// Breaking through: like pieces become one better piece.

#include "families/GearBreakAnswers.h"
#include "standin/Rules.h"
#include "standin/items/bag/Gear.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "tables/room/ItemTables.h"
#include "util/text/ServerText.h"

namespace {

/// 0 for a piece that can't break through.
size_t CopiesNeeded(const Gear::Piece& piece)
{
    const auto state = piece.BreakState();
    return state ? static_cast<size_t>(state->costCount) : 0;
}

int StonesSpentOn(int strongLevel)
{
    int stones = 0;
    for (const DataEquipmentUpgrade& row : Rules::Rows<TableEquipmentUpgrade>()) {
        // With costs of 5, 10 and 20 stones for levels 1 to 3, a piece at level 2 has taken 15.
        // Only the first cost of a level is counted, so it has to be the whetstones.
        stones += static_cast<int>(row.level) <= strongLevel ? row.costList.at(0).at(1) : 0;
    }
    return stones;
}

/// What makes the better of two like pieces.
std::pair<int, int> Worth(const Gear::Piece& piece)
{
    int rolls = 0;
    for (const Gear::Roll& roll : piece.rolls) {
        rolls += roll.percent;
    }
    // Pairs compare by strength first and use the rolls only for a tie: {5, 120} beats {4, 300}.
    return { piece.strongLevel, rolls };
}

/// The breaks of one request.
class Breaking {
public:
    explicit Breaking(Player& player)
        : _player(player)
        , _worn(Gear::WornUids(player))
    {
    }

    /// The unworn pieces like this one, the worst first.
    std::vector<int> Spares(const Gear::Piece& kept) const
    {
        std::multimap<std::pair<int, int>, int> byWorth;
        for (const Gear::Piece& piece : Gear::All(_player)) {
            if (piece.uid != kept.uid && piece.itemId == kept.itemId && piece.breakLevel == kept.breakLevel
                && !_worn.contains(piece.uid)) {
                byWorth.emplace(Worth(piece), piece.uid);
            }
        }
        const auto uids = std::views::values(byWorth);
        return { uids.begin(), uids.end() };
    }

    /// False when there are too few spares.
    bool TryWithSpares(int uid)
    {
        const Gear::Piece& kept = Gear::Get(_player, uid);
        std::vector<int> spares = Spares(kept);
        const size_t needed = CopiesNeeded(kept);
        if (needed == 0 || spares.size() < needed) {
            return false;
        }
        // Cuts the list to its front, so the worst are used up.
        spares.resize(needed);
        Break(uid, spares);
        return true;
    }

    /// Each piece once at most, the best first. Part 0 is every part.
    void BreakAll(int part)
    {
        // A copy, because each break removes pieces from the list and would upset the loop.
        std::vector<Gear::Piece> pieces = Gear::All(_player);
        std::ranges::stable_sort(pieces, std::greater(), Worth);
        for (const Gear::Piece& piece : pieces) {
            // Consumed uids are still in the copy and are skipped first, since Get would refuse
            // them and with them the whole request.
            if (!_worn.contains(piece.uid) && std::ranges::count(_consumed, piece.uid) == 0
                && (part == 0 || piece.Row().type == part) && TryWithSpares(piece.uid)) {
                _worn.insert(piece.uid); // it is no spare for the next
            }
        }
    }

    void Break(int uid, const std::vector<int>& costs)
    {
        constexpr int kNextQuality = 100; // between item ids
        int strongest = Gear::Get(_player, uid).strongLevel;
        for (const int cost : costs) {
            const int level = Gear::Get(_player, cost).strongLevel;
            // Two strengths meet, the higher survives and the lower is paid back. Kept at 3 with
            // costs at 5 and 2: level 3 is refunded, then level 2, and the piece ends at 5.
            _stones += StonesSpentOn(std::min(level, strongest));
            strongest = std::max(level, strongest);
            Gear::Remove(_player, cost);
            _consumed.push_back(cost);
        }
        // Fetched only now, as the removals above shift the pieces and would spoil an earlier
        // reference.
        Gear::Piece& kept = Gear::Get(_player, uid);
        kept.strongLevel = strongest;
        ++kept.breakLevel;
        // Past the last break level of its quality the piece becomes the item 100 ids higher and
        // starts again at 0, as 16308 becomes 16408.
        if (!kept.BreakState()) {
            kept.itemId += kNextQuality;
            kept.breakLevel = 0;
        }
        Gear::Push(_player, kept, Gear::Broken);
        _kept.push_back(uid);
    }

    ActionParam Finish(int kind)
    {
        // Nothing broken means a refusal. Otherwise the stones of all breaks are paid in one sum,
        // and "uid" names the last piece kept.
        Require(!_kept.empty());
        Rewards::Give(_player, { { Gear::kWhetstone, _stones } });
        return { { "uid", _kept.back() }, { "costUids", ServerText::Joined(_consumed) }, { "stones", _stones },
            { "kind", kind }, { "announceUids", ServerText::Joined(_kept) } };
    }

private:
    Player& _player;
    std::set<int> _worn;
    std::vector<int> _kept, _consumed;
    int _stones = 0;
};

void BreakChosen(Call& call, Breaking& breaking)
{
    const std::vector<int> kept = ServerText::Numbers(call.Text("breakUidList"), ';');
    const IntLists costs = ServerText::Entries(call.Text("costUidList"), 1);
    Require(kept.size() == costs.size());
    // Holds kept pieces and costs alike, so no piece can be both or pay twice. That also keeps the
    // spares found here valid while the breaks run one after another in the second loop.
    std::set<int> named;
    for (size_t i = 0; i < kept.size(); ++i) {
        const Gear::Piece& piece = Gear::Get(call.Who(), kept[i]);
        const std::vector<int> spares = breaking.Spares(piece);
        Require(named.insert(piece.uid).second && costs[i].size() == CopiesNeeded(piece));
        for (const int cost : costs[i]) {
            Require(named.insert(cost).second && std::ranges::count(spares, cost) > 0);
        }
    }
    for (size_t i = 0; i < kept.size(); ++i) {
        breaking.Break(kept[i], costs[i]);
    }
}

ActionParam BreakInBag(Call& call)
{
    enum Kind { Chosen = 1, OnePart, AllParts };
    Breaking breaking(call.Who());
    const int kind = call.Int("typeId");
    if (kind == Chosen) {
        BreakChosen(call, breaking);
    } else {
        // "breakUidList" is a part number here; 0 is refused because BreakAll takes it for every
        // part.
        Require(kind == AllParts || (kind == OnePart && call.Int("breakUidList") > 0));
        breaking.BreakAll(kind == OnePart ? call.Int("breakUidList") : 0);
    }
    return breaking.Finish(kind);
}

ActionParam BreakWornPiece(Call& call)
{
    Breaking breaking(call.Who());
    // Spares leaves out worn pieces, so only what lies in the bag is used up.
    Require(breaking.TryWithSpares(call.Int("equipUid")));
    return breaking.Finish(0);
}

}

void AddGearBreakAnswers(Answers& answers)
{
    answers.Add(2621, BreakWornPiece);
    answers.Add(2685, BreakInBag);
}
