/*
 * Draws treasures, their skills and their gains into views handed in by the caller; it sends no
 * requests and keeps no state of its own. Rows come from the treasure tables, while
 * DisplayRoleTreasure::Held and TreasureData tell what the player has, which decides what is drawn
 * as reached or active. The Pop functions open a box and fill it from the smaller pieces;
 * PopPreview builds a treasure at its starting level and reuses the views made for held ones.
 */
#include "screens/role/treasure/TreasureViews.h"

#include "core/player/TreasureData.h"
#include "features/UnLockType.h"
#include "screens/role/DisplayRoleTreasure.h"
#include "screens/role/RoleLook.h"
#include "tables/role/TreasureTables.h"
#include "tables/room/EquipmentTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "util/goods/ItemLook.h"
#include "util/goods/Items.h"

namespace {

std::string_view StepColor(bool reached) { return reached ? "plum" : "stone-shade"; }
std::string_view StepValueColor(bool reached) { return reached ? "teal-shade" : "stone-shade"; }

/// An <EffectList> of the levels that bring something for the whole team.
void ShowEffectChain(View list, int type)
{
    const TableTreasureLevel& levels = TableTreasureLevel::Instance();
    std::vector<const DataTreasureLevel*> chain;
    // Starts at the first level and then jumps from one team effect to the next, ending when
    // GetNextAttribute2 finds none. The first row was not chosen for its effect, so the check
    // below drops it when it has none.
    for (auto row = levels.GetDataByLevel(type, levels.GetInitLevel(type)); row; row = levels.GetNextAttribute2(*row)) {
        if (row->attribute2.size() > 1 && row->attribute2[1] > 0) {
            // Keeps the addresses of rows beyond the loop, so the lookups must refer to the
            // table's own rows and not to copies.
            chain.push_back(&*row);
        }
    }
    Kit::Fill(list, chain, [held = DisplayRoleTreasure::Held(type).level](View line, const DataTreasureLevel* row) {
        const int attribute = ToInt(row->attribute2[0]);
        const float value = RoleLook::FromTreasureTable(attribute, row->attribute2[1]);
        const bool reached = held >= row->level;
        line["LB_ClassNum"].Text(Kit::Words("{0}阶", row->level)).Tint(StepColor(reached));
        line["LB_EffecName"].Text(RoleLook::BonusName(attribute)).Tint(StepColor(reached));
        line["LB_Num"].Text(RoleLook::BonusValue(attribute, value)).Tint(StepValueColor(reached));
        line["SP_Reached"].Show(reached);
    });
    Kit::ScrollTo(list);
}

void ShowStarStep(View line, const DataTreasureStar& row, bool reached)
{
    // A row without a pair looks up attribute 0. When nothing is found, the first two labels are
    // hidden and attribute1 is not read.
    const auto attribute = TableAttribute::Instance()[row.attribute1.size() > 1 ? row.attribute1[0] : 0];
    Kit::ShowStars(line["FR_Star"], row.star);
    line["LB_effect_1"].Show(attribute != nullptr).Tint(StepColor(reached));
    line["LB_effect_2"].Show(attribute != nullptr).Tint(StepValueColor(reached));
    if (attribute) {
        const int id = row.attribute1[0];
        line["LB_effect_1"].Text(Kit::Words("满淬炼全队{0}", Kit::Words(attribute->name)));
        line["LB_effect_2"].Text(
            RoleLook::BonusValue(id, RoleLook::FromTreasureTable(id, static_cast<float>(row.attribute1[1]))));
    }
    line["LB_effect_3"].Tint(StepColor(reached));
    line["LB_effect_4"].Text(Format("+{0:0.#}%", row.attribute2 * 100)).Tint(StepValueColor(reached));
    line["SP_Reached"].Show(reached);
}

}

void TreasureViews::ShowLarge(View stand, const Treasure& treasure)
{
    constexpr float kGlitterSize = 200, kRaysAlpha = 0.5f;
    const int quality = Util::GetItemColor(treasure.typeID);
    Color rays = DisplayRoleTreasure::GetColor_List(quality);
    rays.a = kRaysAlpha;
    RoleLook::ShowTreasure(stand["FR_Treasure"], treasure);
    stand["Sp_WeaponBg"].Tint(rays);
    stand["LB_TreasureName"].Text(Kit::ItemName(treasure.typeID)).Tint(DisplayRoleTreasure::GetColor_Other(quality));
    // A treasure at level 0 is not active and gets no glitter.
    ShowGlitter(stand, treasure.level > 0 ? treasure.typeID : 0, kGlitterSize);
}

void TreasureViews::ShowGlitter(View holder, int type, float size)
{
    constexpr int kOneOfAKind = 7; // each treasure of this quality glitters in its own way
    UIParticleDisplay& common = *holder["PT_Common"].Get<UIParticleDisplay>();
    UIParticleDisplay& special = *holder["PT_Special"].Get<UIParticleDisplay>();
    // Both are reset before anything is created, so a holder used again does not keep the effect
    // of the treasure before.
    common.ResetParticle();
    special.ResetParticle();
    if (const int quality = Util::GetItemColor(type); quality > 0) {
        // Quality 5 and type 1234 load baowu_common5 and baowu_special1234; at quality 7 the first
        // becomes baowu_common1234.
        common.CreateEffectEntity(
            Format("Effect/BaowuEffects/baowu_common{0}", quality == kOneOfAKind ? type : quality), size, size);
        special.CreateEffectEntity(Format("Effect/BaowuEffects/baowu_special{0}", type), size, size);
    }
}

