#pragma once

#include "screens/role/RolePage.h"

class DataTreasureSkill;

/// The hero with all that he adds to the team, and the slots of his treasure skills.
class DisplayRoleInfo final : public RolePage {
public:
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;

    void ShowMyInfo();
    void ShowTreasureAttribute();
    void ShowSkillWear();
    void OnWearItemPress(const DataTreasureSkill& skill, bool pressed);
    void OnConfigClick();
    void Wear(const std::vector<int>& skills);
    void EventActiveSkill();

    int _oldPlayerPower = 0;
    bool _saving = false; // the next worn list is the player's own choice
};

/// Chooses the skills to wear.
class RoleSkillChooser final : public RoleBox {
public:
    void ShowSkillList(Callback<const std::vector<int>&> onChosen);
    void Refresh() override;

private:
    void OnSkillItemClick(const DataTreasureSkill& skill);
    void ShowSelectItemTip(const DataTreasureSkill& skill);

    Callback<const std::vector<int>&> _onChosen;
    std::vector<int> _wearList; // in the order of choosing
};
