/*
 * Keeps the player's treasures and skill levels and works out the attributes they give. A
 * treasure's values come from the table rows of its level and star, and the sum over several
 * treasures is built from these single results. Badges take the same results, but only the
 * percentages, which raise the badge attributes along a flattening curve. Percentages are turned
 * into fractions before anything is added up.
 */
#include "core/player/TreasureData.h"

#include "settings/GameConfige.h"
#include "settings/GameType.h"
#include "settings/UnitSettings.h"
#include "tables/role/TreasureTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"

#include <numbers>

namespace {

/// Which attribute a percentage attribute raises, 0 for a plain one.
int RaisedAttribute(int id)
{
    const auto attribute = TableAttribute::Instance().GetData(id);
    // An id that the table lacks counts as plain too.
    return attribute ? attribute->relevanceId : 0;
}

/// Tables hold percentages as whole numbers.
float TrueValue(int id, float value) { return RaisedAttribute(id) >= 1 ? value / 100 : value; }

/// What the star gives, on its way to the next one.
float StarValue(const Treasure& treasure, const DataTreasureStar& star)
{
    // Reads two entries unchecked, so the caller must make sure that `attribute1` holds them.
    const int id = star.attribute1[0];
    const int value = star.attribute1[1];
    // Percentages stay at the star's own value; progress towards the next star moves only plain
    // attributes.
    if (RaisedAttribute(id) >= 1) {
        return static_cast<float>(value) / 100;
    }
    const auto next = TableTreasureStar::Instance().GetDataByStar(treasure.typeID, treasure.star + 1);
    // Without a next star there is nothing to move towards, so the value stands as it is.
    if (!next || next->attribute1.size() < 2) {
        return static_cast<float>(value);
    }
    // Progress counts in ten-thousandths. With 100 now, 140 at the next star and a progress of
    // 2500, the gain is 2500 * 40 / 10000 = 10, which makes 110.
    const int gain = treasure.starProgress * (next->attribute1[1] - value);
    return static_cast<float>(gain) / 10000 + static_cast<float>(value);
}

/// How much of a treasure's percentages reaches the badges, by its colour.
float BadgeShare(int colour)
{
    // Colour 2 takes the first entry. A lower colour wraps round to a huge unsigned place, so the
    // one check below covers both ends.
    const auto place = static_cast<size_t>(colour - 2);
    return place < GameDefines::TreasureQualityParams.size() ? GameDefines::TreasureQualityParams[place] : 0;
}

}

void TreasureData::Release()
{
    TreasureDic.Clear();
    SkillDic.Clear();
}

bool TreasureData::TreasureSkillInBattle() const
{
    // A list of exclusions: a new game type has treasure skills unless it is added here.
    const GameType type = GameConfige::_gameType;
    return type != GameType::FriendBattle && type != GameType::Stage_balloon && type != GameType::FairBattle
        && type != GameType::Stage_Daily;
}

bool TreasureData::UpdateSkill(std::string_view skillStr)
{
    // Empties the list first, so a skill missing from the new text is dropped. The old list is
    // kept to tell whether anything changed.
    const Dict<int, int> before = std::exchange(SkillDic, {});
    for (const std::string_view entry : Text::SplitViews(skillStr, ';')) {
        const auto values = Text::SplitViews(entry, ',');
        const auto id = ParseNumber<int>(values[0]);
        const auto level = values.size() > 1 ? ParseNumber<int>(values[1]) : std::nullopt;
        // Both numbers must parse: "5,2;7;x,1" leaves only skill 5 at level 2.
        if (id && level) {
            SkillDic.Set(*id, *level);
        }
    }
    const auto same
        = [](const auto& one, const auto& other) { return one.key == other.key && one.value == other.value; };
    return !std::ranges::equal(before, SkillDic, same);
}

int TreasureData::GetMySkillLevel(int skillID) const
{
    const auto level = SkillDic.Find(skillID);
    // A skill without an entry counts as having the lowest level in its table.
    return level ? *level : TableTreasureSkill::Instance().GetMinSkillLevel(skillID);
}

