/*
 * Reads and changes the selected plan, and writes down as text which equipment has to move when
 * units come and go. Put and Swap alter the plan in memory and send nothing. Exchange and Switch
 * alter nothing and only build the texts, so a caller can have the equipment moved first and
 * change the plan afterwards. Animals and boards lie in two dictionaries keyed by place, and the
 * templates serve both.
 */
#include "screens/room/formation/RoomPlan.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerUnits.h"
#include "net/requests/Request.h"

#include <set>

namespace {

template <class Unit> using Places = Dict<int, Ptr<Unit>>;
template <class Unit> constexpr bool kIsAnimal = std::is_same_v<Unit, NewActorData>;

template <class Unit> RoomUnit UnitAt(const Ptr<Unit>& record) { return RoomUnit { record->typeId, kIsAnimal<Unit> }; }

/// A plan keeps a record of its own for each place: one unit may stand elsewhere in each plan.
template <class Unit> Ptr<Unit> Placed(const Unit& unit, int place)
{
    Ptr<Unit> placed = MakePtr<Unit>(unit);
    placed->posId = place;
    return placed;
}

template <class Unit> void SwapPlaces(Places<Unit>& places, int from, int to)
{
    // Both are read before anything is written, as the first write replaces what stands at `from`.
    // With unit 7 on place 1 and unit 9 on place 2, a swap leaves 9 on 1 and 7 on 2. If place 2 is
    // empty, place 1 becomes empty.
    const Ptr<Unit> moved = places.Get(from), displaced = places.Get(to);
    // Swap tries both dictionaries with the same places; one that has nothing at `from` stays
    // untouched.
    if (!moved) {
        return;
    }
    if (displaced) {
        places.Set(from, Placed(*displaced, from));
    } else {
        places.Remove(from);
    }
    places.Set(to, Placed(*moved, to));
}

// Empty both for a unit that wears nothing and for one that isn't owned.
std::vector<int> WornUids(const RoomUnit& unit)
{
    std::vector<int> uids;
    if (const Ptr<NewUnitData> owned = unit.Current().Owned()) {
        for (const Ptr<GoodData>& piece : *owned->equipList) {
            uids.push_back(piece->uid);
        }
    }
    return uids;
}

// Units that wear nothing are left out, since there is nothing to take off them.
template <class Unit> std::string WearersOf(const Places<Unit>& places)
{
    std::vector<int> types;
    for (const auto& [place, unit] : places) {
        if (!UnitAt(unit).IsPlainBoard() && !WornUids(UnitAt(unit)).empty()) {
            types.push_back(unit->typeId);
        }
    }
    return Joined(types, ",");
}

/// For each of a unit's parts the first piece of the bag that isn't given yet and whose wearer, if any, is undressed.
std::vector<int> PickFromBag(bool isAnimal, const std::set<int>& undressed, std::set<int>& given)
{
    constexpr int kParts = 4;
    // Animals have the parts 1 to 4 and boards 5 to 8. A good without a uid counts as part 0,
    // which lies outside both ranges.
    const int firstPart = isAnimal ? 1 : kParts + 1;
    std::set<int> filled;
    std::vector<int> uids;
    for (const Ptr<GoodData>& good : PlayerBag::Instance().goodList) {
        const int part = good->uid > 0 ? good->part() : 0;
        const bool free = undressed.contains(good->unitTypeId) && !given.contains(good->uid);
        // The insert has to stay last, because it marks the part as filled. Placed earlier, a
        // piece that isn't free would block the part for a later one that is.
        if (part >= firstPart && part < firstPart + kParts && free && filled.insert(part).second) {
            uids.push_back(good->uid);
            // Shared by all units of one switch, so the next one can't be promised the same piece.
            given.insert(good->uid);
        }
    }
    return uids;
}

template <class Unit> std::string NewWearers(const Places<Unit>& from, const Places<Unit>& to)
{
    // The 0 stands for pieces that nobody wears. With the units of both plans added, the bag
    // search may take from these but leaves alone what units outside both plans wear.
    std::set<int> undressed { 0 }, given;
    for (const auto& [place, unit] : from) {
        undressed.insert(UnitAt(unit).Current().typeId);
        // What passes on with a place is reserved before any unit picks from the bag. Otherwise a
        // unit on a new place, handled earlier in the loop below, could take a piece that an heir
        // is about to get.
        if (const Ptr<Unit> heir = to.Get(place); heir && !UnitAt(heir).IsPlainBoard()) {
            std::ranges::copy(WornUids(UnitAt(unit)), std::inserter(given, given.end()));
        }
    }
    for (const auto& [place, unit] : to) {
        undressed.insert(UnitAt(unit).Current().typeId);
    }
    std::string text;
    for (const auto& [place, unit] : to) {
        if (!UnitAt(unit).IsPlainBoard()) {
            const Ptr<Unit> former = from.Get(place);
            const std::vector<int> uids
                = former ? WornUids(UnitAt(former)) : PickFromBag(kIsAnimal<Unit>, undressed, given);
            // A unit 12 that gets the pieces 31 and 32 adds "12;31,32&". One that gets nothing is
            // still named, as "12;&".
            text += Format("{0};{1}&", UnitAt(unit).Current().typeId, Joined(uids, ","));
        }
    }
    return text;
}

}

