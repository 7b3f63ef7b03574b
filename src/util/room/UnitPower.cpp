/*
 * Reckons the power of animals and boards, of whole formations, and of the share that single kinds
 * of bonuses have in it. For one unit, the equipment's attributes and the formation's bonuses are
 * summed, percentages are worked in, and the result goes through PowerFormula together with level
 * and stars. Formation totals add up these values unrounded. The shares are found by reckoning
 * again without one bonus and subtracting, which for most of them rewrites that bonus in the
 * player's current formation.
 */
#include "util/room/UnitPower.h"

#include "base/Numbers.h"
#include "core/player/EventRecords.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "core/player/TreasureData.h"
#include "features/collections/BadgeManager.h"
#include "features/collections/BookManager.h"
#include "features/role/TreasureRules.h"
#include "settings/EquipmentSettings.h"
#include "settings/UnitSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tables/modes/WorldBossTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "tables/stages/TutorialStageTables.h"
#include "util/goods/ItemLook.h"
#include "util/room/AttributeDefines.h"
#include "util/room/DataUtil.h"
#include "util/room/PowerFormula.h"

#include <algorithm>
#include <cmath>

using namespace AttributeDefines;

namespace {

// Maps each form to the one between one and two offsets: both kHeroOffset + 5 and 2 * kHeroOffset
// + 5 give kHeroOffset + 5.
int BaseForm(int typeId) { return typeId % kHeroOffset + kHeroOffset; }

/// What the tables of animals and boards have in common.
struct UnitRow {
    int quality = 0;
    int itemId = 0;
    int weaponId = 0; // animals only
    // Tells a missing row from one whose numbers are 0; StarExtra depends on it.
    bool exists = false;
};

UnitRow Row(int typeId, bool isActor)
{
    if (isActor) {
        const auto row = TableAnimals::Instance().GetData(static_cast<uint32_t>(typeId));
        return row ? UnitRow { row->quality, row->item_id, row->weapon_id, true } : UnitRow();
    }
    const auto row = TableBoards::Instance().GetData(static_cast<uint32_t>(typeId));
    return row ? UnitRow { row->quality, row->item_id, 0, true } : UnitRow();
}

void AddWhole(AttributeDic& sum, const Dict<int, int>& more)
{
    for (const auto& [id, value] : more) {
        sum[id] += static_cast<float>(value);
    }
}

/// What counts for every unit of a formation, but for beasts and badges.
void AddBonuses(AttributeDic& attributes, const FormationData& bonuses)
{
    // Dictionaries of whole numbers go through AddWhole, those of floats through AddAttributes.
    // Beasts and badges are left to the callers, which add them after the percentages.
    AddWhole(attributes, bonuses.otherAttributeDic);
    AddAttributes(attributes, bonuses.propAttributeDic);
    AddWhole(attributes, bonuses.soulAttributeDic);
    AddWhole(attributes, bonuses.starAttributeDic);
    AddAttributes(attributes, bonuses.leadAttributeDic);
    AddAttributes(attributes, bonuses.gradeDic);
    AddAttributes(attributes, bonuses.abilityLinkDic);
    AddAttributes(attributes, bonuses.treasureDic);
}

/// Works the percentages into what they raise, one after the other. Each applies to what is there by then, never to
/// less than the least value.
void FoldPercentages(AttributeDic& attributes)
{
    struct Percentage {
        int id, target;
        float value;
    };
    constexpr int kLastTarget = 98;
    // Gathered before anything is changed, because the second loop removes and adds entries in the
    // dictionary that this one walks through.
    std::vector<Percentage> percentages;
    for (const auto& [id, value] : attributes) {
        const auto row = TableAttribute::Instance().GetData(static_cast<uint32_t>(id));
        // An attribute that points at no target, or at one beyond the last, stays as a plain
        // value.
        if (row && row->relevanceId >= 1 && row->relevanceId <= kLastTarget) {
            percentages.push_back({ id, row->relevanceId, value });
        }
    }
    for (const Percentage& percentage : percentages) {
        attributes.Remove(percentage.id);
        float& raised = attributes[percentage.target];
        // Percentages on the same target compound: 200 with two of 0.1 becomes 220, then 242. A
        // target that isn't there yet starts at 0 and gains the least value times the percentage.
        raised += std::max(raised, GameDefines::PowerAttrMinValue) * percentage.value;
    }
}

float StarParam(int star)
{
    // No stars and an unknown number of stars both add nothing.
    const auto row = star != 0 ? TableStarPower::Instance().GetData(static_cast<uint32_t>(star)) : nullptr;
    return row ? row->starParam : 0;
}

/// Hit points and attacks of an animal, the attacks weighed by what its weapon is good at.
template <class Value> float AnimalFactor(int weaponId, Value a)
{
    const auto weapon = TableWeapons::Instance().GetData(static_cast<uint32_t>(weaponId));
    const float board = weapon ? weapon->base_atn_to_board : 0;
    const float animal = weapon ? weapon->base_atn_to_animal : 0;
    const float rope = weapon ? weapon->base_atn_to_rope : 0;
    const float all = board + animal + rope;
    // Has to come before the divisions below. The 1 is the factor of a unit without attributes.
    if (all <= 0) {
        Log::Error("表错了！！！！！！！！！！！");
        return 1;
    }
    // The three weights add up to 1. With board 2, rope 1 and animal 1, 300 hit points, 100 for
    // all attacks and 20 more against boards: 300 + 120 * 0.5 + 100 * 0.25 + 100 * 0.25 = 410,
    // halved and plus 1 is 206.
    return (a(ActorHP)
               + ((a(AttackAllATN) + a(AttackBoardATN)) * (board / all)
                   + (a(AttackAllATN) + a(AttackRopeATN)) * (rope / all)
                   + (a(AttackAllATN) + a(AttackAniATN)) * (animal / all)))
        * 0.5f
        + 1;
}

float StarExtra(int star, const UnitRow& row)
{
    return star >= 1 && row.exists ? static_cast<float>(TableStarPower::Instance().GetStarExtraPower(star, row.quality))
                                   : 0;
}

/// The part of `totalPower` that comes from one kind of bonuses of the current formation.
template <class Bonus, class F> int Share(int totalPower, Bonus FormationData::* field, F fresh)
{
    // This is the player's own formation, not a copy: the bonus is emptied, the power reckoned
    // without it, and the field then filled with fresh values. With no animals hung, the field is
    // left alone.
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    if (formation->actorsDic.Empty()) {
        return 0;
    }
    (*formation).*field = Bonus();
    const int without = PlayerPower::Instance().GetRoleFormationPower(*formation, PlayerLevel::Instance().Level, false);
    (*formation).*field = fresh(*formation);
    // A total of 5000 against 4600 without the bonus gives 400. It can't fall below 0, even if the
    // caller's total is older than the formation.
    return std::max(0, totalPower - without);
}

template <class Units>
void AddPower(float& sum, const Units& units, bool isActor, bool ignoreHeroPower, const FormationData& bonuses)
{
    for (const auto& [id, unit] : units) {
        // Entries without a type add nothing.
        if (unit->typeId > 0) {
            sum += Util::GetObjPower(*unit, isActor, ignoreHeroPower, bonuses);
        }
    }
}

template <class Units> int CountFrom(const Units& units, int level)
{
    return static_cast<int>(
        std::count_if(units.begin(), units.end(), [=](const auto& entry) { return entry.value->level >= level; }));
}

}

