#include "screens/role/profile/ProfileDetails.h"

#include "core/player/PlayerData.h"
#include "core/player/PropRecords.h"
#include "core/player/TreasureData.h"
#include "features/collections/BeastManager.h"
#include "features/role/RolePower.h"
#include "features/social/PlayerDisplayInfo.h"
#include "screens/role/RoleLook.h"
#include "settings/UnitSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/BeastTables.h"
#include "tables/collections/MagicStoneTables.h"
#include "tables/role/TreasureTables.h"
#include "ui/kit/Kit.h"
#include "util/room/AttributeDefines.h"
#include "util/room/UnitPower.h"

#include <limits>
#include <set>

namespace {

struct ThingDetail {
    std::string name;
    int power = 0;
    std::vector<std::pair<std::string, std::string>> skills {}; // title and text
    std::vector<std::pair<std::string, std::string>> values {};
    bool skillsActive = true;
    std::vector<Treasure> linked {}; // what a treasure's skill needs
};

void PopDetail(View box, const ThingDetail& detail)
{
    RoleLook::PopWithQuit(box);
    box["LB_Title"].Text(detail.name);
    box["LB_Power/LB_Num"].Number(detail.power);
    Kit::Fill(box["Skills"], detail.skills, [&](View row, const auto& skill) {
        row["LB_SkillState"].Show(!detail.skillsActive);
        row["LB_SkillTitle"].Text(skill.first);
        row["LB_Skill"].Text(skill.second);
    });
    Kit::Fill(box["Value"], detail.values,
        [](View row, const auto& value, int index) { RoleLook::ShowBonusRow(row, index, value.first, value.second); });
    Kit::Fill(
        box["FR_Linked"], detail.linked, [](View cell, const Treasure& each) { RoleLook::ShowTreasure(cell, each); });
}

void AddBonusLines(ThingDetail& detail, const AttributeDic& bonuses)
{
    for (const auto& [id, value] : bonuses) {
        detail.values.emplace_back(RoleLook::BonusName(id), RoleLook::BonusValue(id, value));
    }
}

void ShowThing(View cell, std::string_view icon, int quality, int level, int star)
{
    Kit::ShowIcon(cell, icon, quality);
    cell["SP_Icon"].Tint("paper-light");
    cell["LB_Level"].Number(level);
    Kit::ShowUnitStars(cell["FR_Star"], star);
}

int GetTreasureSkillLevel(const PlayerDisplayInfo& info, int skillID)
{
    const auto held = info.treasureSkillDic.Find(skillID);
    return held ? *held : TableTreasureSkill::Instance().GetMinSkillLevel(skillID);
}

/// A list that is too short ends with its last value.
float AtStar(const Floats& values, int star)
{
    return values.empty() ? 0 : values[std::min(static_cast<size_t>(std::max(star, 0)), values.size() - 1)];
}

std::pair<std::string, std::string> BeastSkill(
    std::string_view name, std::string_view text, const Floats& params, int star)
{
    constexpr float kLargestShare = 5;
    const float value = AtStar(params, star);
    return { Kit::Words("{0} {1}级", Kit::Words(name), star + 1),
        Kit::Words(text, value <= kLargestShare ? Format("{0}%", value * 100) : ToText(value)) };
}

/// Some stones act by the strength of who takes them: from the player's weakest animal to his strongest.
std::string StoneEffect(const DataProps& row, int star)
{
    const float value = AtStar(row.value, star);
    if (row.valueType.empty() || row.valueType.front() != 1) {
        return ToText(value);
    }
    std::set<float> effects;
    for (const auto& [place, animal] : PlayerData::Instance().GetCurrentPlayerFormation()->actorsDic) {
        effects.insert(std::nearbyint(Util::GetObjLevelValue(animal->typeId, animal->level, true) * value * 10) / 10);
    }
    return effects.size() > 1 ? Format("{0}-{1}", *effects.begin(), *effects.rbegin())
                              : ToText(effects.empty() ? 0 : *effects.begin());
}

}

float ProfileDetails::StoneLevelFactor(int quality, int level)
{
    const float factor = TableMagicStoneLevel::Instance().GetStarFactor(quality, level);
    return factor < std::numeric_limits<float>::max() ? factor : 1;
}

float ProfileDetails::StoneStarBonus(int stars)
{
    const Floats& bonuses = GameDefines::PropStarFactor;
    return stars >= 1 && stars <= std::ssize(bonuses) ? bonuses[static_cast<size_t>(stars - 1)] : 0;
}

void ProfileDetails::ShowBeast(View cell, const BeastInfo& beast)
{
    if (const auto row = TableBeastDetail::Instance()[beast.typeId]; cell.Show(row != nullptr).Shown()) {
        ShowThing(cell, row->beastSmallIcon, row->quality, beast.level, beast.star);
    }
}

