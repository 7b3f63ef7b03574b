/*
 * Turns worn equipment into attribute totals and a power rating. GetAllAttributeDic adds the main
 * value, extras and gems of each piece to one dictionary, then brings in the suit bonuses, with
 * the percentages last because they multiply what is already there. The formation overload of
 * GetAttrValueByAttrId starts from that result and adds what the formation brings. Functions that
 * take an AttributeDic to fill add to it, so several pieces can share one. Floats are summed in
 * list order, and another order can change the last digits.
 */
#include "util/room/DataUtil.h"

#include "core/player/FormationData.h"
#include "core/player/GoodData.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerUnits.h"
#include "settings/UnitSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "util/room/Gems.h"

namespace {

constexpr float kWholeFrom = 10; // larger values are whole numbers
// Parts below 5 belong to animals, parts from 5 on to boards.
constexpr int kFirstBoardPart = 5;

/// One decimal, halves to even: the tenths are reckoned in single precision.
float RoundSingle(float value) { return value > kWholeFrom ? std::ceil(value) : std::nearbyint(value * 10) / 10; }

/// The same with the tenths in double precision, which takes some halves the other way.
float RoundDouble(float value)
{
    // 0.35 shows the difference, since as a float it lies just below that. Times 10 in single
    // precision it becomes exactly 3.5, which goes to the even 4 and so to 0.4; in double
    // precision it stays at 3.49999994 and ends as 0.3.
    return value > kWholeFrom ? std::ceil(value) : static_cast<float>(std::nearbyint(double { value } * 10) / 10);
}

Maybe<const DataAttribute> Attribute(int id) { return TableAttribute::Instance()[static_cast<uint32_t>(id)]; }
Maybe<const DataGemProperty> Gem(int id) { return TableGemProperty::Instance()[static_cast<uint32_t>(id)]; }

/// An extra attribute before rarity and roll: it grows with every fifth strengthening and with the equipment's level.
float Base(const DataAttribute& attribute, const GoodData& equip, int level)
{
    // The integer division drops a started group of five: level 13 counts as 10, level 4 as 0.
    // randomUpgrade is therefore an amount per strengthening level, paid out every five levels.
    const float steps = static_cast<float>(equip.strongLevel / 5 * 5);
    return attribute.randomBase + attribute.randomUpgrade * steps
        + attribute.equipLevelUpgrade * static_cast<float>(level - 1);
}

float Rarity(const GoodData& equip, int quality)
{
    return TableEquipBreak::Instance().GetRarityByQualityAndBreakLevel(quality, equip.breakLevel);
}

template <class Round>
void AddExtra(const GoodData& equip, const std::vector<PropertyData>& properties, AttributeDic& attributes, Round round)
{
    // Each property is rounded by itself before it is added, so two rolls on one attribute can
    // give another sum than one roll of the same total. Ids without a table row are skipped.
    const auto equipment = equip.Equipment();
    for (const PropertyData& property : properties) {
        const auto attribute = Attribute(property.id);
        if (attribute && equipment) {
            const float base = Base(*attribute, equip, equipment->level);
            attributes[property.id] += round(base * Rarity(equip, equipment->quality) * property.value);
        }
    }
}

}

