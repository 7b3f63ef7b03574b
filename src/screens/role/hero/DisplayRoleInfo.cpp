/*
 * Draws the hero with the summed bonuses and the slots for worn skills, and lets the player choose
 * those skills. The chooser edits a list of its own and hands it back through a callback; Wear()
 * sends it, and EventActiveSkill() takes up the result, passes it on to the formation and reports
 * the change of power. Two fields carry knowledge from the request to that event: _oldPlayerPower
 * is the power to compare with, and _saving tells the player's own choice from the automatic
 * exchange made on showing.
 */
#include "screens/role/hero/DisplayRoleInfo.h"

#include "core/events/Role.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerUnits.h"
#include "core/player/RolePowerChangeManager.h"
#include "core/player/TreasureData.h"
#include "features/role/LeadManager.h"
#include "net/requests/ProfileRequests.h"
#include "screens/role/DisplayRoleTreasure.h"
#include "screens/role/RoleLook.h"
#include "settings/UnitSettings.h"
#include "tables/role/TreasureTables.h"
#include "ui/kit/Kit.h"

namespace {

void ShowSkillTip(View tip, const DataTreasureSkill& skill)
{
    // The level comes from the player's record, not from the row, so the title and the text agree
    // with what the player has now.
    const int level = TreasureData::Instance().GetMySkillLevel(skill.typeId);
    tip["LB_Detail_1"].Text(RoleLook::SkillTitle(skill, level)).Tint(DisplayRoleTreasure::GetColor_List(skill.quality));
    tip["LB_Detail_2"].Text(RoleLook::SkillText(skill.typeId, level));
}

/// The better quality first, then the higher level.
bool SortData(const DataTreasureSkill* a, const DataTreasureSkill* b)
{
    return std::pair(a->quality, a->level) > std::pair(b->quality, b->level);
}

/// The skills that the player has.
std::vector<const DataTreasureSkill*> GetSkillListData()
{
    std::vector<const DataTreasureSkill*> skills;
    for (const auto& [type, level] : TreasureData::Instance().SkillDic) {
        // A skill whose type and level have no table row is left out. The pointers kept here refer
        // to rows that the table owns.
        if (const auto row = TableTreasureSkill::Instance().GetDataByLevel(type, level)) {
            skills.push_back(&*row);
        }
    }
    std::ranges::stable_sort(skills, SortData);
    return skills;
}

}

void DisplayRoleInfo::Initialize()
{
    Ui("BT_Config").Click([this] { OnConfigClick(); });
}

void DisplayRoleInfo::OnShow()
{
    Listen(EID_RoleActiveSkillUpdate, EventCallBack::Of<&DisplayRoleInfo::EventActiveSkill>(this));
    Ui("FR_SkillTip").Hide();
    // Cleared before the request below, so that the answer to an automatic exchange isn't
    // announced as a save.
    _saving = false;
    // Gives the event a power to compare with even when the player has saved nothing during this
    // visit.
    _oldPlayerPower = PlayerPower::Instance().GetPlayerPower();
    // Worn skills that have a newer form are exchanged without asking the player.
    if (const LeadManager& hero = LeadManager::Instance(); hero.IsNeedChangeSkillList()) {
        Send([&] { NetManager::RequestWearActiveSkill(LeadManager::WearText(hero.UpgradedSkills())); });
    }
}

void DisplayRoleInfo::Refresh()
{
    ShowMyInfo();
    ShowTreasureAttribute();
    ShowSkillWear();
}

void DisplayRoleInfo::ShowMyInfo()
{
    const LeadManager& hero = LeadManager::Instance();
    RoleLook::ShowFigure(Ui("SP_RoleIcon"), hero.currentClothesId);
    RoleLook::ShowTitle(Ui("SP_Title"), hero.currentTitleId);
    Ui("FR_Power/LB_Num").Number(hero.GetRolePower());
    Ui("FR_Player/LB_PlayerName").Literal(PlayerProfile::Instance().Name);
    Ui("FR_Player/LB_Level").Text(RoleLook::TalentName(hero.talentStage, hero.talentStep));
}

void DisplayRoleInfo::ShowTreasureAttribute()
{
    const TreasureData& treasures = TreasureData::Instance();
    // The treasures' bonuses are the base, and the hero's own are added to them, so an attribute
    // found in both has one row with the sum.
    AttributeDic totals = treasures.GetTreasureAttributeDic(treasures.TreasureDic, true);
    AddAttributes(totals, LeadManager::Instance().GetRoleAttributeDic());
    RoleLook::ShowBonuses(Ui("FR_Attributes"), totals);
}

void DisplayRoleInfo::ShowSkillWear()
{
    constexpr int kOpensAt = 3303002;
    const LeadManager& hero = LeadManager::Instance();
    Ui("BT_Config").Dot(hero.IsShowInfoRedpoint());
    Kit::Fill(Ui("FR_Slots"), hero.GetTreasureSkillUnlockList(), [&](View slot, int level, int index) {
        const auto place = static_cast<size_t>(index);
        // The worn list may be shorter than the list of slots. With two worn skills, place 2 is
        // past the end and looks up id 0; without a row for it the slot counts as empty.
        const auto skill
            = TableTreasureSkill::Instance()[place < hero.activeSkillList.size() ? hero.activeSkillList[place] : 0];
        // A worn skill shows whatever the level is. For an empty slot that opens at 30, a player
        // of level 29 sees the lock and one of level 30 the free place.
        const bool locked = !skill && PlayerLevel::Instance().Level < level;
        slot["FR_Skill"].Show(skill != nullptr);
        slot["SP_Null"].Show(!skill && !locked);
        slot["SP_Locked"].Show(locked);
        slot["LB_Name"].Text(skill ? Kit::Words(skill->nameId) : locked ? Kit::Words(kOpensAt, level) : "");
        if (skill) {
            RoleLook::ShowSkill(slot["FR_Skill"], *skill, TreasureData::Instance().GetMySkillLevel(skill->typeId));
            // The handler keeps its own copy of `skill`, as it runs long after this loop.
            RoleLook::OnPress(slot["FR_Skill"], [this, skill](bool down) { OnWearItemPress(*skill, down); });
        }
    });
}