Ptr<Treasure> TreasureData::GetMyTreasureData(int typeID) const
{
    const Ptr<Treasure> owned = TreasureDic.Get(typeID);
    if (!owned) {
        return nullptr;
    }
    // Clearing the power on a copy leaves that of the owned treasure as it was.
    auto copy = MakePtr<Treasure>(*owned);
    copy->power = 0;
    return copy;
}

std::vector<Ptr<Treasure>> TreasureData::GetActivetyTreasureList(const Treasures& dic) const
{
    std::vector<Ptr<Treasure>> active;
    for (const auto& [typeID, treasure] : dic) {
        if (treasure->level > 0) {
            active.push_back(treasure);
        }
    }
    return active;
}

AttributeDic TreasureData::GetTreasureAttributeDic(const Treasure& treasure, bool bWithLvValue2) const
{
    AttributeDic attributes;
    const auto level = TableTreasureLevel::Instance().GetDataByLevel(treasure.typeID, treasure.level);
    const auto star = TableTreasureStar::Instance().GetDataByStar(treasure.typeID, treasure.star);
    // Must come before the rows are used below. A treasure at level 0 or without a row gives
    // nothing.
    if (treasure.level <= 0 || !level || !star) {
        return attributes;
    }
    // An `attribute2` of 1 doubles the values of level and star: 200 becomes 400.
    const float starFactor = star->attribute2 + 1;
    for (const auto& entry : level->attribute) {
        if (entry.size() >= 2) {
            const int id = ToInt(entry[0]);
            attributes[id] += TrueValue(id, entry[1]) * starFactor;
        }
    }
    if (star->attribute1.size() >= 2) {
        // Added, not set, because the level may already have given the same attribute.
        attributes[star->attribute1[0]] += StarValue(treasure, *star) * starFactor;
    }
    if (bWithLvValue2 && level->attribute2.size() >= 2) {
        const int id = ToInt(level->attribute2[0]);
        // Stays outside the star factor: 30 here adds just 30, whatever the star.
        attributes[id] += TrueValue(id, level->attribute2[1]);
    }
    return attributes;
}

AttributeDic TreasureData::GetTreasureAttributeDic(const Treasures& treasureDic, bool bWithLvValue2) const
{
    AttributeDic sum;
    for (const auto& [typeID, treasure] : treasureDic) {
        AddAttributes(sum, GetTreasureAttributeDic(*treasure, bWithLvValue2));
    }
    return sum;
}

AttributeDic TreasureData::GetBadgeAttrDicByTreasure(
    const AttributeDic& badge, const std::vector<Ptr<Treasure>>& list) const
{
    AttributeDic raised = badge;
    if (badge.Empty() || GameDefines::TreasureBadgeParams.size() < 2) {
        return raised;
    }
    AttributeDic shares;
    for (const auto& treasure : list) {
        const auto item = TableItem::Instance().GetData(treasure->typeID);
        if (!item) {
            continue;
        }
        for (const auto& [id, value] : GetTreasureAttributeDic(*treasure, true)) {
            // Only percentages that raise attributes 1 to 98 reach the badges; plain values are
            // left out.
            if (const int target = RaisedAttribute(id); target >= 1 && target <= 98) {
                // Summed by percentage over all the treasures before the curve is applied, so it
                // bends the total and not each part.
                shares[id] += BadgeShare(item->itemColor) * value;
            }
        }
    }
    // Each further share raises less: the curve is bounded.
    for (const auto& [id, share] : shares) {
        // Raises only what the badges already have; no attribute is added.
        if (const auto value = raised.Find(RaisedAttribute(id))) {
            // The bend stays below 1. If share times the first parameter is 1, it is 0.5, and a
            // second parameter of 0.4 then multiplies the badge value by 1.2.
            const double bend
                = std::atan(double { share * GameDefines::TreasureBadgeParams[0] }) / std::numbers::pi * 2;
            *value *= static_cast<float>(bend * GameDefines::TreasureBadgeParams[1]) + 1;
        }
    }
    return raised;
}
