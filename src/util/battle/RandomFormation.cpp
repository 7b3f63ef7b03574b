/*
 * Makes up a random formation and returns it as JSON. The sign of `power` decides where units come
 * from: below zero from what the player has, or from the practice pool for kPractice, and
 * otherwise from the table rows whose group the power reaches. Drawing picks types by weight,
 * first the animals and then the boards; ReplaceRepeated clears repeated animals, and MakeUnit
 * gives each type a level and a place. Formations for a negative power are also sent to the
 * server.
 */
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PracticeRecords.h"
#include "net/requests/MatchingRequests.h"
#include "settings/Animals.h"
#include "settings/GameDefines.h"
#include "settings/UnitSettings.h"
#include "tables/battle/AIBuildTables.h"
#include "tables/room/HeroTables.h"
#include "tables/room/UnitTables.h"
#include "util/Random.h"
#include "util/room/FormationJson.h"
#include "util/room/FormationRules.h"

#include <algorithm>
#include <numeric>

namespace {

using Rows = std::vector<const DataRandFromation*>;
using Pool = std::vector<Ptr<pratice_animal_board_entity>>;

// A value of `power` that stands for practice. Other negative values draw from the player's own
// units.
constexpr int kPractice = -2;
// This and the next are values of the table's `type` column, which keeps animals and boards apart.
constexpr int kAnimalRows = 2;
constexpr int kBoardRows = 3;
constexpr uint32_t kDefaultBoard = 26; // row
constexpr int kAnimals = 6;
constexpr int kBoards = 5;

template <class List, class Value> bool Has(const List& list, const Value& value)
{
    return std::find(list.begin(), list.end(), value) != list.end();
}
// For a pool and an int this fits as well as the template above, and a plain function then wins,
// so pools are searched by type and not by pointer.
bool Has(const Pool& pool, int typeId)
{
    return std::any_of(pool.begin(), pool.end(), [=](const auto& unit) { return unit->typeID == typeId; });
}

/// The types of the practice boards, by whom they belong to.
struct PracticeBoards {
    // A shared type is listed once per entry, so usually twice. With board 7 held by both sides
    // and 8 by the player alone, `shared` is 7, 7, `own` is 8 and `opponent` is empty.
    std::vector<int> shared, own, opponent;

    explicit PracticeBoards(const Pool& pool)
    {
        for (const auto& board : pool) {
            const bool isShared = std::any_of(pool.begin(), pool.end(), [&](const auto& other) {
                return other->typeID == board->typeID && other->belonedUserID != board->belonedUserID;
            });
            const bool isOwn = board->belonedUserID == PlayerProfile::Instance().ID;
            (isShared ? shared : isOwn ? own : opponent).push_back(board->typeID);
        }
    }
};

/// Draws the units of one random formation.
class Drawing {
public:
    explicit Drawing(int power)
        : _power(power)
    {
    }

    // Draws from three groups, so that each is represented, then turns some animals into heroes.
    // The result may still hold repeats.
    std::vector<int> Animals() const
    {
        const PlayerUnits& player = PlayerUnits::Instance();
        const Rows rows = Candidates(kAnimalRows, [&](int typeId) {
            return _power == kPractice ? Has(player._actorListPriticeMode, typeId)
                                       : player._newActorDic.Contains(typeId);
        });
        std::map<int, Rows> groups;
        for (const DataRandFromation* row : rows) {
            groups[row->aim_type].push_back(row);
        }
        std::vector<int> types;
        // Shares are dealt for exactly three groups. With more or fewer, the types are picked
        // without weights from a fixed range, and the steps for heroes and shuffling are left out.
        if (groups.size() != 3) {
            std::generate_n(std::back_inserter(types), kAnimals,
                [] { return Util::RandomRange(Animals::Type(Species::Sheep), Animals::Type(Species::Hamster)); });
            return types;
        }
        // The upper bound of RandomRange is exclusive, so `first` is 1 to 4 and each group gets at
        // least one animal. If `first` is 4, `second` can only be 1, which leaves 1 for the third.
        const int first = Util::RandomRange(1, 5);
        const int second = Util::RandomRange(1, kAnimals - first);
        const int counts[] = { first, second, kAnimals - first - second };
        auto count = std::begin(counts);
        for (const auto& [group, candidates] : groups) {
            Draw(candidates, *count++, types);
        }
        // Changes the list while searching it, so a hero made earlier in the loop is seen. Of two
        // equal animals at most one becomes the hero and the other stays plain, and the two then
        // no longer count as repeated.
        for (int& typeId : types) {
            const int hero = typeId + kHeroOffset;
            if (!Has(types, hero) && MayBeHero(typeId)) {
                typeId = hero;
            }
        }
        // Draw leaves the animals sorted by group, and the index later decides the place on the
        // field.
        Util::Shuffle(1, types);
        return types;
    }

    std::vector<int> Boards() const
    {
        const PlayerUnits& player = PlayerUnits::Instance();
        // Outside practice this is built from an empty pool, so its three lists are empty and the
        // exchange below doesn't happen.
        const PracticeBoards practice(_power == kPractice ? player._boardListPriticeMode : Pool());
        Rows rows = Candidates(kBoardRows, [&](int typeId) {
            return _power == kPractice ? Has(practice.shared, typeId) : player._newBoardDic.Contains(typeId);
        });
        if (const auto fallback = TableRandFromation::Instance().GetData(kDefaultBoard); rows.empty() && fallback) {
            rows.push_back(fallback.Get());
        }
        std::vector<int> types;
        Draw(rows, kBoards, types);
        // In practice the draw covers only boards that both sides have. One of them then gives way
        // to a board that only one side has, the opponent's if there is any.
        const std::vector<int>& exclusive = practice.opponent.empty() ? practice.own : practice.opponent;
        if (!exclusive.empty() && !types.empty()) {
            types[OneOf(types)] = exclusive[OneOf(exclusive)];
        }
        Util::Shuffle(1, types);
        return types;
    }

private:
    // The list must not be empty; the caller checks that for both of its lists.
    static size_t OneOf(const std::vector<int>& list)
    {
        return static_cast<size_t>(Util::RandomRange(0, static_cast<int>(list.size())));
    }
    int Weight(const DataRandFromation& row) const { return _power < 0 ? row.rate : row.rate_ai; }