namespace Util {

float GetObjPower(const NewUnitData& unit, bool isActor, bool ignoreHeroPower, const FormationData& bonuses)
{
    AttributeDic attributes = DataUtil::GetAllAttributeDic(*unit.equipList);
    AddBonuses(attributes, bonuses);
    // Beasts and badges follow after this step, so percentages don't raise them, and percentages
    // among them aren't worked in. Moving them up would change the power.
    FoldPercentages(attributes);
    AddAttributes(attributes, bonuses.beastDic);
    AddAttributes(attributes, bonuses.badgeShowDic);

    const int base = BaseForm(unit.typeId);
    // Ignoring hero power takes the weapon and the level value from the base form and drops the
    // star share. The unit's own row still serves for its item and for the extra star power at the
    // end.
    const int form = ignoreHeroPower ? base : unit.typeId;
    const UnitRow own = Row(unit.typeId, isActor);
    const int baseItem = Row(base, isActor).itemId;
    // Friend and ability bonuses aren't in `attributes`; they are handed over on each lookup with
    // the item ids of both forms.
    const auto a = [&](int id) {
        return DataUtil::GetAttrValueByAttrId(
            attributes, id, baseItem, own.itemId, bonuses.friendAttributeDic, bonuses.abilityUnitLevelDic);
    };
    // For boards it is half of both hit points plus 1: 300 and 100 give 201.
    const float factor = isActor ? AnimalFactor(Row(form, true).weaponId, a) : (a(BoardHP) + a(RopeHP)) * 0.5f + 1;
    const float levelPower = PowerFormula::OfLevel(GetObjLevelValue(form, unit.level, isActor), factor);
    return PowerFormula::OfUnit(isActor, ignoreHeroPower ? 0 : StarParam(unit.star), levelPower, a)
        + StarExtra(unit.star, own);
}

int GetObjPower_Int(const NewUnitData& unit, bool isActor, bool ignoreHeroPower, const FormationData& bonuses)
{
    // Rounds a single unit up. Sums are made from the unrounded values instead, so they can be
    // lower than the sum of these.
    return ToInt(std::ceil(GetObjPower(unit, isActor, ignoreHeroPower, bonuses)));
}

float SumUnitPower(const Dict<int, Ptr<NewActorData>>& animals, const Dict<int, Ptr<NewBoardData>>& boards,
    bool ignoreHeroPower, const FormationData& bonuses)
{
    float sum = 0;
    // Animals before boards: float sums depend on their order, and the result has to be the same
    // at both ends.
    AddPower(sum, animals, true, ignoreHeroPower, bonuses);
    AddPower(sum, boards, false, ignoreHeroPower, bonuses);
    return sum;
}

float PowerOfUnits(const FormationData& formation)
{
    // Starts from empty bonuses and takes over five kinds, so props, treasures, beasts and the
    // rest don't count here.
    FormationData ofUnits;
    ofUnits.friendAttributeDic = formation.friendAttributeDic;
    ofUnits.abilityUnitLevelDic = formation.abilityUnitLevelDic;
    ofUnits.starAttributeDic = formation.starAttributeDic;
    ofUnits.badgeShowDic = formation.badgeShowDic;
    ofUnits.abilityLinkDic = formation.abilityLinkDic;
    return SumUnitPower(formation.actorsDic, formation.boardsDic, false, ofUnits);
}

int GetObjPower(int typeId, int level, bool isActor, int star, int abilityDataID, float abilityRate)
{
    const auto a = [&](int id) { return TableStageAbility::Instance().GetAbility(abilityDataID, id) * abilityRate; };
    // There are no hit points or attacks to weigh, hence the factor 1. With a level worth 10, no
    // stars and no abilities, the level power is 360 and the result 360 * 100 - 292 = 35708.
    const float levelPower = PowerFormula::OfLevel(GetObjLevelValue(typeId, level, isActor), 1);
    return ToInt(std::ceil(
        PowerFormula::OfUnit(isActor, StarParam(star), levelPower, a) + StarExtra(star, Row(typeId, isActor))));
}

AttributeDic GetObjAttributeDic(const NewUnitData& unit, bool isActor, const FormationData& bonuses, bool needTrueDic)
{
    AttributeDic attributes = DataUtil::GetAllAttributeDic(*unit.equipList);
    const int itemId = Row(unit.typeId, isActor).itemId;
    // Added before the percentages are worked in, which therefore raise these bonuses too.
    AddAttributes(attributes, bonuses.friendAttributeDic.Get(itemId));
    AddAttributes(attributes, bonuses.abilityUnitLevelDic.Get(itemId));
    AddBonuses(attributes, bonuses);
    // Without this the percentages stay in the result as entries of their own.
    if (needTrueDic) {
        FoldPercentages(attributes);
    }
    AddAttributes(attributes, bonuses.beastDic);
    AddAttributes(attributes, bonuses.badgeShowDic);
    return attributes;
}

float GetObjLevelValue(int typeID, int curLevel, bool isActor)
{
    // Quality moves the unit up the power table, while the level break goes by the plain level:
    // level 20 with 5 from quality reads row 25 but the break for 20. A missing row counts as 0
    // and leaves the break in place.
    const int level = curLevel + GetQualityLevelAdd(Row(typeID, isActor).quality);
    const auto row = TableAccordPower::Instance().GetData(static_cast<uint32_t>(level));
    return (row ? row->value : 0) + GetLevelBreakValue(curLevel);
}

int GetQualityLevelAdd(int quality)
{
    constexpr int kFirstQuality = 3;
    // A quality below 3 becomes a huge number in the unsigned type and fails the same range check
    // as one that is too high. Quality 3 reads the first entry.
    const auto place = static_cast<size_t>(quality - kFirstQuality);
    return place < std::size(GameDefines::Quality_Level_Add_Arr) ? GameDefines::Quality_Level_Add_Arr[place] : 0;
}

float GetLevelBreakValue(int level)
{
    // Asks with the level below, so level 20 looks up 19.
    const auto row = TableLevelBreak::Instance().GetDataByRecentlyLevel(level - 1);
    return row ? row->attribute : 0;
}

int GetMaxLevelByStar(int typeId, int star)
{
    const Ints& limits = GameDefines::UnitLimitLevelParam;
    // Types up to _infiniteID have the first limit whatever their stars, other types without stars
    // the second. From one star on, the limit comes from the star table.
    if (typeId <= GameDefines::_infiniteID || star <= 0) {
        const size_t place = typeId <= GameDefines::_infiniteID ? 0 : 1;
        return place < limits.size() ? limits[place] : 0;
    }
    const TableStarPower& stars = TableStarPower::Instance();
    const auto row = star < static_cast<int>(stars.Count()) ? stars.GetData(static_cast<uint32_t>(star)) : nullptr;
    // Stars beyond the table mean the highest level there is.
    return row ? row->limitLevel : GameDefines::ItemHighestLevel;
}

int GetQualityEquipID(int itemid, int quality)
{
    const auto item = TableItem::Instance().GetData(static_cast<uint32_t>(itemid));
    if (!item) {
        return 0;
    }
    // Each quality of a piece of equipment lies 1000 ids further on: 12001 at quality 3 is 14001,
    // and quality 9 counts as 7. The id passed in has to be that of quality 1, since the steps are
    // added to it as it stands. Other items keep their id.
    return item->itemtype == GameDefines::DataEquipType ? itemid + (std::clamp(quality, 1, 7) - 1) * 1000 : itemid;
}

int GetPropTotalPower(int totalPower)
{
    return Share(totalPower, &FormationData::propAttributeDic,
        [](const FormationData&) { return PlayerPower::Instance().GetPropAttribute(); });
}

int GetTreasureTotalPower(int totalPower)
{
    return Share(totalPower, &FormationData::treasureDic, [](const FormationData&) {
        const TreasureData& treasures = TreasureData::Instance();
        return treasures.GetTreasureAttributeDic(treasures.TreasureDic, true);
    });
}

int GetBadgeTotalPower(int totalPower)
{
    return Share(totalPower, &FormationData::badgeShowDic, [](const FormationData& formation) {
        // Reads the badges and active treasures of the same formation, which Share leaves as they
        // are while the shown badges are empty.
        return TreasureData::Instance().GetBadgeAttrDicByTreasure(formation.badgeDic, formation.treasureActiveList);
    });
}

int GetBookPower(int totalPower)
{
    return Share(totalPower, &FormationData::otherAttributeDic,
        [](const FormationData&) { return BookManager::Instance().GetHonorAttributeDic(); });
}

int GetChangeStarTotalPower(int totalPower)
{
    const PlayerUnits& player = PlayerUnits::Instance();
    const Ptr<FormationData> formation = player.GetCurrentPlayerFormation();
    if (formation->actorsDic.Empty()) {
        return 0;
    }
    // A copy, so unlike in Share the current formation keeps its star bonuses.
    FormationData bonuses = *formation;
    bonuses.starAttributeDic = {};
    // Counts all units that the player owns, not just those hung up, and leaves out what hero
    // forms and star shares add.
    const float without = SumUnitPower(player._newActorDic, player._newBoardDic, true, bonuses);
    // Rounded up before the subtraction: 4600.2 without stars leaves 399 of 5000.
    return std::max(0, totalPower - ToInt(std::ceil(without)));
}

int GetRoomPowerNoBadge()
{
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    // The same kinds as in PowerOfUnits except for the shown badges.
    FormationData bonuses;
    bonuses.friendAttributeDic = formation->friendAttributeDic;
    bonuses.abilityUnitLevelDic = formation->abilityUnitLevelDic;
    bonuses.starAttributeDic = formation->starAttributeDic;
    bonuses.abilityLinkDic = formation->abilityLinkDic;
    return ToInt(SumUnitPower(formation->actorsDic, formation->boardsDic, false, bonuses));
}

Best GetBestAnimal()
{
    FormationData bonuses;
    // These bonuses come from the player rather than from a formation, so units that aren't hung
    // up are measured alike.
    bonuses.friendAttributeDic = PlayerPower::Instance().friendAttributeDic;
    bonuses.abilityUnitLevelDic = PlayerPower::Instance().abilityLevelTotalDic;
    Best best;
    for (const auto& [typeId, animal] : PlayerUnits::Instance()._newActorDic) {
        const int power = GetObjPower_Int(*animal, true, false, bonuses) + BadgeManager::GetActorBadgePower(typeId);
        // On a tie the first one found stays. Without animals the result is an untouched Best.
        if (power > best.power) {
            best = { typeId, power };
        }
    }
    return best;
}

Best GetBestTreasure()
{
    const auto rank = [](const Ptr<Treasure>& treasure) {
        const int colour = GetItemColor(treasure->typeID);
        // Negated so that the least rank is the best treasure: colour first, then level, stars and
        // progress. If all are equal, the lowest type id wins, which keeps the choice independent
        // of the list's order.
        return std::tuple(-colour, -treasure->level, -treasure->star, -treasure->starProgress, treasure->typeID);
    };
    const auto treasures = TreasureData::Instance().GetOwnTreasureList();
    const auto best = std::min_element(
        treasures.begin(), treasures.end(), [&](const auto& a, const auto& b) { return rank(a) < rank(b); });
    // The power is worked out for the winner alone and plays no part in the ranking.
    return best == treasures.end() ? Best()
                                   : Best { (*best)->typeID, TreasureRules::GetTreasurePower((*best)->typeID) };
}

int GetPowerTeamLevelCount(int id)
{
    const auto row = TablePowerTeam::Instance().GetData(static_cast<uint32_t>(id));
    const PlayerUnits& player = PlayerUnits::Instance();
    // Animals and boards at or above the row's level are counted together; an unknown id gives 0.
    return row ? CountFrom(player._newActorDic, row->unitLevel) + CountFrom(player._newBoardDic, row->unitLevel) : 0;
}

Maybe<const DataPVBossTable_LeaderEffect> GetConfigByHurt()
{
    const auto& first = PlayerEvents::Instance().FirstData;
    // Without a first record, the row for a score of 0 is looked up.
    return TablePVBossTable_LeaderEffect::Instance().GetConfigByHurt(first ? first->Score : 0);
}

float GetFloatByHurt()
{
    const auto row = GetConfigByHurt();
    return row ? row->BuffEffect : 0;
}

}