void DisplayRoleInfo::OnWearItemPress(const DataTreasureSkill& skill, bool pressed)
{
    // `pressed` decides just whether the tip shows; its texts are written on release too.
    ShowSkillTip(Ui("FR_SkillTip").Show(pressed), skill);
}

void DisplayRoleInfo::OnConfigClick()
{
    constexpr int kFirstSlotAt = 3303001;
    // With no slot open, the player is told the level of the first one instead. If no levels are
    // set either, the click does nothing.
    if (LeadManager::Instance().GetTreasureSkillUnlockCount() > 0) {
        Box<RoleSkillChooser>("FR_SkillConfig").ShowSkillList({ this, [this](const std::vector<int>& skills) {
                                                                   Wear(skills);
                                                               } });
    } else if (!GameDefines::TreasureUnlockArr.empty()) {
        Kit::Say(Kit::Words(kFirstSlotAt, GameDefines::TreasureUnlockArr.front()));
    }
}

void DisplayRoleInfo::Wear(const std::vector<int>& skills)
{
    // A player without skills has nothing to wear, so no request is sent.
    if (TreasureData::Instance().SkillDic.Empty()) {
        return;
    }
    // Both fields are set before sending, because EventActiveSkill() reads them when the answer
    // comes.
    _oldPlayerPower = PlayerPower::Instance().GetPlayerPower();
    _saving = true;
    Send([&] { NetManager::RequestWearActiveSkill(LeadManager::WearText(skills)); }, [this] { _saving = false; });
}

void DisplayRoleInfo::EventActiveSkill()
{
    // Reads the flag and clears it in one step, so one save gives one message and a later event
    // stays silent.
    if (std::exchange(_saving, false)) {
        Kit::Say(Kit::Words("已保存"));
    }
    PlayerUnits& player = PlayerUnits::Instance();
    // The new list must be in the formation before the next call sends that formation to the
    // server.
    player.GetCurrentPlayerFormation()->treasureSkillList = LeadManager::Instance().GetRoleSkillList();
    player.SendFormationToServer(true);
    // Takes the old power and stores the present one as the next base. If the power goes from 100
    // to 120 and then to 130, the two events report from 100 and from 120.
    const int before = std::exchange(_oldPlayerPower, PlayerPower::Instance().GetPlayerPower());
    RolePowerChangeManager::Instance().ChangePower(PowerChangeType::RoleTalent, before, false);
    Refresh();
}

void RoleSkillChooser::ShowSkillList(Callback<const std::vector<int>&> onChosen)
{
    const LeadManager& hero = LeadManager::Instance();
    _onChosen = std::move(onChosen);
    // The choice starts from what is worn, with newer forms put in where needed. It is a copy, so
    // "BT_Cancel" can simply hide the pop-up.
    _wearList = hero.IsNeedChangeSkillList() ? hero.UpgradedSkills() : hero.activeSkillList;
    Ui("FR_SkillTip").Hide();
    Ui("BT_Cancel").Click([this] { Hide(); });
    Ui("BT_OK").Click([this] {
        // Hidden first, so the callback runs with the chooser already out of the way.
        Hide();
        _onChosen(_wearList);
    });
    // Comes last, because Refresh() draws from the _wearList filled above.
    Open();
}

void RoleSkillChooser::Refresh()
{
    Ui("LabelNum").Text(Format("({0}/{1})", _wearList.size(), LeadManager::Instance().GetTreasureSkillUnlockCount()));
    Kit::Fill(Ui("Skills"), GetSkillListData(), [this](View cell, const DataTreasureSkill* skill) {
        RoleLook::ShowSkill(cell["FR_Skill"], *skill, skill->level);
        cell["LB_Name"].Text(Kit::Words(skill->nameId)).Tint(DisplayRoleTreasure::GetColor_List(skill->quality));
        // Compares row ids, not skill types, since _wearList holds ids.
        cell["FR_Selected"].Show(std::ranges::count(_wearList, static_cast<int>(skill->id)) > 0);
        cell.Click([this, skill] { OnSkillItemClick(*skill); });
    });
}

void RoleSkillChooser::OnSkillItemClick(const DataTreasureSkill& skill)
{
    // Shown before the limit is checked, so a skill that finds no room is still explained.
    ShowSelectItemTip(skill);
    const int id = static_cast<int>(skill.id), slots = LeadManager::Instance().GetTreasureSkillUnlockCount();
    // std::erase returns how many it removed: a chosen skill is taken out by the click, and 0
    // means that it is to be added. With 3 slots and 3 chosen, a fourth is refused and the list
    // stays as it was; after one is taken out, the next goes to the end.
    if (std::erase(_wearList, id) == 0) {
        if (std::ssize(_wearList) >= slots) {
            Kit::Say(Kit::Words("最多只能配置{0}个技能", slots));
            return;
        }
        _wearList.push_back(id);
    }
    Refresh();
}

void RoleSkillChooser::ShowSelectItemTip(const DataTreasureSkill& skill)
{
    ShowSkillTip(Ui("FR_SkillTip").Show(), skill);
}
