/*
 * Shows one treasure skill with its levels and linked treasures, and lets the player activate or
 * raise it. OpenFor stores the page and the skill type, and drawing and buttons work from that
 * type. Refresh looks up the current row and hands it to the parts; the treasure and skill events
 * call for it again after a change. A click on a linked treasure is passed on to the page.
 */
#include "screens/role/treasure/TreasureSkillBox.h"

#include "core/events/Role.h"
#include "core/player/TreasureData.h"
#include "features/HowType.h"
#include "net/requests/CollectionRequests.h"
#include "screens/role/DisplayRoleTreasure.h"
#include "screens/role/RoleLook.h"
#include "screens/role/treasure/TreasureViews.h"
#include "tables/role/TreasureTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/framework/UI_NetMask.h"
#include "ui/kit/Kit.h"

namespace {

/// The levels up to `last` that bring something.
std::vector<TreasureViews::Step> SkillSteps(int skillType, int last, int reached)
{
    const TableTreasureSkill& skills = TableTreasureSkill::Instance();
    std::vector<TreasureViews::Step> steps;
    // A `last` below the lowest level gives an empty list; ShowLevels relies on this for a skill
    // at its first level.
    for (int level = skills.GetMinSkillLevel(skillType); level <= last; ++level) {
        if (const auto row = skills.GetDataByLevel(skillType, level); row && row->des_2_id != 0) {
            steps.push_back({ Kit::Words("{0}阶", level), Kit::Words(row->des_2_id), level <= reached });
        }
    }
    return steps;
}

}

void TreasureSkillBox::OpenFor(DisplayRoleTreasure& page, int skillType)
{
    _page = page;
    curSkillType = skillType;
    Open();
}

void TreasureSkillBox::Initialize()
{
    Ui("BT_Active").Click([this] { Activate(); });
    Ui("BT_Strengthen").Click([this] { Strengthen(); }).GetNode().Add<CountsTaps>();
}

void TreasureSkillBox::OnShow()
{
    RoleBox::OnShow();
    RefreshOn({ EID_TreasureChanged, EID_TreasureSkillChanged });
}

void TreasureSkillBox::Refresh()
{
    const TableTreasureSkill& skills = TableTreasureSkill::Instance();
    const int level = TreasureData::Instance().GetMySkillLevel(curSkillType);
    const bool active = TreasureData::Instance().SkillDic.Contains(curSkillType);
    const auto row = skills.GetDataByLevel(curSkillType, level);
    if (!row) {
        return;
    }
    RoleLook::ShowSkill(Ui("FR_Skill"), *row, level, active);
    Ui("LB_SkillName").Text(RoleLook::SkillTitle(*row, level)).Tint(DisplayRoleTreasure::GetColor_Skill(row->quality));
    Ui("BT_Attributes").Click([this, row, active] { OpenSkillDetail(*row, active); });
    Ui("LB_Now").Text(RoleLook::SkillText(curSkillType, level));
    ShowLevels(level, active);
    ShowLinked(*row);

    // Exactly one of the three buttons shows: BT_Active for an inactive skill, BT_Strengthen for
    // an active one below the top, BT_Done for an active one at the top.
    const bool atTop = level >= skills.GetMaxSkillLevel(curSkillType);
    Ui("BT_Active").Show(!active);
    Ui("BT_Strengthen").Show(active && !atTop).Dot(DisplayRoleTreasure::CanUpLevelSkill(curSkillType));
    Ui("BT_Done").Show(active && atTop);
    Kit::ShowPrice(Ui("BT_Strengthen"), { Kit::kGold, row->cost });
}

void TreasureSkillBox::ShowLevels(int level, bool active)
{
    const int top = TableTreasureSkill::Instance().GetMaxSkillLevel(curSkillType);
    // An inactive skill passes 0 as reached, so levels from 1 up stay pale whatever
    // GetMySkillLevel gives.
    TreasureViews::ShowSteps(Ui("FR_Future"), SkillSteps(curSkillType, top, active ? level : 0));
    // The count of listed levels below the current one is the index of its own line. With levels
    // from 1, the current one 4 and no text at 2, the lines before it are 1 and 3, so it scrolls
    // to index 2.
    Kit::ScrollTo(Ui("FR_Future"), static_cast<int>(SkillSteps(curSkillType, level - 1, 0).size()));
}