    // Below zero a row counts if the plain unit or its hero is available, so an animal owned only
    // as a hero can still be drawn. From zero on, power 3 admits groups up to 3.
    template <class Available> Rows Candidates(int type, Available available) const
    {
        return TableRandFromation::Instance().Where([&](const DataRandFromation& row) {
            return row.type == type
                && (_power < 0 ? available(row.item_id) || available(row.item_id + kHeroOffset) : row.group <= _power);
        });
    }

    // Draws with replacement, so a row can come up several times. If no row is hit, nothing is
    // added and `types` ends up shorter than `count`.
    void Draw(const Rows& rows, int count, std::vector<int>& types) const
    {
        const int sum = std::accumulate(rows.begin(), rows.end(), 0,
            [&](int weight, const DataRandFromation* row) { return weight + Weight(*row); });
        for (int i = 0; i < count; ++i) {
            int draw = Util::RandomRange(0, sum);
            // Takes off weight after weight until the number falls below zero. With weights 5, 3
            // and 2, a draw of 6 becomes 1 and then -2, which picks the second row.
            const auto drawn = std::find_if(
                rows.begin(), rows.end(), [&](const DataRandFromation* row) { return (draw -= Weight(*row)) < 0; });
            if (drawn != rows.end()) {
                types.push_back((*drawn)->item_id);
            }
        }
    }

    bool MayBeHero(int typeId) const
    {
        if (_power < 0) {
            return PlayerUnits::Instance()._newActorDic.Contains(typeId + kHeroOffset);
        }
        // A rate of 0.25 gives 25000, which beats a quarter of the numbers from 0 to 99999; a rate
        // of 1 beats them all. Without a row there is no hero.
        constexpr int kCertain = 100000;
        const auto chance = TableHeroRate::Instance().GetData(static_cast<uint32_t>(typeId));
        return chance && chance->rate * kCertain > static_cast<float>(Util::RandomRange(0, kCertain));
    }

    int _power;
};

/// The better the unit, the lower.
int DrawnLevel(int typeId, int quality)
{
    const int lowest = typeId < GameDefines::_infiniteID ? 3 : 4; // a hero's quality begins higher
    // For a plain unit quality 3 or less gives level 7, 4 gives 4, and 5 or more gives 1.
    return std::max(1, 7 - 3 * std::max(0, quality - lowest));
}

// A type without a row counts as quality 0 and so gets level 7.
template <class Table, class Unit> Ptr<Unit> MakeUnit(const Table& table, int typeId, int place)
{
    const auto row = table.GetData(static_cast<uint32_t>(typeId));
    auto unit = MakePtr<Unit>();
    unit->typeId = typeId;
    unit->level = DrawnLevel(typeId, row ? row->quality : 0);
    unit->posId = place;
    return unit;
}

/// No animal stands in a formation twice: another of the practice pool takes its place, or none.
void ReplaceRepeated(std::vector<int>& types, const Pool& pool)
{
    // Moves only forward: whatever it has passed is already in `types`, and a type stays there
    // because its first occurrence is never replaced.
    auto next = pool.begin();
    for (size_t i = 1; i < types.size(); ++i) {
        const auto here = types.begin() + static_cast<ptrdiff_t>(i);
        // Looks only at earlier places, so the first of equal animals stays. From 5, 7, 5 and a
        // pool of 7, 9 comes 5, 7, 9; with an empty pool the last becomes 0.
        if (std::find(types.begin(), here, *here) == here) {
            continue;
        }
        next = std::find_if(next, pool.end(), [&](const auto& unit) { return !Has(types, unit->typeID); });
        *here = next == pool.end() ? 0 : (*next++)->typeID;
    }
}

}

std::string Util::RandomAIFormation(int power)
{
    const Drawing drawing(power);
    std::vector<int> animals = drawing.Animals();
    // Outside practice the pool is empty, so each repeated animal turns into 0.
    ReplaceRepeated(animals, power == kPractice ? PlayerUnits::Instance()._actorListPriticeMode : Pool());
    const std::vector<int> boards = drawing.Boards();

    FormationData formation;
    formation.formationID = RandomRange(1, 4);
    for (size_t i = 0; i < animals.size(); ++i) {
        const int place = GameDefines::AnimalFormationPosArr[i];
        formation.actorsDic[place] = MakeUnit<TableAnimals, NewActorData>(TableAnimals::Instance(), animals[i], place);
    }
    for (size_t i = 0; i < boards.size(); ++i) {
        const int place = GameDefines::BoardFormationPosArr[i];
        formation.boardsDic[place] = MakeUnit<TableBoards, NewBoardData>(TableBoards::Instance(), boards[i], place);
    }
    std::string text = GetFormationToJson(formation);
    // The second argument tells the server which kind was drawn, 2 for practice and 1 for the
    // player's own units.
    if (power < 0) {
        NetManager::ChangeRandomFormation(text, power == kPractice ? 2 : 1);
    }
    return text;
}
