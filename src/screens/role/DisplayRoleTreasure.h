#pragma once

#include "screens/role/RolePage.h"

class DataTreasureSkill;
struct Treasure;

/// The hero's treasures: the chosen one on the left, and on the right the list of all or its refining. The page sends
/// what the player does with treasures, and celebrates what the server confirms.
class DisplayRoleTreasure final : public RolePage {
public:
    static constexpr int kRefiningStone = 76001, kStarStone = 77001, kFullProgress = 10000;

    // DisplayRoleTreasure.Rules.cpp: of the player's own treasures and skills, by their types
    /// Of level 0 when he has none.
    static Treasure Held(int typeId);
    static int GetTreasurePower(int typeId);
    static int GetTreasureSystemPower();
    static bool CanActiveWeapon(int weaponID);
    static bool CanLeveUpWeapon(int weaponID);
    static bool CanUpStarProgress(int weaponID, int count);
    static bool CanUpStar(int weaponID);
    static bool CanActiveSkill(int SkillID);
    static bool CanUpLevelSkill(int SkillID);
    /// The item and the amount that one try at the next star takes.
    static std::pair<int, int> TemperingCost(const Treasure& treasure);
    static bool HasNews(int weaponID);
    static bool bNotice();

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
