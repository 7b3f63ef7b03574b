/*
 * Writes a formation as JSON text and builds one from such text. Units go into one list for actors
 * and one for boards, while the equipment of both goes into a single flat list, in which each
 * piece names its side and position. Most attribute dictionaries travel as compact strings of
 * numbers. Reading therefore has an order: units first, then the equipment that is handed out to
 * them, and the badge attributes to be shown once badges and treasures are known. Keyed entries
 * pass through Insert, which throws on input that doesn't fit.
 */
#include "util/room/FormationJson.h"

#include "base/Json.h"
#include "core/player/JsonEquipData.h"
#include "core/player/TreasureData.h"
#include "features/BeastInfo.h"

#include <nlohmann/json.hpp>

#include <stdexcept>

namespace {

using Json = nlohmann::json;
using OrderedJson = nlohmann::ordered_json; // for writing only: it looks through all members at each new one

template <class V> void Insert(Dict<int, V>& dic, int key, V value)
{
    constexpr size_t kMost = 500; // far more than there are; the power of each unit goes through all of them
    // The 500th entry still fits, the next one throws. A repeated key throws too, instead of
    // silently replacing the value that came first.
    if (dic.Size() == kMost || dic.Contains(key)) {
        throw std::invalid_argument(Format("{0} comes twice or is one too many", key));
    }
    dic.Set(key, std::move(value));
}

// Two overloads, so that PairText serves dictionaries of ints and of floats alike.
std::string Written(int value) { return ToText(value); }
std::string Written(float value) { return JsonEquipData::ToSevenDigits(value); }

template <class V> std::string PairText(const Dict<int, V>& dic)
{
    // With 100 under key 4 and 20 under key 5 the text is "4,100;5,20;", so the last pair has its
    // semicolon too.
    std::string text;
    for (const auto& [key, value] : dic) {
        text += Format("{0},{1};", key, Written(value));
    }
    return text;
}

// A missing member, or one that isn't a string, leaves the dictionary as it was. Pieces with fewer
// than two parts are passed over, which covers the empty rest after the last semicolon.
template <class V> void ReadPairs(const Json& json, const char* member, Dict<int, V>& dic)
{
    if (json.contains(member) && json[member].is_string()) {
        // get_ref hands out the string inside json without a copy, and the views point into it, so
        // json must stay unchanged during the loop.
        for (const std::string_view pair : Text::SplitViews(json[member].get_ref<const std::string&>(), ';')) {
            if (const auto parts = Text::SplitViews(pair, ','); parts.size() >= 2) {
                Insert(dic, ParseNumber<int>(parts[0]).value(), ParseNumber<V>(parts[1]).value());
            }
        }
    }
}

/// "key:id,value,id,value,;"
std::string NestedText(const UnitAttributeDic& dic)
{
    std::string text;
    for (const auto& [key, attributes] : dic) {
        text += Format("{0}:", key);
        for (const auto& [id, value] : attributes) {
            text += Format("{0},{1},", id, Written(value));
        }
        text += ';';
    }
    return text;
}

void ReadNested(const Json& json, const char* member, UnitAttributeDic& dic)
{
    if (!json.contains(member) || !json[member].is_string()) {
        return;
    }
    for (const std::string_view group : Text::SplitViews(json[member].get_ref<const std::string&>(), ';')) {
        if (group.empty()) {
            continue;
        }
        const auto halves = Text::SplitViews(group, ':');
        // at(1) throws for a group that has no colon.
        const auto values = Text::SplitViews(halves.at(1), ',');
        AttributeDic attributes;
        // Ids stand at even places, each with its value right after it. The comma that ends the
        // written list leaves an empty entry at an even place; it is passed over, because at(i +
        // 1) would throw there. An id without a value does throw.
        for (size_t i = 0; i < values.size(); i += 2) {
            if (!values[i].empty()) {
                Insert(attributes, ParseNumber<int>(values[i]).value(), ParseNumber<float>(values.at(i + 1)).value());
            }
        }
        Insert(dic, ParseNumber<int>(halves[0]).value(), std::move(attributes));
    }
}

/// Writes the units of one kind and appends what they wear to `equips`.
template <class Unit> OrderedJson UnitsToJson(const Dict<int, Ptr<Unit>>& places, bool areBoards, OrderedJson& equips)
{
    OrderedJson units = OrderedJson::array();
    for (const auto& [position, unit] : places) {
        // The position comes from the key of the dictionary, not from the unit's own posId.
        // equipList stays empty here, because the pieces go into the shared list.
        units.push_back({ { "PosID", position }, { "KeyID", nullptr }, { "TypeID", unit->typeId },
            { "Level", unit->level }, { "Star", unit->star }, { "equipList", OrderedJson::array() } });
        for (const auto& good : *unit->equipList) {
            // bOwnActor is 1 for boards and 0 for actors, and ReadEquips relies on the same
            // meaning. Together with PosID it leads a piece back to its unit.
            equips.push_back({ { "bOwnActor", areBoards ? 1 : 0 }, { "PosID", position }, { "UID", good->uid },
                { "itemID", good->itemId }, { "strongLevel", good->strongLevel }, { "breakLevel", good->breakLevel },
                { "baseproperty", JsonEquipData::GetPropertyListToString(good->baseProperty) },
                { "gem", JsonEquipData::GetGemListToString(good->gemList) } });
        }
    }
    return units;
}

template <class Unit> void ReadUnits(const Json& units, Dict<int, Ptr<Unit>>& places)
{
    if (!units.is_array()) {
        throw std::invalid_argument("The formation has no list of units");
    }
    for (const Json& json : units) {
        auto unit = MakePtr<Unit>();
        // Missing numbers count as 0. Two units without a PosID would both land on position 0, and
        // Insert throws at the second.
        unit->typeId = json.value("TypeID", 0);
        unit->level = json.value("Level", 0);
        unit->star = json.value("Star", 0);
        unit->posId = json.value("PosID", 0);
        Insert(places, unit->posId, unit);
    }
}

void ReadEquips(const Json& json, FormationData& formation)
{
    for (const Json& equip : json) {
        auto good = MakePtr<GoodData>();
        good->uid = equip.value("UID", 0);
        good->itemId = equip.value("itemID", 0);
        good->strongLevel = equip.value("strongLevel", 0);
        good->breakLevel = equip.value("breakLevel", 0);
        // Unlike the numbers above, these two strings are required: at throws when one is missing.
        good->baseProperty = JsonEquipData::GetStringToProperList(equip.at("baseproperty").get<std::string>());
        good->gemList = JsonEquipData::GetStringToGemList(equip.at("gem").get<std::string>());
        const int position = equip.value("PosID", 0);
        // An actor and a board can have the same position, so the side decides which dictionary is
        // searched. The owners must have been read by then.
        const Ptr<NewUnitData> owner = equip.value("bOwnActor", 0) != 0
            ? Ptr<NewUnitData>(formation.boardsDic.Get(position))
            : Ptr<NewUnitData>(formation.actorsDic.Get(position));
        owner->equipList->push_back(good);
    }
}

OrderedJson BeastsToJson(const Dict<int, Ptr<BeastInfo>>& beasts)
{
    OrderedJson list = OrderedJson::array();
    // The key isn't written. ReadBeasts files each beast under its SubId instead, so a round trip
    // keeps the keys only where they equal battleSubId.
    for (const auto& [slot, beast] : beasts) {
        list.push_back({ { "TypeID", beast->typeId }, { "Level", beast->level }, { "Star", beast->star },
            { "SubId", beast->battleSubId } });
    }
    return list;
}

void ReadBeasts(const Json& list, Dict<int, Ptr<BeastInfo>>& beasts)
{
    for (const Json& json : list) {
        auto beast = MakePtr<BeastInfo>();
        beast->typeId = json.value("TypeID", 0);
        beast->level = json.value("Level", 0);
        beast->star = json.value("Star", 0);
        beast->battleSubId = json.value("SubId", 0);
        Insert(beasts, beast->battleSubId, beast);
    }
}

OrderedJson TreasuresToJson(const std::vector<Ptr<Treasure>>& treasures)
{
    OrderedJson list = OrderedJson::array();
    for (const auto& treasure : treasures) {
        list.push_back({ { "TypeID", treasure->typeID }, { "Count", treasure->count }, { "Level", treasure->level },
            { "Star", treasure->star }, { "StarProgress", treasure->starProgress } });
    }
    return list;
}

void ReadTreasures(const Json& list, std::vector<Ptr<Treasure>>& treasures)
{
    // A plain list keeps its order and may hold the same typeID twice, so neither Insert nor its
    // limit applies here.
    for (const Json& json : list) {
        auto treasure = MakePtr<Treasure>();
        treasure->typeID = json.value("TypeID", 0);
        treasure->count = json.value("Count", 0);
        treasure->level = json.value("Level", 0);
        treasure->star = json.value("Star", 0);
        treasure->starProgress = json.value("StarProgress", 0);
        treasures.push_back(treasure);
    }
}

/// An array that may be missing or null.
const Json& List(const Json& json, const char* member)
{
    // Static, because the function returns a reference: a local array would be gone by the time
    // the caller reads it.
    static const Json none = Json::array();
    return json.contains(member) && json[member].is_array() ? json[member] : none;
}

void ReadAttributes(const Json& json, FormationData& formation)
{
    const Json& ids = List(json, "attributeIDList");
    for (size_t i = 0; i < ids.size(); ++i) {
        // Ids and values are parallel lists, so the first id belongs to the first value and so on.
        // With too few values at throws; surplus ones are ignored.
        Insert(formation.otherAttributeDic, ids[i].get<int>(), List(json, "attributeValueList").at(i).get<int>());
    }
    // The member names here must match those in GetFormationToJson to the letter. A name that
    // doesn't match counts as missing and leaves its dictionary empty without an error.
    ReadNested(json, "friendAttributeDicStr", formation.friendAttributeDic);
    ReadNested(json, "abilityUnitLevelDicStr", formation.abilityUnitLevelDic);
    ReadPairs(json, "propAttributeDicStr", formation.propAttributeDic);
    ReadPairs(json, "soulAttributeDicStr", formation.soulAttributeDic);
    ReadPairs(json, "guildSkillAttributeDicStr", formation.guildSkillAttributeDic);
    ReadPairs(json, "starAttributeDicStr", formation.starAttributeDic);
    ReadPairs(json, "leadAttributeDicStr", formation.leadAttributeDic);
    ReadPairs(json, "treasureAttriDicStr", formation.treasureDic);
    ReadPairs(json, "beastAttributeDicStr", formation.beastDic);
    ReadPairs(json, "badgeAttributeDicStr", formation.badgeDic);
    ReadPairs(json, "gradeAttributeDicStr", formation.gradeDic);
    ReadPairs(json, "abilityLinkDicStr", formation.abilityLinkDic);
}

}

