#include "screens/role/treasure/TreasureViews.h"

#include "core/player/TreasureData.h"
#include "features/UnLockType.h"
#include "screens/OpenScreen.h"
#include "screens/role/DisplayRoleTreasure.h"
#include "screens/role/RoleLook.h"
#include "tables/role/TreasureTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "util/goods/ItemLook.h"
#include "util/goods/Items.h"

namespace {

std::vector<TreasureViews::Step> EffectChain(int type)
{
    const TableTreasureLevel& levels = TableTreasureLevel::Instance();
    std::vector<TreasureViews::Step> steps;
    for (auto row = levels.GetDataByLevel(type, levels.GetInitLevel(type)); row; row = levels.GetNextAttribute2(*row)) {
        if (row->attribute2.size() > 1 && row->attribute2[1] > 0) {
            steps.push_back({ Kit::Words("{0}阶", row->level), TreasureViews::LevelEffect(*row),
                DisplayRoleTreasure::Held(type).level >= row->level });
        }
    }
    return steps;
}

void PopSteps(View box, std::string_view title, const std::vector<TreasureViews::Step>& steps)
{
    Kit::Pop(box);
    box["LB_Title"].Text(Kit::Words(title));
    TreasureViews::ShowSteps(box["Steps"], steps);
    Kit::ScrollTo(box["Steps"]);
}

}

void TreasureViews::ShowLarge(View stand, const Treasure& treasure)
{
    constexpr float kGlitterSize = 200;
    RoleLook::ShowTreasure(stand["FR_Treasure"], treasure);
    stand["LB_TreasureName"].Text(Kit::ItemName(treasure.typeID));
    UIParticleDisplay& glitter = *stand["PT_Common"].Get<UIParticleDisplay>();
    glitter.ResetParticle();
    if (treasure.level > 0) {
        glitter.CreateEffectEntity(Format("Effect/BaowuEffects/baowu_common{0}", Util::GetItemColor(treasure.typeID)),
            kGlitterSize, kGlitterSize);
    }
}

void TreasureViews::ShowSkillStrip(View strip, const DataTreasureSkill& skill)
{
    const TreasureData& treasures = TreasureData::Instance();
    const int level = treasures.GetMySkillLevel(skill.typeId);
    const bool active = treasures.SkillDic.Contains(skill.typeId);
    const auto linked
        = std::ranges::count_if(skill.weaponList, [](int type) { return DisplayRoleTreasure::Held(type).level > 0; });
    RoleLook::ShowSkill(strip["FR_Skill"], skill, level, active);
    strip["LB_SkillName"].Text(RoleLook::SkillTitle(skill, level));
    strip["LB_Progress"].Text(active                ? ""
            : linked < std::ssize(skill.weaponList) ? Format("{0}/{1}", linked, skill.weaponList.size())
                                                    : Kit::Words("可激活"));
}

std::string TreasureViews::LevelEffect(const DataTreasureLevel& row)
{
    if (row.attribute2.size() < 2) {
        return {};
    }
    const int attribute = ToInt(row.attribute2[0]);
    return RoleLook::Bonus(attribute, RoleLook::FromTreasureTable(attribute, row.attribute2[1]));
}

void TreasureViews::ShowSteps(View list, const std::vector<Step>& steps)
{
    Kit::Fill(list, steps, [](View row, const Step& step) {
        row["LB_ClassNum"].Text(step.name).Tint(step.reached ? "teal-shade" : "stone-shade");
        row["LB_Des"].Text(step.text).Tint(step.reached ? "plum" : "stone-shade");
        row["SP_Reached"].Show(step.reached);
    });
}

void TreasureViews::PopEffects(View box, int type) { PopSteps(box, "阶位效果", EffectChain(type)); }

void TreasureViews::PopStars(View box, int type)
{
    std::vector<Step> steps;
    for (int star = 1; const auto row = TableTreasureStar::Instance().GetDataByStar(type, star); ++star) {
        std::string text = Kit::Words("全属性成长 +{0}%", Format("{0:0.#}", row->attribute2 * 100));
        if (row->attribute1.size() > 1) {
            const int attribute = row->attribute1[0];
            const float value = RoleLook::FromTreasureTable(attribute, static_cast<float>(row->attribute1[1]));
            text = Kit::Words("满淬炼{0}", RoleLook::Bonus(attribute, value)) + "\n" + text;
        }
        steps.push_back({ Kit::Words("{0}星", star), text, DisplayRoleTreasure::Held(type).star >= star });
    }
    PopSteps(box, "星级效果", steps);
}

void TreasureViews::PopPreview(View box, int type, Callback<int> openSkill)
{
    const Treasure fresh { .typeID = type, .level = TableTreasureLevel::Instance().GetInitLevel(type) };
    Kit::Pop(box);
    ShowLarge(box["FR_Left"], fresh);
    RoleLook::ShowBonuses(box["FR_Att"], TreasureData::Instance().GetTreasureAttributeDic(fresh, false));
    ShowSteps(box["FR_Effect"], EffectChain(type));
    box["BT_Xunbao"].Show(Util::IsUnlockFunction(UnLockType::TreasureCall)).Click([box] {
        box.Hide();
        OpenScreen(UIID_WeaponXunBao);
    });
    const auto skills = TableTreasureSkill::Instance().GetDataByWeapon(type);
    if (const View strip = box["FR_PassiveSkills"].Show(!skills.empty()); strip.Shown()) {
        ShowSkillStrip(strip, *skills.front());
        strip.Click([box, openSkill = std::move(openSkill), skill = skills.front()->typeId] {
            box.Hide();
            openSkill(skill);
        });
    }
}
