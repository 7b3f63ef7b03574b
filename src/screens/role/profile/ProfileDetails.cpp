/*
 * Draws a single beast, stone or treasure into a cell, and fills the detail box that opens for
 * one. Each detail function first gathers name, power, skills and values as ready text in a
 * ThingDetail, which PopDetail puts into the layout they share; the matching cell function then
 * draws the thing into FR_Prefab. Treasures and stones get their power from RolePower, while that
 * of a beast is worked out here. Nothing is kept between calls.
 */
#include "screens/role/profile/ProfileDetails.h"

#include "core/player/PlayerPower.h"
#include "core/player/PropRecords.h"
#include "core/player/TreasureData.h"
#include "features/collections/BeastManager.h"
#include "features/collections/stones/MagicStone.h"
#include "features/role/RolePower.h"
#include "features/social/PlayerDisplayInfo.h"
#include "screens/collections/beasts/BeastLook.h"
#include "screens/role/RoleLook.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/BeastTables.h"
#include "tables/role/TreasureTables.h"
#include "ui/kit/Kit.h"
#include "util/room/AttributeDefines.h"

#include <set>

namespace {

struct ThingDetail {
    std::string name;
    int power = 0;
    std::vector<std::pair<std::string, std::string>> skills {}; // title and text
    std::vector<std::pair<std::string, std::string>> values {};
    // Holds for all skills of the thing at once; it stays true for beasts and stones.
    bool skillsActive = true;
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
}

void ShowThing(View cell, std::string_view icon, int quality, int level, int star)
{
    Kit::ShowIcon(cell, icon, quality);
    cell["SP_Icon"].Tint("paper-light");
    cell["LB_Level"].Text(Kit::Words("{0}级", level));
    Kit::ShowUnitStars(cell["FR_Star"], star);
}

int GetTreasureSkillLevel(const PlayerDisplayInfo& info, int skillID)
{
    // A skill without an entry in the player's dictionary is told at the lowest level of its table
    // instead of being left out.
    const auto held = info.treasureSkillDic.Find(skillID);
    return held ? *held : TableTreasureSkill::Instance().GetMinSkillLevel(skillID);
}

std::pair<std::string, std::string> BeastSkill(
    const std::string& name, const std::string& text, const Floats& params, int star)
{
    // Stars count from 0 and the told level from 1, so a beast with 3 stars shows level 4.
    // SkillText still gets the bare star.
    return { Kit::Words("{0} {1}级", Kit::Words(name), star + 1), BeastLook::SkillText(text, params, star) };
}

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
        // A stone's level is stored from 0 and shown from 1, so 4 reads as 5; a beast's level is
        // shown as stored.
        ShowThing(cell, row->icon, row->quality, stone.level + 1, stone.stars);
    }
}

void ProfileDetails::ShowTreasure(View cell, const Treasure& treasure)
{
    RoleLook::ShowTreasure(cell, treasure);
    // Comes after RoleLook::ShowTreasure, so that this wording is the one that stays in the label.
    cell["LB_Level"].Text(Kit::Words("{0}阶", treasure.level));
}