void TreasureSkillBox::OpenSkillDetail(const DataTreasureSkill& skill, bool active)
{
    constexpr int kLevelsShown = 4;
    const View box = Box("TreasureSkillOverview");
    // Counted from the lowest level: a minimum of 1 gives 1 to 4. Fewer lines appear when some of
    // these have no text.
    const int last = TableTreasureSkill::Instance().GetMinSkillLevel(skill.typeId) + kLevelsShown - 1;
    Kit::Pop(box);
    RoleLook::ShowSkill(box["FR_Skill"], skill, skill.level);
    box["LB_SkillName"]
        .Text(RoleLook::SkillTitle(skill, skill.level))
        .Tint(DisplayRoleTreasure::GetColor_List(skill.quality));
    box["LB_SkillDetail"].Text(RoleLook::SkillText(skill.typeId, skill.level));
    TreasureViews::ShowSteps(box["FR_NextDetail"], SkillSteps(skill.typeId, last, active ? skill.level : 0));
    Kit::Fill(box["FR_LinkTreasure"], skill.weaponList, [](View line, int type) {
        const Treasure held = DisplayRoleTreasure::Held(type);
        RoleLook::ShowTreasure(line["FR_Treasure"], held);
        line["LB_TreasureName"].Text(Kit::ItemName(type));
        line["LB_Rank"].Text(
            Kit::Words("{0}阶", held.level > 0 ? held.level : TableTreasureLevel::Instance().GetInitLevel(type)));
    });
}

void TreasureSkillBox::ShowLinked(const DataTreasureSkill& skill)
{
    Kit::Fill(Ui("FR_Linked"), skill.weaponList, [this](View cell, int type) {
        const Treasure treasure = DisplayRoleTreasure::Held(type);
        const bool got = TreasureData::Instance().TreasureDic.Contains(type);
        RoleLook::ShowTreasure(cell["FR_Treasure"], treasure);
        cell["LB_Name"].Text(Kit::ItemName(type));
        // Below level 1 there are two cases: a treasure in TreasureDic waits for its activation,
        // one outside it has not been made.
        cell["FR_NotGet"].Show(treasure.level < 1).Text(Kit::Words(got ? "可激活" : "未打造"));
        cell.Click([this, type] { OnLinkedClick(type); });
    });
}

// Follows the state of the treasure: a missing one opens the ways to get it, an active one leads
// to its level-up, a held but inactive one is activated. If it cannot be activated yet, the click
// does nothing.
void TreasureSkillBox::OnLinkedClick(int type)
{
    if (!TreasureData::Instance().TreasureDic.Contains(type)) {
        OpenHow(HowType::Treasure);
    } else if (DisplayRoleTreasure::Held(type).level > 0) {
        Hide();
        // OnClickUpLevelWeapon takes no type, so the treasure is chosen on the page first.
        _page->OnClickWeapon(type);
        _page->OnClickUpLevelWeapon();
    } else if (DisplayRoleTreasure::CanActiveWeapon(type)) {
        _page->Activate(type);
    }
}

void TreasureSkillBox::Activate()
{
    if (DisplayRoleTreasure::CanActiveSkill(curSkillType)) {
        Send([this] { NetManager::RequestSkillActive(curSkillType); });
    } else {
        Kit::Say(Kit::Words("激活所有关联宝物后可激活技能"));
    }
}

void TreasureSkillBox::Strengthen()
{
    const int level = TreasureData::Instance().GetMySkillLevel(curSkillType);
    const DataTreasureSkill& row = *TableTreasureSkill::Instance().GetDataByLevel(curSkillType, level);
    // Each linked treasure must be above the skill's level. A skill at 3 with treasures at 5, 4
    // and 3 is refused because of the last, and the message asks for 4.
    if (std::ranges::any_of(row.weaponList, [=](int type) { return DisplayRoleTreasure::Held(type).level <= level; })) {
        Kit::Say(Kit::Words("关联宝物等级达到{0}后可升级", level + 1));
    } else if (row.cost < 1) {
        // A row without a cost is taken as the last level.
        Kit::Say(Kit::Words("已达到最大等级"));
    } else if (Kit::CanPay({ Kit::kGold, row.cost })) {
        Send([this] { NetManager::RequestSkillLevelUp(curSkillType); });
    }
}
