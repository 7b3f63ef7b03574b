/*
 * Stores the animals and boards that the player owns, each kind in a dictionary by typeId, and
 * moves equipment between them and the bag. An update checks the table, finds or makes the record,
 * fills it, puts on its goods and last removes a base form that a hero has replaced. The goods
 * must already be in PlayerBag, since an update only names them by uid. Queries accept the id of a
 * base form and find its hero too.
 */
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerProfile.h"
#include "core/player/UnitData.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitTables.h"
#include "util/LogManager.h"
#include "util/text/ServerText.h"

#include <set>

namespace {

constexpr int kAnimalItem = 2;
constexpr int kBoardItem = 3;

std::vector<Ptr<NewActorMissionInfo>> GetActorMissionList(std::string_view text)
{
    std::vector<Ptr<NewActorMissionInfo>> missions;
    for (const std::string_view entry : Text::SplitViews(text, ';')) {
        const auto values = Text::SplitViews(entry, ',');
        // Entries with fewer than three values are skipped: "5,2,1;6,0" gives just mission 5 at
        // step 2 with its award taken.
        if (values.size() > 2) {
            auto mission = MakePtr<NewActorMissionInfo>();
            mission->missionId = NumberOr(values[0]);
            mission->step = NumberOr(values[1]);
            mission->isGetAward = NumberOr(values[2]) > 0;
            missions.push_back(mission);
        }
    }
    return missions;
}

void UpdateUnit(NewUnitData& unit, int level, int star, int pieceCount, std::string_view honor)
{
    unit.level = level;
    unit.star = star;
    unit.pieceCount = pieceCount;
    // An empty text resets the honor, while a text with a single value leaves the former levels in
    // place.
    if (honor.empty()) {
        unit.HonorLevel = {};
    } else if (const auto levels = Text::SplitViews(honor, ','); levels.size() >= 2) {
        unit.HonorLevel = { NumberOr(levels[0]), NumberOr(levels[1]) };
    }
}

/// The record of a unit, made when it is new.
template <class Unit> Ptr<Unit> Own(Dict<int, Ptr<Unit>>& units, int typeId)
{
    Ptr<Unit>& unit = units[typeId];
    if (!unit) {
        unit = MakePtr<Unit>();
        unit->typeId = typeId;
    }
    return unit;
}

/// The goods with the numbers in `uids`, in its order.
GoodList Named(std::string_view uids)
{
    Dict<int, Ptr<GoodData>> named;
    for (const int uid : ServerText::Numbers(uids)) {
        // Makes an empty slot, which fixes the order and merges repeated numbers: "7,9,7" gives
        // two slots.
        named[uid];
    }
    size_t missing = named.Size();
    const GoodList& bag = PlayerBag::Instance().goodList;
    for (auto good = bag.begin(); missing > 0 && good != bag.end(); ++good) {
        // Only an empty slot is filled, so missing drops once for each uid and the search can stop
        // as soon as it reaches zero.
        if (const auto place = named.Find((*good)->uid); place && !*place) {
            *place = *good;
            missing--;
        }
    }
    GoodList goods;
    for (const auto& [uid, good] : named) {
        // A uid that the bag doesn't hold is left out.
        if (good) {
            goods.push_back(good);
        }
    }
    return goods;
}

/// Puts the goods named in `equips` on the unit, whoever wore them before, and takes off all others.
void Wear(NewUnitData& unit, int kind, std::string_view equips)
{
    auto& index = PlayerBag::Instance().GoodDataList;
    // Everything the unit wore goes to owner 0, the unworn goods, even what it will wear again. If
    // unit 12 wore A and B and now gets B and C, with C from unit 15, then A stays at 0, B comes
    // back from 0 and C from 15.
    for (const auto& good : std::exchange(index[unit.typeId][kind], {})) {
        if (good->unitTypeId == unit.typeId) {
            good->unitTypeId = 0;
            index[0][kind].push_back(good);
        }
    }
    // Emptied and refilled in place, because formation places share this list.
    unit.equipList->clear();
    std::set<int> formerOwners;
    const GoodList goods = Named(equips);
    for (const auto& good : goods) {
        if (good->type() == GameDefines::DataEquipType) {
            // Notes the former owner while setting the new one; 0 is among them when a good was
            // unworn.
            formerOwners.insert(std::exchange(good->unitTypeId, unit.typeId));
            unit.equipList->push_back(good);
        }
    }
    for (const int owner : formerOwners) {
        // Drops from each former owner's index the goods that have just changed hands.
        std::erase_if(index[owner][kind], [=](const auto& good) { return good->unitTypeId != owner; });
    }
    index[unit.typeId][kind] = goods;
}

/// A hero replaces its base form for good.
template <class Unit> void KeepOneForm(Dict<int, Ptr<Unit>>& units, int typeId)
{
    // Works in either order of arrival: a hero removes its base form, and a base form that comes
    // after its hero is removed itself.
    units.Remove(typeId - kHeroOffset);
    if (units.Contains(typeId + kHeroOffset)) {
        units.Remove(typeId);
    }
}

/// The unit itself or its hero form.
template <class Unit> Ptr<Unit> FindAnyForm(const Dict<int, Ptr<Unit>>& units, int typeId)
{
    const auto unit = units.Find(typeId);
    return unit ? *unit : units.Get(typeId + kHeroOffset);
}

template <class Unit> std::vector<Ptr<Unit>> HighestLevels(const Dict<int, Ptr<Unit>>& units, int count)
{
    std::vector<Ptr<Unit>> sorted;
    for (const auto& [typeId, unit] : units) {
        sorted.push_back(unit);
    }
    std::stable_sort(sorted.begin(), sorted.end(), [](const auto& a, const auto& b) { return a->level > b->level; });
    // A negative count is raised to 0 before it becomes unsigned, where it would be huge. A count
    // above the number of units gives them all.
    sorted.resize(std::clamp<size_t>(std::max(count, 0), 0, sorted.size()));
    return sorted;
}

}