namespace DataUtil {

void GetEquipMainAttrDic(const GoodData& equip, AttributeDic& attributes)
{
    const auto equipment = equip.Equipment();
    const auto strong = TableEquipmentUpgrade::Instance()[static_cast<uint32_t>(equip.strongLevel)];
    if (equipment && strong && equipment->main_Base.size() >= 2) {
        const float base = strong->value + static_cast<float>(equipment->main_Base[1]);
        // Strengthening is added before the rarity factor: 20 from the level and 100 from the
        // piece at a factor of 1.5 give 180.
        attributes[equipment->main_Base[0]] += RoundSingle(Rarity(equip, equipment->quality) * base);
    }
}

void GetEquipExtraAttrDic(const GoodData& equip, AttributeDic& attributes)
{
    AddExtra(equip, equip.baseProperty, attributes, RoundSingle);
}

AttributeDic GetEquipLastWashAttrDic(const GoodData& equip)
{
    AttributeDic attributes;
    AddExtra(equip, equip.proWashProperty, attributes, RoundDouble);
    return attributes;
}

float GetExtraAttrValue(const GoodData& equip, const PropertyData& data)
{
    const auto attribute = Attribute(data.id);
    if (!attribute) {
        return 0;
    }
    const auto equipment = equip.Equipment();
    const float base = Base(*attribute, equip, equip.Level());
    // The rounding is that of the wash, so the last tenth may differ from what
    // GetEquipExtraAttrDic adds. Without an equipment row the value has neither rarity nor roll in
    // it.
    return RoundDouble(equipment ? base * Rarity(equip, equipment->quality) * data.value : base);
}

void GetEquipGemAttrDic(const GoodData& equip, AttributeDic& attributes)
{
    for (const int id : equip.gemList) {
        if (const auto gem = Gem(id)) {
            attributes[gem->property_type] += static_cast<float>(gem->property);
        }
    }
    GetEquipGemSuitAttrDic(equip, attributes);
}

void GetEquipGemSuitAttrDic(const GoodData& equip, AttributeDic& attributes)
{
    constexpr int kBoardGems = 1, kAnimalGems = 2;
    if (equip.gemList.empty() || std::ranges::find(equip.gemList, 0) != equip.gemList.end()) {
        return; // an empty slot spoils every combination
    }
    const int kind = equip.part() < kFirstBoardPart ? kAnimalGems : kBoardGems;
    const DataGemCombination* combination = Util::GemCombination(equip.gemList, Util::GetGemCombinationList(kind));
    if (!combination) {
        return;
    }
    const int level = Util::GemCombinationLevel(equip.gemList);
    // Levels count from 1, the list from 0; a level outside the list gives nothing.
    if (level >= 1 && level <= static_cast<int>(combination->property.size())) {
        attributes[combination->property_type] += static_cast<float>(combination->property[level - 1]);
    }
}

std::vector<int> GetSuitIdList(const EquipList& equipList, const DataEquipSuit& suitData)
{
    std::vector<int> ids;
    for (const Ptr<GoodData>& equip : equipList) {
        if (suitData.SuitItemIds.contains(equip->eItemId())) {
            ids.push_back(equip->eItemId());
        }
    }
    return ids;
}

std::vector<int> GetSuitIdList(const EquipList& equipList, int suitId)
{
    const auto suit = TableEquipSuit::Instance()[static_cast<uint32_t>(suitId)];
    return suit ? GetSuitIdList(equipList, *suit) : std::vector<int>();
}

AttributeDic GetEquipSuitAttrDic(const EquipList& equipList)
{
    Dict<int, const DataEquipSuit*> suits; // in the order in which the pieces name them
    for (const Ptr<GoodData>& equip : equipList) {
        if (const auto suit = TableEquipSuit::Instance()[static_cast<uint32_t>(equip->suitId())]) {
            // Several pieces may name the same suit; keyed by its id, it is evaluated only once.
            suits.Set(equip->suitId(), suit.Get());
        }
    }
    AttributeDic attributes;
    for (const auto& [id, suit] : suits) {
        const size_t pieces = GetSuitIdList(equipList, *suit).size();
        // Tiers add up. With { 2, 4, 50 } and { 4, 4, 80 }, four pieces reach both and attribute 4
        // gets 130, while three pieces get 50.
        for (const Floats* tier : { &suit->addValue1, &suit->addValue2, &suit->addValue3 }) {
            if (tier == &suit->addValue3 && suit->addValue2.empty()) { // no third tier without a second
                break;
            }
            if (tier->size() != 3) { // pieces needed, attribute, value
                continue;
            }
            const int attribute = ToInt((*tier)[1]);
            if (Attribute(attribute) && static_cast<int>(pieces) >= ToInt((*tier)[0])) {
                attributes[attribute] += (*tier)[2];
            }
        }
    }
    return attributes;
}

AttributeDic GetAllAttributeDic(const EquipList& equipList)
{
    AttributeDic all;
    for (const Ptr<GoodData>& equip : equipList) {
        GetEquipMainAttrDic(*equip, all);
        GetEquipExtraAttrDic(*equip, all);
        GetEquipGemAttrDic(*equip, all);
    }
    // Percentages wait until the plain suit values are in, otherwise the result would depend on
    // the order of the suits. A value of 200 with a share of 0.1 becomes 220.
    AttributeDic percentages;
    for (const auto& [id, value] : GetEquipSuitAttrDic(equipList)) {
        // No check for a missing row is needed, since GetEquipSuitAttrDic lets through only ids
        // that have one.
        if (Attribute(id)->relevanceId < 1) {
            all[id] += RoundDouble(value);
        } else {
            percentages[id] = value;
        }
    }
    for (const auto& [id, value] : percentages) {
        if (const auto partner = all.Find(Attribute(id)->relevanceId)) {
            *partner *= value + 1;
        } else {
            // With nothing to multiply, the share is kept under its own id, where the formation
            // overload of GetAttrValueByAttrId picks it up.
            all[id] += value;
        }
    }
    return all;
}

float GetEquipPower(const GoodData& equip, bool isBase)
{
    AttributeDic sum;
    GetEquipMainAttrDic(equip, sum);
    if (isBase) {
        GetEquipExtraAttrDic(equip, sum);
    } else {
        AddAttributes(sum, GetEquipLastWashAttrDic(equip));
    }
    struct Stats {
        int main[5], elements[3];
    };
    // The numbers are ids from AttributeDefines; 21 counts for both kinds.
    constexpr Stats kAnimal = { { 7, 8, 11, 14, 21 }, { 15, 16, 17 } };
    constexpr Stats kBoard = { { 9, 10, 12, 13, 21 }, { 18, 19, 20 } };
    const Stats& stats = equip.part() < kFirstBoardPart ? kAnimal : kBoard;
    float main = 0, elements = 0;
    for (const int id : stats.main) {
        main += sum.Get(id);
    }
    for (const int id : stats.elements) {
        elements += sum.Get(id);
    }
    // Main attributes weigh twice as much as elements: sums of 300 and 40 give (6 + 0.4) * 100 =
    // 640.
    return (main / 50 + elements / 100) * 100;
}

int GetIntEquipPower(const GoodData& equip, bool isBase) { return ToInt(std::ceil(GetEquipPower(equip, isBase))); }

float GetAttrValueByAttrId(const AttributeDic& attrDic, int attrId, int itemID, int trueItemId,
    const UnitAttributeDic& friendDic, const UnitAttributeDic& abilityDic)
{
    // This overload only adds. Percentages aren't applied, and the default id 0 switches a bonus
    // off.
    float value = attrDic.Get(attrId);
    if (const auto bonus = friendDic.Find(itemID); bonus && itemID > 0 && GameDefines::bOpenFriendAttributeSys) {
        value += bonus->Get(attrId);
    }
    if (const auto bonus = abilityDic.Find(trueItemId); bonus && trueItemId > 0) {
        value += bonus->Get(attrId);
    }
    return value;
}

float GetAttrValueByAttrId(const EquipList& equipList, int attrId, const FormationData& formation, int itemId)
{
    const AttributeDic worn = GetAllAttributeDic(equipList);
    // The lookup runs backwards: it finds the percentage attribute whose relevanceId names attrId.
    const auto partner = TableAttribute::Instance().GetDataByRelevanceId(attrId);
    const int partnerId = partner ? static_cast<int>(partner->id) : 0;
    float value = worn.Get(attrId);
    float percentage = worn.Get(partnerId);
    // Generic and with casts, because otherAttributeDic holds ints.
    const auto add = [&](const auto& bonus) {
        value += static_cast<float>(bonus.Get(attrId));
        percentage += static_cast<float>(bonus.Get(partnerId));
    };
    const auto addOfUnit = [&](const UnitAttributeDic& units) {
        if (const auto bonus = units.Find(itemId)) {
            add(*bonus);
        }
    };
    if (GameDefines::bOpenBookSystem) {
        add(formation.otherAttributeDic);
    }
    if (GameDefines::bOpenFriendAttributeSys) {
        addOfUnit(formation.friendAttributeDic);
    }
    addOfUnit(formation.abilityUnitLevelDic);
    add(formation.propAttributeDic);
    add(formation.soulAttributeDic);
    add(formation.guildSkillAttributeDic);
    add(formation.starAttributeDic);
    add(formation.leadAttributeDic);
    add(formation.gradeDic);
    add(formation.abilityLinkDic);
    add(formation.treasureDic);
    // Shares are summed first and applied once: a value of 300 with shares of 0.1 and 0.2 gives
    // 390. Beast and badge values come after that and aren't scaled.
    return value * (percentage + 1) + formation.beastDic.Get(attrId) + formation.badgeShowDic.Get(attrId);
}

float GetAttrValueByAttrId(const EquipList& equipList, int attrId, bool bInbattle, int ItemId, bool isLeft)
{
    static const FormationData kNone;
    // Outside battle isLeft plays no part. When there is no formation, the default-made kNone
    // takes its place below.
    const Ptr<FormationData> formation = !bInbattle ? PlayerUnits::Instance().GetCurrentPlayerFormation()
        : isLeft                                    ? PlayerBattle::Instance()._leftFormation
                                                    : PlayerBattle::Instance()._rightFormation;
    return GetAttrValueByAttrId(equipList, attrId, formation ? *formation : kNone, ItemId);
}

}