void TreasureViews::ShowSkillStrip(View strip, const DataTreasureSkill& skill)
{
    const TreasureData& treasures = TreasureData::Instance();
    const int level = treasures.GetMySkillLevel(skill.typeId);
    RoleLook::ShowSkill(strip["SP_SkillIcon"], skill, level, treasures.SkillDic.Contains(skill.typeId));
    strip["LB_SkillName"]
        .Text(RoleLook::SkillTitle(skill, level))
        .Tint(DisplayRoleTreasure::GetColor_List(skill.quality));
}

void TreasureViews::ShowPassiveSkill(View strip, const DataTreasureSkill& skill)
{
    const size_t active = ActiveLinks(skill);
    ShowSkillStrip(strip, skill);
    strip["FR_InActivated"].Show(active < skill.weaponList.size());
    strip["FR_CanActivated"].Show(DisplayRoleTreasure::CanActiveSkill(skill.typeId));
    // The beads are lit from the first on and show a count, not which treasure is active: with two
    // of three active, beads 0 and 1 are lit whichever one is missing.
    Kit::FillRows(strip["FR_Progress"], static_cast<int>(skill.weaponList.size()),
        [active](View bead, int index) { bead["SP_Active"].Show(std::cmp_less(index, active)); });
}

size_t TreasureViews::ActiveLinks(const DataTreasureSkill& skill)
{
    // An active treasure has a level of at least 1; one that is held but not activated does not
    // count.
    return static_cast<size_t>(
        std::ranges::count_if(skill.weaponList, [](int type) { return DisplayRoleTreasure::Held(type).level > 0; }));
}

std::string TreasureViews::LevelEffect(const DataTreasureLevel& row)
{
    if (row.attribute2.size() < 2) {
        return {};
    }
    const int attribute = ToInt(row.attribute2[0]);
    return RoleLook::Bonus(attribute, RoleLook::FromTreasureTable(attribute, row.attribute2[1]));
}

std::string TreasureViews::NextEffect(const DataTreasureLevel& row)
{
    const auto next = TableTreasureLevel::Instance().GetNextAttribute2(row);
    return next ? Kit::Words("{0}阶效果", next->level) + " " + LevelEffect(*next) : "";
}

void TreasureViews::ShowSteps(View list, const std::vector<Step>& steps)
{
    Kit::Fill(list, steps, [](View row, const Step& step) {
        // Here the level takes the value color and the text the plain one, the reverse of
        // ShowEffectChain.
        row["LB_ClassNum"].Text(step.name).Tint(StepValueColor(step.reached));
        row["LB_Des"].Text(step.text).Tint(StepColor(step.reached));
        row["SP_Reached"].Show(step.reached);
    });
}

void TreasureViews::PopEffects(View box, int type)
{
    Kit::Pop(box);
    ShowEffectChain(box["Steps"], type);
}

void TreasureViews::PopStars(View box, int type)
{
    std::vector<const DataTreasureStar*> stars;
    // Stars count up from 1 and the first missing row ends the list, so the rows must have no gap.
    // GetMaxStar is not consulted here.
    for (int star = 1; const auto row = TableTreasureStar::Instance().GetDataByStar(type, star); ++star) {
        stars.push_back(&*row);
    }
    Kit::Pop(box);
    Kit::Fill(
        box["Steps"], stars, [held = DisplayRoleTreasure::Held(type).star](View line, const DataTreasureStar* row) {
            ShowStarStep(line, *row, held >= row->star);
        });
    Kit::ScrollTo(box["Steps"]);
}

void TreasureViews::PopPreview(View box, int type, Callback<int> openSkill)
{
    // The stand and the bonuses are drawn from this treasure and not from Held; the effect chain
    // below still marks the levels the player has reached.
    const Treasure fresh { .typeID = type, .level = TableTreasureLevel::Instance().GetInitLevel(type) };
    Kit::Pop(box);
    ShowLarge(box["FR_Left"], fresh);
    RoleLook::ShowBonuses(box["FR_Att"], TreasureData::Instance().GetTreasureAttributeDic(fresh, false));
    ShowEffectChain(box["FR_Effect"], type);
    // Without openSkill the preview is for looking only: this button is hidden and the skill strip
    // gets no click.
    box["BT_Xunbao"].Show(openSkill && Util::IsUnlockFunction(UnLockType::TreasureCall)).Click([box] {
        box.Hide();
        OpenScreen(UIID_WeaponXunBao);
    });
    const auto skills = TableTreasureSkill::Instance().GetDataByWeapon(type);
    if (const View strip = box["FR_PassiveSkills"].Show(!skills.empty()); strip.Shown()) {
        const DataTreasureSkill& skill = *skills.front();
        ShowPassiveSkill(strip, skill);
        // ShowPassiveSkill has just written the player's level and readiness. These lines replace
        // them with the starting level, so they must follow it; the beads keep the player's count.
        strip["FR_CanActivated"].Hide();
        const int first = TableTreasureSkill::Instance().GetMinSkillLevel(skill.typeId);
        strip["SP_SkillIcon"]["LB_Level"].Number(first);
        strip["LB_SkillName"].Text(RoleLook::SkillTitle(skill, first));
        if (openSkill) {
            // Moved here at its last use, since the button above still tests it. The skill type is
            // copied because the click comes after this function has ended.
            strip.Click([box, openSkill = std::move(openSkill), skill = skills.front()->typeId] {
                box.Hide();
                openSkill(skill);
            });
        }
    }
}