std::string Util::GetFormationToJson(const FormationData& formation)
{
    // Both calls below append to this list, actors first, so they have to run before json copies
    // it.
    OrderedJson equips = OrderedJson::array();
    const OrderedJson actors = UnitsToJson(formation.actorsDic, false, equips);
    const OrderedJson boards = UnitsToJson(formation.boardsDic, true, equips);
    // Filled in one pass, which keeps each id and its value at the same place in both lists.
    std::vector<int> attributeIds, attributeValues;
    for (const auto& [id, value] : formation.otherAttributeDic) {
        attributeIds.push_back(id);
        attributeValues.push_back(value);
    }
    // badgeShowDic isn't written, since reading works it out again from the badges and treasures.
    // An ordered_json keeps its members in the order given here.
    const OrderedJson json = {
        { "formationID", formation.formationID },
        { "formationValue1", formation.formationValue1 },
        { "formationValue2", formation.formationValue2 },
        { "formationValue3", formation.formationValue3 },
        { "boardList", boards },
        { "actorList", actors },
        { "equipList", equips },
        { "attributeIDList", attributeIds },
        { "attributeValueList", attributeValues },
        { "friendAttributeDicStr", NestedText(formation.friendAttributeDic) },
        { "abilityUnitLevelDicStr", NestedText(formation.abilityUnitLevelDic) },
        { "propAttributeDicStr", PairText(formation.propAttributeDic) },
        { "soulAttributeDicStr", PairText(formation.soulAttributeDic) },
        { "guildSkillAttributeDicStr", PairText(formation.guildSkillAttributeDic) },
        { "starAttributeDicStr", PairText(formation.starAttributeDic) },
        { "leadAttributeDicStr", PairText(formation.leadAttributeDic) },
        { "treasureAttriDicStr", PairText(formation.treasureDic) },
        { "treasureSkillList", formation.treasureSkillList },
        { "beastAttributeDicStr", PairText(formation.beastDic) },
        { "beastList", BeastsToJson(formation.beastSkillDic) },
        { "badgeAttributeDicStr", PairText(formation.badgeDic) },
        { "treasureList", TreasuresToJson(formation.treasureActiveList) },
        { "gradeAttributeDicStr", PairText(formation.gradeDic) },
        { "abilityLinkDicStr", PairText(formation.abilityLinkDic) },
    };
    return json.dump();
}

