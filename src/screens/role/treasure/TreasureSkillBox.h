#pragma once

#include "screens/role/RolePage.h"

class DataTreasureSkill;
class DisplayRoleTreasure;

/// A skill with its levels and its treasures. It is never higher than the lowest of them.
class TreasureSkillBox final : public RoleBox {
public:
    void OpenFor(DisplayRoleTreasure& page, int skillType);
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;

    void ShowLevels(int level, bool active);
    void ShowLinked(const DataTreasureSkill& skill);
    void OpenSkillDetail(const DataTreasureSkill& skill, bool active);
    void OnLinkedClick(int type);
    void Activate();
    void Strengthen();

    Ref<DisplayRoleTreasure> _page;
    int curSkillType = 0;
};
