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
    const Ptr<Unit> moved = places.Get(from), displaced = places.Get(to);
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

/// The first free piece of the bag for each of a unit's parts.
std::vector<int> PickFromBag(bool isAnimal, std::set<int>& given)
{
    constexpr int kParts = 4;
    const int firstPart = isAnimal ? 1 : kParts + 1;
    std::set<int> filled;
    std::vector<int> uids;
    for (const Ptr<GoodData>& good : PlayerBag::Instance().goodList) {
        const int part = good->uid > 0 ? good->part() : 0;
        const bool free = good->unitTypeId == 0 && !given.contains(good->uid);
        if (part >= firstPart && part < firstPart + kParts && free && filled.insert(part).second) {
            uids.push_back(good->uid);
            given.insert(good->uid);
        }
    }
    return uids;
}

/// In the order of their places.
template <class Unit> std::vector<RoomUnit> UnitsOf(const Places<Unit>& places)
{
    std::map<int, RoomUnit> units;
    for (const auto& [place, unit] : places) {
        if (!UnitAt(unit).IsPlainBoard()) {
            units.emplace(place, UnitAt(unit).Current());
        }
    }
    const auto inOrder = units | std::views::values;
    return { inOrder.begin(), inOrder.end() };
}

std::vector<RoomUnit> Without(std::vector<RoomUnit> units, const std::vector<RoomUnit>& others)
{
    std::erase_if(units, [&](const RoomUnit& unit) { return std::ranges::count(others, unit) > 0; });
    return units;
}

template <class Unit> std::string NewWearers(const Places<Unit>& from, const Places<Unit>& to)
{
    const std::vector<RoomUnit> before = UnitsOf(from), after = UnitsOf(to);
    const std::vector<RoomUnit> coming = Without(after, before), going = Without(before, after);
    std::string text;
    std::set<int> given;
    const auto wears = [&text](const RoomUnit& unit, const std::vector<int>& uids) {
        text += Format("{0};{1}&", unit.typeId, Joined(uids, ","));
    };
    const size_t pairs = std::min(coming.size(), going.size());
    for (size_t i = 0; i < coming.size(); ++i) {
        const std::vector<int> uids = WornUids(i < pairs ? going[i] : coming[i]);
        wears(coming[i], uids.empty() ? PickFromBag(coming[i].isAnimal, given) : uids);
        if (i < pairs) {
            wears(going[i], WornUids(coming[i]));
        }
    }
    std::vector<RoomUnit> keeping = Without(after, coming);
    std::ranges::copy(going | std::views::drop(pairs), std::back_inserter(keeping));
    for (const RoomUnit& unit : keeping) {
        wears(unit, WornUids(unit));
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
    const std::string worn = Format(
        "{0};{1}&{2};{3}", coming.typeId, Joined(WornUids(going), ","), going.typeId, Joined(WornUids(coming), ","));
    return coming.isAnimal ? HandOver { both, "", worn, "" } : HandOver { "", both, "", worn };
}

RoomPlan::HandOver RoomPlan::Switch(const FormationData& from, const FormationData& to)
{
    return { WearersOf(from.actorsDic), WearersOf(from.boardsDic), NewWearers(from.actorsDic, to.actorsDic),
        NewWearers(from.boardsDic, to.boardsDic) };
}
