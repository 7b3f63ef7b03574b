#include "util/UnitPower.h"

#include "app/EquipmentSettings.h"
#include "app/UnitSettings.h"
#include "core/FormationData.h"
#include "tables/EquipmentTables.h"
#include "tables/ItemTables.h"
#include "tables/TutorialStageTables.h"
#include "tables/UnitChestTables.h"
#include "tables/UnitLevelTables.h"
#include "tables/UnitTables.h"
#include "tables/WeaponTables.h"
#include "util/DataUtil.h"

namespace {

// All arithmetic is in single precision and in the order written here: servers and opponents come to the same numbers.

struct UnitRow {
    int quality = 0;
    int itemId = 0;
    int weaponId = 0;
};

UnitRow FindUnit(int typeId, bool isActor)
{
    if (isActor) {
        const auto animal = TableAnimals::Instance().GetData(typeId);
        return animal ? UnitRow { animal->quality, animal->item_id, animal->weapon_id } : UnitRow();
    }
    const auto board = TableBoards::Instance().GetData(typeId);
    return board ? UnitRow { board->quality, board->item_id } : UnitRow();
}

int BaseForm(int typeId) { return typeId % kHeroOffset + kHeroOffset; }

template <class V> void Add(AttributeDic& sum, const Dict<int, V>& more)
{
    for (const auto& [id, value] : more) {
        sum[id] += static_cast<float>(value);
    }
}

/// Percentages raise what they belong to, one after the other, and are gone.
void FoldPercentages(AttributeDic& attributes)
{
    struct Percentage {
        int id, target;
        float value;
    };
    std::vector<Percentage> percentages;
    for (const auto& [id, value] : attributes) {
        const auto row = TableAttribute::Instance().GetData(id);
        if (row && row->relevanceId >= 1 && row->relevanceId <= 98) {
            percentages.push_back({ id, row->relevanceId, value });
        }
    }
    for (const auto& [id, target, value] : percentages) {
        attributes.Remove(id);
        float& raised = attributes[target];
        raised = raised + std::max(raised, GameDefines::PowerAttrMinValue) * value;
    }
}

AttributeDic AllAttributes(const NewUnitData& unit, const FormationData& bonuses)
{
    AttributeDic all = DataUtil::GetAllAttributeDic(unit.IsCanEquip() ? *unit.equipList : GoodList());
    Add(all, bonuses.otherAttributeDic);
    Add(all, bonuses.propAttributeDic);
    Add(all, bonuses.soulAttributeDic);
    Add(all, bonuses.starAttributeDic);
    Add(all, bonuses.leadAttributeDic);
    Add(all, bonuses.gradeDic);
    Add(all, bonuses.abilityLinkDic);
    Add(all, bonuses.treasureDic);
    FoldPercentages(all);
    Add(all, bonuses.beastDic);
    Add(all, bonuses.badgeShowDic);
    return all;
}

float StarParam(int star)
{
    const auto row = star != 0 ? TableStarPower::Instance().GetData(star) : nullptr;
    return row ? row->starParam : 0;
}

int StarExtraPower(int typeId, int star, bool isActor)
{
    return star >= 1 ? TableStarPower::Instance().GetStarExtraPower(star, FindUnit(typeId, isActor).quality) : 0;
}

/// What an animal's attributes make of its weapon: each kind of target counts by its part of the whole damage.
template <class Attribute> float WeaponFactor(int weaponId, Attribute a)
{
    const auto weapon = TableWeapons::Instance().GetData(weaponId);
    const float board = weapon ? weapon->base_atn_to_board : 0;
    const float animal = weapon ? weapon->base_atn_to_animal : 0;
    const float rope = weapon ? weapon->base_atn_to_rope : 0;
    const float sum = board + animal + rope;
    if (sum <= 0) {
        Log::Error("表错了！！！！！！！！！！！");
        return 1;
    }
    return (a(4) + ((a(30) + a(3)) * (board / sum) + (a(30) + a(2)) * (rope / sum) + (a(30) + a(1)) * (animal / sum)))
        * 0.5f
        + 1;
}

/// Animals and boards are reckoned alike, from attributes of their own. `strength` is the level with what multiplies
/// it.
template <class Attribute> float Power(bool isActor, Attribute a, float star, float strength)
{
    const float special = isActor ? a(15) + a(16) + a(17) : a(18) + a(19) + a(20);
    const float extra = isActor ? a(7) + a(8) + a(11) + a(14) + a(21) : a(9) + a(10) + a(12) + a(13) + a(21);
    const float factor = (a(23) + a(22)) * 0.5f + 1 + a(24) / 5 + star;
    return (special / 100 + (extra / 50 + factor * strength)) * 100 - 292;
}

}

float Util::GetObjPower(const NewUnitData& unit, bool isActor, bool ignoreHeroPower, const FormationData& bonuses)
{
    const AttributeDic all = AllAttributes(unit, bonuses);
    const UnitRow base = FindUnit(BaseForm(unit.typeId), isActor);
    const int ownItemId = FindUnit(unit.typeId, isActor).itemId;
    const auto a = [&](int id) {
        return DataUtil::GetAttrValueByAttrId(
            all, id, base.itemId, ownItemId, bonuses.friendAttributeDic, bonuses.abilityUnitLevelDic);
    };
    const int form = ignoreHeroPower ? BaseForm(unit.typeId) : unit.typeId;
    const float factor = isActor ? WeaponFactor(FindUnit(form, true).weaponId, a) : (a(5) + a(6)) * 0.5f + 1;
    const float strength = GetObjLevelValue(form, unit.level, isActor) * 36 * factor;
    return Power(isActor, a, ignoreHeroPower ? 0 : StarParam(unit.star), strength)
        + static_cast<float>(StarExtraPower(unit.typeId, unit.star, isActor));
}

int Util::GetObjPower(int typeId, int level, bool isActor, int star, int abilityDataID, float abilityRate)
{
    const auto abilities = TableStageAbility::Instance().GetData(abilityDataID);
    const auto a = [&](int id) {
        for (const Floats& ability : abilities ? abilities->ability : FloatLists()) {
            if (ability.size() >= 2 && ToInt(ability[0]) == id) {
                return ability[1] * abilityRate;
            }
        }
        return 0.0f;
    };
    const float strength = GetObjLevelValue(typeId, level, isActor) * 36;
    return ToInt(std::ceil(
        Power(isActor, a, StarParam(star), strength) + static_cast<float>(StarExtraPower(typeId, star, isActor))));
}

float Util::GetObjLevelValue(int typeID, int curLevel, bool isActor)
{
    const int quality = FindUnit(typeID, isActor).quality;
    const auto power = TableAccordPower::Instance().GetData(curLevel + GetQualityLevelAdd(quality));
    return (power ? power->value : 0) + GetLevelBreakValue(curLevel);
}

float Util::GetLevelBreakValue(int level)
{
    const auto row = TableLevelBreak::Instance().GetDataByRecentlyLevel(level - 1);
    return row ? row->attribute : 0;
}

int Util::GetQualityLevelAdd(int quality)
{
    constexpr int kFirstQuality = 3;
    const auto place = static_cast<size_t>(quality - kFirstQuality);
    return place < std::size(GameDefines::Quality_Level_Add_Arr) ? GameDefines::Quality_Level_Add_Arr[place] : 0;
}

int Util::GetQualityEquipID(int itemid, int quality)
{
    const auto item = TableItem::Instance().GetData(itemid);
    if (!item) {
        return 0;
    }
    return item->itemtype == GameDefines::DataEquipType ? itemid + (std::clamp(quality, 1, 7) - 1) * 1000 : itemid;
}
