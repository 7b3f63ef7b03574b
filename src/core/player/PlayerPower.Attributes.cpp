/*
 * Gathers the attribute bonuses that a formation's power is calculated from. Friend bonuses and
 * ability totals are cached in members: the `Refresh` methods rebuild them, and the getters only
 * read them, so a change of units or abilities has no effect until the matching refresh has run.
 * Star and prop bonuses are summed anew on each call. Bonuses that belong to one unit are keyed by
 * its `item_id`, the others by attribute alone.
 */
#include "core/player/PlayerPower.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PropRecords.h"
#include "settings/UnitSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/MagicStoneTables.h"
#include "tables/ranks/GradeRightTables.h"
#include "tables/room/HeroTables.h"
#include "tables/room/UnitGroupTables.h"
#include "tables/room/UnitTables.h"

#include <limits>

namespace {

/// The key of a unit's own bonuses, 0 for a unit that the tables don't know.
template <class Table> int UnitItemId(int typeId)
{
    const auto row = Table::Instance().GetData(typeId);
    return row ? row->item_id : 0;
}

template <class Table, class Unit>
void CopyBonuses(const Dict<int, Ptr<Unit>>& places, const UnitAttributeDic& from, UnitAttributeDic& to)
{
    for (const auto& [place, unit] : places) {
        const int key = UnitItemId<Table>(unit->typeId);
        if (const auto bonuses = from.Find(key)) {
            // Two units with the same `item_id` write the same entry twice, so the bonus isn't
            // doubled.
            to.Set(key, *bonuses);
        }
    }
}

/// What the stars of owned heroes give to everybody.
template <class Unit> void AddStarBuffs(const Dict<int, Ptr<Unit>>& units, bool isActor, Dict<int, int>& sum)
{
    constexpr int kBuff = 1;
    for (const auto& [typeId, unit] : units) {
        if (!unit->IsHero() || unit->star <= 0) {
            continue;
        }
        for (const DataHeroStarInfo* info : TableHeroStarInfo::Instance().GetDataListByTypeId(isActor, typeId)) {
            // Every star up to the unit's own counts: with 3 stars the entries for 1, 2 and 3 all
            // apply. `info->value` is the id of a buff row, not an amount.
            const bool applies = info->type == kBuff && info->value > 0 && info->star <= unit->star;
            if (const auto buff = applies ? TableHeroBuffValue::Instance().GetData(info->value) : nullptr) {
                sum[buff->attrId] += buff->attrValue;
            }
        }
    }
}

/// Adds what the extra abilities of one unit give it: each level, and the link that all of them together have reached.
template <class Table>
void AddAbilities(
    int kind, int typeId, const std::vector<int>& levels, UnitAttributeDic& levelSum, UnitAttributeDic& linkSum)
{
    const int key = UnitItemId<Table>(typeId);
    // Stops here so that the bonuses of unknown units don't pile up under key 0.
    if (key == 0) {
        return;
    }
    for (const int id : levels) {
        if (const auto level = TableUnitExtraAbility_Level::Instance().GetData(id)) {
            // The ids in `levels` are table rows, each of which adds to the sum. Two rows of type
            // 3 with 10 and 15 give the unit 25.
            levelSum[key][level->ValueType] += level->ValueAdd;
        }
    }
    if (const auto link = TableUnitExtraAbility_Link::Instance().GetCurLinkData(kind, levels)) {
        const float value = TableUnitExtraAbility_Link::GetLinkAttrValue(kind, typeId, link);
        // Each listed attribute gets the full value; it isn't divided among them.
        for (const int id : link->ValueType) {
            linkSum[key][id] += value;
        }
    }
}

}

void PlayerPower::RefreshPlayerFriendAttributeDic()
{
    // Starting from empty drops the bonuses of groups that are no longer active and keeps repeated
    // calls from adding twice.
    friendAttributeDic.Clear();
    for (const DataUnitGroup& group : TableUnitGroup::Instance().Values()) {
        if (_UnitGroupActive(group)) {
            friendAttributeDic[group.ItemID][group.ValueType] += group.ValueAdd;
        }
    }
}