void ProfileDetails::ShowStone(View cell, const PropInfo& stone)
{
    if (const auto row = TableProps::Instance()[stone.propId]; cell.Show(row != nullptr).Shown()) {
        ShowThing(cell, row->icon, row->quality, stone.level + 1, stone.stars);
    }
}

void ProfileDetails::ShowBeastDetail(View box, const BeastInfo& beast, const FormationData& formation)
{
    using namespace AttributeDefines;
    constexpr std::string_view kGrades[] = { "SSS", "SS", "S", "A", "B", "C", "D" };
    const auto row = TableBeastDetail::Instance()[beast.typeId];
    if (!row) {
        return;
    }
    const AttributeDic own = BeastManager::GetBeastOneAttrValue(beast.typeId, beast.level, beast.star, 0, true);
    std::set<int> boardTypes;
    for (const auto& [place, board] : formation.boardsDic) {
        boardTypes.insert(board->typeId);
    }
    const auto animals = static_cast<float>(formation.actorsDic.Size()), boards = static_cast<float>(boardTypes.size());
    ThingDetail detail { Kit::Words(row->beastName),
        ToInt(2 * own.Get(AnimalAtk) * animals + 2 * own.Get(AnimalBody) * animals + 2 * own.Get(StickSta) * boards
            + 2 * own.Get(RopeSta) * boards),
        { BeastSkill(row->activeSkillName, row->activeSkillDes, row->activeSkillParam, beast.star),
            BeastSkill(row->helpSkillName, row->helpSkillDes, row->helpSkillParam, beast.star) } };
    for (int id = AnimalAtk; id <= RopeSta; ++id) {
        const std::string_view grade = kGrades[BeastManager::GetAttrFlagIndex(beast.typeId, id - AnimalAtk + 1)];
        detail.values.emplace_back(RoleLook::BonusName(id), Format("{0}  {1}", ToInt(std::round(own.Get(id))), grade));
    }
    if (const auto level = TableBeastLevel::Instance()[beast.level]) {
        for (const auto& [name, factor] : { std::pair("对绳伤害", row->ropeParam), { "对板伤害", row->stickParam },
                 { "对动物伤害", row->killParam } }) {
            detail.values.emplace_back(Kit::Words(name), ToText(ToInt(std::round(factor * level->attrRatio))));
        }
    }
    PopDetail(box, detail);
    ShowBeast(box["FR_Prefab"], beast);
}

void ProfileDetails::ShowTreasureDetail(
    View box, const Treasure& treasure, const PlayerDisplayInfo& info, const FormationData& formation)
{
    ThingDetail detail { Kit::ItemName(treasure.typeID),
        RolePower::OfTreasure(formation, info.treasureList, treasure) };
    if (const auto rows = TableTreasureSkill::Instance().GetDataByWeapon(treasure.typeID); !rows.empty()) {
        const DataTreasureSkill& skill = *rows.front();
        const int level = GetTreasureSkillLevel(info, skill.typeId);
        for (const int type : skill.weaponList) {
            const auto held = std::ranges::find_if(
                info.treasureList, [=](const Ptr<Treasure>& each) { return each->typeID == type; });
            detail.linked.push_back(held != info.treasureList.end() ? **held : Treasure { .typeID = type });
            detail.skillsActive = detail.skillsActive && detail.linked.back().level > 0;
        }
        detail.skills.emplace_back(RoleLook::SkillTitle(skill, level), RoleLook::SkillText(skill.typeId, level));
    }
    AddBonusLines(detail, TreasureData::Instance().GetTreasureAttributeDic(treasure, false));
    PopDetail(box, detail);
    RoleLook::ShowTreasure(box["FR_Prefab"], treasure);
}

void ProfileDetails::ShowPropDetail(View box, const PropInfo& stone, const FormationData& formation)
{
    constexpr uint32_t kActsTwice = 29;
    const auto row = TableProps::Instance()[stone.propId];
    if (!row) {
        return;
    }
    const float extra = AtStar(row->extraValue, stone.stars) * (row->id == kActsTwice ? 2 : 1);
    ThingDetail detail { Kit::Words(row->name),
        RolePower::Gain(
            formation, &FormationData::propAttributeDic, {}, PlayerData::Instance().GetShowMagicAttributeDic(stone)),
        { { Kit::Words("{0} {1}级", Kit::Words(row->name), stone.level + 1),
            Kit::Words(row->des, StoneEffect(*row, stone.stars), extra) } } };
    const float factor
        = (stone.level >= 1 ? StoneLevelFactor(row->quality, stone.level) : 1) + StoneStarBonus(stone.stars);
    AttributeDic halo = RoleLook::Bonuses(row->magicHalo);
    for (auto& [id, value] : halo) {
        value *= factor;
    }
    AddBonusLines(detail, halo);
    PopDetail(box, detail);
    ShowStone(box["FR_Prefab"], stone);
}