void PlayerUnits::UpdateActor(int typeId, int level, int star, int pieceCount, std::string_view equips,
    std::string_view honor, int growStep, int satisfyCount, std::string_view missions, int64_t waterRequestTime,
    int foodCount)
{
    // Checked before Own, which would otherwise create a record for an id that the table doesn't
    // know.
    if (!TableAnimals::Instance().GetData(typeId)) {
        LogManager::LogError("#####Big Bug!User:{0} Has a worng AnimalId :{1}", PlayerProfile::Instance().ID, typeId);
        return;
    }
    const Ptr<NewActorData> actor = Own(_newActorDic, typeId);
    UpdateUnit(*actor, level, star, pieceCount, honor);
    actor->growStep = growStep;
    actor->satisfyCount = satisfyCount;
    actor->actorMissionList = GetActorMissionList(missions);
    actor->waterRequsetTime = DateTime(waterRequestTime);
    actor->foodCount = foodCount;
    actor->UnitType = actor->IsHero() ? 3 : 1;
    // Runs before KeepOneForm, which may take this very record out of the dictionary.
    Wear(*actor, PlayerBag::kAnimalEquipment, equips);
    KeepOneForm(_newActorDic, typeId);
}

void PlayerUnits::UpdateBoard(
    int typeId, int level, int star, int pieceCount, std::string_view equips, std::string_view honor)
{
    if (!TableBoards::Instance().GetData(typeId)) {
        LogManager::LogError("#####Big Bug!User:{0} Has a worng BoardId :{1}", PlayerProfile::Instance().ID, typeId);
        return;
    }
    const Ptr<NewBoardData> board = Own(_newBoardDic, typeId);
    UpdateUnit(*board, level, star, pieceCount, honor);
    board->UnitType = board->IsHero() ? 4 : 2;
    Wear(*board, PlayerBag::kBoardEquipment, equips);
    KeepOneForm(_newBoardDic, typeId);
}

int PlayerUnits::GetAnimalPieceCount(int typeId) const
{
    const auto actor = FindAnyForm(_newActorDic, typeId);
    return actor ? actor->pieceCount : 0;
}

int PlayerUnits::GetBoardPieceCount(int typeId) const
{
    const auto board = FindAnyForm(_newBoardDic, typeId);
    return board ? board->pieceCount : 0;
}

// The references are input as well as output: they change only if the unit's level is above the
// one passed in, so a caller can go through several items and keep the best. With level 5 passed
// in and a unit of level 4 they stay as they are, yet the result is true, because it tells only
// whether the unit is owned.
bool PlayerUnits::GetActorLevel(int itemId, int& level, int& star, int& typeId, int& posId) const
{
    const auto item = TableItem::Instance().GetData(itemId);
    // An item that the table lacks gets type 0 and ends in the same warning as one of a wrong
    // type.
    const int itemType = item ? item->itemtype : 0;
    if (itemType != kAnimalItem && itemType != kBoardItem) {
        LogManager::LogWarning("Wrong data:{0}", itemId);
        return false;
    }
    const Ptr<NewUnitData> unit = itemType == kAnimalItem ? Ptr<NewUnitData>(FindAnyForm(_newActorDic, item->itemId))
                                                          : Ptr<NewUnitData>(FindAnyForm(_newBoardDic, item->itemId));
    if (unit && unit->level > level) {
        level = unit->level;
        star = unit->star;
        typeId = unit->typeId;
        posId = unit->posId;
    }
    return unit != nullptr;
}

bool PlayerUnits::ItemActive(int itemId) const
{
    // Needed only for the call; the answer is whether the item's unit is owned.
    int level = 1, star = 0, typeId = 0, posId = 0;
    return GetActorLevel(itemId, level, star, typeId, posId);
}

std::vector<Ptr<NewActorData>> PlayerUnits::GetRoleTopActors(int count) const
{
    return HighestLevels(_newActorDic, count);
}

std::vector<Ptr<NewBoardData>> PlayerUnits::GetRoleTopBoards(int count) const
{
    return HighestLevels(_newBoardDic, count);
}