Ptr<FormationData> Util::GetJosnToFormationData(std::string_view text)
{
    const Json json = ReadJson<Json>(text);
    auto formation = MakePtr<FormationData>();
    formation->formationID = json.value("formationID", 0);
    formation->formationValue1 = json.value("formationValue1", 0);
    formation->formationValue2 = json.value("formationValue2", 0);
    formation->formationValue3 = json.value("formationValue3", 0);
    // at makes the two unit lists mandatory, whereas List turns the other arrays into empty ones
    // when they are missing.
    ReadUnits(json.at("actorList"), formation->actorsDic);
    ReadUnits(json.at("boardList"), formation->boardsDic);
    ReadAttributes(json, *formation);
    ReadBeasts(List(json, "beastList"), formation->beastSkillDic);
    ReadTreasures(List(json, "treasureList"), formation->treasureActiveList);
    formation->treasureSkillList = List(json, "treasureSkillList").get<std::vector<int>>();
    // Has to follow both ReadUnits calls, as each piece is pushed into a unit that already exists.
    ReadEquips(List(json, "equipList"), *formation);
    // Needs badgeDic and treasureActiveList, so it comes after both are read. The attribute sums
    // in DataUtil use badgeShowDic, not badgeDic; without this step a formation that was read
    // would lack its badge values in battle.
    formation->badgeShowDic
        = TreasureData::Instance().GetBadgeAttrDicByTreasure(formation->badgeDic, formation->treasureActiveList);
    return formation;
}