void ProfileDetails::ShowBeastDetail(View box, const BeastInfo& beast, const FormationData& formation)
{
    using namespace AttributeDefines;
    const auto row = TableBeastDetail::Instance()[beast.typeId];
    if (!row) {
        return;
    }
    const AttributeDic own = BeastManager::GetBeastOneAttrValue(beast.typeId, beast.level, beast.star, 0, true);
    // Boards count by type and animals by place: nine boards of three types count as 3, but nine
    // animals count as 9.
    std::set<int> boardTypes;
    for (const auto& [place, board] : formation.boardsDic) {
        boardTypes.insert(board->typeId);
    }
    const auto animals = static_cast<float>(formation.actorsDic.Size()), boards = static_cast<float>(boardTypes.size());
    // With AnimalAtk 10 and AnimalBody 5, two animals bring 2*10*2 + 2*5*2 = 60. With StickSta 4
    // and RopeSta 1, three board types bring 2*4*3 + 2*1*3 = 30, so the power is 90.
    ThingDetail detail { Kit::Words(row->beastName),
        ToInt(2 * own.Get(AnimalAtk) * animals + 2 * own.Get(AnimalBody) * animals + 2 * own.Get(StickSta) * boards
            + 2 * own.Get(RopeSta) * boards),
        { BeastSkill(row->activeSkillName, row->activeSkillDes, row->activeSkillParam, beast.star),
            BeastSkill(row->helpSkillName, row->helpSkillDes, row->helpSkillParam, beast.star) } };
    // Relies on the ids from AnimalAtk to RopeSta being consecutive. Grades are numbered from 1,
    // so AnimalAtk itself asks for grade 1.
    for (int id = AnimalAtk; id <= RopeSta; ++id) {
        const std::string_view grade = BeastLook::Grade(beast.typeId, id - AnimalAtk + 1);
        detail.values.emplace_back(RoleLook::BonusName(id), Format("{0}  {1}", ToInt(std::round(own.Get(id))), grade));
    }
    // Without a row for the level the three damage values are left out, and the box still opens. A
    // factor of 1.5 and an attrRatio of 2.5 give 3.75, shown as 4.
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
        // Only the first skill found for the treasure is shown.
        const DataTreasureSkill& skill = *rows.front();
        const int level = GetTreasureSkillLevel(info, skill.typeId);
        // The skill is active only if each type in weaponList is held above level 0; one at level
        // 0 counts as missing. An empty weaponList makes the skill active.
        detail.skillsActive = std::ranges::all_of(skill.weaponList, [&](int type) {
            return std::ranges::any_of(
                info.treasureList, [=](const Ptr<Treasure>& each) { return each->typeID == type && each->level > 0; });
        });
        detail.skills.emplace_back(RoleLook::SkillTitle(skill, level), RoleLook::SkillText(skill.typeId, level));
    }
    for (const auto& [id, value] : TreasureData::Instance().GetTreasureAttributeDic(treasure, false)) {
        // Percentages keep their fraction, while other values lose it without rounding: 12.9 is
        // passed on as 12.
        detail.values.emplace_back(
            RoleLook::BonusName(id), RoleLook::BonusValue(id, RoleLook::IsPercentage(id) ? value : std::trunc(value)));
    }
    PopDetail(box, detail);
    ShowTreasure(box["FR_Prefab"], treasure);
}

void ProfileDetails::ShowPropDetail(View box, const PropInfo& stone, const FormationData& formation)
{
    // Checked before anything is popped, so a stone without a look leaves the box closed.
    const std::optional<MagicStone> look = MagicStone::Of(stone);
    if (!look) {
        return;
    }
    const std::string name = Kit::Words(look->row.name);
    const AttributeDic halo = PlayerPower::Instance().GetShowMagicAttributeDic(stone);
    // The gain is measured from no magic attributes at all to this stone's halo, so the player's
    // other stones do not enter into it.
    ThingDetail detail { name, RolePower::Gain(formation, &FormationData::propAttributeDic, {}, halo),
        { { Kit::Words("{0} {1}级", name, stone.level + 1), look->Describe(look->row.des, stone.stars) } } };
    for (const auto& [id, value] : halo) {
        // A percentage is stored as a fraction and needs four places: 0.12346 becomes 1235 and
        // then 0.1235, which is 12.35%. A plain value needs two: 3.14159 becomes 314 and then
        // 3.14.
        const float places = RoleLook::IsPercentage(id) ? 10000 : 100; // two decimals are told
        detail.values.emplace_back(
            RoleLook::BonusName(id), RoleLook::BonusValue(id, std::nearbyint(value * places) / places, {}));
    }
    PopDetail(box, detail);
    ShowStone(box["FR_Prefab"], stone);
}