std::vector<RoomUnit> RoomPlan::Units()
{
    const Ptr<FormationData> plan = PlayerUnits::Instance().GetCurrentPlayerFormation();
    std::vector<RoomUnit> units;
    for (const auto& [place, animal] : plan->actorsDic) {
        units.push_back(UnitAt(animal));
    }
    for (const auto& [place, board] : plan->boardsDic) {
        units.push_back(UnitAt(board));
    }
    std::erase_if(units, [](const RoomUnit& unit) { return unit.IsPlainBoard(); });
    return units;
}

void RoomPlan::Put(const RoomUnit& unit, int place)
{
    PlayerUnits& player = PlayerUnits::Instance();
    FormationData& plan = *player.GetCurrentPlayerFormation();
    // An unowned unit has no record to copy, so the plan stays as it is. Otherwise the copy
    // replaces whoever stood on the place.
    if (!unit.Owned()) {
        return;
    }
    if (unit.isAnimal) {
        plan.actorsDic.Set(place, Placed(*player._newActorDic.Get(unit.typeId), place));
    } else {
        plan.boardsDic.Set(place, Placed(*player._newBoardDic.Get(unit.typeId), place));
    }
}

void RoomPlan::Swap(int from, int to)
{
    FormationData& plan = *PlayerUnits::Instance().GetCurrentPlayerFormation();
    SwapPlaces(plan.actorsDic, from, to);
    SwapPlaces(plan.boardsDic, from, to);
}

RoomPlan::HandOver RoomPlan::Exchange(const RoomUnit& coming, const RoomUnit& going)
{
    const std::string both = Format("{0},{1}", coming.typeId, going.typeId);
    // If 12 comes wearing 31 and 15 goes wearing 32 and 33, both are undressed by "12,15" and
    // dressed by "12;32,33&15;31". The texts of the other kind stay empty.
    const std::string worn = Format(
        "{0};{1}&{2};{3}", coming.typeId, Joined(WornUids(going), ","), going.typeId, Joined(WornUids(coming), ","));
    return coming.isAnimal ? HandOver { both, "", worn, "" } : HandOver { "", both, "", worn };
}

RoomPlan::HandOver RoomPlan::Switch(const FormationData& from, const FormationData& to)
{
    return { WearersOf(from.actorsDic), WearersOf(from.boardsDic), NewWearers(from.actorsDic, to.actorsDic),
        NewWearers(from.boardsDic, to.boardsDic) };
}
