#pragma once

#include "features/role/TreasureRules.h"
#include "screens/role/RolePage.h"

/// The hero's treasures: the chosen one on the left, and on the right the list of all or its refining. The page sends
/// what the player does with treasures, and celebrates what the server confirms.
class DisplayRoleTreasure final : public RolePage, public TreasureRules {
public:
    // The colours of the qualities 2 to 9; any other has the nearest.
    static Color GetColor_List(int quality);
    static Color GetColor_Other(int quality);
    static Color GetColor_Skill(int quality);

    void Refresh() override;
    void OnClickWeapon(int typeId);
    void Activate(int typeId);
    void OnClickUpLevelWeapon();
    /// False when the list shows already.
    bool LeaveRefining();
    void OpenSkill(int skillType);
    /// Sends a request about the chosen treasure, noting the power before it.
    void Act(const Callback<>& request);

    int curWeaponType = 0;

private:
    void Initialize() override;
    void Init() override;
    void OnShow() override;

    void ShowDetail();
    void ShowSkillOf(int typeId);
    void CheckSwitchActive();
    void ShenDuanUIChange(bool toShenDuan);
    void OnClickSkill();
    void OnClickUpStar();
    void OnClickWeaponView();
    void OnClickTotalPower();

    // DisplayRoleTreasure.Results.cpp
    void EventTreasureActive();
    void EventTreasureLevelChanged();
    void EventTreasureStarProChanged();
    void EventStarChanged();
    void EventTreasureSkillChanged();
    View Celebrate(std::string_view layout, const Treasure& before, const Treasure& now);
    void AfterGrowth();

    bool _refining = false;
    int curSkillType = 0;
    int _oldPlayerPower = 0;
};