bool PlayerPower::_UnitGroupActive(const DataUnitGroup& group)
{
    const auto items = Text::SplitViews(group.NeedItemIDString, ',');
    // Every listed item must be active, and empty pieces are passed over: "101,,102" needs 101 and
    // 102. An empty list makes the group active.
    return std::all_of(items.begin(), items.end(),
        [](std::string_view item) { return item.empty() || PlayerUnits::Instance().ItemActive(NumberOr(item)); });
}

float PlayerPower::GetAttrValueByAttrID(int typeID, int type) const
{
    // The dictionary is keyed by the `ItemID` of the groups, so that is the kind of id `typeID`
    // has to be.
    const auto bonuses = friendAttributeDic.Find(typeID);
    return bonuses ? bonuses->Get(type) : 0;
}

UnitAttributeDic PlayerPower::GetFriendAttribute(const FormationData& formation) const
{
    UnitAttributeDic ofFormation;
    // With the system switched off the formation gets no friend bonuses, though the cached ones
    // stay in place.
    if (GameDefines::bOpenFriendAttributeSys) {
        CopyBonuses<TableAnimals>(formation.actorsDic, friendAttributeDic, ofFormation);
        CopyBonuses<TableBoards>(formation.boardsDic, friendAttributeDic, ofFormation);
    }
    return ofFormation;
}

Dict<int, int> PlayerPower::GetStarAttribute() const
{
    Dict<int, int> sum;
    AddStarBuffs(PlayerUnits::Instance()._newActorDic, true, sum);
    AddStarBuffs(PlayerUnits::Instance()._newBoardDic, false, sum);
    return sum;
}

// Replaces the unit's whole list. The totals keep their old values until `RefreshAbilityTotalAttr`
// is called.
void PlayerPower::UpdateAbility(bool isActor, int typeId, std::vector<int> abilityArr)
{
    (isActor ? actorAbilityDic : boardAbilityDic).Set(typeId, std::move(abilityArr));
}

void PlayerPower::RefreshAbilityTotalAttr()
{
    // `AddAbilities` only ever adds, so without clearing, a second refresh would double the
    // totals.
    abilityLevelTotalDic.Clear();
    abilityLinkTotalDic.Clear();
    for (const auto& [typeId, levels] : actorAbilityDic) {
        AddAbilities<TableAnimals>(1, typeId, levels, abilityLevelTotalDic, abilityLinkTotalDic);
    }
    for (const auto& [typeId, levels] : boardAbilityDic) {
        AddAbilities<TableBoards>(2, typeId, levels, abilityLevelTotalDic, abilityLinkTotalDic);
    }
}

AttributeDic PlayerPower::GetAbilityLinkAttributes() const
{
    // Merges the units' links by attribute: 5 from one unit and 7 from another become 12. Units
    // outside the current formation count too.
    AttributeDic sum;
    for (const auto& [unit, attributes] : abilityLinkTotalDic) {
        AddAttributes(sum, attributes);
    }
    return sum;
}

AttributeDic PlayerPower::GetShowMagicAttributeDic(const PropInfo& propInfo) const
{
    AttributeDic attributes;
    const auto prop = TableProps::Instance().GetData(propInfo.propId);
    if (!prop) {
        return attributes;
    }
    float factor = TableMagicStoneLevel::Instance().GetStarFactor(prop->quality, propInfo.level);
    if (factor == std::numeric_limits<float>::max()) {
        factor = 1; // no such level
    }
    // Stars count from 1; 0 wraps to a huge index and adds nothing. The star factor is added, not
    // multiplied: 1.5 for the level and 0.2 for the stars make 1.7, so a halo of [3, 10] gives 17
    // to attribute 3.
    if (const auto place = static_cast<size_t>(propInfo.stars - 1); place < GameDefines::PropStarFactor.size()) {
        factor += GameDefines::PropStarFactor[place];
    }
    for (const auto& halo : prop->magicHalo) {
        if (halo.size() >= 2) {
            attributes[ToInt(halo[0])] += factor * halo[1];
        }
    }
    return attributes;
}

AttributeDic PlayerPower::GetPropAttribute() const
{
    AttributeDic sum;
    // Sums over all owned props. `myPropData` and the entries of the list must not be null.
    for (const auto& prop : PlayerBag::Instance().myPropData->ownPropList) {
        AddAttributes(sum, GetShowMagicAttributeDic(*prop));
    }
    return sum;
}
